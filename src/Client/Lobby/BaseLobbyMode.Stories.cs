using System.Collections;
using System.Globalization;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Stories;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby;

/// <summary>Tutorials and other stories of the lobby. Each tutorial is shown once on a device.</summary>
public sealed partial class BaseLobbyMode
{
    public static bool HasTutorial(string specifyKey) =>
        specifyKey != "" && ClientData.GetMasterData()?.GetTutorialData(specifyKey) is { active: true } && ClientFlag.Get(specifyKey) == 0;

    public void TriggerTutorialByMasterData(string specifyKey) => Teacher.Explain(specifyKey);

    public void TriggerTutorial(string fileName)
    {
        if (fileName != "")
            TriggerTutorialEvent(fileName[(fileName.LastIndexOf('/') + 1)..], fileName);
    }

    public void TriggerTutorialEvent(string key, string fileName) => Teacher.Tell(key, fileName);

    /// <summary>The story that is told when a unit shows itself; null when it has none.</summary>
    /// <param name="limitStage">How often its limit was broken.</param>
    public static string? CheckGachaEventFile(int unitID, int limitStage)
    {
        int story = ClientData.GetUnitData(unitID)?.GetPlotID() ?? unitID;
        string path = string.Create(CultureInfo.InvariantCulture, $"Gacha/{story}_g{limitStage + 1}");
        return FileManager.LoadTextAsset(path) is null ? null : path;
    }

    /// <summary>Plays the lobby's music again.</summary>
    public void TriggerEventEnd() => MusicManager.play(GetNowBGMPath, 1, 1);

    private IEnumerator PlayStory(string fileName)
    {
        yield return EventMode.Play(fileName);
        TriggerEventEnd();
    }
}
