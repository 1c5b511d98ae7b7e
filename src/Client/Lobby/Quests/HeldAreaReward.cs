using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>Fetches the reward of an area to hold. Only the server knows its contents.</summary>
public static class HeldAreaReward
{
    /// <param name="isAwaited">Whether the player waits for the reply.</param>
    public static IEnumerator Fetch(int areaID, bool isAwaited, Action succeeded)
    {
        Reply<UserDataObject> reply = new();
        AddGift request = new() { areaID = areaID };
        yield return isAwaited ? Server.Ask(request, reply) : Server.AskQuietly(request, reply);
        if (reply.Value is not { } answer || ClientData.instance.userData is not { } account)
        {
            // A second request is ignored without a message, since the first one is still running.
            if (reply.Ending != Ending.Ignored)
                Message.Tell(
                    Caption.Get("suppress"), reply.Refusal?.Caption ?? Caption.Get("commitBtResult_connectFail_msg"));
            yield break;
        }
        string area = $"{areaID}";
        account.suppressRewards = answer.suppressRewards;
        if (answer.suppressComplete?.GetValueOrDefault(area) is { } held)
            (account.suppressComplete ??= [])[area] = held;
        else
            account.suppressComplete?.Remove(area);
        succeeded();
        // The chest waits among the parcels, which are marked now.
        yield return AccountRefresh.Run(force: true, withGuild: false, withNotices: false);
    }
}
