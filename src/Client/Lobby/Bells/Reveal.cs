namespace Vellmarch.Client.Lobby.Bells;

/// <summary>
/// Shows the player new units and goods from any source: units, weapons from parcels and whatever a bell brings come up the hill one by
/// one. A page lists what did not, or everything when the player skips the rest. Further calls are queued.
/// </summary>
public static class Reveal
{
    private static readonly Queue<(IReadOnlyList<RewardEntry> Came, Action? Then, bool FromBell, bool WithWeapons)> waiting = new();
    private static bool isPlaying;

    static Reveal() => Engine.Loop.AddReset(static () =>
    {
        waiting.Clear();
        isPlaying = false;
    });

    /// <param name="then">Called when the player has seen everything.</param>
    /// <param name="withWeapons">Whether weapons come up the hill, too. Stages bring too many of them.</param>
    public static void Play(IReadOnlyList<RewardEntry> came, Action? then = null, bool fromBell = false, bool withWeapons = false)
    {
        waiting.Enqueue((came, then, fromBell, withWeapons));
        if (!isPlaying)
            PlayNext();
    }

    private static void PlayNext()
    {
        isPlaying = waiting.TryDequeue(out (IReadOnlyList<RewardEntry> Came, Action? Then, bool FromBell, bool WithWeapons) next);
        if (!isPlaying)
            return;
        RewardEntry[] worthAWay =
        [
            .. next.Came.Where(entry => next.FromBell || (next.WithWeapons ? IsArrival(entry) : entry.Goods.Kind is GoodsKind.Unit)),
        ];
        // The home page would open over the hill when the player comes back to the lobby.
        bool isAway = BaseLobbyMode.instance is { IsRunning: false };
        if (worthAWay.Length == 0 || isAway || UIFrameManager.GetOrAddPage<RevealPage>() is not { } page)
            ShowAll(next.Came, next.FromBell, End);
        else
            page.Play(worthAWay, isSealed: next.FromBell, areSkipped =>
            {
                if (areSkipped || worthAWay.Length < next.Came.Count)
                    ShowAll(next.Came, next.FromBell, End);
                else
                    End();
            });

        void End()
        {
            try
            {
                next.Then?.Invoke();
            }
            finally
            {
                // The queue goes on even if the callback fails.
                PlayNext();
            }
        }
    }

    /// <summary>Shows units, and whatever comes from a bell, on the result page; everything else in a list.</summary>
    private static void ShowAll(IReadOnlyList<RewardEntry> came, bool fromBell, Action then)
    {
        UIFramePage? page = came.Count == 0 ? null
            : fromBell || came.All(IsArrival)
                ? UIFrameManager.GetOrAddPage<GachaResultPage>()
            : UIFrameManager.GetOrAddPage<RewardResultPage>();
        if (page is null)
        {
            then();
            return;
        }
        page.Back = then;
        (page as GachaResultPage)?.Setup(came);
        (page as RewardResultPage)?.Setup(came);
        UIFrameManager.GoURL(page.URL);
    }

    private static bool IsArrival(RewardEntry entry) => entry.Goods.Kind is GoodsKind.Unit or GoodsKind.Weapon;
}
