using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.Raids;

public sealed partial class RaidWaitingPage
{
    private const float PlacesWidth = 752, ViewWidth = 472, PlaceStep = 180, Inside = 424, Left = -616, FactStep = 230,
        HelperHeight = 108, BarRoom = 18, Rim = 16;

    private readonly RaidAllyCard[] teammateList = new RaidAllyCard[RaidCard.MaxMember];
    private readonly ValueRow[] totalBuff = new ValueRow[RaidHelpers.All.Length];

    private ChoiceRow<Tab> views = null!;
    private TalkPane chatBoxPage = null!;
    private LacquerPanel purchasePage = null!;
    private RecordList<RaidBuffObject, HelperSlip> helpersOnSale = null!;
    private GoldButton EnterBtn = null!;
    private CoralButton KickBtn = null!;

    protected override void Build()
    {
        base.Build();
        // Friends need the number of the room, which stands behind the title.
        Head.Width = PlacesWidth + ViewWidth;
        for (int i = 0; i < teammateList.Length; i++)
            teammateList[i] = new RaidAllyCard
            {
                Name = $"place {i + 1}", Position = new Vector2((i - 1.5f) * PlaceStep, 92), Clicked = SelectTarget,
            };
        for (int i = 0; i < totalBuff.Length; i++)
            totalBuff[i] = new ValueRow
            {
                Icon = RaidHelpers.SignOf(RaidHelpers.All[i]), Caption = RaidHelpers.All[i], IsOnLacquer = true, Width = FactStep - 26,
                Position = new Vector2((i - 1) * FactStep, 0),
            };
        Children.Add(new PaperPanel
        {
            Name = "places", Width = PlacesWidth, Position = new Vector2(Left + PlacesWidth / 2, 0), Parts = { Tabbed.Fill() },
            Children =
            {
                Tabbed.Spread(160, teammateList),
                Tabbed.AtFoot(
                    new GlassPanel
                    {
                        Name = "helpers", Width = PlacesWidth - 50, Height = 46, Position = new Vector2(0, Tabbed.FootLine + 70),
                        Children = { totalBuff },
                    },
                    KickBtn = new CoralButton
                    {
                        Name = "ask to leave", Caption = "Raid_kick", Icon = "AccountRemove", Width = 230,
                        Position = new Vector2(-236, Tabbed.FootLine), Clicked = KickOutTeammate,
                    },
                    EnterBtn = new GoldButton { Name = "start", Clicked = EnterIntoStage }),
            },
        });
        Children.Add(Tabbed.Above(views = new ChoiceRow<Tab>(146, 44, "Raid_talk", "Raid_helpers")
        {
            Name = "tabs", Position = new Vector2(616 - ViewWidth + 14, 22), Chosen = OpenView,
        }));
        Vector2 aside = new(616 - ViewWidth / 2, 0);
        Children.Add(chatBoxPage = new TalkPane(Tabbed, ViewWidth) { Position = aside, Said = SendChatMsg });
        Children.Add(purchasePage = new LacquerPanel
        {
            Name = "helpers on sale", Width = ViewWidth, Position = aside, Parts = { Tabbed.Fill() },
            Children =
            {
                (helpersOnSale = new(
                    new(Inside, HelperHeight + 8),
                    () => new HelperSlip(Inside, HelperHeight) { Hired = TellHelper },
                    static (slip, helper) => slip.Show(helper))
                {
                    Name = "list", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
                    Parts = { Tabbed.Fill(20, Rim) },
                }),
            },
        });
    }
}
