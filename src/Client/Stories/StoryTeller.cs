using System.Collections;
using Vellmarch.Client.Lobby;
using Vellmarch.Engine;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Stories;

/// <summary>Tells stories in the lobby: those that come, and told ones for players who ask for them again.</summary>
public static class StoryTeller
{
    private static bool isPlayingStory;

    static StoryTeller() => Loop.AddReset(static () => isPlayingStory = false);

    /// <summary>Tells scenes one after another. They go on even if the page closes on which they were asked for.</summary>
    public static void PlayStory(IReadOnlyList<string> scenes)
    {
        if (!isPlayingStory && scenes.Count > 0)
            CoroutineHub.GetInstance().StartRoutine(Play(scenes));
    }

    /// <summary>Tells one scene in the lobby, which plays its music again afterwards.</summary>
    public static IEnumerator Tell(string scene)
    {
        yield return EventMode.Play(scene);
        BaseLobbyMode.instance?.TriggerEventEnd();
    }

    private static IEnumerator Play(IReadOnlyList<string> scenes)
    {
        isPlayingStory = true;
        try
        {
            foreach (string scene in scenes)
                yield return EventMode.Play(scene);
        }
        finally
        {
            isPlayingStory = false;
        }
        BaseLobbyMode.instance?.TriggerEventEnd();
    }
}
