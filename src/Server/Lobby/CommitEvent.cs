using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

/// <summary>Notes that the lobby has shown what it had to.</summary>
public sealed class CommitEvent : Command
{
    /// <summary>With these the lobby tells that it has gone through everything.</summary>
    private static readonly string[] Everything = ["questCompletion", "dailyRewardCheck", "cutscene"];

    public required List<string> eventNames;

    public override object Run(Call call)
    {
        List<EventQueueObject> queue = call.Player.Account.eventQueue ??= [];
        if (Everything.All(eventNames.Contains))
            queue.Clear();
        else
            queue.RemoveAll(entry => eventNames.Contains(entry.type ?? ""));
        return "ok";
    }
}
