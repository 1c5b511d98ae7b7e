using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Pictures of the way into a stage.</summary>
public static class DeployShots
{
    public static void Register()
    {
        Shots.AddPage("deploy", "/questpage/4/2", "set out");
        Shots.AddPage("quest-info", "/questpage/4/2", "set out", "all about it");
        Shots.AddPage("quest-info-waves", "/questpage/5201/4+0", "set out", "all about it", "next wave");
        Shots.AddPage("ally", "/questpage/4/2", "set out", "place 4");
        Shots.AddPage("supplies", "/questpage/4/2", "set out", "supply");
        Shots.AddPage("action-points", "/aprecoverpage/questpage/60");
    }

    /// <summary>Without a server nobody counts the action points.</summary>
    internal static void FillPoints(TopStatePage page, int points)
    {
        SceneObject[] state = [.. page.Object.FindBelow("state")!.Children];
        int button = Array.FindIndex(state, static part => part.Name == "action points");
        state[button + 1].Get<Label>()!.Text = $"{points} / 120";
        state[button + 2].Get<Label>()!.Text = "4:05";
        state[button + 3].Get<GlassBar>()!.Value = points / 120f;
    }
}
