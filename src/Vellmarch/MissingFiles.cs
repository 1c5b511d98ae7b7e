using System.Reflection;
using Vellmarch.Engine.Assets;
using Vellmarch.Server;

namespace Vellmarch;

/// <summary>Tells players that their game is only half unpacked, or that something has taken files out of it.</summary>
internal static class MissingFiles
{
    public const string Advice = "Some of the game's files are missing. Unpack it again into an empty folder.";

    /// <summary>
    /// Looks for the world's tables, and for the packages with which the game was published. Without one, it would start and show nothing
    /// of it.
    /// </summary>
    /// <exception cref="IOException">One is not there.</exception>
    public static void Check()
    {
        if (!Directory.Exists(ShippedFolders.Content))
            throw new IOException(Advice, new DirectoryNotFoundException($"There is no {ShippedFolders.Content}."));
        string? packages = typeof(MissingFiles).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
            .FirstOrDefault(static entry => entry.Key == "Packages")?.Value;
        foreach (string package in packages?.Split('|', StringSplitOptions.RemoveEmptyEntries) ?? [])
        {
            string manifest = Path.Combine(ShippedFolders.Assets, package, AssetPackage.ManifestFile);
            if (!File.Exists(manifest))
                throw new IOException(Advice, new FileNotFoundException($"There is no {manifest}."));
        }
    }

    /// <summary>What to tell the player about a problem. The system's words for a missing library help nobody who plays.</summary>
    public static string Explain(Exception problem) => AreBehind(problem) ? Advice : problem.Message;

    /// <summary>Whether one of the game's own files or libraries could not be loaded.</summary>
    public static bool AreBehind(Exception problem)
    {
        Exception cause = problem.GetBaseException();
        return cause is DllNotFoundException or BadImageFormatException or FileLoadException
            || cause is FileNotFoundException { FileName: { } file } && file.Contains(", Version=", StringComparison.Ordinal);
    }
}
