using System.Globalization;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>The story that is told when a unit shows itself.</summary>
public static class ArrivalStory
{
    /// <param name="limitStage">How often its limit was broken.</param>
    /// <returns>Its path; null for a unit that has none.</returns>
    public static string? Find(int unitID, int limitStage)
    {
        int story = ClientData.GetUnitData(unitID)?.GetPlotID() ?? unitID;
        string path = string.Create(CultureInfo.InvariantCulture, $"Gacha/{story}_g{limitStage + 1}");
        return FileManager.LoadTextAsset(path) is null ? null : path;
    }
}
