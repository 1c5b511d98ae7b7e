using System.Reflection;

namespace Vellmarch.Server;

/// <summary>Where the world's tables and the baked assets lie: beside a published program, else in the repository.</summary>
public static class ShippedFolders
{
    public static string Content { get; } = Find("content", "ContentFolder");

    public static string Assets { get; } = Find("assets", "AssetsFolder");

    private static string Find(string name, string key)
    {
        string shipped = Path.Combine(AppContext.BaseDirectory, name);
        // Only programs that are not published know the repository.
        return Directory.Exists(shipped)
            ? shipped
            : typeof(ShippedFolders).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
                .FirstOrDefault(entry => entry.Key == key)?.Value ?? shipped;
    }
}
