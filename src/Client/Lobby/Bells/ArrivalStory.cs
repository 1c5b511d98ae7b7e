using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>The story that introduces a new unit.</summary>
public static class ArrivalStory
{
    /// <param name="limitStage">The number of the unit's limit breaks.</param>
    /// <returns>The path of the story; null for a unit without one.</returns>
    public static string? Find(int unitID, int limitStage)
    {
        int story = ClientData.GetUnitData(unitID)?.GetPlotID() ?? unitID;
        string path = $"Gacha/{story}_g{limitStage + 1}";
        return FileManager.LoadTextAsset(path) is null ? null : path;
    }
}
