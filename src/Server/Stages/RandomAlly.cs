using Vellmarch.Server.Accounts;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

public sealed class RandomAlly(Requests.RandomAlly asked) : Command
{
    /// <summary>The number of players near in level from whom one is drawn.</summary>
    private const int Most = 8;

    /// <summary>The players from whom one is drawn.</summary>
    public static IEnumerable<string> Near(Call call) => Neighbours.Strangers(call).Take(Most).Select(static person => person.uid);

    public override object? Run(Call call)
    {
        Player[] people = [.. call.FindPlayers(Near(call))];
        // A second unit of a kind would be mistaken for the player's own, or for the one that the stage is about.
        QuestObject? stage = call.Tables.Stage(asked.area, asked.quest);
        HashSet<int> present =
        [
            .. call.Player.Account.GetMainTeam(UserDataObject.Selected, Watch.IsForHolding(call, asked.area)) ?? [],
            .. (stage?.units ?? []).Concat(stage?.enemys ?? []).Select(static one => one.id),
        ];
        Player[] others = [.. people.Where(one => !present.Contains(one.Account.supportFriendUnit))];
        return people.Length == 0 ? null : AccountView.Other(Chance.Pick(others.Length > 0 ? others : people).Account, [], onlyUsed: false);
    }
}
