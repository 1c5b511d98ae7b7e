using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>
/// The one object through which every part of the client reaches the game's data: the master tables, the player's account,
/// what is known of other players, the settings. It is made on first use and lives as long as the process.
/// </summary>
public sealed partial class ClientData
{
    private const string Yes = "true";
    private const string No = "false";

    private static ClientData? _instance;

    private readonly MasterTables tables = new();
    private readonly ServerClock clock = new();
    private readonly PlayerSettings settings = new();
    private AccountData account = new();

    static ClientData() => Loop.AddReset(static () => _instance = null);

    public static ClientData instance => _instance ??= new ClientData();

    // ---- What belongs to the program

    public static MasterTables Tables => instance.tables;

    public static ServerClock ServerClock => instance.clock;

    public WeaponSystem weaponSystem { get; } = new();

    /// <summary>What the server reports about itself before the game starts.</summary>
    public sealed class ClientInfo
    {
        /// <summary>The prefix of all download addresses.</summary>
        public string? fileurl { get; set; }

        public string? game_server_version { get; set; }
        public string? iosStoreURL { get; set; }
        public string? androidStoreURL { get; set; }
        public string? site_build_ver { get; set; }

        /// <summary>Whether the server lets the console's commands be used.</summary>
        public bool commands { get; set; }
    }

    public ClientInfo? clientInfo { get; set; }

    /// <summary>The account with which this device logs in.</summary>
    public LocalDataCacheObject? LocalDataCache { get; set; }

    /// <summary>Proves the account in later commands; empty before the login.</summary>
    public string TransferID { get; set; } = "";

    // ---- What belongs to the account

    public static ArenaRecords Arena => instance.account.Arena;

    public static GuildRecords Guild => instance.account.Guild;

    public static LegionRecords Legion => instance.account.Legion;

    public static LoginCalendar LoginCalendar => instance.account.LoginCalendar;

    public static KnownPlayers Players => instance.account.Players;

    public static RaidRecords Raids => instance.account.Raids;

    public static ShopLists Shops => instance.account.Shops;

    /// <summary>
    /// The account's one object of a type, made when it is first asked for. Pages keep in it what must not outlast the account.
    /// </summary>
    public static T OfAccount<T>() where T : class, new() => instance.account.Of<T>();

    /// <summary>The player's figure and profile.</summary>
    public AvatarObject? AvatarData
    {
        get => account.Figure;
        set
        {
            account.Figure = value;
            Topics.Tell(Topic.Figure);
        }
    }

    public AvatarExtraStyle? avatarExtraStyle
    {
        get => account.Styles;
        set => account.Styles = value;
    }

    /// <summary>The player's account; null until it has come. Every refresh brings a new one.</summary>
    public UserDataObject? userData => account.Document;

    /// <summary>The player's account; setting it marks its units as the player's own.</summary>
    public UserDataObject? UserData
    {
        get => account.Document;
        set
        {
            hasUserData = Yes;
            account.Document = value;
            if (value is null)
                return;
            StampOwner(value);
            account.Titles = value.SentTitleStatus ?? account.Titles;
            Guild.Buildings = value.SentGuildBuildings ?? Guild.Buildings;
            Guild.Own = value.SentKnightsGuild ?? Guild.Own;
            Topics.Tell(Topic.Account | Topic.Goods | Topic.Teams | Topic.ActionPoints);
        }
    }

    /// <summary>Whether the account document has come since the start.</summary>
    public bool IsAccountLoaded => hasUserData == Yes;

    /// <summary>"true" once an account document was stored; sent to the server.</summary>
    public string hasUserData { get; set; } = No;

    /// <summary>Whether the next refresh replaces the client's teams by the server's.</summary>
    public bool forceUpdateUserData { get; set; }

    /// <summary>The stage that is being played, stored in the account.</summary>
    public StageCache? stageCache
    {
        get => userData?.stageCache;
        set => (userData ?? throw new InvalidOperationException("A stage needs an account.")).stageCache = value;
    }

    public List<GiftsListsObject>? giftslistsObj
    {
        get => account.Gifts;
        set => account.Gifts = value;
    }

    public List<LotteryListObject>? lotteryListObject
    {
        get => account.Lotteries;
        set => account.Lotteries = value;
    }

    /// <summary>The text of the battle that can be resumed.</summary>
    public string saveString
    {
        get => account.SavedBattle;
        set => account.SavedBattle = value;
    }

    /// <summary>The text of a hidden reward that the lobby shows once.</summary>
    public string cqInvisibleRewardText
    {
        get => account.HiddenReward;
        set => account.HiddenReward = value;
    }

    internal List<AchievementTitleStatus> Titles
    {
        get => account.Titles;
        set => account.Titles = value;
    }

    internal Dictionary<int, QuestObject[]> Stages => account.Stages;

    /// <summary>Forgets the account and all other players when another server or account is chosen, so that nothing carries over.</summary>
    public void ForgetAccount()
    {
        hasUserData = No;
        forceUpdateUserData = true;
        account = new AccountData();
        TeamCommits.Leave();
        Topics.Tell(Topic.Figure);
    }

    internal static void StampOwner(UserDataObject document)
    {
        foreach (UnitObject unit in document.units ?? [])
            unit.userID = document.UID;
    }
}
