namespace Vellmarch.Client.Lobby.Legions;

public sealed partial class LegionWarPanel
{
    private const float SheetWidth = 376, FootHeight = 96, ReportsWidth = 330, Gap = 10;

    private CoinCounter pointLabel = null!;
    private Label reportLabel = null!;
    private RoundButton items = null!;
    private StrongholdSheet stageInfoObject = null!;
    private FacilitySheet facilityInfoObject = null!;
    private MarchBar march = null!;

    private void Build()
    {
        Size = Vector2.Zero;
        Parts.Add(new Follows(Topic.Account, () => RefreshUI(currentLegion)));
        Children.Add(new Widget
        {
            Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 44) },
            Children =
            {
                (pointLabel = new CoinCounter { Name = "war points", Coin = "war", Width = 124, Position = new Vector2(174, 0) }),
                new StockCounter(LegionPanel.CostItem) { Name = "drum skins", Width = 124, Position = new Vector2(308, 0) },
                (items = Key("items", "BagPersonal", 422, "LegionWar_items")),
                Key("about", "Information", 484, "LegionWar_about"),
                Key("retreat", "ExitRun", 588, "LegionWar_Exit", Enamel.Coral),
            },
        });
        items.Clicked = () => LegionItemPanel.Open(chosen!.id);
        Children.Add(new GlassPanel
        {
            Name = "reports", Width = ReportsWidth, Height = FootHeight, Position = new Vector2(ReportsWidth / 2 - 616, 0),
            Parts = { Anchor.Upright(bottom: LegionPanel.Frame.Foot) },
            Children =
            {
                (reportLabel = new Label
                {
                    Name = "report", Style = Lettering.Small.In(Palette.Mist) with { LineHeight = 1.5f }, Width = ReportsWidth - 28,
                    Height = FootHeight - 12, Wraps = true, MaxLines = 3, Align = new Vector2(0, 0.5f),
                }),
            },
        });
        float left = ReportsWidth + Gap - 616, right = LegionPanel.SheetRight - SheetWidth - Gap;
        Children.Add(march = new MarchBar(right - left, FootHeight)
        {
            Name = "march", Position = new Vector2((left + right) / 2, 0), Parts = { Anchor.Upright(bottom: LegionPanel.Frame.Foot) },
            Changing = ChooseLegion,
        });
        Vector2 place = new(LegionPanel.SheetRight - SheetWidth / 2, 0);
        Children.Add(stageInfoObject = new StrongholdSheet { Name = "stronghold", Width = SheetWidth, Position = place });
        Children.Add(facilityInfoObject = new FacilitySheet { Name = "building", Width = SheetWidth, Position = place });
    }

    private static RoundButton Key(string name, string icon, float x, string caption, Enamel enamel = Enamel.Teal) => new()
    {
        Name = name, Icon = icon, Enamel = enamel, Diameter = 50, Position = new Vector2(x, 0),
        Parts = { new Explains(() => new(Caption.Get(caption), "", "")) },
    };
}
