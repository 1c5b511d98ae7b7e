using Vellmarch.Client.Lobby.LoginBonus;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The calendar of presents beside the home page.</summary>
public sealed class LobbyExtraUI : Widget
{
    public const string Path = "UIPrefab/LobbyExtraUI";

    private LobbyExtraUI()
    {
        (Width, Height) = (84, 96);
        Parts.Add(new Anchor { Right = new Edge(1, -24), Top = new Edge(1, -Measures.TopBarHeight - 12) });
        Children.Add(new RoundButton
        {
            Name = "open calendar", Icon = "CalendarStar", Enamel = Enamel.Gold, Diameter = 64, Caption = "Shortcut_calendar",
            Position = new(0, 14), Clicked = OpenCalendar,
        });
    }

    public static void Register() => Templates.Register(Path, static () => new LobbyExtraUI());

    private static void OpenCalendar() => UIFrameManager.Open<DailyRewardPage>();
}
