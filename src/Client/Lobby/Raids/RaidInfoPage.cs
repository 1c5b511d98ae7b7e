using Vellmarch.Client.Lobby.People;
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

    /// <param name="helpers">The helpers on sale, each with the time left in words.</param>
    public void Show(IReadOnlyList<(RaidBuffObject Row, string Left)> helpers, RaidPoint standing)
    {
        for (int i = 0; i < purchaseBuffList.Length; i++)
        {
            purchaseBuffList[i].SetShown(i < helpers.Count);
            if (i < helpers.Count)
                purchaseBuffList[i].Setup(helpers[i].Row, helpers[i].Left);
        }
        (points.Text, rank.Rank) = (Written(standing.point), standing.rank);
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
