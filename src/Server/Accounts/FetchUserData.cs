using System.Text;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Accounts;

/// <summary>Fetches the accounts of other players, as far as the player may see them.</summary>
public sealed class FetchUserData(Requests.FetchUserData asked) : PlayersQuery
{
    /// <summary>How many accounts are read at a time. They are large, and all others wait meanwhile.</summary>
    private const int Few = 4;

    private readonly List<string> leftOut = AccountView.Known(asked.ignoreArr);
    private string found = "";

    public override async Task Prepare(Glance glance)
    {
        List<string> accounts = [];
        foreach (string[] ids in Ids(asked).Chunk(Few))
            accounts.AddRange(await glance.AtPart(call => Describe(call, ids)));
        // Pieced together, since each copy of so large a text has to be tidied up while everybody waits.
        found = new StringBuilder("[").AppendJoin(',', accounts).Append(']').ToString();
    }

    public override object Run(Call call) => found;

    /// <summary>Describes some players. This stores what follows from their accounts, and changes nothing else.</summary>
    private List<string> Describe(Call call, string[] ids)
    {
        // Lists of friends ask in both ways, which say the same without skills.
        bool onlyUsed = asked.filterSkill is not (null or 0) && !leftOut.Contains("Skills");
        PlayedRules rules = call.Server.Referee.Rules;
        string form = $"{AccountView.Version} {rules.tables} {rules.code} {onlyUsed} {string.Join(' ', leftOut)}";
        return [.. ids.Select(id => call.Work.ViewOf<UserDataObject>(id, form, account =>
        {
            call.FindPlayer(id)!.DescribeCompany();
            return Json.Write(AccountView.Other(account, leftOut, onlyUsed));
        })).OfType<string>()];
    }
}
