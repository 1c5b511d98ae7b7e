using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;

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

    private UserDataObject? _userData;

    public static ClientData instance => _instance ??= new ClientData();

    // ---- What it consists of

    public static MasterTables Tables => instance.tables;

    public static KnownPlayers Players => instance.players;

    public static RivalLists Rivals => instance.rivals;

    public static ArenaRecords Arena => instance.arena;

    public static LegionRecords Legion => instance.legion;

    public static ShopLists Shops => instance.shops;

    public static ServerClock ServerClock => instance.clock;

    private readonly MasterTables tables = new();
    private readonly ServerClock clock = new();
    private readonly PlayerSettings settings = new();
    private KnownPlayers players = new();
    private RivalLists rivals = new();
    private ArenaRecords arena = new();
    private LegionRecords legion = new();
    private ShopLists shops = new();

    public WeaponSystem weaponSystem { get; } = new();

    // ---- The account

    /// <summary>What the server reports about itself before the game starts.</summary>
    public sealed class ClientInfo
    {
        /// <summary>The prefix of all download addresses.</summary>
        public string? fileurl { get; set; }

        public string? game_server_version { get; set; }
        public string? iosStoreURL { get; set; }
        public string? androidStoreURL { get; set; }
        public string? site_build_ver { get; set; }
    }

    public ClientInfo? clientInfo { get; set; }

    /// <summary>The account with which this device logs in.</summary>
    public LocalDataCacheObject? LocalDataCache { get; set; }

    /// <summary>Proves the account in later commands; empty before the login.</summary>
    public string TransferID { get; set; } = "";

    /// <summary>The player's figure and profile.</summary>
    public AvatarObject? AvatarData
    {
        get;
        set
        {
            field = value;
            Topics.Tell(Topic.Figure);
        }
    }

    public AvatarExtraStyle? avatarExtraStyle { get; set; }

    /// <summary>The player's account; null until it has come. Every refresh brings a new one.</summary>
    public UserDataObject? userData => _userData;

    /// <summary>The player's account; setting it marks its units as the player's own.</summary>
    public UserDataObject? UserData
    {
        get => _userData;
        set
        {
            hasUserData = Yes;
            _userData = value;
            if (value is null)
                return;
            StampOwner(value);
            titleStatus = value.SentTitleStatus ?? titleStatus;
            guildBuildings = value.SentGuildBuildings ?? guildBuildings;
            knightsGuild = value.SentKnightsGuild ?? knightsGuild;
            Topics.Tell(Topic.Account | Topic.Goods | Topic.Teams | Topic.ActionPoints);
        }
    }

    /// <summary>Whether the account document has come since the start.</summary>
    public bool IsAccountLoaded => hasUserData == Yes;

    /// <summary>"true" once an account document was stored; sent to the server.</summary>
    public string hasUserData { get; set; } = No;

    /// <summary>Whether the next refresh replaces the client's teams by the server's.</summary>
    public bool forceUpdateUserData { get; set; }

    // Kept here, since these outlast the account document, which gives access to them.
    internal List<AchievementTitleStatus> titleStatus { get; set; } = [];
    internal List<KnightsGuildBuilding> guildBuildings
    {
        get;
        set
        {
            field = value;
            Topics.Tell(Topic.Guild);
        }
    } = [];

    internal KnightsGuildObject? knightsGuild
    {
        get;
        set
        {
            field = value;
            Topics.Tell(Topic.Guild);
        }
    }

    /// <summary>The stage that is being played, stored in the account.</summary>
    public StageCache? stageCache
    {
        get => _userData?.stageCache;
        set => (_userData ?? throw new InvalidOperationException("A stage needs an account.")).stageCache = value;
    }

    public List<GiftsListsObject>? giftslistsObj { get; set; }

    public List<LotteryListObject>? lotteryListObject { get; set; }

    /// <summary>The text of the battle that can be resumed.</summary>
    public string saveString { get; set; } = "";

    /// <summary>Whether the tuning page is open, which shows the values of units without tuning.</summary>
    public bool HidesTemperament { get; set; }

    /// <summary>The text of a hidden reward that the lobby shows once.</summary>
    public string cqInvisibleRewardText { get; set; } = "";

    /// <summary>Raised when the account may change, so that player data kept elsewhere can be cleared.</summary>
    public static event Action? AccountForgotten;

    /// <summary>Clears all data, as restarting the program would.</summary>
    public static void Restart()
    {
        _instance = null;
        QuestObjectDatabase.Clear();
        QuestAreas.Clear();
        AccountForgotten?.Invoke();
    }

    /// <summary>Clears the account and all other players when another server or account is chosen, so that nothing carries over.</summary>
    public void ForgetAccount()
    {
        hasUserData = No;
        forceUpdateUserData = true;
        (_userData, AvatarData, avatarExtraStyle) = (null, null, null);
        (titleStatus, guildBuildings, knightsGuild) = ([], [], null);
        (players, rivals, arena, legion, shops) = (new(), new(), new(), new(), new());
        (giftslistsObj, lotteryListObject) = (null, null);
        (saveString, cqInvisibleRewardText) = ("", "");
        LocalDatabase.ForgetReplies();
        QuestObjectDatabase.Clear();
        AccountForgotten?.Invoke();
    }

    internal static void StampOwner(UserDataObject document)
    {
        foreach (UnitObject unit in document.units ?? [])
            unit.userID = document.UID;
    }
}
