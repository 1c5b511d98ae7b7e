using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>
/// Shows the player what they got, wherever it came from: companions and weapons come up the hill one by one, and then everything lies on
/// one table. What comes meanwhile waits for its turn.
/// </summary>
public static class Reveal
{
    private static readonly Queue<(IReadOnlyList<RewardEntry> Came, Action? Then, Encore? More)> waiting = new();
    private static bool isPlaying;

    static Reveal() => Engine.Loop.AddReset(static () =>
    {
        waiting.Clear();
        isPlaying = false;
    });

    /// <param name="then">Is called when the player has seen everything.</param>
    /// <param name="more">What the player may do once more from the results.</param>
    public static void Play(IReadOnlyList<RewardEntry> came, Action? then = null, Encore? more = null)
    {
        waiting.Enqueue((came, then, more));
        if (!isPlaying)
            PlayNext();
    }

    private static void PlayNext()
    {
        isPlaying = waiting.TryDequeue(out (IReadOnlyList<RewardEntry> Came, Action? Then, Encore? More) next);
        if (!isPlaying)
            return;
        RewardEntry[] worthAWay = [.. next.Came.Where(static entry => entry.Goods.type is "unit" or "weapon")];
        if (worthAWay.Length == 0 || UIFrameManager.GetOrAddPage<RevealPage>() is not { } page)
            ShowAll(next.Came, next.More, End);
        else
            page.Play(worthAWay, () => ShowAll(next.Came, next.More, End));

        void End()
        {
            try
            {
                next.Then?.Invoke();
            }
            finally
            {
                // Whatever went wrong there, the next one gets its turn.
                PlayNext();
            }
        }
    }

    /// <summary>Companions are greeted at their table; whatever else there is fills a list.</summary>
    private static void ShowAll(IReadOnlyList<RewardEntry> came, Encore? more, Action then)
    {
        UIFramePage? page = came.Count == 0 ? null
            : came.All(static entry => entry.Goods.type is "unit" or "weapon") ? UIFrameManager.GetOrAddPage<GachaResultPage>()
            : UIFrameManager.GetOrAddPage<RewardResultPage>();
        if (page is null)
        {
            then();
            return;
        }
        page.Back = then;
        (page as GachaResultPage)?.Setup(came, more);
        (page as RewardResultPage)?.Setup(came);
        UIFrameManager.GoURL(page.URL);
    }
}

/// <summary>What has brought something, and can do so again.</summary>
/// <param name="Price">Of all of it together.</param>
public sealed record Encore(int Times, CommonlyObject Price, Action Ring);
