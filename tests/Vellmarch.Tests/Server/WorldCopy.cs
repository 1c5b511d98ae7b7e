using Vellmarch.Server;

namespace Vellmarch.Tests.Server;

/// <summary>Copies of the world that comes with the game, for tests that change it.</summary>
internal static class WorldCopy
{
    /// <returns>The folder, which must not exist yet.</returns>
    public static string Make(string folder)
    {
        foreach (string file in Directory.GetFiles(ShippedFolders.Content, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(folder, Path.GetRelativePath(ShippedFolders.Content, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        return folder;
    }
}
