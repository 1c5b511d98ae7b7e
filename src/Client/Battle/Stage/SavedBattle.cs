using System.Globalization;
using System.Text.Json.Serialization;
using Vellmarch.Battle;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>A battle as it is saved on this device.</summary>
/// <param name="Battle">Null for a battle that has not begun yet.</param>
/// <param name="Stories">The stories to play again.</param>
public sealed record SavedStage(StageSaveData? Battle, StageVisit Visit, bool IsAuto, bool CanAutoPlay, List<string> Stories)
{
    /// <summary>The rewards of a victory that the server is about to hear of; null before.</summary>
    public BattleGains? Gains { get; init; }

    /// <summary>The stories that follow this victory.</summary>
    public List<string> Closing { get; init; } = [];

    /// <summary>Whether the player has left it, and the server may not know of that yet.</summary>
    public bool IsGivenUp { get; init; }

    /// <summary>Whether it was won, and the server may not know of that yet.</summary>
    [JsonIgnore]
    public bool IsWon => Battle?.hasWon == true && !IsBetweenWaves;

    /// <summary>Whether the next wave has not begun yet.</summary>
    [JsonIgnore]
    public bool IsBetweenWaves => Visit.Waves is { isGoingNextWave: true };
}

/// <summary>The saved battle that was interrupted on this device; "" if there is none.</summary>
public static class SavedBattle
{
    private const string FileName = "ZQ_TacticsSave";

    public static string Read() => LocalFileHandler.instance.Load(FileName);

    public static void Write(string text) => LocalFileHandler.instance.SaveEnciphered(text, FileName);

    /// <param name="stage">The number of the open stage.</param>
    public static void Write(int stage, SavedStage save) => Write($"{stage}\n{Json.Write(save)}");

    public static void Forget() => Write("");

    /// <summary>Reads a saved battle with the number of its stage; null if it cannot be read.</summary>
    public static (int Stage, SavedStage Save)? Parse(string text)
    {
        string[] parts = text.Split('\n', 2);
        return int.TryParse(parts[0], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int stage)
            && Json.TryRead(parts.ElementAtOrDefault(1), out SavedStage? save) && save.Visit is not null ? (stage, save) : null;
    }

    /// <summary>Whether a battle can go on in the stage that is open now: its own one, or the wave after it.</summary>
    /// <param name="number">The number of the stage in which it was saved.</param>
    public static bool GoesOnIn(StageCache? open, int number) =>
        open?.id == number || open is { ContinuousNowNumber: > 1 } && open.id == number + 1;
}
