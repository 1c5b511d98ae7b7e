using System.Runtime.InteropServices;

namespace Vellmarch.Engine.Platform;

/// <summary>Tells the player something when there is no window of the game to tell it in.</summary>
public static partial class SystemMessage
{
    private const uint ErrorSign = 0x10;

    public static void Show(string title, string text)
    {
        Log.TellTerminal(text);
        // A player who has started the game with a double click sees no terminal.
        if (OperatingSystem.IsWindows())
            _ = ShowBox(0, text, title, ErrorSign);
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowBox(nint owner, string text, string title, uint kind);
}
