using Vellmarch.Server.Arena;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Lotteries;
using Vellmarch.Server.Shop;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Web;

namespace Vellmarch.Server.Web;

/// <summary>
/// The pages by their addresses. Rules and numbers come from the tables that the game uses, rankings from the accounts. A page that
/// concerns a single player asks those without a ticket to open it in the game.
/// </summary>
public static class WebPages
{
    private const int Best = 50;

    private static readonly string[] ArenaRules =
        ["Arena_rule_rounds", "Arena_rule_turns", "Arena_rule_home", "Arena_rule_points", "Arena_rule_season"];

    private static readonly string[] LegionRules =
    [
        "LegionWar_rule_march", "LegionWar_rule_break", "LegionWar_rule_fallen", "LegionWar_rule_spirit", "LegionWar_rule_build",
        "LegionWar_rule_week",
    ];

    /// <summary>Writes a page; null when there is none with this address. Each page has only one, so that few have to be kept.</summary>
    /// <param name="isKnown">Whether the reader is a player whom the call knows.</param>
    public static PageWriter? Write(Call call, string path, bool isKnown) => path.Split('/') switch
    {
        ["news"] => AllNews(call),
        ["news", string name] => OneNews(call, name),
        ["event", string area] when int.TryParse(area, out int id) && $"{id}" == area => Event(call, id, isKnown),
        ["bell", string bell] when int.TryParse(bell, out int id) && $"{id}" == bell => Bell(call, id, isKnown),
        ["draws"] => ForPlayers(call, isKnown, "Web_draws", Draws),
        ["club"] => Club(call),
        ["guild", "rules"] => GuildRules(call),
        ["guild", "ranking"] => GuildRanking(call, isKnown),
        ["arena", "ranking"] => ArenaRanking(call, isKnown),
        ["arena", "rules"] => ArenaRulesPage(call),
        ["arena", "rewards"] => ArenaRewards(call),
        ["legions", "rules"] => Rules(call, "LegionWar_about", LegionRules),
        _ => null,
    };

    /// <summary>A text of the world, with its numbers.</summary>
    private static string Say(Call call, string caption, params object[] parts) => Blanks.Fill(call.Tables.Caption(caption), parts);

    private static PageWriter Titled(Call call, string caption) => new(call.Tables.Caption(caption));

    private static PageWriter ForPlayers(Call call, bool isKnown, string title, Action<Call, PageWriter> write)
    {
        PageWriter page = Titled(call, title);
        if (isKnown)
            write(call, page);
        else
            page.Text(Say(call, "Web_inGame"));
        return page;
    }

    private static PageWriter Rules(Call call, string title, IEnumerable<string> rules)
    {
        PageWriter page = Titled(call, title);
        page.List(rules.Select(rule => call.Tables.Caption(rule)));
        return page;
    }

    private static PageWriter AllNews(Call call)
    {
        PageWriter page = Titled(call, "Title_News");
        List<News.Item> news = call.Server.News.Current;
        foreach (News.Item item in news)
        {
            if (item.Picture != "")
                page.Picture(item.Picture);
            page.Heading(item.Title, $"{WebGateway.Root}news/{Uri.EscapeDataString(item.Name)}");
            page.Note(DateOf(call, item));
        }
        if (news.Count == 0)
            page.Text(Say(call, "Web_noNews"));
        return page;
    }

    private static PageWriter? OneNews(Call call, string name)
    {
        if (call.Server.News.Current.Find(item => item.Name == name) is not { } item)
            return null;
        PageWriter page = new(item.Title) { Opening = item.Message };
        if (item.Picture != "")
            page.Picture(item.Picture);
        if (DateOf(call, item) is { Length: > 0 } date)
            page.Note(date);
        page.Markup(item.Html);
        return page;
    }

    private static string DateOf(Call call, News.Item item) => item.From == DateTime.MinValue ? "" : Written(call, item.From);

    private static string Written(Call call, DateTime date) => new DateWords(call.Tables.Caption).Write(date, "Date_day");

