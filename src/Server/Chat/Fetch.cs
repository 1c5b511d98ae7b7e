namespace Vellmarch.Server.Chat;

/// <summary>Reads a chat room, or with -1 the private posts between the player and another one.</summary>
public sealed class Fetch(Requests.Fetch asked) : Query
{
    public override object Run(Call call) =>
        call.Work.Find<ChatRoom>(asked.room < 0 ? ChatRoom.Name(call.UID, asked.target) : ChatRoom.Name(asked.room))?.posts ?? [];
}
