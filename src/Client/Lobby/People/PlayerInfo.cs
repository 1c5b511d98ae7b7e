using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.People;

/// <summary>How another player stands to this one; it decides what can be done with them.</summary>
public enum Relation
{
    Stranger,
    Friend,

    /// <summary>Has asked for friendship.</summary>
    Asks,
    Self,
}

/// <summary>Another player, as lists and sheets show them.</summary>
/// <param name="Leader">The unit that stands for them in this list, with its level.</param>
/// <param name="Seen">When they were here last, in words; "" for now, null where nobody knows.</param>
/// <param name="Message">What they wrote when they asked for friendship.</param>
/// <param name="Rest">Until they can be asked again, in words; "" for now.</param>
/// <param name="Worth">By what the list is ordered, and how much of it they have.</param>
/// <param name="HasWritten">They have said something to the player alone that was not read yet.</param>
/// <param name="LastLogin">In seconds, as the server counts them.</param>
public sealed record PlayerInfo(
    AvatarObject Profile, UnitObject Leader, Relation Relation, string? Seen = "", string Message = "", string Rest = "", string Worth = "",
    bool HasWritten = false, long LastLogin = 0)
{
    public string UID => Profile.UID ?? "";

    public string Name => Profile.name ?? "";

    /// <summary>"" for none.</summary>
    public string Title => Profile.titleID > 0 ? Caption.GetAchievementTitleName(Profile.titleID) : "";

    public string Guild => Profile.guildName is { Length: > 0 } guild ? guild : Caption.Get("SnsUserProfile_NoKnight");
}

/// <summary>Shows the units of other players, whose own figure looks as they want it to.</summary>
public static class PlayerPictures
{
    /// <summary>The place that a player has chosen for their profile.</summary>
    public static void ShowBackground(this Picture picture, int background)
    {
        ClientData.GetUserProfileBackgroundData(background, out string place);
        picture.ShowPlace(place);
    }

    /// <param name="place">The name of a painted place.</param>
    public static void ShowPlace(this Picture picture, string place) =>
        LateAsset.Show<Texture>(picture, "UI/BG/" + place, painted => picture.Texture = painted);

    public static void ShowLeader(this PortraitCard card, PlayerInfo player) => card.Fill(player.Leader.Kind is { } kind
        ? new ShownUnit(kind, player.Leader, player.UID, player.Profile)
        : null);
}
