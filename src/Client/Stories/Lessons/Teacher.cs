using Vellmarch.Client.Lobby;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Stories.Lessons;

/// <summary>
/// Tells each lesson once on a device, and only when the player can read it: one after another, and never over a message or a story.
/// </summary>
public static class Teacher
{
    private static readonly HashSet<string> Waiting = [];

    static Teacher() => Loop.AddReset(Waiting.Clear);

    /// <summary>Whether the player has not been told a lesson of the world's table yet.</summary>
    public static bool HasLesson(string key) => FileOf(key) is not null && ClientFlag.IsNew(key);

    /// <summary>Tells a lesson of the world's table; one that is switched off there is left out.</summary>
    public static void Explain(string key, Component? about = null)
    {
        if (FileOf(key) is { } file)
            Tell(key, file, about);
    }

    /// <summary>The file of a lesson; null for one that the world has not, or has switched off.</summary>
    private static string? FileOf(string key) => key != ""
        && ClientData.GetMasterData()?.GetTutorialData(key) is { active: true, tutorialFileName: { Length: > 0 } file } ? file : null;

    /// <param name="key">The flag that marks the lesson as told.</param>
    /// <param name="about">The subject of the lesson; if it closes before the lesson could begin, the lesson is told the next time.</param>
    public static void Tell(string key, string story, Component? about = null)
    {
        if (ClientFlag.IsNew(key) && Waiting.Add(key))
            CoroutineHub.GetInstance().StartRoutine(Play(key, story, about));
    }

    /// <summary>Marks all lessons as known, as for a player who has played before.</summary>
    public static void KnowAll()
    {
        foreach (string key in (ClientData.GetMasterData()?.newTutorialActive ?? []).Select(static entry => entry.keyName).OfType<string>())
            ClientFlag.SetNew(key, false);
    }

    /// <summary>Whether something lies over the subject. A window's own shade does not.</summary>
    private static bool IsCovered(Component? about) => KeyFocus.IsCovered && !(about is not null && KeyFocus.IsCoveredBy(about.Object));

    private static IEnumerator Play(string key, string story, Component? about)
    {
        do
            yield return null;
        while (about is null or { IsRunning: true } && (EventMode.eventRunning || IsCovered(about) || BaseLobbyMode.isInEnterNow));
        Waiting.Remove(key);
        if (about is { IsRunning: false })
            yield break;
        ClientFlag.SetNew(key, false);
        DebugUI.SendMsg($"_triggerEvent ({story})");
        string music = MusicManager.current;
        yield return EventMode.Play(story);
        if (MusicManager.current != music)
            BaseLobbyMode.instance?.TriggerEventEnd();
    }
}
