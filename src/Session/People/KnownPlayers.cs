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
    public UserDataObject? allyUserCache { get; set; }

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
        return (FindOtherPlayer(uid) ?? (allyUserCache?.UID == uid ? allyUserCache : null))?.sympathy;
    }

    public int GetSympathyPropertyValue(Property propertyType, string? UID) =>
        GetSympathyStatus(UID)?.FirstOrDefault(status => status.property == propertyType)?.value ?? 0;

    /// <summary>A player's devotion to a kind of unit; the ally's when the player is unknown.</summary>
    public Talent? GetUnitTalent(string? uid, string? unitName)
    {
        if (string.IsNullOrEmpty(uid))
            return null;
        UserDataObject? owner = FindOtherPlayer(uid) ?? allyUserCache;
        return owner?.talentList?.Find(talent => talent.unitName == unitName);
    }

    /// <summary>Another player's account: the last one fetched, or that of a friend or raid partner.</summary>
    internal UserDataObject? FindOtherPlayer(string? uid) =>
        GetUserDataWithUID(uid)
        ?? GetUserDataFromListWithUID(_friendUserDataCache, uid)
        ?? GetUserDataFromListWithUID(_raidUserDataCache, uid);

    private static bool IsOwn(string? uid) =>
        ClientData.instance.userData is { } own && (string.IsNullOrEmpty(uid) || uid == own.UID);

    private static TList? Stamped<TList>(TList? documents)
        where TList : class, IEnumerable<UserDataObject>
    {
        foreach (UserDataObject document in documents ?? Enumerable.Empty<UserDataObject>())
            ClientData.StampOwner(document);
        return documents;
    }
}
