namespace Vellmarch.Client.Castles;

public sealed partial class GVGbasicPage
{
    private const int Teams = 3;
    private const float Margin = 16, NewsWidth = 352, NewsHeight = 326, TeamStep = 92;

    private readonly WarTeamKey[] teams = [.. Enumerable.Range(0, Teams).Select(static place => new WarTeamKey(place)
    {
        Touchable = false,
    })];
    private GlassPanel state = null!;
    private Label timeLabel = null!, attackLabel = null!;
    private EnamelButton attack = null!, face = null!, mend = null!;
    private CountBadge enemyAttackNumLabel = null!;
    private ChoiceRow<Chip> views = null!;
    private BaseScrollView<FieldNote> battleInfoLabel = null!, chatRoomLabel = null!;
    private InputField chatRoomSendLabel = null!;

    public CastleState Ours { get; private set; } = null!;

    public CastleState Theirs { get; private set; } = null!;

    public IReadOnlyList<WarTeamKey> OwnTeams => teams;

    private void Build()
    {
        (Name, Width, Height) = ("castles", Screen.LayoutWidth, Screen.LayoutHeight);
        for (int i = 0; i < Teams; i++)
            teams[i].Position = new Vector2(teams[i].Width / 2, (Teams - 1 - i) * TeamStep + teams[i].Height / 2);
        Children.Add(state = new GlassPanel
        {
            Name = "state", Width = 980, Height = 76, Pivot = Pivot.Top, Parts = { Anchor.Upright(top: 0) },
            Children =
            {
                (Ours = new CastleState(isOurs: true) { Name = "our castle" }), (Theirs = new CastleState(isOurs: false)
                {
                    Name = "their castle",
                }),
                (timeLabel = new Label
                {
                    Name = "time", Style = Lettering.Number.At(30).In(Palette.Paper), Position = new Vector2(0, -28),
                }),
                new Label { Caption = "War_left", Style = Lettering.Small.In(Palette.Mist), Position = new Vector2(0, -56) },
            },
        });
        Children.Add(new RoundButton
        {
            Name = "back", Icon = "ArrowLeftBold", Enamel = Enamel.Gold, LeadsBack = true, Parts = { Corner(left: Margin, top: Margin) },
            Clicked = () => Left?.Invoke(),
        });
        Children.Add(new Widget
        {
            Name = "teams", Size = Vector2.Zero, Parts = { Corner(left: Margin, bottom: Margin) }, Children = { teams },
        });
        Children.Add(new Widget
        {
            Name = "orders", Size = Vector2.Zero, Position = new Vector2(-20, 0), Parts = { Anchor.Upright(bottom: 0) },
            Children =
            {
                (attackLabel = new Label
                {
                    Name = "what goes on", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 540,
                    Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, 118),
                }),
                (mend = new TealButton
                {
                    Name = "mend", Caption = "War_mend", Icon = "Hammer", Width = 156, Height = 58, Position = new Vector2(-200, 48),
                    Clicked = () => Ordered?.Invoke(AttackType.fix),
                }),
                (attack = new GoldButton
                {
                    Name = "attack", Caption = "War_attack", Icon = "SwordCross", Width = 226, Height = Measures.GreatButton,
                    Position = new Vector2(0, 58),
                    Clicked = () => Ordered?.Invoke(AttackType.attack),
                }),
                (face = new CoralButton
                {
                    Name = "face them", Caption = "War_face", Icon = "ShieldSword", Width = 166, Height = 58,
                    Position = new Vector2(204, 48), Invites = true,
                    Clicked = () => Ordered?.Invoke(AttackType.defend),
                    Children = { (enemyAttackNumLabel = new CountBadge { Name = "attackers", Position = new Vector2(74, 28) }) },
                }),
            },
        });
        Children.Add(new GlassPanel
        {
            Name = "news", Width = NewsWidth, Height = NewsHeight, Parts = { Corner(right: Margin, bottom: Margin) },
            Children =
            {
                (views = new ChoiceRow<Chip>(158, 36, "War_report", "War_talk")
                {
                    Name = "views", Chosen = OpenView, Position = new Vector2(-162, 138),
                }),
                (battleInfoLabel = News("report")),
                (chatRoomLabel = News("talk")),
                (chatRoomSendLabel = new InputField
                {
                    Name = "say", Width = 272, Height = Measures.Touch, CharacterLimit = 60, Hint = Label.TextOf("Chat_hint") ?? "",
                    Submitted = _ => SendMsg(),
                    Position = new Vector2(-26, -130),
                }),
                new RoundButton { Name = "say it", Icon = "Send", Diameter = 44, Position = new Vector2(142, -130), Clicked = SendMsg },
            },
        });
        // Both have the same place.
        chatRoomLabel.Hide();
    }

    private static BaseScrollView<FieldNote> News(string name) =>
        new(new BaseUITable<FieldNote> { Gap = new Vector2(0, 7), Comparison = ItemNames.SortByNumericNameAscending })
        {
            Name = name, Width = 332, Height = 206, Ground = Palette.Petrol, Position = new Vector2(2, 8),
        };

    private static Anchor Corner(float? left = null, float? right = null, float? top = null, float? bottom = null) => new()
    {
        Left = left is { } x ? new Edge(0, x) : null, Right = right is { } end ? new Edge(1, -end) : null,
        Top = top is { } y ? new Edge(1, -y) : null, Bottom = bottom is { } foot ? new Edge(0, foot) : null,
    };
}
