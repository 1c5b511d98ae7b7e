using Vellmarch.Client.Lobby;

namespace Vellmarch.Client.Stories;

/// <summary>Plays stories in the lobby: new ones, and known ones that the player wants to see again.</summary>
public static class StoryTeller
{
    private static bool isPlayingStory;

    static StoryTeller() => Loop.AddReset(static () => isPlayingStory = false);

    /// <summary>Plays scenes one after another. They go on even if the page closes that asked for them.</summary>
    /// <param name="areKnown">Whether the player has seen them before.</param>
    public static void PlayStory(IReadOnlyList<string> scenes, bool areKnown = false)
    {
        if (!isPlayingStory && scenes.Count > 0)
            CoroutineHub.GetInstance().StartRoutine(Play(scenes, areKnown));
    }

    /// <summary>Plays one scene in the lobby, and the lobby's music again afterwards.</summary>
    public static IEnumerator Tell(string scene)
    {
        yield return EventMode.Play(scene);
        BaseLobbyMode.instance?.TriggerEventEnd();
    }

    private static IEnumerator Play(IReadOnlyList<string> scenes, bool areKnown)
    {
        isPlayingStory = true;
        try
        {
            foreach (string scene in scenes)
                yield return EventMode.Play(scene, areKnown, opening: scenes[0]);
        }
        finally
        {
            isPlayingStory = false;
        }
        BaseLobbyMode.instance?.TriggerEventEnd();
    }
}
