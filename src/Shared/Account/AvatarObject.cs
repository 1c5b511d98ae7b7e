namespace Vellmarch.Shared.Account;

/// <summary>A player's figure and profile.</summary>
public sealed class AvatarObject
{
    public const int Female = 0, Male = 1;

    public string? name { get; set; }
    public string? UID { get; set; }
    public int classID { get; set; }
    public int clothesID { get; set; }
    public int faceID { get; set; }
    public int hairID { get; set; }
    public int hairColorID { get; set; }
    public int skinColorID { get; set; }
    public int eyesColorID { get; set; }

    /// <summary><see cref="Female"/> or <see cref="Male"/>.</summary>
    public int gender { get; set; }

    public string? objectId { get; set; }
    public string? createdAt { get; set; }
    public string? updatedAt { get; set; }
    public string? publicID { get; set; }
    public int titleID { get; set; }
    public string? guildName { get; set; }
    public string? profileIntro { get; set; }
    public int supportFriendUnit { get; set; }
    public int displayUnit { get; set; }
    public int profileBackground { get; set; }
    public int unitsAmount { get; set; }
    public int friendsAmount { get; set; }
    public int weaponsAmount { get; set; }
    public int titleAmount { get; set; }
}

/// <summary>Styles for the figure that an account has unlocked.</summary>
public sealed class AvatarExtraStyle
{
    public List<int>? clothesIDs { get; set; }
    public List<int>? faceIDs { get; set; }
    public List<int>? hairIDs { get; set; }
    public List<int>? hairColorIDs { get; set; }
    public List<int>? skinColorIDs { get; set; }
    public List<int>? eyesColorIDs { get; set; }
}

/// <summary>A reference to the record of a figure.</summary>
public sealed class AvatarRef
{
    public string? __type { get; set; }
    public string? className { get; set; }
    public string? objectId { get; set; }
}

/// <summary>A reference to the record of a login.</summary>
public sealed class UserRef
{
    public string? __type { get; set; }
    public string? className { get; set; }
    public string? objectId { get; set; }
}
