using Vellmarch.Server.Chat;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

/// <summary>Records that the lobby has shown its messages.</summary>
public sealed class CommitEvent(Requests.CommitEvent asked) : Command
{
    /// <summary>The event names that mean that the lobby has shown everything.</summary>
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
