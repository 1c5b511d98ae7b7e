using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vellmarch;

/// <summary>
/// Tells the player something when there is no window of the game to tell it in. It works without any other file of the game, which may
/// be what is missing.
/// </summary>
internal static partial class SystemMessage
{
    private const uint ErrorSign = 0x10;

    public static void Show(string title, string text)
    {
        TellTerminal(text);
        // A player who has started the game with a double click sees no terminal. On a Mac, one opens by itself.
        if (OperatingSystem.IsWindows())
            _ = ShowBox(0, text, title, ErrorSign);
        else if (OperatingSystem.IsLinux() && Console.IsErrorRedirected)
            ShowWindow(title, text);
    }

    private static void TellTerminal(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // The terminal was closed meanwhile, or what is written there goes into a file on a full disk.
        }
    }

    /// <summary>Shows the message with the first program for it that a Linux desktop has.</summary>
    private static void ShowWindow(string title, string text)
    {
        string[][] programs =
        [
            ["zenity", "--error", "--no-markup", "--title", title, "--text", text], ["kdialog", "--title", title, "--error", text],
            ["xmessage", "-center", text],
        ];
        foreach (string[] command in programs)
        {
            try
            {
                Process.Start(command[0], command[1..])?.Dispose();
                return;
            }
            catch (Win32Exception)
            {
                // It is not installed.
            }
        }
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowBox(nint owner, string text, string title, uint kind);
}
