using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>The arena's ranking, rules and rewards.</summary>
public sealed class ArenaBoard : LobbyPanel
{
    private const float WindowWidth = 820, WindowHeight = 560, Inside = 740, RuleStep = 82;

    private static readonly (string Icon, string Caption)[] Rules =
    [
        ("SwordCross", "Arena_rule_rounds"), ("TimerSand", "Arena_rule_turns"), ("ShieldSword", "Arena_rule_home"),
        ("Podium", "Arena_rule_points"),
        ("Calendar", "Arena_rule_season"),
    ];

    private ChoiceRow<Chip> views = null!;
    private RecordList<RankedPlayer, RankRow> ranking = null!;
    private RecordList<(string Caption, CommonlyObject Goods), ArenaGain> gains = null!;
    private Widget rules = null!, spending = null!;
    private Label standing = null!;

    public override string URL => "/arenaboard/";

    private static IReadOnlyList<(string Caption, CommonlyObject Goods)> Brings =>
    [
        ("Arena_forVictory", Standing(ArenaPay.Victory)), ("Arena_forDefeat", Standing(ArenaPay.Defeat)),
        ("Arena_forHolding", Standing(ArenaPay.Defence)),
    ];

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        (ranking.Records, gains.Records) = ([], Brings);
        OpenView(0);
        StartRoutine("ranking", FetchRanking());
    }

    public void OpenView(int view)
    {
        views.Current = view;
        ranking.SetShown(view == 0);
        rules.SetShown(view == 1);
        gains.SetShown(view == 2);
        spending.SetShown(view == 2);
        standing.Text = Caption.Get("Arena_spend", Numbers.Written(Purse.AmountOf(Purse.Standing, 0)));
    }

    /// <summary>A rule with its numbers.</summary>
    private static string WordsOf(string rule) =>
        Caption.Get(rule, $"{ArenaPay.Victory}", $"{ArenaPay.Defeat}", $"{ArenaPay.Defence}");

    private static CommonlyObject Standing(int amount) => new(Purse.Standing, 0, amount);

    private IEnumerator FetchRanking()
    {
        Reply<List<ArenaRank>> reply = new();
        yield return Server.Do(new GetArenaRanking(), reply);
        if (reply.Value is not { Count: > 0 } ranks)
            yield break;
        float most = Math.Max(1, ranks[0].score);
        yield return OtherPlayers.Fetch([.. ranks.Select(static rank => rank.UID)], players => ranking.Records =
        [
            .. ranks.Join(
                players, static rank => rank.UID, static player => player.UID,
                (rank, player) => new RankedPlayer(player, rank.place, rank.score, rank.score / most)),
        ]);
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "window", Width = WindowWidth, Height = WindowHeight,
        Children =
        {
            (views = new ChoiceRow<Chip>(180, 40, "Arena_best", "Arena_rules", "Arena_brings")
            {
                Name = "views", Chosen = OpenView, Position = new Vector2(-Inside / 2, WindowHeight / 2 - Corner),
            }),
            WayOut(WindowWidth, WindowHeight),
            (ranking = new(
                new(Inside - 24, RankRow.RowHeight + 4), static () => new RankRow(Inside - 24), static (row, one) => row.Show(one, "gold"))
            {
                Name = "ranking", Width = Inside, Height = 450, Ground = Palette.Cream, Position = new Vector2(0, -34),
            }),
            (rules = new Widget
            {
                Name = "rules", Size = Vector2.Zero,
                Children =
                {
                    Rules.Select(static (rule, i) => new IconLabel
                    {
                        Icon = rule.Icon, Text = WordsOf(rule.Caption), IconSize = 32, IconColor = Palette.Bronze,
                        Style = Lettering.Body.At(18),
                        Width = Inside, Height = 60,
                        Wraps = true, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                        Position = new Vector2(-Inside / 2, 152 - i * RuleStep),
                    }),
                },
            }),
            (gains = new(
                new(Inside - 24, ArenaGain.RowHeight + 8), static () => new ArenaGain(Inside - 24),
                static (row, one) => row.Show(one.Caption, one.Goods))
            {
                Name = "gains", Width = Inside, Height = 450, Ground = Palette.Cream, Position = new Vector2(0, -34),
            }),
            (spending = new Widget
            {
                Name = "what it buys", Size = Vector2.Zero, Position = new Vector2(0, -94),
                Children =
                {
                    new Rule { Width = Inside - 80 },
                    (standing = new Label
                    {
                        Name = "standing", Style = Lettering.Body, Width = Inside - 80, Height = 60, Wraps = true,
                        Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -50),
                    }),
                },
            }),
        },
    };
}

/// <summary>A reward of the arena, and what earns it.</summary>
public sealed class ArenaGain : Slip
{
    public const float RowHeight = 72;

    private readonly GoodsIcon goods;
    private readonly Label words;

    public ArenaGain(float width)
    {
        (Width, Height, Touchable) = (width, RowHeight, false);
        Children.Add(goods = new GoodsIcon { Name = "goods", Width = 56, Height = 56, Position = new Vector2(44 - width / 2, 0) });
        Children.Add(words = new Label
        {
            Name = "for what", Style = Lettering.Strong, Width = width - 100, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(86 - width / 2, 0),
        });
    }

    public void Show(string caption, CommonlyObject brings)
    {
        words.Text = Caption.Get(caption);
        goods.Setup(brings);
    }
}
