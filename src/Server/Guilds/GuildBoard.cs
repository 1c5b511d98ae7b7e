using Vellmarch.Server.Chat;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Guilds;

/// <summary>The board of a guild is a chat room of its own.</summary>
public static class GuildBoard
{
    public static string Name(string guildID) => $"guild {guildID}";

    public static GuildBoardMessage Describe(ChatPostObject post, string guildID) => new()
    {
        UID = post.userID,
        msg = post.msg,
        guildID = guildID,
        name = post.name,
        titleID = post.titleID,
        lv = post.lv,
        date = post.createdAt,
        avatarInfo = post.avatarInfo,
        team = post.team,
        active = true,
        createdAt = post.createdAt,
        updatedAt = post.updatedAt,
    };
}

public sealed class ListGuildBoard(Requests.ListGuildBoard asked) : GuildCommand
{
    public override object Run(Call call)
    {
        string id = Own(call).guildID!;
        IEnumerable<ChatPostObject> posts = ChatRoom.Read(call, GuildBoard.Name(id));
        return Page(posts.Reverse(), asked.limit, asked.skip).Reverse().Select(post => GuildBoard.Describe(post, id)).ToArray();
    }
}

public sealed class PostGuildBoard(Requests.PostGuildBoard asked) : GuildCommand
{
    private const int Longest = 60;

    public override object Run(Call call)
    {
        string id = Own(call).guildID!, words = PlayerText.Line(asked.msg, Longest);
        Refusal.Unless(words != "");
        PostComment.CheckPause(call, ref call.Own<PostComment.LastPost>().onGuildBoard);
        call.Work.Get<ChatRoom>(GuildBoard.Name(id)).Add(ChatRoom.Write(call.Player, words, room: 0, call.Now.Date));
        call.Server.Listeners.Tell(call.Work.Get<GuildHall>(id).members.Contains, Requests.Listen.Post);
        return "ok";
    }
}
