namespace Vellmarch.Client.Lobby.LoginBonus;

/// <summary>The queue of pages with news, which open by themselves one after the other.</summary>
public static class PageQueue
{
    private sealed class Addresses : List<string>;

    private static Addresses waiting => ClientData.OfAccount<Addresses>();

    /// <summary>Adds a page to the queue.</summary>
    public static void Add(string url)
    {
        if (!waiting.Contains(url))
            waiting.Add(url);
    }

    /// <summary>Removes a page whose news the player has seen elsewhere.</summary>
    public static void Remove(string url) => waiting.Remove(url);

    public static void OpenNext()
    {
        if (waiting is [var url, ..])
            CoroutineHub.GetInstance().StartRoutine(Open(url));
    }

    private static IEnumerator Open(string url)
    {
        waiting.Remove(url);
        UIFrameManager.GoURL(url);
        yield return Wait.UntilPlayer(() => !UIFrameManager.GetPageFromURL(url).IsShown());
        OpenNext();
    }
}