    /// <summary>What a festival is about: when it is, what is cheaper, and the way to its first stage.</summary>
    private static PageWriter? Event(Call call, int area, bool isKnown)
    {
        if (call.Tables.Areas.Find(one => one.groupId == area) is not { } group
            || Festival.Of(call.Tables, festival => festival.area == area, call.Now.Date) is not { } window)
            return null;
        PageWriter page = Titled(call, $"Area_{area}");
        page.Note(Say(call, "Web_dates", Written(call, window.Begin), Written(call, window.End.AddDays(-1))));
        page.Text(Say(call, "Web_festival"));
        page.List(Festival.Plan(call.Tables, area, call.Now.Date).OrderBy(static day => day.Time.Begin).Select(day => Say(
            call, $"Web_day_{day.What.type}", Written(call, day.Time.Begin), Written(call, day.Time.End.AddDays(-1)),
            day.What.value / 10)));
        if (!window.Holds(call.Now.Date))
            return page;
        if (isKnown && StageRules.AccessOf(call, call.Player).WhatIsBefore(group) is { } before)
            page.Text(Say(call, "Quests_after", call.Tables.Caption(call.Tables.Areas.Find(one => one.groupId == before)?.name ?? "")));
        else
            page.Key(Say(call, "Web_go"), PageMessage.ToStage(group.groupId, 1));
        return page;
    }

    /// <summary>Players read what the bell can bring them now, everybody else what it can ever bring.</summary>
    private static PageWriter? Bell(Call call, int id, bool isKnown)
    {
        if (LotteryRow.Open(call).Find(row => row.lottery.lotteryID == id) is not { } row)
            return null;
        PageWriter page = new(call.Tables.Caption(row.lottery.caption ?? ""));
        int all = Math.Max(1, row.pools.Sum(static pool => pool.share));
        foreach (LotteryRow.Pool pool in row.pools)
        {
            page.Heading($"{Say(call, pool.rare > 0 ? $"Rare_{pool.rare}" : "Bell_goods")}: {100f * pool.share / all:0.##}%");
            int[] prizes = [.. isKnown
                ? row.PrizesFor(call, pool) : pool.ids.Concat((pool.later ?? []).Select(static late => late.id))];
            int[] featured = isKnown ? [.. row.ShownOff(call.Player).Intersect(prizes)] : [];
            if (featured.Length > 0 && featured.Length < prizes.Length)
            {
                page.Text(Say(call, "Web_featured", $"{100f * pool.share / all / LotteryDraws.FeaturedOneIn:0.##}", Names(featured)));
                prizes = [.. prizes.Except(featured)];
            }
            page.Text(Names(prizes));

            string Names(int[] some) =>
                string.Join(", ", some.Select(prize => Named(call, new GoodsAmount(pool.type, prize, pool.amount))));
        }
        if (row.leastInTen > 0)
            page.Text(Say(call, "Web_promise", row.leastInTen));
        if (row.lottery.dailyMax > 0)
            page.Text(Say(call, "Web_dailyMax", row.lottery.dailyMax));
        return page;
    }

    private static void Draws(Call call, PageWriter page)
    {
        List<DrawLog.Line> lines = call.Own<DrawLog>().lines;
        if (lines.Count == 0)
            page.Text(Say(call, "Web_noDraws"));
        else
            page.Table(
                [Say(call, "Web_when"), Say(call, "Web_bell"), Say(call, "Web_prize")],
                [.. lines.AsEnumerable().Reverse().Select(line => new object[]
                {
                    line.Moment, call.Tables.Caption(line.bell), Named(call, line.prize),
                })]);
    }

    private static PageWriter Club(Call call)
    {
        ClubTable club = ClubTable.Of(call);
        PageWriter page = Titled(call, "Club_title");
        page.Text(Say(call, "Club_about"));
        page.Heading(Say(call, "Club_today"));
        page.List(club.daily.Select(gift => Named(call, gift)));
        page.Heading(Say(call, "Web_chair", club.days));
        page.List(club.prices.Select(price => Named(call, price)));
        page.Text(Say(call, "Club_rule"));
        return page;
    }

