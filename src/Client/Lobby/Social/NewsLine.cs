using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>
/// Tells a page at once when somebody has written, or has changed the player's account: <c>Parts = { new NewsLine(Hear) }</c>. It is
/// connected while the page is shown. Without a connection, the page only shows what it fetches by itself.
/// </summary>
/// <param name="heard">Called with one of the words of <see cref="Listen"/>.</param>
public sealed class NewsLine(Action<string> heard) : Component
{
    /// <summary>Seconds before a lost line is opened again.</summary>
    private const float Pause = 10;

    protected override void OnEnabled() => StartRoutine("listen", Hearing());

    private IEnumerator Hearing()
    {
        bool wasLost = false;
        RoomConnection line = new();
        line.AddAction(Listen.News, response =>
        {
            if (Json.TryRead(response.result, out string? word))
                heard(word);
        });
        try
        {
            while (true)
            {
                Reply<RoomObject> place = new();
                yield return Server.AskQuietly(new Listen(), place);
                if (place.Value is { } about)
                    yield return line.Connecting(about, ClientData.instance.userData?.UID ?? "", WireKeys.Current, new());
                // Something may have been said while nobody listened.
                if (wasLost && line.IsConnected)
                    heard(Listen.Account);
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
}
