namespace Vellmarch.Client.Lobby.Legions;

public sealed partial class LegionWarPanel
{
    private const float SheetWidth = 376, FootHeight = 96, ReportsWidth = 330, ReportHeight = 42, Gap = 10;

    private CoinCounter pointLabel = null!;
    private RecordList<string, ReportRow> reports = null!;
    private RoundButton items = null!;
    private StrongholdSheet stageInfoObject = null!;
    private FacilitySheet facilityInfoObject = null!;
    private MarchBar march = null!;

    private void Build()
    {
        Size = Vector2.Zero;
        Parts.Add(new Follows(Topic.Account | Topic.Legions, RefreshUI));
        Children.Add(new Widget
        {
            Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 44) },
            Children =
            {
                (pointLabel = new CoinCounter { Name = "war points", Coin = "war", Width = 124, Position = new Vector2(174, 0) }),
                new StockCounter(LegionPanel.CostItem) { Name = "drum skins", Width = 124, Position = new Vector2(308, 0) },
                (items = Key("items", "BagPersonal", 422, "LegionWar_items", () => LegionItemPanel.Open(chosen!.id))),
                Key("about", "Information", 484, "LegionWar_about", OpenInformation),
                Key("retreat", "ExitRun", 588, "LegionWar_Exit", Exit, Enamel.Coral),
            },
        });
        Children.Add(new GlassPanel
        {
            Name = "reports", Width = ReportsWidth, Height = FootHeight, Position = new Vector2(ReportsWidth / 2 - 616, 0),
            Parts = { Anchor.Upright(bottom: LegionPanel.Frame.Foot) },
            Children =
            {
                (reports = new(new(ReportsWidth - 36, ReportHeight), static () => new ReportRow(), static (row, report) => row.Show(report))
                {
                    Name = "report", Width = ReportsWidth - 20, Height = FootHeight - 12, Ground = Palette.Petrol,
                    Empty = { Caption = "LegionWar_noReports", Style = Lettering.Small.In(Palette.Mist) },
                }),
            },
        });
        float left = ReportsWidth + Gap - 616, right = LegionPanel.SheetRight - SheetWidth - Gap;
        Children.Add(march = new MarchBar(right - left, FootHeight)
        {
            Name = "marching", Position = new Vector2((left + right) / 2, 0), Parts = { Anchor.Upright(bottom: LegionPanel.Frame.Foot) },
            Changing = ChooseLegion,
        });
        Vector2 place = new(LegionPanel.SheetRight - SheetWidth / 2, 0);
        Children.Add(stageInfoObject = new StrongholdSheet
        {
            Name = "stronghold", Width = SheetWidth, Position = place, Marching = GoBattle, Looking = OpenBattleField,
        });
        Children.Add(facilityInfoObject = new FacilitySheet
        {
            Name = "building", Width = SheetWidth, Position = place, Bringing = OpenUpgradeBuilding,
        });
    }

    private static RoundButton Key(string name, string icon, float x, string caption, Action clicked, Enamel enamel = Enamel.Teal) => new()
    {
        Name = name, Icon = icon, Enamel = enamel, Diameter = 50, Position = new Vector2(x, 0), Clicked = clicked,
        Parts = { new Explains(() => new(Caption.Get(caption), "", "")) },
    };

    /// <summary>An event of the war in one line. A long one can be read in full on its slip.</summary>
    private sealed class ReportRow : Label
    {
        public ReportRow()
        {
            (Style, Width, Height, Align) =
                (Lettering.Small.In(Palette.Mist) with { LineHeight = 1.25f }, ReportsWidth - 44, ReportHeight, new Vector2(0, 0.5f));
            (Wraps, MaxLines, Touchable) = (true, 2, true);
            Parts.Add(new Explains(() => new(Session.Caption.Get("LegionWar_reports"), "", Text)));
        }

        public void Show(string report) => Text = report;
    }
}
