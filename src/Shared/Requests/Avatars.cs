using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

public sealed record ChangeAvatarName : Request<AvatarObject>
{
    public required string avatarName;
}

public sealed record ChangeAvatarStyle : Request<string>
{
    public int clothesID;
    public required int faceID;
    public required int hairID;
    public required int hairColorID;
    public required int skinColorID;
    public required int eyesColorID;
}

/// <summary>Changes a player's public profile. -1 leaves a value as it is.</summary>
public sealed record ChangeUserProfile : Request<AvatarObject>
{
    /// <summary>The longest introduction that players can write.</summary>
    public const int LongestIntro = 100;

    public int supportUnitID = -1;
    public int displayUnitID = -1;
    public int backgroundID = -1;
    public string profileIntro = "";
}

/// <summary>Creates a new player's figure, and gives the starting goods.</summary>
public sealed record CreateAvatar : Request<string>
{
    public required string name;

    /// <summary>Always 0.</summary>
    public int? classID;

    public int? clothesID;
    public required int faceID;
    public required int hairID;
    public required int hairColorID;
    public required int skinColorID;
    public required int eyesColorID;
    public required int gender;
    public string? inviteCode;
}

/// <summary>The figures of the given players. Players without one are left out.</summary>
[MayRunAgain]
public sealed record FetchAvatarData : PlayersQuery<List<AvatarObject>>;

[MayRunAgain]
public sealed record GetAvatarData : Request<AvatarObject>
{
    public string? UID;
}

/// <summary>The styles that the player has besides the free ones: those whose item is owned.</summary>
[MayRunAgain]
public sealed record GetUnlockedAvatarExtraStyle : Request<AvatarExtraStyle>;
