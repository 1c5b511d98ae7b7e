using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;
using Role = Vellmarch.Battle.Happening.Role;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>Shows the actions of units. The battle has already decided the results.</summary>
/// <remarks>
/// An order leads to an <see cref="Exchange"/>, which is told in steps, one for each event:
/// <list type="number">
/// <item><description><see cref="Begin"/>: the scene gets dark, and the unit turns to its target.</description></item>
/// <item><description><see cref="Land"/>, before the first result: the cut-in, and the clip until it reaches the hit.</description></item>
/// <item><description>The results, in the order of the news: <see cref="Strike"/>, <see cref="Push"/>, <see cref="Call"/>,
/// <see cref="LayZone"/>, <see cref="Sing"/>. Buffs are kept until the blow that brings them has been seen.</description></item>
/// <item><description>The same again for whoever joins in, follows, or strikes back.</description></item>
/// <item><description><see cref="End"/>: the light returns, and what was kept is told.</description></item>
/// </list>
/// A quicker counterattack begins when the first step of the action is done, and <see cref="Resume"/> goes back to the second.
/// Whatever has to begin before its own event, such as a dodge, is found in the <see cref="NewsAhead"/>.
/// </remarks>
public sealed partial class ActionCutscene(SceneController stage)
{
    /// <summary>Seconds after which an attack hits, even if its clip has not reached the hit.</summary>
    private const float StrikeLimit = 4, ComboLimit = 3;

    private const float DarkTime = 0.5f, AfterDark = 0.57f, BeforeStrike = 0.57f, LightTime = 0.6f, AfterLight = 0.67f;

    /// <summary>
    /// Plain blows come too often for long pauses: the unit strikes as soon as it has turned to its target, and the light comes back while
    /// the next order is awaited.
    /// </summary>
    private const float AfterBlow = 0.1f, LightAfterBlow = 0.35f;

    /// <summary>Seconds for which the view stays after the last hit, and after the height of a song.</summary>
    private const float Rest = 0.45f, SongRest = 0.75f;

    /// <summary>Seconds between the blows of those who strike together.</summary>
    private const float BetweenJoined = 0.22f;

    private const float BeforeDodge = 0.15f, BeforeBlock = 0.1f;

    private const float BlowShare = 0.62f, WideShare = 0.75f;

    /// <summary>What is left of sunlight while an action is shown.</summary>
    private const float LeftByBlows = 0.65f, LeftByOthers = 0.35f;

    internal static readonly Vector3 ChestHigh = new(0, 0.55f, 0);

    private readonly Delivery delivery = new(stage);
    private readonly Impact impact = new(stage);

    private NewsAhead ahead = new([]);

    /// <summary>What is being shown; null between the orders.</summary>
    private Exchange? exchange;

    public CutIns CutIns { get; } = new(stage);

    public BattleSong Song { get; } = new(stage);

    /// <summary>The unit that felled the last victim, by its battle id.</summary>
    public int Victor { get; private set; } = -1;

    /// <summary>Whether an action is being shown.</summary>
    public bool IsRunning => exchange is not null;

    /// <summary>Tells which events will be shown now.</summary>
    public void LookAhead(IReadOnlyList<Happening> news) => ahead = new NewsAhead(news);

    /// <summary>Starts an action: the unit turns to its target.</summary>
    public IEnumerator Begin(Happening.Acted acted)
    {
        if (acted.As == Role.Own)
            yield return End();
        else if (acted.As != Role.SpecialCounter)
            yield return Land();
        if (stage.Battle.Rules.Tables.GetSkill(acted.Skill) is not { } skill)
            yield break;
        ShownAction? former = exchange?.Action;
        if (former is { HasLanded: true })
            yield return Appear(former);
        UnitFigure? figure = stage.FigureOf(acted.Unit);
        ShownAction act = new(acted, skill, figure)
        {
            Interrupted = former is { HasLanded: true } ? former.Interrupted : former,
            Goal = acted.As == Role.Partner && ahead.Blows(acted).FirstOrDefault() is { } blow && stage.FigureOf(blow.Unit) is { } struck
                ? struck.Unit.Cell : acted.Cell,
            Named = acted.As == Role.Chase && ClientData.instance.GetUnitClassData(stage.UnitOf(acted.Unit)?.UnitID ?? -1) is
                { supportSkillID: > 0 and var help } ? help : skill.id,
            HasJoined = exchange?.Joined.Remove(acted) ?? false,
            IsBurst = skill.multiHit > 1 || acted.IsFollowing || ahead.Next(acted) is { IsFollowing: true },
        };
        if (acted.As is Role.Own or Role.Partner)
            stage.Hud.Hints.Reset();
        stage.Hud.Tell("");
        // A partner helps with the skill of whoever has just used it.
        if (acted.As == Role.Partner)
            stage.Hud.Deed.Close();
        else
            stage.Hud.Deed.Show(act.Named);
        // The player's own skills have been heard when they were chosen.
        if (stage.MoveAIHandling && acted.As == Role.Own)
            SystemSFX.Play("SFX/System/tip");
        if (figure?.Unit.Row is not { noTurn: true } && !act.HasJoined)
            figure?.Face(stage.Field.PlaceOf(act.Goal));
        Watch(act);
        if (exchange is not null)
        {
            exchange.Action = act;
        }
        else
        {
            exchange = new Exchange(act);
            Darken(act.Manner == Manner.Blow ? LeftByBlows : LeftByOthers);
            if (act.Manner is not (Manner.Blow or Manner.Magic or Manner.Heal))
                yield return Wait.Seconds(AfterDark);
        }
        if (acted.As is Role.Chase or Role.Partner)
            yield return CutIns.ShowPartner(act);
    }

