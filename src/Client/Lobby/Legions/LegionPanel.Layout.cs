namespace Vellmarch.Client.Lobby.Legions;

public sealed partial class LegionPanel
{
    /// <summary>The area of all sheets of the camp: below the title, beside the buttons.</summary>
    internal static new readonly SheetFrame Frame = new(88, 16);

    internal const float SheetLeft = -488, SheetRight = 616, SheetWidth = SheetRight - SheetLeft,
        SheetMiddle = (SheetLeft + SheetRight) / 2;

    private const float KeysWidth = 112, KeyStep = 118, PosterWidth = 456, PosterHeight = 316, HeadTop = 12, StockTop = 44;

    private CoinCounter costLabel = null!;
    private Label titleLabel = null!, infoLabel = null!, drillsWon = null!;
    private Ribbon state = null!;
    private GoldButton warButton = null!;
    private RoundButton missions = null!, drills = null!, errands = null!, editLegionTeamButton = null!, corpsInfoButton = null!;
    private Widget poster = null!, stock = null!, keys = null!;
    private MapIconController country = null!;
    private EditLegionTeamPanel editLegionTeamPanel = null!;
    private EditCorpsTeamPanel editCorpsTeamPanel = null!;
    private CorpsInfomationPanel corpsInfoPanel = null!;
    private LegionWarPanel legionWarPanel = null!;
    private LegionMissionPanel missionPanel = null!, drillPanel = null!;

    /// <summary>The item that pays for troops.</summary>
    internal static int CostItem => ClientData.GetConstValue(ConstDesignTable.ConstID.CorpsCostItemID);

    private (string Name, Widget Panel)[] Tabs => [(MissionTab, missionPanel), (DrillTab, drillPanel), (LegionTab, editLegionTeamPanel)];

    private IEnumerable<(Widget Panel, RoundButton Key)> Sheets =>
        [(missionPanel, missions), (drillPanel, drills), (editLegionTeamPanel, editLegionTeamButton), (corpsInfoPanel, corpsInfoButton)];

    /// <summary>Shows the map of the war behind every sheet, without a bar above it.</summary>
    protected override Widget MakeGround() => country = new MapIconController { Name = "country", Touchable = true };

    protected override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Legions | Topic.Account, RefreshStatus));
        Head.Object.Get<Anchor>()!.Top = new Edge(1, -HeadTop);
        Children.Add(stock = new Widget
        {
            Name = "stock", Size = Vector2.Zero, Parts = { Anchor.Upright(top: StockTop) },
            Children =
            {
                (costLabel = new CoinCounter
                {
                    Name = "march points", Coin = "march", Width = 172, Position = new Vector2(356, 0),
                    More = static () => LegionPointItemPanel.Open(wanted: 0),
                }),
                new StockCounter(CostItem) { Name = "drum skins", Width = 140, Position = new Vector2(538, 0) },
            },
        });
        Children.Add(keys = new LacquerPanel
        {
            Name = "keys", Width = KeysWidth, Position = new Vector2(KeysWidth / 2 - 616, 0), Touchable = true, Parts = { Frame.Fill() },
            Children =
            {
                Frame.AtTop(
                    missions = Key(0, "see missions", "MapMarkerCheck", "Legion_Mission"),
                    drills = Key(1, "see drills", "ShieldSword", "Legion_Drill"),
                    errands = Key(2, "see errands", "Footprints", "Legion_errands"),
                    editLegionTeamButton = Key(3, "edit legions", "FlagVariant", "Legion_teams"),
                    corpsInfoButton = Key(4, "barracks", "AccountGroup", "Legion_troops")),
            },
        });
        errands.Parts.Add(new ButtonController { goURL = "/expeditionpage/", comesBack = true });
        drills.Children.Add(drillsWon = new Label
        {
            Name = "won today", Style = Lettering.Small.In(Palette.Mist), Position = new Vector2(0, -64),
        });
        Children.Add(poster = new PaperPanel
        {
            Name = "war", Width = PosterWidth, Height = PosterHeight, Position = new Vector2(SheetRight - PosterWidth / 2, 0),
            Parts = { Anchor.Upright(bottom: Frame.Foot) },
            Children =
            {
                (state = new Ribbon { Name = "state", Height = 32, Position = new Vector2(0, PosterHeight / 2 - 6) }),
                (titleLabel = new Label { Name = "title", Style = Lettering.Heading.At(34), Position = new Vector2(0, 96) }),
                new Rule { Width = 320, Position = new Vector2(0, 66) },
                (infoLabel = new Label
                {
                    Name = "info", Style = Lettering.Body, Width = PosterWidth - 72, Height = 96, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 10),
                }),
                (warButton = new GoldButton
                {
                    Name = "to war", Icon = "SwordCross", Invites = true, Width = PosterWidth - 80, Height = Measures.GreatButton,
                    Position = new Vector2(0, -96), Clicked = SwitchLegionWar,
                }),
            },
        });
        Children.Add(missionPanel = new LegionMissionPanel(LegionMissionType.Mission) { Name = "mission sheet" });
        Children.Add(drillPanel = new LegionMissionPanel(LegionMissionType.Drill) { Name = "drill sheet" });
        Children.Add(editLegionTeamPanel = new EditLegionTeamPanel { Name = "legion sheet", Placing = PlaceTroops });
        Children.Add(editCorpsTeamPanel = new EditCorpsTeamPanel { Name = "formation", Left = () => Open(editLegionTeamPanel) });
        Children.Add(corpsInfoPanel = new CorpsInfomationPanel { Name = "troop sheet" });
        Children.Add(legionWarPanel = new LegionWarPanel(country) { Name = "war map", Left = OpenCamp });
        foreach ((Widget panel, RoundButton key) in Sheets)
            (key.TakesBack, key.Clicked) = (true, () => Toggle(panel));
        // Sheets fetch what they show as soon as they are visible.
        Open(null);
    }

    private static RoundButton Key(int place, string name, string icon, string caption) => new()
    {
        Name = name, Icon = icon, Caption = caption, Diameter = 60, Position = new Vector2(0, Frame.Height / 2 - 52 - place * KeyStep),
    };
}
