using Vellmarch.Engine;

namespace Vellmarch.Session.Storage;

/// <summary>
/// What this device has noted about its player: the lessons and scenes that were told, marks, the order of lists, and an interrupted
/// battle. Each account has notes of its own, so that a new player on the same device is told everything, and the former one can fight on.
/// </summary>
public static class AccountNotes
{
    private const string Aside = "formerNotes";

    internal static readonly string[] Files = ["ClientFlags", "ZQ_QuestFlag", "ZQ_QuestFlagKey", "ZQ_TacticsSave", "ZQ_TacticsSaveKey"];

    /// <summary>Puts the notes of an account aside when it leaves the device. Whoever comes next begins without any.</summary>
    public static void PutAside(string account)
    {
        if (account != LocalDataCacheObject.None)
            Move(Folders.Data, FolderOf(account));
    }

    /// <summary>Takes out the notes of an account that has come back. For one that is new here, those of the last moments stay.</summary>
    public static void TakeOut(string account)
    {
        if (Directory.Exists(FolderOf(account)))
            Move(FolderOf(account), Folders.Data);
    }

    private static void Move(string from, string to)
    {
        LocalFileHandler.instance.FinishSaves();
        LocalFileHandler.instance.Write(Aside, () =>
        {
            Directory.CreateDirectory(to);
            foreach (string name in Files)
            {
                (string source, string target) = (Path.Combine(from, name), Path.Combine(to, name));
                // A move that was broken off is done once more, and must not delete what it has moved already.
                if (!Path.Exists(source))
                    continue;
                if (Directory.Exists(target))
                    Directory.Delete(target, recursive: true);
                File.Delete(target);
                Directory.Move(source, target);
            }
        });
        ClientFlag.ReadAnew();
    }

    private static string FolderOf(string account) => Path.Combine(Folders.Data, Aside, "of " + Uri.EscapeDataString(account));
}
