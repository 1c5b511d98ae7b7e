using System.Collections;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The activities that currently run for all players.</summary>
public static class Activities
{
    /// <summary>Fetches them from the server; keeps the former ones when it does not answer.</summary>
    public static IEnumerator Update()
    {
        Reply<List<ActivityDataObject>> reply = new();
        yield return Server.AskQuietly(new GetActivityNow(), reply);
        ClientData.Shops.activityData = reply.Value ?? ClientData.Shops.activityData;
        Topics.Tell(Topic.Activities);
    }
}