    /// <summary>Returns to the action that a quicker counterattack interrupted.</summary>
    public IEnumerator Resume()
    {
        if (exchange is null)
            yield break;
        if (exchange.Action.HasLanded)
            yield return Appear(exchange.Action);
        while (exchange.Action is { HasLanded: true, Interrupted: { } earlier })
            exchange.Action = earlier;
        stage.Hud.Deed.Show(exchange.Action.Named);
    }

    /// <summary>Delays a change until its unit has been hit; without a unit, until the exchange is over.</summary>
    public void Keep(Happening what, int? unit = null) => exchange?.Keep(what, unit);

    /// <summary>Ends the exchange: brightens the scene and shows the delayed changes.</summary>
    public IEnumerator End()
    {
        if (exchange is not { } all)
            yield break;
        yield return Land();
        ShownAction last = all.Action;
        double rest = Math.Max(last.Skill.delay, last.Manner == Manner.Song ? SongRest : Rest) - (Clock.Time - last.LandedAt);
        rest = Math.Max(rest, all.LastFall - Clock.Time);
        if (rest > 0)
            yield return Wait.Seconds(rest);
        stage.View.ZoomBack();
        (float light, float pause) = last.Manner == Manner.Blow ? (LightAfterBlow, AfterBlow) : (LightTime, AfterLight);
        FX.LightScene(light);
        yield return Wait.Seconds(pause);
        stage.Note(all.TakeKept());
        stage.Speech.Answer();
        stage.Hud.Deed.Close();
        yield return Appear(last);
        foreach (UnitFigure figure in stage.Figures)
            figure.IsInLight = false;
        exchange = null;
    }

    /// <summary>Shows the skill itself, once, before its first result: the cut-in, the clip, and its effects.</summary>
    private IEnumerator Land()
    {
        if (exchange is not { Action: { HasLanded: false } act })
            yield break;
        act.HasLanded = true;
        if (!act.Acted.IsFollowing)
        {
            // Whoever strikes back has just been hit.
            if (act is { Acted.As: not Role.Own, Figure: { } struck })
                yield return struck.UntilSteady();
            // A spell's clip starts before the cut-in, a weapon's clip after it.
            if (act.Manner != Manner.Blow)
                Perform(act);
            yield return CutIns.OfSkill(act) ?? Pause(act.Manner == Manner.Blow ? act.Figure?.TurningTime ?? 0 : BeforeStrike);
        }
        if (act.Acted.IsFollowing || act.Manner == Manner.Blow)
            Perform(act);
        if (act.Figure is { } figure && act.Acted.As != Role.SkillCounter)
            yield return figure.UntilStruck(act.Acted.As == Role.Combo ? ComboLimit : StrikeLimit);
        if (act.Charge is { } goal)
            act.Figure?.Brake(goal);
        if (act.Skill.invisible)
            act.Figure?.IsVisible = false;
        yield return Ori(act);
        act.LandedAt = Clock.Time;
        yield return Send(act);
    }

    /// <summary>Starts the clip of a skill. A unit that reflects a skill has none.</summary>
    private void Perform(ShownAction act)
    {
        if (act.Figure is not { } figure || act.Acted.As == Role.SkillCounter || act.HasJoined)
            return;
        if (act.Skill.invisible)
            FX.Spark(act.Skill.beforeInvisibleFX, figure.Object.Position);
        UnitFigure? target = act.Manner == Manner.Blow && !IsShot(act.Skill) ? stage.FigureAt(act.Goal) : null;
        if (target && act.Charge is not null)
        {
            // The view is there before the unit.
            stage.View.Zoom([target.Object.Position], BlowShare);
            figure.StartRoutine("charge", figure.Charge(target, act.Skill.animName));
            return;
        }
        figure.Begin(act.Skill.animName, target);
        float hit = figure.TimeToHit(act.Skill.animName);
        if (target)
            Evade(act, hit);
        if (act.Manner == Manner.Blow)
            Join(act, hit);
    }

    /// <summary>Lets those who join in begin early, so that all blows follow close upon each other.</summary>
    /// <param name="hit">Seconds until the first blow lands.</param>
    private void Join(ShownAction act, float hit)
    {
        // Whoever strikes several times goes first.
        hit += (act.Skill.Hits - 1) * Burst / act.Skill.Hits;
        foreach (Happening.Acted other in ahead.JoiningIn(act.Acted))
        {
            if (stage.FigureOf(other.Unit) is not { } friend || stage.Battle.Rules.Tables.GetSkill(other.Skill) is not { } skill
                || !exchange!.Joined.Add(other))
                continue;
            hit += BetweenJoined;
            friend.Face(stage.Field.PlaceOf(other.Cell));
            friend.IsInLight = true;
            friend.Begin(
                skill.animName, IsShot(skill) ? null : stage.FigureAt(other.Cell),
                delay: Math.Max(0, hit - friend.TimeToHit(skill.animName)));
        }
    }

