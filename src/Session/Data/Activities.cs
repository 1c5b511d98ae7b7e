using System.Collections;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Data;

/// <summary>What is on for everybody this week.</summary>
public static class Activities
{
    /// <summary>Asks the server; what was known stays when it does not answer.</summary>
    public static IEnumerator Update()
    {
        Reply<List<ActivityDataObject>> reply = new();
        yield return Server.AskQuietly(new GetActivityNow(), reply);
        ClientData.Shops.activityData = reply.Value ?? ClientData.Shops.activityData;
        Topics.Tell(Topic.Activities);
    }
}
