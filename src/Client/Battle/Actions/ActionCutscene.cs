using Vellmarch.Battle;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;
using Role = Vellmarch.Battle.Happening.Role;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>
/// Shows the actions of units: darkens the scene, names the skill, and shows the hits when the clip reaches them. The battle has already
/// decided the results.
/// </summary>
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

    /// <summary>Seconds of a partner's cut-in before the partner leaps onto the field.</summary>
    private const float BeforePartner = 0.8f;

    /// <summary>Seconds for which the view stays after the last hit, and after the height of a song.</summary>
    private const float Rest = 0.45f, SongRest = 0.75f;

    /// <summary>Seconds between the blows of those who strike together.</summary>
    private const float BetweenJoined = 0.22f;

    private const float BlowShare = 0.62f, WideShare = 0.75f;

    /// <summary>What is left of sunlight while an action is shown.</summary>
    private const float LeftByBlows = 0.65f, LeftByOthers = 0.35f;

    /// <summary>The skills whose cut-in has been shown in this battle.</summary>
    private readonly HashSet<int> CutSceneHistory = [];

    /// <summary>Changes that are shown only after the unit has been hit: buffs, and that it has acted.</summary>
    private readonly List<(int Unit, Happening What)> later = [];

    /// <summary>Those who have begun to strike together with the acting unit.</summary>
    private readonly HashSet<Happening.Acted> joined = new(ReferenceEqualityComparer.Instance);

    private ShownAction? action;
    private bool isDark;

    /// <summary>The unit that felled the last victim, by its battle id.</summary>
    public int Victor { get; private set; } = -1;

    /// <summary>When the last victim will lie on the ground.</summary>
    private float lastFall;

    /// <summary>The events that are being shown, so that an action can be prepared for what follows.</summary>
    public IReadOnlyList<Happening> News { get; set; } = [];

    /// <summary>Whether an action is being shown.</summary>
    public bool IsRunning => action is not null;

    /// <summary>Starts an action: the unit turns to its target.</summary>
    public IEnumerator Begin(Happening.Acted acted)
    {
        if (acted.As == Role.Own)
            yield return End();
        else if (acted.As != Role.SpecialCounter)
            yield return Land();
        if (stage.Battle.Rules.Tables.GetSkill(acted.Skill) is not { } skill)
            yield break;
        if (action is { HasLanded: true } former)
            yield return Appear(former);
        UnitFigure? figure = stage.FigureOf(acted.Unit);
        Happening.Acted? next = After(acted).OfType<Happening.Acted>().FirstOrDefault(static one => one.As != Role.SpecialCounter);
        action = new ShownAction(acted, skill, figure)
        {
            Interrupted = acted.As != Role.SpecialCounter ? null : action is { HasLanded: true } ? action.Interrupted : action,
            Goal = acted.As == Role.Partner && BlowsOf(acted).FirstOrDefault() is { } blow && stage.FigureOf(blow.Unit) is { } struck
                ? struck.Unit.Cell : acted.Cell,
            HasJoined = joined.Remove(acted),
            IsBurst = skill.multiHit > 1 || next?.As is Role.Combo or Role.Chase or Role.Partner
                || acted.As is Role.Combo or Role.Chase or Role.Partner,
        };
        if (acted.As is Role.Own or Role.Partner)
            stage.Hud.Hints.Reset();
        stage.Hud.Tell("");
        // A partner helps with the skill of whoever has just used it.
        if (acted.As == Role.Partner)
            stage.Hud.Deed.Close();
        else
            stage.Hud.Deed.Show(skill.id);
        // The player's own skills have been heard when they were chosen.
        if (stage.MoveAIHandling && acted.As == Role.Own)
            SystemSFX.Play("SFX/System/tip");
        if (figure?.Unit.Row is not { noTurn: true } && !action.HasJoined)
            figure?.Face(stage.Field.PlaceOf(action.Goal));
        Watch(action);
        yield return Darken(waits: action.Manner is not (Manner.Blow or Manner.Magic or Manner.Heal));
        if (acted.As is Role.Chase or Role.Partner)
            yield return ShowPartner(action);
    }

    /// <summary>Returns to the action that a quicker counterattack interrupted.</summary>
    public void Resume()
    {
        while (action is { HasLanded: true, Interrupted: { } earlier })
            action = earlier;
        if (action is not null)
            stage.Hud.Deed.Show(action.Skill.id);
    }

    /// <summary>Delays a change until its unit has been hit.</summary>
    public void Keep(int unit, Happening what) => later.Add((unit, what));

    /// <summary>Ends the action: brightens the scene and shows the delayed changes.</summary>
    public IEnumerator End()
    {
        if (action is null)
            yield break;
        yield return Land();
        float rest = Math.Max(action!.Skill.delay, action.Manner == Manner.Song ? SongRest : Rest) - (Clock.Time - action.LandedAt);
        rest = Math.Max(rest, lastFall - Clock.Time);
        if (rest > 0)
            yield return Wait.Seconds(rest);
        stage.View.ZoomBack();
        (float light, float pause) = action.Manner == Manner.Blow ? (LightAfterBlow, AfterBlow) : (LightTime, AfterLight);
        FX.LightScene(light);
        yield return Wait.Seconds(pause);
        TellLater();
        stage.Speech.Answer();
        stage.Hud.Deed.Close();
        yield return Appear(action);
        foreach (UnitFigure figure in stage.Figures)
            figure.IsInLight = false;
        (action, isDark) = (null, false);
    }

    /// <summary>Shows the skill itself, once, before its first result: the cut-in, the clip, and its effects.</summary>
    private IEnumerator Land()
    {
        if (action is not { HasLanded: false } act)
            yield break;
        act.HasLanded = true;
        bool opens = act.Acted.As is Role.Own or Role.Counter or Role.SpecialCounter or Role.SkillCounter;
        if (opens)
        {
            // Whoever strikes back has just been hit.
            if (act is { Acted.As: not Role.Own, Figure: { } struck })
                yield return struck.UntilSteady();
            // A spell's clip starts before the cut-in, a weapon's clip after it.
            if (act.Manner != Manner.Blow)
                Perform(act);
            yield return ShowCutscene(act);
        }
        if (!opens || act.Manner == Manner.Blow)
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
            Spark(act.Skill.beforeInvisibleFX, figure.Object.Position);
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
        foreach (Happening.Acted other in After(act.Acted).OfType<Happening.Acted>().TakeWhile(static one => one.As == Role.Combo))
        {
            if (stage.FigureOf(other.Unit) is not { } friend || stage.Battle.Rules.Tables.GetSkill(other.Skill) is not { } skill
                || !joined.Add(other))
                continue;
            hit += BetweenJoined;
            friend.Face(stage.Field.PlaceOf(other.Cell));
            friend.IsInLight = true;
            friend.Begin(
                skill.animName, IsShot(skill) ? null : stage.FigureAt(other.Cell),
                delay: Math.Max(0, hit - friend.TimeToHit(skill.animName)));
        }
    }

    /// <summary>The events after one that is being shown.</summary>
    private IEnumerable<Happening> After(Happening one) => News.SkipWhile(other => !ReferenceEquals(other, one)).Skip(1);

    private static bool IsShot(Skill skill) => skill.skillType is Skill.Type.Archery or Skill.Type.Alchemy;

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
        Spark(act.Skill.afterInvisibleFX, figure.Object.Position);
        yield return Wait.Seconds(act.Skill.afterInvisibleFXTime / 1000f);
    }

    /// <summary>Shows the cut-in of a skill at its first use in a battle; otherwise only pauses.</summary>
    private IEnumerator ShowCutscene(ShownAction act)
    {
        Skill chosen = stage.Battle.Rules.Tables.GetSkill(act.Acted.Chosen) ?? act.Skill;
        if (!CutSceneHistory.Add(chosen.id) || chosen.cutscene == "" || act.Figure is not { Unit: var unit }
            || CutsceneAction.Make(chosen.cutscene, unit, UnitCutScene.Window) is not { } scene)
            return Pause(act.Manner == Manner.Blow ? act.Figure?.TurningTime ?? 0 : BeforeStrike);
        stage.Hud.CutIn.Setup(scene, unit.Row?.element ?? 0, Caption.Get($"Skill_{chosen.id}"), stage.Hud.NameOf(unit.ID));
        return PlayCutIn();
    }

    /// <summary>Shows a cut-in with a portrait and a few words.</summary>
    public IEnumerator ShowCutIn(int kind, Shared.Account.AvatarObject? avatar, string title, string line)
    {
        stage.Hud.CutIn.Setup(kind, avatar, title, line);
        return PlayCutIn();
    }

    /// <summary>Hides the panels over the units while a cut-in is shown.</summary>
    private IEnumerator PlayCutIn()
    {
        stage.SetUnitPanelVisbility(false);
        yield return stage.Hud.CutIn.Play();
        stage.SetUnitPanelVisbility(true);
    }

    /// <summary>Shows a partner, who has no place on the field, in a cut-in and then beside the target.</summary>
    private IEnumerator ShowPartner(ShownAction act)
    {
        Happening.Acted acted = act.Acted;
        if (stage.UnitOf(acted.Unit) is not { Row.image: not -1 } partner)
            yield break;
        stage.Hud.Combo.AddCD(UnitCutScene.PlayTime);
        string name = stage.Hud.NameOf(acted.Unit);
        (string title, string line) = acted.As == Role.Partner ? (name, "") : (Caption.Get($"Skill_{acted.Skill}"), name);
        stage.StartRoutine("partner", ShowCutIn(partner.UnitID, stage.LookOf(acted.Unit), title, line));
        for (float passed = 0; passed < BeforePartner && stage.Hud.CutIn.IsShown(); passed += Clock.Delta)
            yield return null;
        SeenUnit seen = SeenUnit.Of(partner);
        seen.Cell = stage.Field.Cells.Where(cell => stage.FigureAt(cell) is null).DefaultIfEmpty(act.Goal)
            .MinBy(cell => cell.ManhattanDistance(act.Goal));
        if (stage.FigureOf(acted.Unit) is not null || stage.MakeFigure(seen) is not { } figure)
            yield break;
        figure.Object.Spawn();
        figure.LeapIn(stage.Field.PlaceOf(act.Goal));
        figure.IsInLight = true;
        act.Figure = figure;
    }

    /// <summary>Plays the skill's own animation around the acting unit.</summary>
    private static IEnumerator Ori(ShownAction act)
    {
        if (act.Skill.UniqueFXAnimationTime < 1 || act.Figure is not { } figure
            || Spark(act.Skill.GetTargetFX(act.Acted.Level), figure.Object.Position) is not { } effect)
            yield break;
        effect.Rotation = figure.Object.Rotation * Angles.FromDegrees(0, -90, 0);
        bool canSkip = effect.Name.Contains("cutin", StringComparison.OrdinalIgnoreCase);
        for (float left = act.Skill.UniqueFXAnimationTime / 1000f; left > 0; left -= Clock.Delta)
        {
            if (canSkip && Engine.Interface.Pointer.WentDown())
            {
                effect.Destroy();
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>Dims the field. Plain blows come too often for more than a hint, and moonlight is dark enough already.</summary>
    private IEnumerator Darken(bool waits = true)
    {
        if (isDark)
            yield break;
        isDark = true;
        Color sun = stage.Field.Plan.Region.Light.Sun;
        FX.DarkScene(DarkTime, (action is { Manner: Manner.Blow } ? LeftByBlows : LeftByOthers) / Math.Min(sun.R, sun.G));
        if (waits)
            yield return Wait.Seconds(AfterDark);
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

    private void TellLater(int? unit = null)
    {
        stage.Note([.. later.Where(one => unit is null || one.Unit == unit).Select(static one => one.What)]);
        later.RemoveAll(one => unit is null || one.Unit == unit);
    }

    internal static SceneObject? Spark(string effect, Vector3 place)
    {
        SceneObject? made = string.IsNullOrEmpty(effect) ? null : FileManager.LoadFX(effect)?.Copy().Spawn();
        made?.Position = place;
        return made;
    }

    private static IEnumerator Pause(float seconds)
    {
        yield return Wait.Seconds(seconds);
    }
}
