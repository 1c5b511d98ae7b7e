using Vellmarch.Client.App;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>Opens the wardrobe, where the player changes the look of their figure. It has a scene of its own.</summary>
public static class Wardrobe
{
    /// <param name="back">The page to open again afterwards.</param>
    public static void Open(string back) => Departure.To(() => CoroutineHub.GetInstance().StartRoutine(Go(back)));

    private static IEnumerator Go(string back)
    {
        Reply<AvatarExtraStyle> reply = new();
        yield return Server.Do(new GetUnlockedAvatarExtraStyle(), reply);
        if (!reply.IsGood)
            yield break;
        if (reply.Value is null)
        {
            Message.Tell(Caption.Get("Error"), Caption.Get("UnkownError"));
            yield break;
        }
        ClientData.instance.avatarExtraStyle = reply.Value;
        BaseLobbyMode.backQuestURL = back;
        InitPrefab.GoAvatarEditScene();
    }
}
