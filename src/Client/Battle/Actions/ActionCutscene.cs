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
    private const float BlowShare = 0.62f, WideShare = 0.75f;

    /// <summary>What is left of sunlight while an action is shown.</summary>
    private const float LeftByBlows = 0.65f, LeftByOthers = 0.35f;

    /// <summary>The skills whose cut-in has been shown in this battle.</summary>
    private readonly HashSet<int> CutSceneHistory = [];

    /// <summary>Changes that are shown only after the unit has been hit: buffs, and that it has acted.</summary>
    private readonly List<(int Unit, Happening What)> later = [];

    private ShownAction? action;
    private bool isDark;

    /// <summary>Whether an action is being shown.</summary>
    public bool IsRunning => action is not null;

    /// <summary>Starts an action: the unit turns to its target.</summary>
    /// <param name="next">The action that follows, if any.</param>
    public IEnumerator Begin(Happening.Acted acted, Happening.Acted? next)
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
        action = new ShownAction(acted, skill, figure)
        {
            Interrupted = acted.As != Role.SpecialCounter ? null : action is { HasLanded: true } ? action.Interrupted : action,
            IsBurst = skill.multiHit > 1 || next?.As == Role.Combo || acted.As is Role.Combo or Role.Chase or Role.Partner,
        };
        if (acted.As is Role.Own or Role.Partner)
            stage.Hud.Hints.Reset();
        stage.Hud.Tell("");
        stage.Hud.Deed.Show(skill.id);
        yield return Darken();
        if (figure?.Unit.Row is not { noTurn: true })
            figure?.Face(stage.Field.PlaceOf(acted.Cell));
        Watch(acted, figure, action.Manner is Manner.Blow ? BlowShare : WideShare);
        if (acted.As is Role.Chase or Role.Partner)
            yield return ShowPartner(acted);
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
        float rest = action!.Skill.delay - (Clock.Time - action.LandedAt);
        if (rest > 0)
            yield return Wait.Seconds(rest);
        stage.View.ZoomBack();
        FX.LightScene(LightTime);
        yield return Wait.Seconds(AfterLight);
        TellLater();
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
        if (act.Acted.As is Role.Own or Role.Counter or Role.SpecialCounter or Role.SkillCounter)
        {
            // A spell's clip starts before the cut-in, a weapon's clip after it.
            if (act.Manner != Manner.Blow)
                Perform(act);
            yield return ShowCutscene(act);
        }
        if (act.Manner == Manner.Blow)
            Perform(act);
        if (act.Figure is { } figure && act.Acted.As != Role.SkillCounter && act.Manner != Manner.Song)
            yield return figure.UntilStruck(act.Acted.As == Role.Combo ? ComboLimit : StrikeLimit);
        if (act.Skill.invisible)
            act.Figure?.IsVisible = false;
        yield return Ori(act);
        act.LandedAt = Clock.Time;
        yield return Send(act);
    }

    /// <summary>Starts the clip of a skill. A unit that reflects a skill has none.</summary>
    private void Perform(ShownAction act)
    {
        if (act.Figure is not { } figure || act.Acted.As == Role.SkillCounter)
            return;
        if (act.Skill.invisible)
            Spark(act.Skill.beforeInvisibleFX, figure.Object.Position);
        figure.Begin(act.Skill.animName);
        if (act.Charge is { } goal)
            figure.Slide(goal, ChargeDelay);
    }

    /// <summary>Shows an attacker again that disappeared for its attack.</summary>
    private static IEnumerator Appear(ShownAction act)
    {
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
            return Pause(BeforeStrike);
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

    /// <summary>Shows a partner's attack as a cut-in, since partners have no figure on the field.</summary>
    private IEnumerator ShowPartner(Happening.Acted acted)
    {
        if (stage.Battle.GetUnitFromUniqueBattleFeildID(acted.Unit, includeDead: true, includeSupporter: true)
            is not { Row.image: not -1 } partner)
            yield break;
        stage.Hud.Combo.AddCD(UnitCutScene.PlayTime);
        yield return ShowCutIn(
            partner.UnitID, stage.LookOf(acted.Unit), Caption.Get($"Skill_{acted.Skill}"), stage.Hud.NameOf(acted.Unit));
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
    private IEnumerator Darken()
    {
        if (isDark)
            yield break;
        isDark = true;
        Color sun = stage.Field.Plan.Region.Light.Sun;
        FX.DarkScene(DarkTime, (action is { Manner: Manner.Blow } ? LeftByBlows : LeftByOthers) / Math.Min(sun.R, sun.G));
        yield return Wait.Seconds(AfterDark);
    }

    private void Watch(Happening.Acted acted, UnitFigure? figure, float share)
    {
        List<Vector3> places = [stage.Field.PlaceOf(acted.Cell), .. acted.Cells.Select(stage.Field.PlaceOf)];
        if (figure is not null)
            places.Add(figure.Object.Position);
        stage.View.Zoom(places, share);
        foreach (UnitFigure? seen in acted.Cells.Select(stage.FigureAt).Append(figure))
            seen?.IsInLight = true;
    }

    private void TellLater(int? unit = null)
    {
        foreach ((_, Happening what) in later.Where(one => unit is null || one.Unit == unit))
            stage.Note(what);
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
