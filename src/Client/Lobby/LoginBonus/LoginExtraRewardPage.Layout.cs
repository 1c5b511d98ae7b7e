namespace Vellmarch.Client.Lobby.LoginBonus;

public sealed partial class LoginExtraRewardPage
{
    private const float CardWidth = 118, CardHeight = 122, CellWidth = 128, WindowWidth = 960, WindowHeight = 500, ViewHeight = 216;

    private FadingView view = null!;
    private Label titleLabel = null!, messageLabel = null!, timeLabel = null!;
    private Grid cells = null!;

    /// <summary>Registers the templates of the campaigns' pages.</summary>
    public static void Register()
    {
        Templates.Register("UIPrefab/FirstWeek", static () => new LoginExtraRewardPage
        {
            Title = "FirstWeek_title", View = "UI/BG/teapot_room",
        });
        Templates.Register("UIPrefab/WelcomeBack", static () => new LoginExtraRewardPage
        {
            Title = "WelcomeBack_title", View = "UI/BG/goat_gate", timeFormat_ends = "WelcomeBack_until",
        });
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "campaign", Width = WindowWidth, Height = WindowHeight,
        Children =
        {
            (view = new FadingView(WindowWidth - 28, ViewHeight) { Position = new Vector2(0, WindowHeight / 2 - 14 - ViewHeight / 2) }),
            (titleLabel = new Label
            {
                Name = "title", Style = Lettering.PageTitle.At(46).Outlined(), Width = 860, Pivot = Pivot.Left,
                Position = new Vector2(-440, 92),
            }),
            (timeLabel = new Label
            {
                Name = "time", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 300, Pivot = Pivot.Right,
                Position = new Vector2(440, 48),
            }),
            (messageLabel = new Label
            {
                Name = "text", Style = Lettering.Body.In(Palette.Paper).Outlined(), Width = 640, Pivot = Pivot.Left,
                Position = new Vector2(-440, 48),
            }),
            (cells = new Grid
            {
                Name = "days", CellWidth = CellWidth, CellHeight = CardHeight, Position = new Vector2(-3 * CellWidth, -66),
            }),
            new GoldButton
            {
                Name = "ok", Caption = "DailyReward_thanks", Width = 260, Height = 68, Position = new Vector2(313, -186), Clicked = Close,
            },
        },
    };
}
