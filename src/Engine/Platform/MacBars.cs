using System.Runtime.InteropServices;

namespace Vellmarch.Engine.Platform;

/// <summary>Hides a Mac's menu bar and Dock while the game has the focus. They lie over a window that fills the screen otherwise.</summary>
internal static partial class MacBars
{
    private const string Library = "/usr/lib/libobjc.A.dylib";
    private const nuint HideDock = 2, HideMenuBar = 8;

    public static void Hide(bool hide) =>
        Send(Get(FindClass("NSApplication"), FindMessage("sharedApplication")), FindMessage("setPresentationOptions:"),
            hide ? HideDock | HideMenuBar : 0);

    [LibraryImport(Library, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindClass(string name);

    [LibraryImport(Library, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindMessage(string name);

    [LibraryImport(Library, EntryPoint = "objc_msgSend")]
    private static partial nint Get(nint receiver, nint message);

    [LibraryImport(Library, EntryPoint = "objc_msgSend")]
    private static partial void Send(nint receiver, nint message, nuint value);
}