    /// <summary>Lets those who dodge or block begin before the first blow lands.</summary>
    /// <param name="seconds">The time until then.</param>
    private void Evade(ShownAction act, float seconds)
    {
        foreach (Happening.Struck blow in ahead.Blows(act.Acted).TakeWhile(static blow => blow.Hit == 0))
        {
            if (blow.Result is BattleInfo.BattleResult.Flee or BattleInfo.BattleResult.Block
                && stage.FigureOf(blow.Unit) is { } figure && act.Evading.Add(blow.Unit))
            {
                bool dodges = blow.Result == BattleInfo.BattleResult.Flee;
                Tween.After(
                    figure, "evade", Math.Max(0, seconds - (dodges ? BeforeDodge : BeforeBlock)), dodges ? figure.Dodge : figure.Block);
            }
            seconds += Delivery.BetweenTargets;
        }
    }

    /// <summary>Starts what takes time to arrive, and waits for arrows and flasks.</summary>
    private IEnumerator Send(ShownAction act)
    {
        if (act.Figure is { } figure && IsShot(act.Skill))
        {
            bool isThrown = act.Skill.skillType == Skill.Type.Alchemy;
            Evade(act, Delivery.FlightTime(figure.Unit.Cell, act.Goal, isThrown));
            yield return delivery.Shoot(figure.Unit.Cell, act.Goal, isThrown);
        }
        if (act.Manner == Manner.Heal)
            delivery.Heal(act, ahead.Blows(act.Acted));
        string effect = act.Skill.GetTargetFX(act.Acted.Level);
        if (effect == "" || act.Skill.UniqueFXAnimationTime > 0)
            yield break;
        if (act.Manner is Manner.Magic or Manner.Blow)
            stage.StartRoutine(delivery.Rain(act, effect));
        else if (act.Manner == Manner.Lead)
            yield return delivery.Lead(act, effect);
    }

    /// <summary>Plays the skill's own animation around the acting unit.</summary>
    private static IEnumerator Ori(ShownAction act)
    {
        if (act.Skill.UniqueFXAnimationTime < 1 || act.Figure is not { } figure
            || FX.Spark(act.Skill.GetTargetFX(act.Acted.Level), figure.Object.Position) is not { } effect)
            yield break;
        effect.Rotation = figure.Object.Rotation * Angles.FromDegrees(0, -90, 0);
        bool canSkip = effect.Name.Contains("cutin", StringComparison.OrdinalIgnoreCase);
        for (float left = act.Skill.UniqueFXAnimationTime / 1000f; left > 0; left -= Clock.Delta)
        {
            if (canSkip && AnyPress.IsThere)
            {
                effect.Destroy();
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>Shows an attacker again that disappeared for its attack, and lets a partner go.</summary>
    private IEnumerator Appear(ShownAction act)
    {
        if (act is { Acted.As: Role.Chase or Role.Partner, Figure: { } partner } && stage.FigureOf(act.Acted.Unit) is null)
        {
            UnitFigure? friend = stage.FigureOf(stage.UnitOf(act.Acted.Unit)?.frontUnit?.UniqueBattleFieldID ?? 0);
            partner.StartRoutine("parting", partner.Dissolve((friend ?? partner).Object.Position));
        }
        if (!act.Skill.invisible || act.Figure is not { } figure)
            yield break;
        figure.IsVisible = true;
        FX.Spark(act.Skill.afterInvisibleFX, figure.Object.Position);
        yield return Wait.Seconds(act.Skill.afterInvisibleFXTime / 1000f);
    }

    /// <summary>Dims the field. Plain blows come too often for more than a hint, and moonlight is dark enough already.</summary>
    private void Darken(float left)
    {
        Color sun = stage.Field.Plan.Region.Light.Sun;
        FX.DarkScene(DarkTime, left / Math.Min(sun.R, sun.G));
    }

    /// <summary>Shows all who take part from close by, in the light.</summary>
    private void Watch(ShownAction act)
    {
        Shared.Point[] cells = [act.Goal, act.Acted.Cell, .. act.Acted.Cells];
        List<Vector3> places = [.. cells.Select(stage.Field.PlaceOf)];
        if (act.Figure is { } figure)
            places.Add(figure.Object.Position);
        stage.View.Zoom(places, act.Manner == Manner.Blow ? BlowShare : WideShare);
        foreach (UnitFigure? seen in cells.Select(stage.FigureAt).Append(act.Figure))
            seen?.IsInLight = true;
    }

    private static bool IsShot(Skill skill) => skill.skillType is Skill.Type.Archery or Skill.Type.Alchemy;

    private static IEnumerator Pause(float seconds)
    {
        yield return Wait.Seconds(seconds);
    }
}
