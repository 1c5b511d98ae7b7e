using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Battle.Rules;
using Vellmarch.Client.Storage;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using BattleResult = Vellmarch.Client.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Carries out what units do, and lets the computer choose for those that the player does not lead.</summary>
public sealed partial class SceneController
{
    private const float BetweenHits = 0.22f, BeforeHit = 0.42f;

    private readonly BattleInfo preview = new();

    /// <summary>Uses a skill on everybody whom it hits at a cell.</summary>
    private IEnumerator Use(Unit unit, EquipSkill equipped, Point target)
    {
        (gameState.CurrentUnit, gameState.CurrentSkill, gameState.CurrentTargetGrid) = (unit, equipped, target);
        gameState.ResetTotalDamage();
        unit.CountSkillUse(equipped.skill);
        Skill skill = equipped.GetAffectSkill(unit, target);
        LightUpEffectCells(unit, target, skill);
        view.LookAt(Field.PlaceOf(target));
        UnitFigure? figure = figures.GetValueOrDefault(unit);
        figure?.Face(Field.PlaceOf(target));
        figure?.Say(Data.Caption.Get(skill.Name) is { Length: > 0 } name ? name : skill.Name, Palette.Paper);
        Routine? motion = figure is null ? null : StartRoutine(figure.Act(skill.animName == "" ? "Atk_0" : skill.animName));
        yield return Wait.Seconds(BeforeHit);
        foreach (Unit subject in litCells.Select(GetUnit).OfType<Unit>().Where(other => CanHit(unit, other, skill)).ToArray())
            yield return Strike(unit, subject, skill);
        rules.HandleEffectAtEnd();
        yield return motion;
        foreach (UnitFigure each in figures.Values)
            each.Refresh();
    }

    private static bool CanHit(Unit unit, Unit other, Skill skill) => skill.Has(unit.IsFriendly(other) ? Skill.Usage.Teammate : Skill.Usage.Enemy);

    private IEnumerator Strike(Unit a, Unit b, Skill skill)
    {
        for (int hit = 0; hit < Math.Max(1, skill.multiHit) && b.HP > 0 && a.HP > 0; hit++)
        {
            BattleInfo info = rules.GetResult(a, b, 1, skill, hit == 0 ? HitFlags.None : HitFlags.CannotCounter, 0);
            if (info.Result == BattleResult.SpecialCounter)
                yield return Answer(b, a);
            if (a.HP <= 0)
                yield break;
            yield return Show(info, a, b, skill);
            if (info.skillCounterValue > 0)
                yield return Show(rules.GetSkillCounterResult(b, a, skill, info.skillCounterValue), b, a, skill);
            if (info.Result == BattleResult.Counter && b.HP > 0)
                yield return Answer(b, a);
        }
    }

    private IEnumerator Answer(Unit unit, Unit attacker)
    {
        if (rules.GetCounterSkill(unit) is not { } skill)
            yield break;
        figures.GetValueOrDefault(unit)?.Face(Field.PlaceOf(attacker.gridPos));
        if (figures.GetValueOrDefault(unit) is { } figure)
            StartRoutine(figure.Act("Atk_0"));
        yield return Wait.Seconds(BeforeHit);
        yield return Show(rules.GetResult(unit, attacker, 1, skill, HitFlags.Counter | HitFlags.CannotCounter, 0), unit, attacker, skill);
    }

    private IEnumerator Show(BattleInfo info, Unit by, Unit unit, Skill skill)
    {
        UnitFigure? figure = figures.GetValueOrDefault(unit);
        if (info.isDealingDamage)
        {
            figures.GetValueOrDefault(by)?.SoundHit(info.IsCriticalHit);
            unit.HP = Math.Max(0, unit.HP - info.Damage);
            figure?.Say(info.Damage.ToString(CultureInfo.InvariantCulture) + (info.IsCriticalHit ? "!" : ""), info.IsCriticalHit ? Palette.Marigold : Palette.Paper);
            if (figure && unit.HP > 0)
                StartRoutine(figure.Act("Wound"));
        }
        else if (info.Result == BattleResult.Heal)
        {
            unit.HP = Math.Min(unit.MaxHP, unit.HP + info.Damage);
            figure?.Say("+" + info.Damage.ToString(CultureInfo.InvariantCulture), Palette.Jade);
        }
        else
        {
            figure?.Say(Data.Caption.Get("BattleResult_" + info.Result), Palette.Mist);
            if (figure)
                StartRoutine(info.Result == BattleResult.Flee ? figure.Act("Dodge") : figure.Block());
        }
        if (figure && FileManager.LoadFX(skill.GetHitFX(1))?.Copy() is { } effect)
            effect.Spawn().Position = figure.Object.Position + new Vector3(0, figure.Height / 2, 0);
        figure?.Refresh();
        unit.AddChasePointAndCheckBeChased(info.TargetChasePoint);
        if (unit.HP == 0)
            unit.Death();
        yield return Wait.Seconds(BetweenHits);
    }

    private IEnumerator Move(Unit unit, Point cell)
    {
        if (cell == unit.gridPos)
            yield break;
        List<Point> way = Battlefield.WayTo(cell, Field.Reach(unit, GetUnit));
        unit.gridPos = cell;
        if (figures.GetValueOrDefault(unit) is { } figure)
            yield return figure.Walk(way);
    }

    // ---- The computer

    private IEnumerator ActAlone(Unit unit)
    {
        MoveAIHandling = true;
        view.LookAt(Field.PlaceOf(unit.gridPos));
        (Point cell, EquipSkill? skill, Point target) = Decide(unit);
        yield return Wait.Seconds(0.25f);
        yield return Move(unit, cell);
        if (skill != null)
            yield return Use(unit, skill, target);
        unit.IsActived = true;
        MoveAIHandling = false;
    }

    /// <summary>The cell, skill and target that promise most; without any, the way towards the nearest foe.</summary>
    private (Point Cell, EquipSkill? Skill, Point Target) Decide(Unit unit)
    {
        (Point Cell, EquipSkill? Skill, Point Target) best = (unit.gridPos, null, unit.gridPos);
        int value = 0;
        Point[] cells = [.. Field.Reach(unit, GetUnit).Keys.Where(cell => cell == unit.gridPos || GetUnit(cell) is null)];
        foreach (EquipSkill equipped in unit.Skills.Where(one => one.IsAvailable && unit.CanSkillCast(one.skill, true) && !unit.SkillIsBanned(one.skill)))
        {
            Point range = equipped.skill.GetRange();
            foreach (Unit other in Units.Where(other => CanHit(unit, other, equipped.skill)))
            {
                foreach (Point cell in cells)
                {
                    Point at = other == unit ? cell : other.gridPos;
                    int distance = cell.ManhattanDistance(at);
                    if (distance < range.Min || distance > range.Max)
                        continue;
                    int promise = rules.ProbeResultValue(unit, cell, other, at, 1, equipped.skill, true, preview);
                    if (preview.Result == BattleResult.Heal)
                        promise = Math.Min(promise, other.MaxHP - other.HP);
                    if (promise > value)
                        (value, best) = (promise, (cell, equipped, at));
                }
            }
        }
        Unit[] foes = [.. Units.Where(other => !unit.IsFriendly(other))];
        if (best.Skill is null && foes.Length > 0)
            best.Cell = cells.MinBy(cell => foes.Min(foe => cell.ManhattanDistance(foe.gridPos)));
        return best;
    }
}
