using System.Collections;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>What anybody may see of a player: reads it, and changes the player's own.</summary>
public static class Profiles
{
    /// <param name="then">Is only called with a profile; what went wrong has been told.</param>
    public static IEnumerator Fetch(string? player, Action<AvatarObject> then)
    {
        if (!string.IsNullOrEmpty(player))
            yield return Ask(new GetUserProfileData { otherPlayerUID = player }, then);
    }

    /// <summary>Changes what others see of the player.</summary>
    /// <param name="then">Is only called when it has changed.</param>
    public static IEnumerator Change(ChangeUserProfile change, Action<AvatarObject> then) => Ask(change, own =>
    {
        ClientData.instance.AvatarData = own;
        Notice.Show(Caption.Get("ChangeUserProfileMsg"));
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
