using Vellmarch.Server.Chat;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

public sealed class CommitEvent(Requests.CommitEvent asked) : Command
{
    public override object Run(Call call)
    {
        // Whoever has read a friend's words has not looked into the room.
        if (asked.eventNames.Contains(ChatRoom.NewPost) && asked.seen?.Contains("") != false)
            ChatRoom.NoteLook(call);
        List<EventQueueObject> queue = call.Player.Account.eventQueue ??= [];
        // Marks stay until their own page has been opened.
        if (EventQueueObject.Everything.All(asked.eventNames.Contains))
            queue.RemoveAll(static entry => !EventQueueObject.Marks.Contains(entry.type));
        else
            queue.RemoveAll(entry => asked.eventNames.Contains(entry.type ?? "") && asked.seen?.Contains(entry.param ?? "") != false);
        return "ok";
    }
}
