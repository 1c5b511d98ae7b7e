using System.Text;

namespace Vellmarch.Shared;

/// <summary>Files that only the user may read.</summary>
public static class SecretFile
{
    private const int MostTries = 10;
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    /// <summary>
    /// Replaces the file as a whole, so that a crash or a power cut leaves either the old text or the new one. A file that holds the text
    /// already is left alone, so that a full disk does no harm.
    /// </summary>
    public static void Write(string path, string text)
    {
        if (File.Exists(path) && File.ReadAllText(path) == text)
            return;
        string fresh = path + ".new";
        File.Delete(fresh);
        FileStreamOptions options = new() { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (FileStream file = new(fresh, options))
        {
            file.Write(Encoding.UTF8.GetBytes(text));
            file.Flush(flushToDisk: true);
        }
        Replace(fresh, path);
    }

    /// <summary>
    /// Puts a finished file in the place of another. On Windows, a scanner or a program for copies may hold the old one for a moment.
    /// </summary>
    public static void Replace(string fresh, string path)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                File.Move(fresh, path, overwrite: true);
                return;
            }
            catch (Exception held) when (OperatingSystem.IsWindows() && tries < MostTries
                && held is (IOException or UnauthorizedAccessException))
            {
                Thread.Sleep(Pause);
            }
        }
    }
}
