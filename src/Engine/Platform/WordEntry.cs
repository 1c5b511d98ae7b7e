using System.Runtime.InteropServices;
using Raylib_cs;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Engine.Platform;

/// <summary>
/// Lets Windows put letters together to Chinese, Japanese or Korean words only while the player writes. It would keep the letters that
/// move the map otherwise.
/// </summary>
internal sealed partial class WordEntry
{
    private const uint AsUsual = 0x10;

    private bool isOn = true;

    public void Follow()
    {
        bool writes = Keys.Focus is not null || KeyFocus.Current is TextInput;
        if (!OperatingSystem.IsWindows() || writes == isOn)
            return;
        isOn = writes;
        unsafe
        {
            _ = Associate((nint)Raylib.GetWindowHandle(), 0, writes ? AsUsual : 0);
        }
    }

    /// <summary>Connects a window with what puts words together: with its usual one, or with none.</summary>
    [LibraryImport("imm32.dll", EntryPoint = "ImmAssociateContextEx")]
    private static partial int Associate(nint window, nint context, uint how);
}
