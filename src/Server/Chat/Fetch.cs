namespace Vellmarch.Server.Chat;

public sealed class Fetch(Requests.Fetch asked) : Command
{
    public override object Run(Call call)
    {
        if (asked.room >= 0)
            return call.Work.Find<ChatRoom>(ChatRoom.Name(asked.room))?.posts ?? [];
        // Whoever reads them needs no notice of them any more.
        call.Player.Account.eventQueue?.RemoveAll(entry => entry.type == ChatRoom.NewPost && entry.param == asked.target);
        return call.Work.Find<ChatRoom>(ChatRoom.Name(call.UID, asked.target))?.posts ?? [];
    }
}
