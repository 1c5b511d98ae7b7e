using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Carries out what units do.</summary>
public sealed partial class SceneController
{
    private const float BetweenHits = 0.22f, BeforeHit = 0.42f, TimeOfShot = 0.12f;

    private static readonly Vector3 ChestHigh = new(0, 0.55f, 0);

    private readonly BattleInfo preview = new();

    /// <summary>Hangs over the singer as long as the song lasts.</summary>
    private Effect? songEffect;

    /// <summary>Uses a skill on everybody whom it hits at a cell.</summary>
    private IEnumerator Use(Unit unit, EquipSkill equipped, Point target)
    {
        (gameState.CurrentUnit, gameState.CurrentSkill, gameState.CurrentTargetGrid) = (unit, equipped, target);
        gameState.ResetTotalDamage();
        unit.CountSkillUse(equipped.skill);
        SetMorale(unit.Team, GetMorale(unit.Team) - equipped.skill.MoraleCost);
        unit.ConsumeSkill(equipped.skill.id);
        Skill skill = equipped.GetAffectSkill(unit, target);
        LightUpEffectCells(unit, target, skill);
        view.LookAt(Field.PlaceOf(target));
        UnitFigure? figure = figures.GetValueOrDefault(unit);
        figure?.Face(Field.PlaceOf(target));
        page.Tell(Caption.Get("Battle_deed", Caption.GetUnitName(unit.UnitID), Caption.GetOr(skill.Name, skill.Name)));
        Routine? motion = figure is null ? null : StartRoutine(figure.Act(skill.animName == "" ? "Atk_0" : skill.animName));
        yield return Wait.Seconds(BeforeHit);
        if (skill.skillType is Skill.Type.Archery or Skill.Type.Alchemy)
            yield return Shoot(unit.gridPos, target, isThrown: skill.skillType == Skill.Type.Alchemy);
        ShowEffects(unit, skill, target);
        if (!rules.ActWithoutHits(unit, skill, target, litCells))
            yield return Hit(unit, skill, equipped.Lv, target);
        if (skill.IsSong)
            songEffect = Spark(skill.GetSongFX(1), Field.PlaceOf(unit.gridPos))?.Get<Effect>();
        foreach ((Unit struck, BattleInfo info) in rules.DefenderBuffAct(unit, skill))
            yield return Show(info, unit.supporterUnit ?? unit, struck, skill);
        rules.HandleEffectAtEnd();
        rules.UpdateBuff();
        yield return motion;
        page.Tell("");
        foreach (UnitFigure each in figures.Values)
            each.Refresh();
    }

    /// <summary>What comes over everybody whom a skill is meant for, or over its cell when nobody stands there.</summary>
    private void ShowEffects(Unit unit, Skill skill, Point target)
    {
        Point[] struck = [.. litCells.Select(GetUnit).OfType<Unit>().Distinct().Where(other => CanHit(unit, other, skill)).Select(static other => other.gridPos)];
        foreach (Point cell in struck.Length > 0 ? struck : [target])
            Spark(skill.GetTargetFX(1), Field.PlaceOf(cell));
    }

    /// <summary>Lets an arrow or a flask fly to where it is meant to hit.</summary>
    private IEnumerator Shoot(Point from, Point target, bool isThrown)
    {
        if (Spark("FX/Shot", Field.PlaceOf(from) + ChestHigh) is not { } shot)
            yield break;
        float time = TimeOfShot * MathF.Sqrt(from.ManhattanDistance(target)) * (isThrown ? 2 : 1);
        shot.Add(new Flight { Goal = Field.PlaceOf(target) + ChestHigh, Seconds = time, Arc = isThrown ? 0.4f : 0.1f });
        yield return Wait.Seconds(time);
        shot.Get<Effect>()?.StopGiving();
    }

    private static SceneObject? Spark(string effect, Vector3 place)
    {
        SceneObject? made = FileManager.LoadFX(effect)?.Copy().Spawn();
        made?.Position = place;
        return made;
    }

    private IEnumerator Hit(Unit unit, Skill skill, int level, Point target)
    {
        Unit[] subjects = [.. litCells.Select(GetUnit).OfType<Unit>().Distinct().Where(other => CanHit(unit, other, skill))];
        if (skill.SelfMove > 0)
            yield return Push(unit, rules.KnockOrAssult(unit, target - unit.gridPos, skill.Range, isAssult: true));
        bool canJoin = subjects.Length == 1 && skill.CanTriggerCombo;
        bool hasEarned = false;
        foreach (Unit subject in subjects)
        {
            yield return Strike(unit, subject, skill, level, canJoin);
            rules.CheckKillingBlowPassive(unit, subject);
            hasEarned = hasEarned || rules.CheckGodOfWar(unit, subject);
        }
    }

