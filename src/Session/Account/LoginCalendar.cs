using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session;

/// <summary>The presents for each day on which the player logs in.</summary>
public sealed class LoginCalendar
{
    /// <summary>The days of the calendar; they are fetched once.</summary>
    public List<LoginRewardObject> loginRewards { get; private set; } = [];

    public IEnumerator GetDailyRewardList()
    {
        if (loginRewards.Count > 0)
            yield break;
        Reply<List<LoginRewardObject>> reply = new();
        yield return Server.Insist(new GetDailyRewardList(), reply, isNeeded: false);
        if (reply.Value is null)
            Log.Warning("[DailyRewardPanel] GetDailyRewardList Call fail");
        loginRewards = reply.Value ?? loginRewards;
    }
}
