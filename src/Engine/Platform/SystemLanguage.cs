using System.Runtime.InteropServices;

namespace Vellmarch.Engine.Platform;

/// <summary>The language that the machine speaks. The runtime does not know it, since the game writes alike everywhere.</summary>
public static partial class SystemLanguage
{
    /// <summary>The number of Chinese among the system's languages, and the bits that tell the language without its region.</summary>
    private const int Chinese = 4, WithoutRegion = 0x3ff;

    public static bool IsChinese { get; } = OperatingSystem.IsWindows()
        ? (GetUserLanguage() & WithoutRegion) == Chinese
        : MeansChinese(new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable).FirstOrDefault(
            static name => !string.IsNullOrEmpty(name)));

    /// <param name="name">The name of a language, such as "zh_TW.UTF-8".</param>
    public static bool MeansChinese(string? name) => name?.StartsWith("zh", StringComparison.OrdinalIgnoreCase) == true;

    [LibraryImport("kernel32.dll", EntryPoint = "GetUserDefaultUILanguage")]
    private static partial ushort GetUserLanguage();
}
