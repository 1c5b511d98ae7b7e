namespace Vellmarch.Server.Chat;

public sealed class Fetch(Requests.Fetch asked) : Command
{
    public override object Run(Call call)
    {
        if (asked.room >= 0)
            return ChatRoom.Read(call, ChatRoom.Name(asked.room));
        // Whoever reads them needs no notice of them any more.
        call.Player.Account.eventQueue?.RemoveAll(entry => entry.type == ChatRoom.NewPost && entry.param == asked.target);
        string room = ChatRoom.Name(call.UID, asked.target);
        call.Work.Find<ChatRoom>(room)?.unread.Remove(call.UID);
        return ChatRoom.Read(call, room);
    }
}
