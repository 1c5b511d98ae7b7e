using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Stories;

/// <summary>
/// The stories after a victory, until the player has seen them. If the game is closed on the result page, the lobby tells them later.
/// </summary>
public static class ClosingStories
{
    private const char Comma = ',';

    private static string Flag => "ClosingStories_" + ClientData.instance.userData?.UID;

    public static void Keep(IEnumerable<string> scenes) => ClientFlag.SetStr(Flag, string.Join(Comma, scenes));

    public static void Forget() => Keep([]);

    /// <summary>Plays the stories that were kept.</summary>
    public static IEnumerator Tell()
    {
        string[] scenes = ClientFlag.GetStr(Flag).Split(Comma, StringSplitOptions.RemoveEmptyEntries);
        if (scenes.Length == 0)
            yield break;
        foreach (string scene in scenes)
            yield return StoryTeller.Tell(scene);
        Forget();
    }
}
