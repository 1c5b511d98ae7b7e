using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The saved battle that was interrupted on this device; "" if there is none.</summary>
public static class SavedBattle
{
    private const string FileName = "ZQ_TacticsSave";

    public static string Read() => LocalFileHandler.instance.Load(FileName);

    public static void Write(string text) => LocalFileHandler.instance.SaveEnciphered(text, FileName);

    public static void Forget() => Write("");

    /// <summary>Whether a battle can go on in the stage that is open now: its own one, or the wave after it.</summary>
    /// <param name="number">The number of the stage in which it was saved.</param>
    public static bool GoesOnIn(StageCache? open, int number) =>
        open?.id == number || open is { ContinuousNowNumber: > 1 } && open.id == number + 1;
}
