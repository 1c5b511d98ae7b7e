using System.ComponentModel;
using System.Diagnostics;

namespace Vellmarch.Engine.Platform;

/// <summary>Opens pages of the web in the player's own browser.</summary>
internal static class SystemBrowser
{
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Warning($"'{address}' is not an address of the web.");
            return false;
        }
        try
        {
            using Process? process = Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception error) when (error is Win32Exception or FileNotFoundException or PlatformNotSupportedException)
        {
            Log.Warning($"No browser could be opened: {error.Message}");
            return false;
        }
    }
}
