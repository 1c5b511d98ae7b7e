using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.People;

/// <summary>The relation of another player to this one; it decides which actions are possible.</summary>
public enum Relation
{
    Stranger,
    Friend,

    /// <summary>The other player has asked for friendship.</summary>
    Asks,
    Self,
}

/// <summary>A guild's data about a member or an applicant.</summary>
/// <param name="Job">The member's rank in the guild's settings; "" for an applicant.</param>
/// <param name="Words">The member's message to the guild, or the applicant's letter.</param>
/// <param name="Days">The days since they joined.</param>
/// <param name="Points">The points that they have earned for the guild.</param>
public sealed record Membership(string Job, string Words, int Days = 0, int Points = 0)
{
    public bool IsMember => Job != "";

    public string Office => Caption.Get(IsMember ? "GuildJob" + Job : "Member_knocks");
}

/// <summary>Another player, as lists and sheets show them.</summary>
/// <param name="Leader">The unit that represents them in this list, with its level.</param>
/// <param name="Seen">The time since their last visit, in words; "" while they are here, null when unknown.</param>
/// <param name="Message">Their message with the request for friendship.</param>
/// <param name="Rest">The time until they can lend a unit again, in words; "" when they can now.</param>
/// <param name="Worth">A value with its caption: the one by which the list is sorted, or a member's guild points.</param>
/// <param name="HasWritten">Whether they have sent private messages that were not read yet.</param>
/// <param name="LastLogin">The time of their last login, in seconds of the server's clock.</param>
public sealed record PlayerInfo(
    AvatarObject Profile, UnitObject Leader, Relation Relation, string? Seen = "", string Message = "", string Rest = "", string Worth = "",
    bool HasWritten = false, long LastLogin = 0)
{
    public string UID => Profile.UID ?? "";

    public string Name => Profile.name ?? "";

    /// <summary>The player's title; "" for none.</summary>
    public string Title => Profile.titleID > 0 ? Caption.GetAchievementTitleName(Profile.titleID) : "";

    /// <summary>
    /// The player's own level, which decides what they may do; that of the <see cref="Leader"/> is another one. 0 when it is unknown.
    /// </summary>
    public int Level { get; init; }

    /// <summary>The <see cref="Leader"/> as cards and sheets show it; null for a kind that this game doesn't know.</summary>
    public ShownUnit? Shown => Leader.Kind is { } kind ? new ShownUnit(kind, Leader, UID, Profile) : null;

    /// <summary>Whether there is a private chat with them. The last words of a former friend can still be read.</summary>
    public bool CanTalk => Relation == Relation.Friend || HasWritten;

    /// <summary>Their membership in the player's guild, in lists of members and applicants; otherwise null.</summary>
    public Membership? Member { get; init; }

    public string Guild => Profile.guildName is { Length: > 0 } guild ? guild : Caption.Get("SnsUserProfile_NoKnight");
}

/// <summary>Shows the units of other players. A player's own figure looks as that player has designed it.</summary>
public static class PlayerPictures
{
    /// <summary>Shows the background that a player has chosen for their profile.</summary>
    public static void ShowBackground(this Picture picture, int background)
    {
        ClientData.GetUserProfileBackgroundData(background, out string place);
        picture.ShowPlace(place);
    }

    /// <param name="place">The name of a background picture.</param>
    public static void ShowPlace(this Picture picture, string place) =>
        LateAsset.Show<Texture>(picture, "UI/BG/" + place, painted => picture.Texture = painted);

    /// <summary>Shows only the face, for small places.</summary>
    public static void ShowLeader(this GoodsFrame card, PlayerInfo player) => card.ShowUnit(player.Leader.id, player.Profile);

    public static void ShowLeader(this PortraitCard card, PlayerInfo player) => card.Fill(player.Shown);
}
