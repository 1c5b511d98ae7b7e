using System.Collections.Concurrent;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>
/// Everything that belongs to the player's account. <see cref="ClientData"/> gives access to it, and replaces it as a whole when another
/// account or server is chosen.
/// </summary>
internal sealed class AccountData
{
    private readonly ConcurrentDictionary<Type, object> others = [];

    public UserDataObject? Document { get; set; }

    public AvatarObject? Figure { get; set; }

    public AvatarExtraStyle? Styles { get; set; }

    /// <summary>The progress with titles, which the server leaves out of most documents.</summary>
    public List<AchievementTitleStatus> Titles { get; set; } = [];

    public ArenaRecords Arena { get; } = new();

    public GuildRecords Guild { get; } = new();

    public LegionRecords Legion { get; } = new();

    public LoginCalendar LoginCalendar { get; } = new();

    public KnownPlayers Players { get; } = new();

    public RaidRecords Raids { get; } = new();

    public ShopLists Shops { get; } = new();

    public List<GiftsListsObject>? Gifts { get; set; }

    public List<LotteryListObject>? Lotteries { get; set; }

    /// <summary>The stages that have been read, by area. Some are made for one battle of the account.</summary>
    public Dictionary<int, QuestObject[]> Stages { get; } = [];

    /// <summary>The text of the battle that can be resumed.</summary>
    public string SavedBattle { get; set; } = "";

    /// <summary>The text of a hidden reward that the lobby shows once.</summary>
    public string HiddenReward { get; set; } = "";

    /// <summary>The object of a type; made when it is first asked for.</summary>
    public T Of<T>() where T : class, new() => (T)others.GetOrAdd(typeof(T), static _ => new T());
}
