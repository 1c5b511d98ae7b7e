using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;
using Role = Vellmarch.Battle.Happening.Role;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>Projectiles, falling magic, hits, and how targets react.</summary>
public sealed partial class ActionCutscene
{
    private const float BetweenTargets = 0.17f, Burst = 1.2f, BeforeHeal = 0.47f, BetweenHealed = 0.2f, TimeOfShot = 0.12f;
    private const float BeforeDodge = 0.15f, BeforeBlock = 0.1f, Swing = 0.18f;
    private const float UsualSize = 34, CriticalSize = 52, NoteSize = 17;

    /// <summary>The colours of damage and of healing, which must be easy to tell apart.</summary>
    public static readonly Color Harm = Palette.Paper, Health = Color.Hex("7DFFA8");

    /// <summary>The model of a single arrow, which archers also hold in their hands.</summary>
    private const string Arrow = "Weapon/411";

    private const float ArrowSize = 1.4f;

    internal static readonly Vector3 ChestHigh = new(0, 0.55f, 0);
    private static readonly Color Critical = Color.Hex("FF8A3C");

    /// <summary>Shows a unit being hit, or dodging.</summary>
    public IEnumerator Strike(Happening.Struck struck)
    {
        yield return Land();
        if (stage.FigureOf(struck.Unit) is not { } figure || action is not { } act)
            yield break;
        yield return Reach(act, figure);
        if (act.Manner == Manner.Heal)
        {
            if (!act.Healing.Remove(struck.Unit, out float healed))
            {
                Spark(EffectOf(act, struck), figure.Object.Position);
                healed = Clock.Time + BeforeHeal;
            }
            yield return Wait.Seconds(Math.Max(0, healed - Clock.Time));
        }
        else if (struck.Hit > act.PacedHit)
        {
            act.PacedHit = struck.Hit;
            float pause = Math.Max(0, Burst / act.Skill.Hits - BetweenTargets), swing = Math.Min(pause, Swing);
            yield return Wait.Seconds(pause - swing);
            if (swing > 0 && act is { Manner: Manner.Blow, Figure: { } again })
            {
                again.Begin(act.Skill.animName, IsShot(act.Skill) ? null : figure, swing);
                yield return again.UntilStruck(StrikeLimit);
            }
            else
            {
                yield return Wait.Seconds(swing);
            }
        }
        if (act.Figure is { } actor && actor != figure && figure.Unit is { Row: not { noTurn: true }, Size: 1 })
            figure.Face(actor.Object.Position);
        ShowPassives(struck);
        if (struck.Damage != 0 && act.IsBurst && IsHarm(struck.Result))
            stage.Hud.Combo.UpdateCount(struck.Damage);
        Wound(figure, struck, act);
        stage.Speech.Hear(struck);
        // What several get without a blow is told at once, with the last of them.
        if (struck.Damage != 0 && IsHarm(struck.Result))
            TellLater(struck.Unit);
        else if (!After(struck).TakeWhile(static one => one is not Happening.Acted).OfType<Happening.Struck>().Any())
            TellLater();
        yield return Wait.Seconds(BetweenTargets);
    }

    /// <summary>Shows a unit knocked back by the next hit, or charging with it.</summary>
    public IEnumerator Push(Happening.Pushed pushed)
    {
        if (pushed.IsCharge && action is not null)
        {
            action.Charge = pushed.Cell;
            yield break;
        }
        yield return Land();
        if (stage.FigureOf(pushed.Unit) is not { } figure || action is null)
            yield break;
        yield return Reach(action, figure);
        figure.Slide(pushed.Cell);
    }

    /// <summary>Lets healing come down on one unit after the other.</summary>
    private void Heal(ShownAction act)
    {
        foreach (Happening.Struck healed in BlowsOf(act.Acted))
        {
            float delay = act.Healing.Count * BetweenHealed;
            if (stage.FigureOf(healed.Unit) is { } figure && act.Healing.TryAdd(healed.Unit, Clock.Time + delay + BeforeHeal))
                Tween.After(figure, "heal", delay, () => Spark(EffectOf(act, healed), figure.Object.Position));
        }
    }

    /// <summary>The hits of an action that nobody interrupts.</summary>
    private IEnumerable<Happening.Struck> BlowsOf(Happening.Acted acted) =>
        After(acted).TakeWhile(static one => one is not Happening.Acted).OfType<Happening.Struck>();

    /// <summary>Lets those who dodge or block begin before the first blow lands.</summary>
    /// <param name="seconds">The time until then.</param>
    private void Evade(ShownAction act, float seconds)
    {
        foreach (Happening.Struck blow in BlowsOf(act.Acted).TakeWhile(static blow => blow.Hit == 0))
        {
            if (blow.Result is BattleResult.Flee or BattleResult.Block && stage.FigureOf(blow.Unit) is { } figure
                && act.Evading.Add(blow.Unit))
            {
                bool dodges = blow.Result == BattleResult.Flee;
                Tween.After(
                    figure, "evade", Math.Max(0, seconds - (dodges ? BeforeDodge : BeforeBlock)), dodges ? figure.Dodge : figure.Block);
            }
            seconds += BetweenTargets;
        }
    }

