using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Castles;

/// <summary>The result of a guild in a war.</summary>
/// <param name="Sign">The unit whose face is on the guild's banner.</param>
public readonly record struct WarScore(string Guild, int Sign, int Points);

/// <summary>The result of a war. The winner's banner is larger, so that it stands out.</summary>
public sealed class WarResult : Panel
{
    private const int MostRewards = 3;
    private const float Fall = 0.55f, Later = 0.35f, BannerX = 420, RewardStep = 76;

    private readonly GuildBanner[] banners = [MakeBanner("our banner", Palette.Player), MakeBanner("their banner", Palette.Enemy)];
    private readonly Label[] scores = [MakeScore(), MakeScore()];
    private readonly Ribbon resultWinTeamLabel;
    private readonly Label resultTeamPlayersNameLabel, nothing;
    private readonly GoodsIcon[] rewards = new GoodsIcon[MostRewards];
    private readonly PaperPanel sheet;

    public WarResult()
    {
        (Name, OnTop, Depth, Width, Height) = ("result", true, 20, Screen.LayoutWidth, Screen.LayoutHeight);
        for (int i = 0; i < rewards.Length; i++)
            rewards[i] = new GoodsIcon { Name = $"reward {i + 1}", Width = 64, Height = 64 };
        Children.Add(new Shade { Darkness = 0.45f, Parts = { Anchor.Fill() } });
        Children.Add(banners);
        Children.Add(scores);
        Children.Add(resultWinTeamLabel = new Ribbon { Name = "who won", Height = 62, IsGold = true, Position = new Vector2(0, 232) });
        Children.Add(sheet = new PaperPanel
        {
            Name = "sheet", Width = 520, Height = 300, Position = new Vector2(0, 16),
            Children =
            {
                new Label { Caption = "War_fought", Style = Lettering.Subheading, Position = new Vector2(0, 112) },
                (resultTeamPlayersNameLabel = new Label
                {
                    Name = "who was there", Style = Lettering.Strong, ReadsMarks = false, Width = 450, Height = 66, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, 62),
                }),
                new Rule { Width = 420, Position = new Vector2(0, 10) },
                new Label { Caption = "War_reward", Style = Lettering.Subheading, Position = new Vector2(0, -18) },
                (nothing = new Label
                {
                    Name = "nothing", Text = Caption.Get("War_noReward", $"{CastlePay.PaidWars}"), Style = Lettering.Body, Width = 450,
                    Height = 80, Wraps = true, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -82),
                }),
                rewards,
            },
        });
        Children.Add(new GoldButton
        {
            Name = "home", Caption = "War_home", Icon = "HomeVariant", Width = 280, Height = 70, Position = new Vector2(0, -226),
            Clicked = () => Left?.Invoke(),
        });
    }

    /// <summary>Called when the player wants to go home.</summary>
    public Action? Left { get; set; }

    /// <param name="people">The names of the players who took part.</param>
    public void Show(WarScore ours, WarScore theirs, IReadOnlyList<string> people, params IReadOnlyList<Goods> gains)
    {
        WarScore[] both = [ours, theirs];
        int winner = Math.Sign(theirs.Points - ours.Points);
        for (int i = 0; i < both.Length; i++)
        {
            float side = i == 0 ? -1 : 1;
            bool isWinner = winner == side;
            banners[i].Show(both[i].Sign);
            (banners[i].Brightness, scores[i].Text) = (isWinner || winner == 0 ? 1 : 0.6f, Written(both[i].Points));
            banners[i].Position = new Vector2(side * BannerX, 560);
            banners[i].ScaleTo(isWinner ? 1.25f : 0.9f, Fall);
            banners[i].MoveTo(new Vector2(side * BannerX, 250), Fall).With(Ease.OutCubic, i * 0.12f);
            scores[i].Position = new Vector2(side * BannerX, isWinner ? -108 : -20);
        }
        resultWinTeamLabel.Text = winner == 0 ? Caption.Get("War_both") : Caption.Get("War_won", winner < 0 ? ours.Guild : theirs.Guild);
        resultTeamPlayersNameLabel.Text = string.Join(", ", people);
        nothing.SetShown(gains.Count == 0);
        rewards.Fill(gains, (icon, gain, place) =>
        {
            icon.Setup(gain);
            icon.Position = new Vector2((place - (gains.Count - 1) / 2f) * RewardStep, -82);
        });
        foreach (Widget late in (Widget[])[resultWinTeamLabel, sheet, .. scores])
        {
            late.Alpha = 0;
            late.FadeTo(1, Later).With(Ease.OutCubic, Fall);
        }
    }

    private static GuildBanner MakeBanner(string name, Color side) => new() { Name = name, Side = side, Width = 170, Height = 248 };

    private static Label MakeScore() => new() { Name = "score", Style = Lettering.Number.At(40).In(Palette.Gleam).Outlined(3) };
}
