using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>
/// The line over which the server tells the lobby at once that somebody has written, or has changed the player's account. Pages hear it
/// with <see cref="Hears"/>. Without a connection, they only show what they fetch by themselves.
/// </summary>
public sealed class NewsLine : Component
{
    /// <summary>Seconds before a lost line is opened again.</summary>
    private const float Pause = 10;

    /// <summary>Called with one of the words of <see cref="Listen"/>.</summary>
    public event Action<string>? Heard;

    /// <summary>Opens the line. It is closed when the player leaves the lobby.</summary>
    public void Open() => StartRoutine("listen", Hearing());

    private IEnumerator Hearing()
    {
        bool wasLost = false;
        RoomConnection line = new();
        line.AddAction(Listen.News, response =>
        {
            if (Json.TryRead(response.result, out string? word))
                Hear(word);
        });
        try
        {
            while (true)
            {
                Reply<RoomObject> place = new();
                yield return Server.AskQuietly(new Listen(), place);
                if (place.Value is { } about)
                    yield return line.Connecting(about, ClientData.instance.LocalDataCache?.seqID ?? "", WireKeys.Current, new());
                // Something may have been said while nobody listened.
                if (wasLost && line.IsConnected)
                    Hear(Listen.Account);
                while (line.IsConnected)
                    yield return null;
                wasLost = true;
                yield return Wait.RealSeconds(Pause);
            }
        }
        finally
        {
            line.Close();
        }
    }

    private void Hear(string word) => StartRoutine("news " + word, Tell(word));

    /// <summary>
    /// Tells the pages. The account comes first: it marks what is new, also words that are read while it is on its way. Whoever was let
    /// into a guild needs that as well.
    /// </summary>
    private IEnumerator Tell(string word)
    {
        if (word == Listen.Account)
            yield return AccountRefresh.Run(force: true, withGuild: true, withNotices: false);
        Heard?.Invoke(word);
    }
}

/// <summary>Tells a page what the lobby's line has told, while the page is shown: <c>Parts = { new Hears(Hear) }</c>.</summary>
/// <param name="heard">Called with one of the words of <see cref="Listen"/>.</param>
public sealed class Hears(Action<string> heard) : Component
{
    protected override void OnEnabled() => BaseLobbyMode.instance?.News.Heard += heard;

    protected override void OnDisabled() => BaseLobbyMode.instance?.News.Heard -= heard;
}
