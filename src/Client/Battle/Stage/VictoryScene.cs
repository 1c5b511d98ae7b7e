using Vellmarch.Client.Battle.Field;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The company cheers: whoever struck the last blow first, then the others around them. A press ends it.</summary>
internal static class VictoryScene
{
    private const float Closer = 0.62f, Near = 2.5f, Silence = 0.15f, Spread = 0.12f, BannerAfter = 0.6f, Whole = 2.2f, Clearing = 0.3f;

    public static IEnumerator Play(SceneController stage)
    {
        stage.SetUnitPanelVisbility(false);
        foreach (Widget panel in stage.Hud.Object.Children.Select(static child => child.Get<Widget>()).OfType<Widget>())
        {
            if (panel != stage.Hud.Banner)
                panel.FadeTo(0, Clearing);
        }
        UnitFigure[] company = [.. stage.Figures.Where(static figure => figure.Unit is { IsFoe: false, IsProp: false })];
        UnitFigure? victor = Array.Find(company, figure => figure.Unit.ID == stage.Actions.Victor) ?? company.FirstOrDefault();
        if (victor)
        {
            Vector3 middle = victor.Object.Position;
            company = [.. company.OrderBy(figure => Vector3.Distance(figure.Object.Position, middle))];
            stage.View.Zoom(
                [.. company.Select(static figure => figure.Object.Position).Where(place => Vector3.Distance(place, middle) < Near)],
                Closer);
        }
        for (int i = 0; i < company.Length; i++)
        {
            company[i].Face(stage.View.Camera.Object.Position);
            company[i].StartRoutine("clip", company[i].Cheer(Silence + i * Spread));
        }
        bool isTold = false;
        for (float passed = 0; passed < Whole && !Pointer.WentDown(); passed += Clock.Delta)
        {
            if (passed > BannerAfter && !isTold)
            {
                isTold = true;
                stage.StartRoutine("outcome", stage.Hud.Announce(hasWon: true));
            }
            yield return null;
        }
    }
}
