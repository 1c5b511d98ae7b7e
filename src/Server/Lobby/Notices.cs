using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lobby;

/// <summary>Messages that a player has not seen yet.</summary>
public sealed class Notices
{
    public List<NoticeMsgResult> waiting = [];

    /// <summary>The messages to all players that this one has received.</summary>
    public List<string> received = [];

    /// <summary>Delivers the messages to all players that are new to this one.</summary>
    public static Notices Of(Call call)
    {
        Notices own = call.Own<Notices>();
        foreach (PublicNotice news in call.Tables.OwnRows<PublicNotice>())
        {
            if (own.received.Contains(news.id) || news.time?.IsInTime(call.Now.Date) == false || call.Player.Level < news.level)
                continue;
            own.received.Add(news.id);
            own.waiting.Add(new NoticeMsgResult
            {
                title = call.Tables.Caption(news.title), msg = news.story != "" ? news.story : call.Tables.Caption(news.text),
                command = news.story != "" ? "event" : "", type = news.picture != "" ? "Boss" : "", imgURL = news.picture,
            });
        }
        return own;
    }
}

/// <summary>A message to all players, which each of them sees once; a row of the table Server/Notices.json.</summary>
public sealed class PublicNotice
{
    /// <summary>A name of its own, never used again.</summary>
    public string id = "";

    /// <summary>The time in which it is told; always without one.</summary>
    public TimePeriod? time;

    /// <summary>The level from which players get it.</summary>
    public int level;

    /// <summary>The captions of heading and text.</summary>
    public string title = "";
    public string text = "";

    /// <summary>The address of a picture, for the announcement of a boss.</summary>
    public string picture = "";

    /// <summary>A story that is told in place of the text.</summary>
    public string story = "";
}

public sealed class GetNotice : Command
{
    public override object Run(Call call) => Notices.Of(call).waiting;
}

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
