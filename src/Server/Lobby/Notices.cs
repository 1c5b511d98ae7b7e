using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

/// <summary>Messages that a player has not seen yet.</summary>
public sealed class Notices
{
    public List<NoticeMsgResult> waiting = [];
}

public sealed class GetNotice : Query
{
    public override object Run(Call call) => call.Own<Notices>().waiting;
}

/// <summary>Marks a message as seen.</summary>
public sealed class ClearNotify(Requests.ClearNotify asked) : Command
{
    public override object? Run(Call call)
    {
        List<NoticeMsgResult> waiting = call.Own<Notices>().waiting;
        int seen = waiting.FindIndex(notice => notice.msg == asked.msg);
        if (seen >= 0)
            waiting.RemoveAt(seen);
        return null;
    }
}
