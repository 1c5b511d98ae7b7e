using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The helpers who can be hired before a raid, and the player's rank.</summary>
public sealed class RaidInfoPage : UIFramePage
{
    private const float CardStep = 286, RankWidth = 380, Middle = -195, End = 619;

    private readonly RaidBuffCard[] purchaseBuffList = new RaidBuffCard[RaidHelpers.All.Length];

    private Label points = null!;
    private RankMedal rank = null!;

    public override string URL => "/raidinfopage/";

    public override string positionURL => RaidPage.Address;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        CatchUp();
    }

    public override void CatchUp() => StartRoutine(nameof(OpeningList), OpeningList());

    /// <param name="helpers">The helpers on sale.</param>
    public void Show(IReadOnlyList<RaidBuffObject> helpers, RaidPoint standing)
    {
        purchaseBuffList.Fill(helpers, static (card, helper) => card.Setup(helper));
        (points.Text, rank.Rank) = (Written(standing.point), standing.rank);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        foreach (RaidBuffCard card in purchaseBuffList)
            card.ShowTimeLeft();
    }

    private IEnumerator OpeningList()
    {
        Show([], ClientData.instance.userData?.raidPoint ?? new RaidPoint());
        Reply<RaidPoint> reply = new();
        yield return CoroutineHub.AtOnce(ClientData.Raids.UpdatingRaidBuffList(), Server.Do(new GetRaidRank(), reply));
        if (reply.Value is { } standing)
            ClientData.instance.userData!.raidPoint = standing;
        Show(RaidHelpers.OnSale, ClientData.instance.userData?.raidPoint ?? new RaidPoint());
    }

    protected override void Build()
    {
        Depth = 20;
        for (int i = 0; i < purchaseBuffList.Length; i++)
            purchaseBuffList[i] = new RaidBuffCard { Position = new Vector2(Middle + (i - 1) * CardStep, 0) };
        Children.Add(purchaseBuffList);
        Children.Add(new LacquerPanel
        {
            Name = "standing", Width = RankWidth, Position = new Vector2(End - RankWidth / 2, 0), Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.Frame.Spread(
                    0,
                    new Label { Caption = "Raid_standing", Style = Lettering.Heading.In(Palette.Gleam), Position = new Vector2(0, 178) },
                    new Sprite
                    {
                        SpriteName = "glow", Width = 340, Height = 300, Color = Palette.Marigold.Fade(0.35f), Position = new Vector2(0, 50),
                        Children = { (rank = new RankMedal(176)) },
                    },
                    new Rule { IsBright = true, Width = 260, Position = new Vector2(0, -78) },
                    points = new Label
                    {
                        Name = "points", Style = Lettering.PageTitle.At(34).In(Palette.Paper), Position = new Vector2(0, -114),
                    },
                    new Label { Caption = "Raid_crumbs", Style = Lettering.Strong.In(Palette.Mist), Position = new Vector2(0, -148) }),
            },
        });
    }
}