    private static PageWriter GuildRules(Call call)
    {
        KnightsGuildSetting settings = call.Tables.Get<KnightsGuildSetting>();
        PageWriter page = Titled(call, "Web_guildRules");
        page.List(
        [
            Say(call, "Web_guild_join", settings.Restricts?.enableLevel ?? 0), Say(call, "Web_guild_found", settings.Restricts?.level ?? 0),
            Say(call, "Web_guild_head"),
            Say(call, "Web_guild_points", call.Tables.Constant(ConstDesignTable.ConstID.PersonMaxActivityPointID)),
            Say(call, "Web_guild_buildings"), Say(call, "Web_guild_cellar"), Say(call, "Web_guild_castles"),
        ]);
        // Each row names the points at which its level ends.
        List<KnightsGuildLevelUp> levels = call.Tables.Rows<KnightsGuildLevelUp>();
        page.Table(
            [Say(call, "Web_level"), Say(call, "Web_guild_pointsNeeded"), Say(call, "Web_guild_seats")],
            [.. levels.Select((row, i) => new object[] { row.guild_lv, i > 0 ? levels[i - 1].guild_exp : 0, row.guild_member })]);
        return page;
    }

    private static PageWriter GuildRanking(Call call, bool isKnown)
    {
        string own = isKnown ? GuildCommand.Find(call.Work, call.Player)?.guildID ?? "" : "";
        List<KnightsGuildObject> best =
        [
            .. call.Work.All<KnightsGuildObject>($"1 = 1 ORDER BY json ->> '{nameof(KnightsGuildObject.rank)}', owner LIMIT @0", Best),
        ];
        PageWriter page = Titled(call, "Web_guildRanking");
        page.Table(
            [Say(call, "Web_place"), Say(call, "Web_guild"), Say(call, "Web_level"), Say(call, "Web_members"), Say(call, "Web_points")],
            [.. best.Select(static guild => new object[]
            {
                guild.rank, guild.name ?? "", guild.level, guild.memberAmount, guild.contribution,
            })],
            best.FindIndex(guild => guild.guildID == own));
        return page;
    }

    private static PageWriter ArenaRanking(Call call, bool isKnown)
    {
        PageWriter page = Titled(call, "Arena_ranking");
        if (Seasons.At(call.Tables, call.Now.Date) is not { } season)
        {
            page.Text(Say(call, "error_ArenaClosed"));
            return page;
        }
        List<ArenaRank> ranks = PvPRanking.Of(call.Work, season.id, Best);
        page.Table(
            [Say(call, "Web_place"), Say(call, "Web_player"), Say(call, "Web_points")],
            [.. ranks.Select(rank => new object[] { rank.place, call.Work.Find<AvatarObject>(rank.UID)?.name ?? "", rank.score })],
            isKnown ? ranks.FindIndex(rank => rank.UID == call.UID) : -1);
        page.Link(Say(call, "Arena_rules"), WebGateway.Root + "arena/rules");
        return page;
    }

    private static PageWriter ArenaRulesPage(Call call)
    {
        PageWriter page = Titled(call, "Arena_rules");
        page.List(ArenaRules.Select(rule => Say(call, rule, ArenaPay.Victory, ArenaPay.Defeat, ArenaPay.Defence)));
        page.Link(Say(call, "Arena_ranking"), WebGateway.Root + "arena/ranking");
        return page;
    }

    private static PageWriter ArenaRewards(Call call)
    {
        PageWriter page = Titled(call, "Arena_brings");
        page.Table(
            [Say(call, "Web_forWhat"), Say(call, "RespectPoint")],
            [
                [Say(call, "Arena_forVictory"), ArenaPay.Victory], [Say(call, "Arena_forDefeat"), ArenaPay.Defeat],
                [Say(call, "Arena_forHolding"), ArenaPay.Defence],
            ]);
        page.Text(Say(call, "Web_standingBuys"));
        return page;
    }

    private static string Named(Call call, GoodsAmount goods)
    {
        string name = call.Tables.Caption(goods.Goods.Caption);
        return goods.amount == 1 ? name : $"{PageWriter.Written(goods.amount)} {name}";
    }
}