    private static bool CanHit(Unit unit, Unit other, Skill skill) => skill.Has(unit.IsFriendly(other) ? Skill.Usage.Teammate : Skill.Usage.Enemy);

    /// <summary>Whether a skill does anything when it is aimed at a cell.</summary>
    private bool CanUse(Unit unit, Skill skill, Point cell)
    {
        if (skill.skillType == Skill.Type.Summon)
            return GetUnit(cell) is null;
        return skill.IsSong || skill.IsBuffZone
            || CellsHit(skill, unit.gridPos, cell).Select(GetUnit).Any(other => other != null && CanHit(unit, other, skill));
    }

    /// <summary>The cells that a skill hits; a charge ends at the first unit in its way.</summary>
    private IEnumerable<Point> CellsHit(Skill skill, Point from, Point target)
    {
        Point[] cells = [.. Field.Hit(skill, from, target)];
        return skill.SelfMove > 0 && Array.FindIndex(cells, cell => GetUnit(cell) != null) is var first and >= 0 ? cells[..(first + 1)] : cells;
    }

    private IEnumerator Strike(Unit a, Unit b, Skill skill, int level, bool canJoin)
    {
        for (int hit = 0; hit < Math.Max(1, skill.multiHit) && b.HP > 0 && a.HP > 0; hit++)
        {
            BattleInfo info = rules.GetResult(a, b, level, skill, hit == 0 ? HitFlags.None : HitFlags.CannotCounter, 0);
            if (info.Result == BattleResult.SpecialCounter)
                yield return Answer(b, a);
            if (a.HP <= 0)
                yield break;
            if (hit == 0)
                rules.CaleMorale(info, a, b);
            yield return Show(info, a, b, skill);
            if (info.isKnockback && b.HP > 0)
                yield return Push(b, rules.KnockOrAssult(b, b.gridPos - a.gridPos, info.targetMove, isAssult: false));
            if (hit == 0 && canJoin && info.isComboable)
                yield return JoinIn(a, b);
            if (info.skillCounterValue > 0)
                yield return Show(rules.GetSkillCounterResult(b, a, skill, info.skillCounterValue), b, a, skill);
            if (info.Result == BattleResult.Counter && b.HP > 0)
                yield return Answer(b, a);
        }
    }

    /// <summary>Friends in reach add a blow of their own.</summary>
    private IEnumerator JoinIn(Unit a, Unit b)
    {
        foreach ((Unit friend, Skill skill) in rules.GetComboAttackers(a, b))
        {
            if (b.HP <= 0)
                yield break;
            if (figures.GetValueOrDefault(friend) is { } figure)
            {
                figure.Face(Field.PlaceOf(b.gridPos));
                StartRoutine(figure.Act(skill.animName));
            }
            yield return Wait.Seconds(BetweenHits);
            BattleInfo info = rules.GetResult(friend, b, EquipSkill.Unlearned, skill, HitFlags.Combo | HitFlags.CannotCounter);
            rules.CaleMorale(info, friend, b);
            yield return Show(info, friend, b, skill);
        }
    }

    /// <summary>Shows how somebody lands on another cell.</summary>
    private IEnumerator Push(Unit unit, Point cell)
    {
        if (cell == unit.gridPos)
            yield break;
        unit.lastGridPos = unit.gridPos = cell;
        unit.CheckPlaceBuff();
        if (figures.GetValueOrDefault(unit) is { } figure)
            yield return figure.Slide();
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
            figure?.Say(Caption.Get("BattleResult_" + info.Result), Palette.Mist);
            if (figure)
                StartRoutine(info.Result == BattleResult.Flee ? figure.Act("Dodge") : figure.Block());
        }
        if (figure)
            Spark(skill.GetHitFX(1), figure.Object.Position + new Vector3(0, figure.Height / 2, 0));
        figure?.Refresh();
        page.Show(unit);
        unit.AddChasePointAndCheckBeChased(info.TargetChasePoint);
        if (unit.HP == 0)
            unit.Death();
        yield return Wait.Seconds(BetweenHits);
    }

    private IEnumerator Move(Unit unit, Point cell)
    {
        if (cell == unit.gridPos)
            yield break;
        List<Point> way = Battlefield.WayTo(cell, Field.Reach(unit, unit.gridPos, int.MaxValue, GetUnit));
        view.LookAt(Field.PlaceOf(cell));
        unit.gridPos = cell;
        if (figures.GetValueOrDefault(unit) is { } figure)
            yield return figure.Walk(way);
    }
}
