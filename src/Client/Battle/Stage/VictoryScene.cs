using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// The company cheers: whoever struck the last blow first, then the others around them. The view goes down to them, the lamps of the map
/// flare up one after the other, and the light warms. A press ends it.
/// </summary>
internal static class VictoryScene
{
    private const float Near = 2.5f, Glide = 1.1f, Silence = 0.15f, Spread = 0.12f, WordsAfter = 0.75f, RemarkAfter = 1.3f, Whole = 3.6f,
        Clearing = 0.2f,
        BetweenLamps = 0.15f, LampHead = 1.1f, Warmth = 0.55f;

    private static readonly Color Sun = Color.Hex("FFC27A"), Rim = Color.Hex("FFD79A");

    public static IEnumerator Play(SceneController stage)
    {
        stage.Speech.Hush();
        foreach (UnitFigure figure in stage.Figures)
            figure.Panel.Hide();
        stage.Hud.MakeRoom(Clearing);
        stage.RemoveGoals();
        UnitFigure[] company = [.. stage.Figures.Where(static figure => figure.Unit is { IsFoe: false, IsProp: false })];
        UnitFigure? victor = Array.Find(company, figure => figure.Unit.ID == stage.Actions.Victor) ?? company.FirstOrDefault();
        if (victor)
            Gather(stage, company, victor.Object.Position);
        stage.StartRoutine("lamps", LightLamps(stage));
        Light before = stage.View.Camera.Light;
        Tween.Value(stage.View, "warmth", 0, Warmth, Glide, part => stage.View.Camera.Light = before with
        {
            Sun = Color.Lerp(before.Sun, Sun, part), Rim = Color.Lerp(before.Rim, Rim, part),
        });
        Tween.After(stage.View, "words", WordsAfter, stage.Hud.AnnounceVictory);
        Tween.After(stage.View, "remark", RemarkAfter, stage.Speech.Conclude);
        yield return AnyPress.OrAfter(Whole);
        // Whoever has watched to the end expects the result, and no longer presses anything in the battle.
        if (!AnyPress.IsThere)
            Pointer.ExpectCover();
    }

    /// <summary>Lets the company turn to the camera, which comes down to those around a place, and cheer.</summary>
    private static void Gather(SceneController stage, UnitFigure[] company, Vector3 middle)
    {
        company = [.. company.OrderBy(figure => Vector3.Distance(figure.Object.Position, middle))];
        Vector3 eye = stage.View.Celebrate(
            [.. company.Select(static figure => figure.Object.Position).Where(place => Vector3.Distance(place, middle) < Near)], Glide);
        for (int i = 0; i < company.Length; i++)
        {
            // Nobody is grey any more from having acted.
            company[i].Unit.IsActived = false;
            company[i].Refresh();
            company[i].Face(eye);
            company[i].StartRoutine("clip", company[i].Cheer(Silence + i * Spread));
        }
    }

    /// <summary>Lets the lamps of the map flare up, from the back to the front.</summary>
    private static IEnumerator LightLamps(SceneController stage)
    {
        MapPlan plan = stage.Field.Plan;
        Vector3 ahead = stage.View.Camera.Object.Forward;
        foreach (Vector3 lamp in Enumerable.Range(0, plan.Width * plan.Depth).Select(i => (X: i / plan.Depth, Z: i % plan.Depth))
            .Where(cell => plan.ThingAt(cell.X, cell.Z) == Thing.Milelamp)
            .Select(cell => new Vector3(cell.X, plan.Height(cell.X, cell.Z) + LampHead, cell.Z))
            .OrderByDescending(place => Vector3.Dot(place, ahead)))
        {
            FX.Spark("FX/Reveal/Lit", lamp)?.Get<Effect>()?.Color = Sun;
            yield return Wait.Seconds(BetweenLamps);
        }
        FX.Spark("FX/Reveal/Lanterns", stage.Field.Middle);
    }
}
