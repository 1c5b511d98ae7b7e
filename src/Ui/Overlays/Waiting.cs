namespace Vellmarch.Ui.Overlays;

/// <summary>
/// Covers the lobby for as long as the player has to wait: <c>using Waiting wait = Waiting.Cover();</c>. Waits that overlap share the
/// cover. A routine that is ended also ends its wait, so no cover is forgotten.
/// </summary>
public sealed class Waiting : IDisposable
{
    private const string Plain = "/connecting/", Tips = "/loading/";

    private static readonly List<Waiting> Running = [];

    private readonly string cover;

    static Waiting() => Loop.AddReset(Running.Clear);

    private Waiting(string cover) => this.cover = cover;

    public static bool IsCovered => Running.Count > 0;

    /// <summary>Whether it has ended, as when the player has left the lobby instead: what it was for is no longer wanted.</summary>
    public bool IsOver => !Running.Contains(this);

    /// <summary>Keeps touches from the pages. The player only sees the cover when the wait takes a moment.</summary>
    /// <param name="withTips">Shows a picture and a tip at once, for long waits.</param>
    public static Waiting Cover(bool withTips = false)
    {
        Waiting wait = new(withTips ? Tips : Plain);
        Running.Add(wait);
        if (Running.FindAll(wait.Shares).Count == 1 && UIFrameManager.GetPageFromURL(wait.cover) is not null)
            UIFrameManager.GoURL(wait.cover);
        return wait;
    }

    /// <summary>Waits until the server knows the player's teams, for what depends on them. If that fails, this wait is over.</summary>
    public IEnumerator ForTeams()
    {
        bool areKnown = false;
        yield return TeamCommits.AwaitServer(() => areKnown = true);
        if (!areKnown)
            Dispose();
    }

    /// <summary>Ends the latest wait of a kind, for callers that do not hold it.</summary>
    public static void End(bool withTips) => Running.FindLast(wait => wait.cover == (withTips ? Tips : Plain))?.Dispose();

    /// <summary>Ends all waits, as when the player leaves the lobby.</summary>
    public static void EndAll()
    {
        foreach (Waiting wait in Running.ToArray())
            wait.Dispose();
    }

    public void Dispose()
    {
        if (Running.Remove(this) && !Running.Exists(Shares))
            UIFrameManager.CloseURL(cover);
    }

    private bool Shares(Waiting other) => other.cover == cover;
}
