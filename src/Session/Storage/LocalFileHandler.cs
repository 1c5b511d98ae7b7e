using System.Text;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Storage;

/// <summary>
/// Text files in the player's folder, which only the player may read. The two enciphered saves are checked against a digest that is stored
/// beside them; one that was changed or half written counts as absent.
/// </summary>
public sealed class LocalFileHandler
{
    private const string Fresh = ".new";

    /// <summary>More than an order needs in the accounts of a game at home.</summary>
    private const int TrialLength = 1 << 18;

    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false);

    private static readonly Dictionary<string, string> Companions = new()
    {
        ["ZQ_TacticsSave"] = "ZQ_TacticsSaveKey",
        ["ZQ_QuestFlag"] = "ZQ_QuestFlagKey",
    };

    /// <summary>The last enciphered save, on its way to the disk. A battle is saved after every order, and cannot wait.</summary>
    private Task storing = Task.CompletedTask;

    private LocalFileHandler() => Loop.AddReset(() => storing.Wait());

    public static LocalFileHandler instance { get; } = new();

    /// <summary>Tells the player that something could not be written, mostly because the disk is full.</summary>
    public Action Complain { get; set; } = static () => { };

    /// <summary>Whether the last attempt to write something succeeded.</summary>
    public bool CanWrite { get; private set; } = true;

    public bool FileExsist(string fileName) => File.Exists(PathOf(fileName));

    /// <summary>The whole text, empty when there is none; an enciphered save comes deciphered.</summary>
    public string Load(string fileName)
    {
        if (Companions.ContainsKey(fileName))
            storing.Wait();
        string path = PathOf(fileName);
        if (!File.Exists(path))
        {
            Log.Info($"{Folders.Data}/{fileName} load nothing.");
            return "";
        }
        string text = Read(path);
        if (text != "" && Companions.TryGetValue(fileName, out string? companion))
            text = Decipher(fileName, companion, text);
        Log.Info($"load file {Folders.Data}/{fileName}");
        return text;
    }

    /// <summary>Reads a file, and waits up to a second for other programs, such as virus scanners, to let go of it.</summary>
    private static string Read(string path)
    {
        for (int left = 10; ; left--)
        {
            try
            {
                return File.ReadAllText(path, Utf8);
            }
            catch (IOException) when (left > 0)
            {
                Thread.Sleep(100);
            }
        }
    }

    /// <summary>Replaces the file as a whole: after a crash it holds either the old text or the new one.</summary>
    /// <returns>Whether it was written; if not, the old text is still there and the player has been told.</returns>
    public bool Save(string data, string fileName)
    {
        string path = PathOf(fileName);
        return Write(fileName, () =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            SecretFile.Write(path, data);
            Log.Info($"save file {Folders.Data}/{fileName}");
        });
    }

    /// <summary>Enciphers a save and writes it with its digest. The former pair stays valid until both new files are on the disk.</summary>
    public bool SaveEnciphered(string data, string fileName)
    {
        string main = PathOf(fileName), digest = PathOf(Companions[fileName]);
        string cipher = data == "" ? "" : DeEncode.EncryptString(data, WireKeys.Current.SaveKey, WireKeys.Current.SaveVector)
            ?? throw new IOException($"{fileName} could not be enciphered.");
        storing.Wait();
        return Write(fileName, () =>
        {
            SecretFile.WriteAnew(main + Fresh, cipher);
            SecretFile.WriteAnew(digest + Fresh, cipher == "" ? "" : DeEncode.GetMd5Hash(cipher));
            storing = Task.Run(() => Store(main, digest));
            BackgroundWork.Run(() => storing);
            Log.Info($"save file {Folders.Data}/{fileName}");
        });
    }

    /// <summary>Waits until enciphered saves are on the disk, before somebody moves their files.</summary>
    internal void FinishSaves() => storing.Wait();

    private static void Store(string main, string digest)
    {
        try
        {
            WholeFile.Flush(main + Fresh);
            WholeFile.Flush(digest + Fresh);
            WholeFile.Replace(main + Fresh, main);
            WholeFile.Replace(digest + Fresh, digest);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"'{main}' could not be replaced: {error.Message}");
        }
    }

    /// <summary>Keeps a copy of a file under another name, before something takes its place that may turn out to be a mistake.</summary>
    public void KeepCopy(string fileName)
    {
        string path = PathOf(fileName);
        if (!File.Exists(path) || new FileInfo(path).Length == 0)
            return;
        int number = 1;
        while (File.Exists($"{path}.former{number}"))
            number++;
        Write(fileName, () => File.Copy(path, $"{path}.former{number}"));
    }

    /// <summary>Tries whether something new finds room on the disk, without telling the player.</summary>
    public bool HasRoom()
    {
        try
        {
            using FileStream trial = new(
                PathOf("trial" + Fresh), FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 1, FileOptions.DeleteOnClose);
            trial.Write(new byte[TrialLength]);
            CanWrite = true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            CanWrite = false;
        }
        return CanWrite;
    }

    /// <summary>Runs an action that writes to the disk.</summary>
    /// <returns>Whether there was room; if not, the player has been told.</returns>
    internal bool Write(string fileName, Action write)
    {
        CanWrite = true;
        try
        {
            write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            CanWrite = false;
            Log.Warning($"'{fileName}' could not be saved: {error.Message}");
            Complain();
        }
        return CanWrite;
    }

    private string Decipher(string fileName, string companion, string cipher)
    {
        if (!DeEncode.VerifyMd5Hash(cipher, Load(companion)) && !FinishInterruptedSave(companion, cipher))
        {
            Log.Warning($"{companion} Verify Failed!");
            return "";
        }
        return DeEncode.Decrypt(cipher, WireKeys.Current.SaveKey, WireKeys.Current.SaveVector) ?? "";
    }

    /// <summary>Completes a save after a crash between the two renames.</summary>
    private bool FinishInterruptedSave(string companion, string cipher)
    {
        string path = PathOf(companion);
        if (!File.Exists(path + Fresh) || !DeEncode.VerifyMd5Hash(cipher, File.ReadAllText(path + Fresh, Utf8)))
            return false;
        WholeFile.Replace(path + Fresh, path);
        return true;
    }

    private static string PathOf(string fileName) =>
        Folders.Below(fileName == PlayerSettings.File ? Folders.Device : Folders.Data, fileName)
            ?? throw new IOException($"'{fileName}' is not a name below the player's folder.");
}
