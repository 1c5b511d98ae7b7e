using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>The purposes for which a profile opens the list of the company.</summary>
public static class ProfilePurposes
{
    /// <summary>Chooses the unit that stands beside the player on the profile.</summary>
    public static Purpose Showcase => Of(
        "/snsownunitslistpage/", "Profile_choose", "Profile_chooseDo", "AccountStar", ClientData.instance.AvatarData?.displayUnit,
        static id => new() { displayUnitID = id }) with { IsLook = true };

    /// <summary>Chooses the unit that friends can borrow.</summary>
    public static Purpose Lent => Of(
        "/supportunitpage/", "Profile_lend", "Profile_lendDo", "HandHeart", ClientData.instance.AvatarData?.supportFriendUnit,
        static id => new() { supportUnitID = id });

    private static Purpose Of(string url, string title, string act, string icon, int? current, Func<int, ChangeUserProfile> change) =>
        new(url, title)
        {
            IsPlace = true,
            Current = ShownUnit.Own(current ?? -1),
            IsListed = who => who.Id != current,
            Act = new(
                act, (chosen, leave) => CoroutineHub.GetInstance().StartRoutine(Profiles.Change(change(chosen[0].Id), _ => leave())), icon),
        };
}
