using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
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

/// <summary>What a guild knows about somebody.</summary>
/// <param name="Job">A word of the guild's settings; "" for somebody who only knocks.</param>
/// <param name="Words">What they tell the others, or with what they knock.</param>
/// <param name="Days">Since they joined.</param>
/// <param name="Points">What they have done for the guild.</param>
public sealed record Membership(string Job, string Words, int Days = 0, int Points = 0)
{
    public bool IsMember => Job != "";

    public string Office => Caption.Get(IsMember ? "GuildJob" + Job : "Member_knocks");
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

    /// <summary>How they stand to the player's guild, where that is what a list is about.</summary>
    public Membership? Member { get; init; }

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

    /// <summary>Only the face, for small places.</summary>
    public static void ShowLeader(this GoodsFrame card, PlayerInfo player)
    {
        int unit = player.Leader.id;
        (card.Rarity, card.Count, card.Picture) = (ClientData.GetAnyRare("unit", unit), "", null);
        if (UnitDataObject.IsMyMainUnit(unit))
            LateAsset.Show(card, new AssetLoad<Texture>(() => UnitPhoto.Of(player.Profile)), photo => card.Picture = photo);
        else
            card.ShowGoods("unit", unit);
    }

    public static void ShowLeader(this PortraitCard card, PlayerInfo player) => card.Fill(player.Leader.Kind is { } kind
        ? new ShownUnit(kind, player.Leader, player.UID, player.Profile)
        : null);
}
