namespace Vellmarch.Client.Lobby.Units;

public sealed partial class UnitDetailPage
{
    private const float TabWidth = 128, SignsX = 172;

    private UnitPortrait portrait = null!;
    private ChoiceRow<Tab> tabs = null!;
    private RoundButton locker = null!, dismiss = null!;
    private Label place = null!;
    private Widget signs = null!, arrows = null!;
    private LevelUpMoment moment = null!;
    private ModelFrame figure = null!;
    private SpeechBubble greeting = null!;

    protected override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Account, Follow));
        Children.Add(arrows = new Widget
        {
            Name = "neighbours", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 104) },
            Children =
            {
                (place = new Label
                {
                    Name = "place", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Pivot = Pivot.Right,
                    Position = new Vector2(490, 0),
                }),
                new RoundButton { Name = "previous", Icon = "ChevronLeft", Position = new Vector2(532, 0), Clicked = () => Step(-1) },
                new RoundButton { Name = "next", Icon = "ChevronRight", Position = new Vector2(590, 0), Clicked = () => Step(1) },
            },
        });
        Children.Add(portrait = new UnitPortrait
        {
            Name = "portrait", Position = new Vector2(-406, 0), Parts = { Frame.Fill() },
            Children =
            {
                // The figure can take the place of the picture.
                (figure = new ModelFrame { Name = "figure", Width = 380, Height = 420, Position = new Vector2(0, 50) }),
            },
        });
        Children.Add(greeting = new SpeechBubble
        {
            Name = "greeting", SpeakerIsRight = true, Width = 220, Pivot = Pivot.Bottom, Position = new Vector2(-476, 0), Touchable = false,
            Parts = { Anchor.Upright(bottom: Frame.Foot + 156) },
        });
        greeting.Hide();
        Children.Add(moment = new LevelUpMoment { Name = "moment", Position = new Vector2(-406, -20) });
        Children.Add(signs = new Widget
        {
            Name = "signs", Size = Vector2.Zero, Parts = { Anchor.Upright(top: Frame.Top) },
            Children =
            {
                new RoundButton { Name = "voice", Clicked = Speak, Icon = "VolumeHigh", Position = new Vector2(SignsX - 406, -40) },
                new RoundButton
                {
                    Name = "figure", TakesBack = true, Clicked = TurnFigure, Icon = "Rotate3dVariant",
                    Position = new Vector2(SignsX - 406, -98),
                },
                (locker = new RoundButton
                {
                    Name = "lock", TakesBack = true, Clicked = TurnLock, Position = new Vector2(SignsX - 406, -156),
                }),
                (dismiss = new RoundButton
                {
                    Name = "dismiss", Icon = "HomeExportOutline", Enamel = Skin.Widgets.Enamel.Paper, Clicked = Dismiss,
                    Position = new Vector2(SignsX - 406, -214),
                    Parts = { new Explains(static () => new GoodsDetails(Caption.Get("Unit_dismiss"), "", "")) },
                }),
            },
        });
        Children.Add(new Widget
        {
            Name = "top", Size = Vector2.Zero, Parts = { Anchor.Upright(top: Tabbed.Top + 1) },
            Children =
            {
                (tabs = new ChoiceRow<Tab>(TabWidth, 44, [.. Tabs.Select(static tab => tab.Caption)])
                {
                    Name = "tabs", Chosen = tab => OpenTab(tab), Position = new Vector2(-148, 22),
                }),
            },
        });
    }
}
