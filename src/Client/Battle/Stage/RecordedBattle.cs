using Vellmarch.Battle;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// A battle from files, for those who look for faults. With "recording" in the configuration each battle is written to the player's folder;
/// with "playback" the one that lies there is shown in place of whichever battle is entered. It counts for nobody.
/// </summary>
/// <param name="orders">What was ordered on all sides.</param>
public sealed class RecordedBattle(StageSettingData settings, IReadOnlyList<StageCommand> orders) : IStageLeader
{
    /// <summary>Orders are played from another file than they are written to, so that a playback doesn't replace its own record.</summary>
    private const string SettingsFile = "TestTest123.txt", OrdersWritten = "CmdList.js", OrdersToPlay = "TempCmdList.txt";

    private int currentCmdIndex;

    public StageSettingData Settings => settings;

    /// <summary>Whether all orders have been given. The player can go on from there.</summary>
    public bool IsOver => currentCmdIndex >= orders.Count;

    private static bool IsRecording => SystemConfig.IsOn("recording");

    /// <summary>The battle to play back; null in normal play.</summary>
    public static RecordedBattle? Find()
    {
        if (!SystemConfig.IsOn("playback"))
            return null;
        if (Json.TryRead(LocalFileHandler.instance.Load(SettingsFile), out StageSettingData? settings)
            && Json.TryRead(LocalFileHandler.instance.Load(OrdersToPlay), out List<StageCommand>? orders))
            return new RecordedBattle(settings, orders);
        Log.Warning($"There is no battle to play back in {SettingsFile} and {OrdersToPlay}.");
        return null;
    }

    /// <summary>Writes how a battle begins.</summary>
    public static void Keep(StageSettingData settings)
    {
        if (IsRecording)
            LocalFileHandler.instance.Save(Json.Write(settings), SettingsFile);
    }

    /// <summary>Writes what was ordered in a battle.</summary>
    public static void Keep(IReadOnlyList<StageCommand> orders)
    {
        if (IsRecording)
            LocalFileHandler.instance.Save(Json.Write(orders), OrdersWritten);
    }

    public IEnumerator Decide(List<StageCommand> next)
    {
        next.Add(orders[currentCmdIndex++]);
        yield break;
    }
}
