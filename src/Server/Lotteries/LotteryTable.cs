using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lotteries;

/// <summary>A lottery with its odds; a row of the table Server/Lotteries.json.</summary>
public sealed class LotteryRow
{
    public LotteryListObject lottery = new();
    public List<Pool> pools = [];

    /// <summary>Of ten draws at once, one is at least of this rarity; 0 promises nothing.</summary>
    public int leastInTen;

    /// <summary>Units that make up half of their rarity. Each group has its turn, for some days.</summary>
    public List<List<int>> shownOff = [];

    public int daysShownOff = 14;

    /// <summary>Prizes of one rarity.</summary>
    /// <param name="share">The higher beside the others, the more often it is drawn.</param>
    /// <param name="type">A goods word.</param>
    public sealed record Pool(int share, int rare, string type, List<int> ids, int amount = 1, List<Latecomer>? later = null);

    /// <summary>A prize that is in the lottery only for players who have come far enough.</summary>
    public sealed record Latecomer(int id, int area, int stage);

    /// <summary>The lotteries from which can be drawn now.</summary>
    public static List<LotteryRow> Open(Call call) => call.Tables.OwnRows<LotteryRow>("Lotteries.json").FindAll(row => row.IsOpen(call));

    public static LotteryRow Find(Call call, int id) =>
        Open(call).Find(row => row.lottery.lotteryID == id) ?? throw new Refusal("error_ItemNotFound");

    /// <summary>When the festival is to which the lottery belongs; null for the others.</summary>
    public Festival.Window? FestivalOf(Call call) => Festival.Of(call.Tables, festival => festival.lottery == lottery.lotteryID, call.Now.Date);

    private bool IsOpen(Call call)
    {
        if (FestivalOf(call) is { } window)
            return window.Holds(call.Now.Date);
        bool hasBegun = !DateTimeTextConverter.TryParse(lottery.beginTime, out DateTime begin) || begin <= call.Now.Date;
        return hasBegun && (!DateTimeTextConverter.TryParse(lottery.endTime, out DateTime end) || call.Now.Date < end);
    }

    /// <summary>Under which a player's draws of a day are counted.</summary>
    public string PlayKey => $"lottery_{lottery.lotteryID}";

    /// <summary>Whom the lottery shows off now.</summary>
    public List<int> ShownOff(Player player) => shownOff.Count == 0 ? [] : shownOff[DayOf(player) / daysShownOff % shownOff.Count];

    /// <summary>The first day of the next ones; null when nobody is shown off.</summary>
    public DateTime? ShownOffUntil(Player player) =>
        shownOff.Count < 2 ? null : player.Today.AddDays(daysShownOff - DayOf(player) % daysShownOff);

    /// <summary>What a player can draw from a pool, who may not have met everybody in it yet.</summary>
    public IEnumerable<int> PrizesFor(Call call, Pool pool) => pool.ids.Concat((pool.later ?? [])
        .Where(late => call.Player.Account.IsQuestPass(late.area, late.stage)).Select(static late => late.id));

    private static int DayOf(Player player) => DateOnly.FromDateTime(player.Today).DayNumber;
}
