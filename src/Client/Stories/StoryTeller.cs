using System.Collections;
using Vellmarch.Client.Lobby;
using Vellmarch.Engine;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Stories;

/// <summary>Tells stories again because the player asks for them.</summary>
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

    private static IEnumerator Play(IReadOnlyList<string> scenes)
    {
        isPlayingStory = true;
        foreach (string scene in scenes)
            yield return EventMode.Play(scene);
        isPlayingStory = false;
        BaseLobbyMode.instance?.TriggerEventEnd();
    }
}
