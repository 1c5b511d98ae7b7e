namespace Vellmarch.Server.Chat;

public sealed class Fetch(Requests.Fetch asked) : Command
{
    public override object Run(Call call) =>
        call.Work.Find<ChatRoom>(asked.room < 0 ? ChatRoom.Name(call.UID, asked.target) : ChatRoom.Name(asked.room))?.posts ?? [];
}
