using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Makes sure, before a battle is paid for, that game and server play by the same rules: otherwise the server would see another battle, and
/// refuse the victory.
/// </summary>
public static class CommonRules
{
    /// <summary>The rules of a server with another build of the game, on which the player wants to play nevertheless.</summary>
    private sealed class Accepted
    {
        public string Code { get; set; } = "";
    }

    /// <param name="theirs">The server's rules; null if it doesn't tell them.</param>
    /// <param name="agreed">Called if the battle may begin.</param>
    public static IEnumerator Check(PlayedRules? theirs, Action agreed)
    {
        string tables = theirs is null ? "" : LocalDatabase.GetTable(PlayedRules.TablesFile) ?? "";
        if (tables != "" && tables != theirs!.tables)
        {
            // The launch fetches the new tables.
            Server.LineLost?.Invoke(Caption.Get(Request.NewTables));
            yield break;
        }
        Accepted accepted = ClientData.OfAccount<Accepted>();
        if (theirs is not null && theirs.code != BattleRules.Code && theirs.code != accepted.Code)
        {
            bool? goesOn = null;
            // Whoever opens a battle waits behind a cover, which would keep the player from answering.
            Waiting.EndAll();
            RequestFeedback.Ask(Caption.Get("Rules_title"), Caption.Get("Rules_otherBuild"), () => goesOn = true, () => goesOn = false);
            yield return Wait.UntilPlayer(() => goesOn is not null);
            if (goesOn != true)
                yield break;
            accepted.Code = theirs.code;
        }
        agreed();
    }
}
