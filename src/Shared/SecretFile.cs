namespace Vellmarch.Shared;

/// <summary>Files that only the user may read.</summary>
public static class SecretFile
{
    /// <summary>Replaces the file as a whole, so that a crash leaves either the old text or the new one.</summary>
    public static void Write(string path, string text)
    {
        string fresh = path + ".new";
        File.Delete(fresh);
        FileStreamOptions options = new() { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (StreamWriter writer = new(fresh, options))
            writer.Write(text);
        File.Move(fresh, path, overwrite: true);
    }
}
