using System.Text;

namespace Vellmarch.Shared;

/// <summary>Files that only the user may read.</summary>
public static class SecretFile
{
    /// <summary>
    /// Replaces the file as a whole, so that a crash or a power cut leaves either the old text or the new one. A file that holds the text
    /// already is left alone, so that a full disk does no harm.
    /// </summary>
    public static void Write(string path, string text)
    {
        if (Holds(path, text))
            return;
        string fresh = path + ".new";
        WriteAnew(fresh, text);
        WholeFile.Flush(fresh);
        WholeFile.Replace(fresh, path);
    }

    /// <summary>Whether a file has a text already. One that another program holds for itself at the moment counts as different.</summary>
    private static bool Holds(string path, string text)
    {
        try
        {
            return File.Exists(path) && File.ReadAllText(path) == text;
        }
        catch (IOException)
        {
            return false;
        }
    }

    /// <summary>Writes a file that nobody needs yet. Before it takes the place of another, it has to be flushed.</summary>
    public static void WriteAnew(string path, string text)
    {
        File.Delete(path);
        FileStreamOptions options = new() { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using FileStream file = new(path, options);
        file.Write(Encoding.UTF8.GetBytes(text));
    }
}
