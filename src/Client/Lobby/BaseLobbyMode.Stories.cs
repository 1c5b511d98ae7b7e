using System.Collections;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Data;
using Vellmarch.Client.Storage;
using Vellmarch.Client.Stories;

namespace Vellmarch.Client.Lobby;

/// <summary>Tutorials and other stories of the lobby. Each tutorial is shown once on a device.</summary>
public sealed partial class BaseLobbyMode
{
    public static bool HasTutorial(string specifyKey) =>
        specifyKey != "" && ClientData.GetMasterData()?.GetTutorialData(specifyKey) is { active: true } && ClientFlag.Get(specifyKey) == 0;

    public void TriggerTutorialByMasterData(string specifyKey)
    {
        if (specifyKey != "" && ClientData.GetMasterData()?.GetTutorialData(specifyKey) is { active: true, tutorialFileName: { Length: > 0 } fileName })
            TriggerTutorialEvent(specifyKey, fileName);
    }

    public void TriggerTutorial(string fileName)
    {
        if (fileName != "")
            TriggerTutorialEvent(fileName[(fileName.LastIndexOf('/') + 1)..], fileName);
    }

    public void TriggerTutorialEvent(string key, string fileName)
    {
        if (ClientFlag.Get(key) != 0)
            return;
        ClientFlag.Set(key, 1);
        StartRoutine(PlayStory(fileName));
    }

    /// <summary>Plays the lobby's music again.</summary>
    public void TriggerEventEnd() => MusicManager.play(GetNowBGMPath, 1, 1);

    private IEnumerator PlayStory(string fileName)
    {
        yield return EventMode.Play(fileName);
        TriggerEventEnd();
    }
}
