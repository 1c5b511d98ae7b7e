using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The saved battle that was interrupted on this device; "" if there is none.</summary>
public static class SavedBattle
{
    private const string FileName = "ZQ_TacticsSave";

    public static string Read() => LocalFileHandler.instance.Load(FileName);

    public static void Write(string text) => LocalFileHandler.instance.SaveEnciphered(text, FileName);

    public static void Forget() => Write("");
}