    /// <summary>Whether a unit falls from this hit, and not from a later one.</summary>
    private bool IsDeadly(Happening.Struck struck) => struck.HP <= 0
        && After(struck).FirstOrDefault(one => one is Happening.Fell fell && fell.Unit == struck.Unit
            || one is Happening.Struck later && later.Unit == struck.Unit) is Happening.Fell;

    /// <summary>Waits until magic has reached a unit.</summary>
    private static IEnumerator Reach(ShownAction act, UnitFigure figure)
    {
        if (act.IsRaining || act.OnTheWay.ContainsKey(figure.Unit.ID))
            yield return Wait.Until($"{act.Skill.Name} to reach {figure.Name}", () => HasArrived(act, figure.Unit.ID), StrikeLimit);
    }

    /// <summary>Whether a skill has reached a unit, or needs no time to do so.</summary>
    private static bool HasArrived(ShownAction act, int unit) =>
        act.OnTheWay.TryGetValue(unit, out FXCallback? coming) ? !coming || coming.IsHit : !act.IsRaining;

    /// <summary>Whether a result does damage, by whatever kind of attack.</summary>
    internal static bool IsHarm(BattleResult result) =>
        result is not (BattleResult.Heal or BattleResult.Flee or BattleResult.Block or BattleResult.NoDamage or BattleResult.Immune
            or BattleResult.Song);

    private string EffectOf(ShownAction act, Happening.Struck struck) =>
        stage.Battle.Rules.Tables.GetSkill(struck.Skill)?.GetTargetFX(act.Acted.Level) is { Length: > 0 } own ? own
            : act.Skill.GetTargetFX(act.Acted.Level);

    /// <summary>Starts what takes time to arrive: shots, and magic that falls on one cell after the other.</summary>
    private IEnumerator Send(ShownAction act)
    {
        if (act.Figure is { } figure && IsShot(act.Skill))
        {
            bool isThrown = act.Skill.skillType == Skill.Type.Alchemy;
            Evade(act, FlightTime(figure.Unit.Cell, act.Goal, isThrown));
            yield return Shoot(figure.Unit.Cell, act.Goal, isThrown);
        }
        if (act.Manner == Manner.Heal)
            Heal(act);
        string effect = act.Skill.GetTargetFX(act.Acted.Level);
        if (effect == "" || act.Skill.UniqueFXAnimationTime > 0)
            yield break;
        if (act.Manner is Manner.Magic or Manner.Blow)
            stage.StartRoutine(Rain(act, effect));
        else if (act.Manner == Manner.Lead)
            yield return Lead(act, effect);
    }

    private IEnumerator Rain(ShownAction act, string effect)
    {
        // Weapons hit at once; only magic takes time to arrive.
        act.IsRaining = act.Manner == Manner.Magic;
        foreach (Point cell in CellsFor(act).ToArray())
        {
            SceneObject? made = Spark(effect, stage.Field.PlaceOf(cell));
            if (act.IsRaining && stage.FigureAt(cell) is { } figure && !act.OnTheWay.ContainsKey(figure.Unit.ID) && made is not null)
                act.OnTheWay[figure.Unit.ID] = made.Add(new FXCallback());
            yield return Wait.Seconds(BetweenTargets);
        }
        act.IsRaining = false;
    }

    /// <summary>The cells on which a skill shows its effect: those of its targets, and empty ones if it attacks enemies.</summary>
    private IEnumerable<Point> CellsFor(ShownAction act)
    {
        Unit? acting = stage.UnitOf(act.Acted.Unit);
        bool isOurs = acting?.GetFaction() != Faction.Enemy;
        return act.Acted.Cells.Where(cell => stage.FigureAt(cell) is not { } other
            ? act.Skill.Has(Skill.Usage.Enemy)
            : act.Skill.Has(other.Unit.IsFoe == isOurs ? Skill.Usage.Enemy : Skill.Usage.Teammate));
    }

    private IEnumerator Lead(ShownAction act, string effect)
    {
        foreach (UnitFigure figure in act.Acted.Cells.Select(stage.FigureAt).OfType<UnitFigure>().Distinct().ToArray())
        {
            Spark(effect, figure.Object.Position);
            yield return Wait.Seconds(BeforeHeal);
        }
    }

    /// <summary>Shows an arrow or a flask flying to its target cell.</summary>
    private IEnumerator Shoot(Point from, Point target, bool isThrown)
    {
        if (Spark(isThrown ? "FX/Flask" : "FX/Shot", stage.Field.PlaceOf(from) + ChestHigh) is not { } shot)
            yield break;
        SceneObject? arrow = isThrown ? null : FileManager.LoadAsset<Model>(Arrow)?.Build();
        arrow?.Parent = shot;
        arrow?.LocalScale = new Vector3(ArrowSize);
        float time = FlightTime(from, target, isThrown);
        shot.Add(new Flight { Goal = stage.Field.PlaceOf(target) + ChestHigh, Seconds = time, Arc = isThrown ? 0.4f : 0.1f });
        yield return Wait.Seconds(time);
        arrow?.Destroy();
        shot.Get<Effect>()?.StopGiving();
    }

