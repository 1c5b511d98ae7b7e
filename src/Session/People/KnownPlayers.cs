using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>Cached data of other players, and the lookups in it.</summary>
public sealed partial class KnownPlayers
{
    /// <summary>The owner id of units that the computer controls.</summary>
    private const string ComputerUID = "AI";

    private UserDataObject[]? fetchUserDataCache;
    private List<UserDataObject>? _friendUserDataCache;
    private List<UserDataObject>? _arenaUserDataCache;
    private List<UserDataObject>? _raidUserDataCache;
    private int arrivals;

    /// <summary>The accounts from the last fetch.</summary>
    public UserDataObject[]? FetchUserDataCache
    {
        get => fetchUserDataCache;
        set => fetchUserDataCache = Stamped(value);
    }

    public AvatarObject[]? FetchAvatarCache { get; set; }

    public List<UserDataObject>? friendUserDataCache
    {
        get => _friendUserDataCache;
        set => _friendUserDataCache = Stamped(value);
    }

    public List<AvatarObject>? friendAvatarCache { get; set; }

    public List<UserDataObject>? arenaUserDataCache
    {
        get => _arenaUserDataCache;
        set => _arenaUserDataCache = Stamped(value);
    }

    public List<AvatarObject>? arenaAvatarCache { get; set; }

    /// <summary>The other players of the raid.</summary>
    public List<UserDataObject>? raidUserDataCache
    {
        get => _raidUserDataCache;
        set => _raidUserDataCache = Stamped(value);
    }

    public List<AvatarObject>? raidAvatarCache { get; set; }

    /// <summary>The player who lends a unit for the next stage.</summary>
    public UserDataObject? allyUserCache
    {
        get;
        set
        {
            field = value;
            if (value is not null)
                Stamp(value);
        }
    }

    public AvatarObject? allyAvatarCache { get; set; }

    /// <summary>The enemy's sympathy bonuses in the current quest.</summary>
    public IReadOnlyList<SympathyStatus>? enemySympathy { get; set; }

    public UserDataObject? GetUserDataWithUID(string? ID) => GetUserDataFromListWithUID(fetchUserDataCache, ID);

    public static UserDataObject? GetUserDataFromListWithUID(IEnumerable<UserDataObject>? list, string? uid) =>
        list?.FirstOrDefault(document => document.UID == uid);

    public static AvatarObject? GetAvatarFromListWithUID(IEnumerable<AvatarObject>? list, string? uid) =>
        list?.FirstOrDefault(avatar => avatar.UID == uid);

    /// <summary>A player's figure; an empty id is the player's own.</summary>
    public AvatarObject? GetAvatarWithUID(string? ID)
    {
        if (IsOwn(ID) && ClientData.instance.AvatarData is { } own)
            return own;
        return GetAvatarFromListWithUID(FetchAvatarCache, ID)
            ?? GetAvatarFromListWithUID(friendAvatarCache, ID)
            ?? GetAvatarFromListWithUID(raidAvatarCache, ID)
            ?? GetAvatarFromListWithUID(arenaAvatarCache, ID)
            ?? (allyAvatarCache?.UID == ID ? allyAvatarCache : null);
    }

    /// <summary>The bonuses of a player's sympathy.</summary>
    public IReadOnlyList<SympathyStatus>? GetSympathyStatus(string? uid)
    {
        if (IsOwn(uid))
            return ClientData.instance.userData!.sympathy;
        if (uid == ComputerUID)
            return enemySympathy;
        return FindOtherPlayer(uid)?.sympathy;
    }

    public int GetSympathyPropertyValue(Property propertyType, string? UID) =>
        GetSympathyStatus(UID)?.FirstOrDefault(status => status.property == propertyType)?.value ?? 0;

    /// <summary>A player's devotion to a kind of unit.</summary>
    [FixedName]
    public Talent? GetUnitTalent(string? uid, string? unitName) =>
        FindOtherPlayer(uid)?.talentList?.Find(talent => talent.unitName == unitName);

    /// <summary>The latest account of another player that has come; null when none has.</summary>
    /// <param name="unit">A unit that must be part of it, since some accounts tell about one team only; below 0 for any.</param>
    public UserDataObject? FindOtherPlayer(string? uid, int unit = -1)
    {
        if (string.IsNullOrEmpty(uid))
            return null;
        IEnumerable<UserDataObject>?[] all =
            [fetchUserDataCache, _friendUserDataCache, _raidUserDataCache, _arenaUserDataCache, allyUserCache is { } ally ? [ally] : null];
        return all.SelectMany(static accounts => accounts ?? [])
            .Where(account => account.UID == uid && (unit < 0 || account.GetUnitObjByID(unit) is not null))
            .MaxBy(static account => account.Arrival);
    }

    private static bool IsOwn(string? uid) =>
        ClientData.instance.userData is { } own && (string.IsNullOrEmpty(uid) || uid == own.UID);

    private TList? Stamped<TList>(TList? documents)
        where TList : class, IEnumerable<UserDataObject>
    {
        foreach (UserDataObject document in documents ?? Enumerable.Empty<UserDataObject>())
            Stamp(document);
        return documents;
    }

    private void Stamp(UserDataObject account)
    {
        ClientData.StampOwner(account);
        // A new list may hold accounts of the former one.
        if (account.Arrival == 0)
            account.Arrival = ++arrivals;
    }
}
