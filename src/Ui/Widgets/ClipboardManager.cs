namespace Vellmarch.Ui.Widgets;

/// <summary>Hands codes and numbers to the system's clipboard, so that the player can send them to friends.</summary>
public static class ClipboardManager
{
    public static void CopyToClipboard(string input) => Keys.Clipboard.Set(input);
}