    private static float FlightTime(Point from, Point target, bool isThrown) =>
        TimeOfShot * MathF.Sqrt(from.ManhattanDistance(target)) * (isThrown ? 2 : 1);

    private void Wound(UnitFigure figure, Happening.Struck struck, ShownAction act)
    {
        figure.Unit.HP = struck.HP;
        figure.Unit.ChasePoint = struck.ChasePoint;
        PopDamage(figure, struck);
        if (struck.Result == BattleResult.Flee)
        {
            if (!act.Evading.Remove(struck.Unit))
                figure.Dodge();
        }
        else if (struck.Result == BattleResult.Block)
        {
            if (!act.Evading.Remove(struck.Unit))
                figure.Block();
            figure.SoundBlock();
            stage.View.Shake();
        }
        else if (IsHarm(struck.Result))
        {
            SoundHit(struck);
            int size = act.Figure?.Unit.Size ?? 1;
            stage.View.Shake(MathF.Sqrt(size));
            if (size > 1 && struck.Hit == 0)
                Spark("FX/Thud", act.Figure!.Object.Position);
            bool isFirst = struck.Hit == 0 && act.Acted.As is not (Role.Combo or Role.Chase or Role.Partner);
            if (isFirst && WhyStrong(struck) is { Length: > 0 } why)
                figure.Say(why, Palette.Gleam, NoteSize);
            bool isDeadly = IsDeadly(struck);
            if (isDeadly)
                (lastFall, Victor) = (Clock.Time + UnitFigure.FallTime, struck.By);
            if (act.Manner == Manner.Blow)
                act.Figure?.Hold();
            figure.Wound(hurts: struck.Damage > 0, isDeadly);
            if (struck.CounterBuff >= 0)
                Spark("extFX0/SkillCounterTrigger", figure.Object.Position);
        }
        Vector3 chest = figure.Object.Position + new Vector3(0, figure.Height / 2, 0);
        if (figure.Unit.Size > 1 && act.Figure is { } actor)
        {
            // The sparks would be inside of somebody so large.
            chest += Vector3.Normalize((actor.Object.Position - figure.Object.Position) with { Y = 0 }) * (figure.Unit.Size / 2f);
            if (IsHarm(struck.Result))
            {
                figure.Rock(actor.Object.Position);
                Spark("FX/Thud", figure.Object.Position);
            }
        }
        if (struck.Result == BattleResult.Heal || IsHarm(struck.Result))
            Spark(HitEffectOf(struck, act), chest);
        if (struck.IsCritical)
            Spark("FX/Hit/Critical", chest);
        Spark(struck.ExtraFX, figure.Object.Position);
        stage.Refresh(figure);
    }

    /// <summary>Shows the result of a hit over the unit, as a number or a word. Buffs are shown separately.</summary>
    private static void PopDamage(UnitFigure figure, Happening.Struck struck)
    {
        if (struck.Result == BattleResult.Heal)
            figure.Say("+" + Written(struck.Damage), Health, UsualSize);
        else if (struck.Result is BattleResult.Flee or BattleResult.Block or BattleResult.Immune)
            figure.Say(Caption.Get($"BattleResult_{struck.Result}"), Palette.Mist);
        else if (IsHarm(struck.Result))
            figure.Say(
                struck.Result == BattleResult.SuddenDeath ? Caption.Get("SuddenDeath") : Written(struck.Damage),
                struck.IsCritical ? Critical : Harm, struck.IsCritical ? CriticalSize : UsualSize);
    }

    private string HitEffectOf(Happening.Struck struck, ShownAction act) => act.Acted.As == Role.Partner
        ? Caption.Get("DefenderBuffHitFX") is { Length: > 0 } own ? own : "FX/Hit/Hit1"
        : stage.Battle.Rules.Tables.GetSkill(struck.Skill)?.GetHitFX(act.Acted.Level) ?? "";

    /// <summary>Plays the attacker's hit sound. A partner has no figure on the field, so the target's sound is used.</summary>
    private void SoundHit(Happening.Struck struck) =>
        (stage.FigureOf(struck.By) ?? stage.FigureOf(struck.Unit))?.SoundHit(struck.IsCritical);

    /// <summary>The reason for a strong hit, in words. A weak hit shows by its number alone.</summary>
    private static string WhyStrong(Happening.Struck struck) =>
        struck.Element == Relation.Overcome ? Caption.Get("unit_panel_element_1")
        : struck.Terrain == Relation.Overcome ? Caption.Get("unit_panel_terrain_1")
        : struck.Class == Relation.Overcome ? Caption.Get("unit_panel_class_1") : "";

    private void ShowPassives(Happening.Struck struck)
    {
        stage.ShowPassive(struck.By, struck.PassiveOfActor);
        stage.ShowPassive(struck.Unit, struck.PassiveOfTarget);
    }
}
