using Vellmarch.Server.Chat;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

/// <summary>Notes that the lobby has shown what it had to.</summary>
public sealed class CommitEvent(Requests.CommitEvent asked) : Command
{
    /// <summary>With these the lobby tells that it has gone through everything.</summary>
    private static readonly string[] Everything = ["questCompletion", "dailyRewardCheck", "cutscene"];

    public override object Run(Call call)
    {
        if (asked.eventNames.Contains(ChatRoom.NewPost))
            call.Own<ChatRoom.LastLook>().time = call.Now.Date;
        List<EventQueueObject> queue = call.Player.Account.eventQueue ??= [];
        if (Everything.All(asked.eventNames.Contains))
            queue.Clear();
        else
            queue.RemoveAll(entry => asked.eventNames.Contains(entry.type ?? ""));
        return "ok";
    }
}
