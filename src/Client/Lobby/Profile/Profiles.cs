using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>Fetches the public profiles of players, and changes the player's own.</summary>
public static class Profiles
{
    /// <param name="then">Called with the profile; not called after a failure, of which the player was told.</param>
    public static IEnumerator Fetch(string? player, Action<AvatarObject> then)
    {
        if (!string.IsNullOrEmpty(player))
            yield return Ask(new GetUserProfileData { otherPlayerUID = player }, then);
    }

    /// <summary>Changes the player's own profile.</summary>
    /// <param name="then">Called only when the profile has changed.</param>
    public static IEnumerator Change(ChangeUserProfile change, Action<AvatarObject> then) => Ask(change, own =>
    {
        ClientData.instance.AvatarData = own;
        Notice.Show(change.supportUnitID >= 0
            ? Caption.Get("Profile_lendsNow", Caption.GetUnitName(change.supportUnitID)) : Caption.Get("ChangeUserProfileMsg"));
        then(own);
    });

    private static IEnumerator Ask(Request<AvatarObject> request, Action<AvatarObject> then)
    {
        Reply<AvatarObject> reply = new();
        yield return Server.Do(request, reply);
        if (reply.Value is { } profile)
            then(profile);
        else if (reply.Refusal is { } refusal)
            UIFrameManager.HandleError(refusal.Word);
    }
}
