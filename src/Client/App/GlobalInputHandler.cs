namespace Vellmarch.Client.App;

/// <summary>Handles what concerns the whole game: the back key in the lobby, and a check of the device's clock.</summary>
public sealed class GlobalInputHandler : Component
{
    private const double MostMinutesApart = 4.99;

    private static GlobalInputHandler? instance;

    /// <summary>Opens the lobby's question with a title, a text, and what follows from yes.</summary>
    public static Action<string, string, Action>? Ask { get; set; }

    public static GlobalInputHandler GetInstance()
    {
        if (!instance)
        {
            instance = SceneObject.Spawn(nameof(GlobalInputHandler)).Add<GlobalInputHandler>();
            instance.Object.KeepAcrossScenes();
        }
        return instance;
    }

    /// <summary>Asks whether to quit. While the question is open, it answers the back key itself.</summary>
    public static void PromptQuitMsgBox() =>
        Ask?.Invoke(Caption.GetOr("Quiting_Game_title", "Quit"), Caption.GetOr("Quiting_Game", "Quit the game?"), Loop.Quit);

    protected override void OnStarted() => StartRoutine(CheckClock());

    /// <summary>Runs after all other updates, since an open window may use the key first.</summary>
    protected override void OnLateUpdate()
    {
        if (!Keys.WentDown(Keys.Back) || KeyFocus.StepBack())
            return;
        if (GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && !KeyFocus.IsCovered && EscKeyDownHandler.IsEmptyStack)
            PromptQuitMsgBox();
    }

    /// <summary>Warns when the device's clock is wrong; nothing depends on it.</summary>
    private static IEnumerator CheckClock()
    {
        ClientData.GetApproxServerTime(true);
        yield return Wait.RealSeconds(30);
        while (true)
        {
            yield return ClientData.ServerClock.QueryServerTime();
            DateTime server = ClientData.ServerClock.Now;
            if ((ServerClock.DeviceTime - server).TotalMinutes > MostMinutesApart)
                Log.Warning($"Time out-of-sync!! Server time: {server}");
            yield return Wait.RealSeconds(300);
        }
    }
}
