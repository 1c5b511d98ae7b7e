namespace Vellmarch.Shared;

/// <summary>Replaces files as a whole, so that after a crash they hold either the old content or the new one.</summary>
public static class WholeFile
{
    private const int MostTries = 20;
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    /// <summary>Writes a file, and the folder for it if there is none.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string fresh = path + ".new";
        try
        {
            File.WriteAllBytes(fresh, content);
        }
        catch (IOException)
        {
            // A full disk needs the room of what it could not take.
            File.Delete(fresh);
            throw;
        }
        Replace(fresh, path);
    }

    /// <summary>Waits until a file is on the disk, and safe from a power cut. On a slow one that takes a tenth of a second.</summary>
    public static void Flush(string path) => Insist(() =>
    {
        using FileStream file = new(path, FileMode.Open, FileAccess.ReadWrite);
        file.Flush(flushToDisk: true);
    });

    /// <summary>Puts a finished file in the place of another.</summary>
    public static void Replace(string fresh, string path) => Insist(() => File.Move(fresh, path, overwrite: true));

    /// <summary>Changes a file that a scanner or a program for copies may hold for a moment, as happens on Windows.</summary>
    public static void Insist(Action change)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                change();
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
