namespace Vellmarch.Client.App;

/// <summary>Tells the player once that the game cannot save anything on this computer. The launch has a message of its own.</summary>
internal static class DiskNotice
{
    private static bool shown;

    static DiskNotice() => Loop.AddReset(static () => shown = false);

    public static void Show()
    {
        if (shown || GlobalStates.currentMode == GlobalStates.Mode.InitMode)
            return;
        if (GlobalStates.currentMode == GlobalStates.Mode.LobbyMode)
        {
            shown = true;
            Message.Tell(Caption.Get("Error"), Caption.Get("DiskFull"));
        }
        else if (MessageBox.instance is { showing: false } box && box)
        {
            shown = true;
            box.Show(Caption.Get("Error"), Caption.Get("DiskFull"), null, isCancel: false);
        }
    }
}
