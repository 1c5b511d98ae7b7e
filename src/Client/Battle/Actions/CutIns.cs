using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;
using Role = Vellmarch.Battle.Happening.Role;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>The pictures that slide over the field: of a skill at its first use, of a partner, of news.</summary>
public sealed class CutIns(SceneController stage)
{
    /// <summary>Seconds of a partner's picture before the partner leaps onto the field.</summary>
    private const float BeforePartner = 0.8f;

    /// <summary>The skills that have been shown in this battle.</summary>
    private readonly HashSet<int> known = [];

    /// <summary>Shows a portrait and a few words.</summary>
    /// <param name="time">The seconds that they stay.</param>
    public IEnumerator Show(int kind, AvatarObject? avatar, string title, string line, float time = UnitCutScene.PlayTime)
    {
        stage.Hud.CutIn.Setup(kind, avatar, title, line);
        return Play(time);
    }

    /// <returns>The picture of a skill at its first use in a battle; null later, or if it has none.</returns>
    internal IEnumerator? OfSkill(ShownAction act)
    {
        Skill chosen = stage.Battle.Rules.Tables.GetSkill(act.Acted.Chosen) ?? act.Skill;
        if (!known.Add(chosen.id) || chosen.cutscene == "" || act.Figure is not { Unit: var unit }
            || CutsceneAction.Make(chosen.cutscene, unit, UnitCutScene.Window) is not { } scene)
            return null;
        stage.Hud.CutIn.Setup(scene, unit.Row?.element ?? 0, Caption.Get($"Skill_{chosen.id}"), stage.Hud.NameOf(unit.ID));
        return Play();
    }

    /// <summary>Shows a partner, who has no place on the field, in a picture and then beside the target.</summary>
    internal IEnumerator ShowPartner(ShownAction act)
    {
        int id = act.Acted.Unit;
        if (stage.UnitOf(id) is not { Row.image: not -1 } partner)
            yield break;
        stage.Hud.Combo.AddCD(UnitCutScene.PlayTime);
        string name = stage.Hud.NameOf(id);
        (string title, string line) = act.Acted.As == Role.Partner ? (name, "") : (Caption.Get($"Skill_{act.Named}"), name);
        stage.StartRoutine("partner", Show(partner.UnitID, stage.LookOf(id), title, line));
        for (float passed = 0; passed < BeforePartner && stage.Hud.CutIn.IsShown(); passed += Clock.Delta)
            yield return null;
        SeenUnit seen = SeenUnit.Of(partner);
        seen.Cell = stage.Field.Cells.Where(cell => stage.FigureAt(cell) is null).DefaultIfEmpty(act.Goal)
            .MinBy(cell => cell.ManhattanDistance(act.Goal));
        if (stage.FigureOf(id) is not null || stage.MakeFigure(seen) is not { } figure)
            yield break;
        figure.Object.Spawn();
        figure.LeapIn(stage.Field.PlaceOf(act.Goal));
        figure.IsInLight = true;
        act.Figure = figure;
    }

    /// <summary>Hides the panels over the units meanwhile.</summary>
    private IEnumerator Play(float time = UnitCutScene.PlayTime)
    {
        stage.SetUnitPanelVisbility(false);
        yield return stage.Hud.CutIn.Play(stage.IsSkipping, time);
        stage.SetUnitPanelVisbility(true);
    }
}
