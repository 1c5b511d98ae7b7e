using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

/// <summary>
/// In a fast battle several actions fit into a second. If each of them brightened or darkened the whole field, the window would flash,
/// which more than three times a second is dangerous to some.
/// </summary>
public sealed class FlashTests : PlayTest
{
    private const int Legions = 6201;

    /// <summary>Flashes within a second. The field stays well below, since its figures, effects and panels add theirs.</summary>
    private const float Most = 1.5f;

    protected override bool AreSeasoned => true;

    private static SceneController Stage => SceneController.ins!;

    [Fact]
    public void A_fast_battle_does_not_flash()
    {
        EnterLobby();
        StageRoad.Enter(new StageVisit(new TestPlay(), 4, 1));
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        foreach (Unit unit in Stage.Battle.Units)
            unit.HP = unit.MaxHP = 100_000;
        Stage.IsAuto = true;
        Watch(seconds: 20, speed: 4);
        Assert.NotEmpty(Stage.Battle.stageCommands);
    }

    [Theory, InlineData(1), InlineData(4)]
    public void The_faces_with_which_legions_begin_do_not_flash(int speed)
    {
        EnterLobby();
        StageRoad.Enter(new StageVisit(new ActionShots.EvenLegions(), Legions, 1));
        Player.WaitUntil("the legions", static () => SceneController.ins?.Figures.Any() == true);
        Watch(seconds: 5, speed);
    }

    /// <summary>Watches the field, with a player who keeps clicking beside it.</summary>
    private void Watch(int seconds, int speed)
    {
        Player.Press($"speed {speed}");
        Pointer.MoveTo(new Vector2(-590, -60));
        List<float> light = [], closeness = [];
        float usual = Stage.View.Camera.Angle;
        for (int i = 0; i * Player.Frame < seconds; i++)
        {
            if (i % 5 == 0)
                Pointer.Press();
            else
                Pointer.Release();
            Player.Step();
            IEnumerable<Shade> shades = Scenes.Active.Roots.SelectMany(static root => root.GetAllBelow<Shade>());
            light.Add(shades.Where(static shade => shade.IsRunning)
                .Aggregate(Light.Ambient.R, static (left, shade) => left * (1 - shade.Darkness * AlphaOf(shade))));
            closeness.Add(usual / Stage.View.Camera.Angle);
        }
        Assert.InRange(MostFlashes(light), 0, Most);
        // On snow, a view that goes to and fro flashes as well.
        Assert.InRange(MostFlashes(closeness), 0, Most);
    }

    private static float AlphaOf(Widget widget) =>
        widget.Alpha * (widget.Object.Parent?.GetAbove<Widget>() is { } parent ? AlphaOf(parent) : 1);

    /// <summary>The most flashes within a second. Each is a change by a tenth, and one back.</summary>
    private float MostFlashes(List<float> values)
    {
        const float Change = 0.1f;
        List<int> turns = [];
        (float low, float high, int way) = (values[0], values[0], 0);
        for (int i = 0; i < values.Count; i++)
        {
            (low, high) = (Math.Min(low, values[i]), Math.Max(high, values[i]));
            int now = way <= 0 && values[i] > low + Change ? 1 : way >= 0 && values[i] < high - Change ? -1 : 0;
            if (now == 0)
                continue;
            turns.Add(i);
            (low, high, way) = (values[i], values[i], now);
        }
        return turns.Select(turn => turns.Count(other => other >= turn && (other - turn) * Player.Frame < 1)).DefaultIfEmpty().Max() / 2f;
    }
}
