using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lotteries;

/// <summary>A lottery with its odds; a row of the table Server/Lotteries.json.</summary>
public sealed class LotteryRow
{
    public LotteryListObject lottery = new();
    public List<Pool> pools = [];

    /// <summary>The least rarity of one of ten draws at once; 0 promises nothing.</summary>
    public int leastInTen;

    /// <summary>Groups of featured units, which take turns and make up half of their rarity.</summary>
    public List<List<int>> shownOff = [];

    public int daysShownOff = 14;

    /// <summary>What those get on top who draw often; null for nothing.</summary>
    public Present? extra;

    /// <summary>Goods for whoever has drawn so many times in a day.</summary>
    /// <param name="type">The type word of the goods.</param>
    public sealed record Present(int draws, string type, int id, int amount)
    {
        public Goods Goods => Goods.Of(type, id, amount);
    }

    /// <summary>Prizes of one rarity.</summary>
    /// <param name="share">The chance in proportion to the shares of the other pools.</param>
    /// <param name="type">The type word of the goods.</param>
    public sealed record Pool(int share, int rare, string type, List<int> ids, int amount = 1, List<Latecomer>? later = null);

    /// <summary>A prize that is only available to players who have cleared a stage.</summary>
    public sealed record Latecomer(int id, int area, int stage);

    /// <summary>The lotteries that are open now.</summary>
    public static List<LotteryRow> Open(Call call) => call.Tables.OwnRows<LotteryRow>().FindAll(row => row.IsOpen(call));

    public static LotteryRow Find(Call call, int id) =>
        Open(call).Find(row => row.lottery.lotteryID == id) ?? throw new Refusal("error_ItemNotFound");

    /// <summary>The time of the lottery's festival; null for lotteries without one.</summary>
    public Festival.Window? FestivalOf(Call call) =>
        Festival.Of(call.Tables, festival => festival.lottery == lottery.lotteryID, call.Now.Date);

    private bool IsOpen(Call call)
    {
        if (FestivalOf(call) is { } window)
            return window.Holds(call.Now.Date);
        bool hasBegun = !DateTimeTextConverter.TryParse(lottery.beginTime, out DateTime begin) || begin <= call.Now.Date;
        return hasBegun && (!DateTimeTextConverter.TryParse(lottery.endTime, out DateTime end) || call.Now.Date < end);
    }

    /// <summary>The key for counting a player's daily draws.</summary>
    public string PlayKey => $"lottery_{lottery.lotteryID}";

    /// <summary>The key that notes whether a player has had the day's extra.</summary>
    public string ExtraKey => $"{PlayKey}_extra";

    /// <summary>Whether a player has earned the extra and has not had it.</summary>
    /// <param name="day">What the player has done on that day.</param>
    public bool IsOwed(List<PlayLog> day) =>
        day.Exists(log => log.key == PlayKey && log.counter >= extra?.draws) && !day.Exists(log => log.key == ExtraKey);

    /// <summary>The units that are featured now.</summary>
    public List<int> ShownOff(Player player) => shownOff.Count == 0 ? []
        : shownOff[DayOf(player) / daysShownOff % shownOff.Count].FindAll(unit => !player.IsGone(Goods.Unit(unit)));

    /// <summary>When the featured units change, with the beginning of a day; null without any.</summary>
    public DateTime? ShownOffUntil(Call call) => shownOff.Count < 2 ? null
        : call.Player.Today.AddDays(daysShownOff - DayOf(call.Player) % daysShownOff).AddHours(call.Tables.DayBegins);

    /// <summary>
    /// The prizes that a player can draw from a pool, without those that the player has not unlocked yet, or that have left the world.
    /// </summary>
    public IEnumerable<int> PrizesFor(Call call, Pool pool) => pool.ids.Concat((pool.later ?? [])
        .Where(late => call.Player.Account.IsQuestPass(late.area, late.stage)).Select(static late => late.id))
        .Where(id => !call.Player.IsGone(Goods.Of(pool.type, id, 1)));

    private static int DayOf(Player player) => DateOnly.FromDateTime(player.Today).DayNumber;
}
