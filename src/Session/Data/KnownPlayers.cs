using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session.Data;

/// <summary>What is known of other players, and where it is looked for.</summary>
public sealed partial class KnownPlayers
{
    /// <summary>Owns what the computer commands.</summary>
    private const string ComputerUID = "AI";

    private UserDataObject[]? fetchUserDataCache;
    private List<UserDataObject>? _friendUserDataCache;
    private List<UserDataObject>? _arenaUserDataCache;
    private List<UserDataObject>? _raidUserDataCache;

    /// <summary>Whom the last fetch brought.</summary>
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

    /// <summary>The player whose unit comes along on the next stage.</summary>
    public UserDataObject? allyUserCache { get; set; }

    public AvatarObject? allyAvatarCache { get; set; }

    /// <summary>The sympathy of the other side in the running quest.</summary>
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

    /// <summary>What a player's sympathy adds.</summary>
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

    /// <summary>A player's devotion to a kind of unit; for one of whom nothing is known, the ally's.</summary>
    public Talent? GetUnitTalent(string? uid, string? unitName)
    {
        if (string.IsNullOrEmpty(uid))
            return null;
        UserDataObject? owner = FindOtherPlayer(uid) ?? allyUserCache;
        return owner?.talentList?.Find(talent => talent.unitName == unitName);
    }

    /// <summary>Another player's account as it was last fetched, as a friend's, or as a partner's in a raid.</summary>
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
