using System.Collections;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.App;

/// <summary>Watches what concerns the whole game: the back key in the lobby, and whether the device's clock is right.</summary>
public sealed class GlobalInputHandler : Component
{
    private const double MostMinutesApart = 4.99;

    private static GlobalInputHandler? instance;

    /// <summary>Opens the lobby's question with a title, a text, and what follows from yes.</summary>
    public static Action<string, string, Action>? Ask { get; set; }

    /// <summary>More reasons for leaving the back key alone, such as a card that is being dragged.</summary>
    public static List<Func<bool>> KeyIsTaken { get; } = [];

    public static GlobalInputHandler GetInstance()
    {
        if (!instance)
        {
            instance = SceneObject.Spawn(nameof(GlobalInputHandler)).Add<GlobalInputHandler>();
            instance.Object.KeepAcrossScenes();
        }
        return instance;
    }

    /// <summary>While it is open, the question itself answers the back key.</summary>
    public static void PromptQuitMsgBox() =>
        Ask?.Invoke(Caption.GetOr("Quiting_Game_title", "Quit"), Caption.GetOr("Quiting_Game", "Quit the game?"), Loop.Quit);

    protected override void OnStarted() => StartRoutine(CheckClock());

    /// <summary>Comes after all who have something open that the key closes.</summary>
    protected override void OnLateUpdate()
    {
        if (!Keys.WentDown(Keys.Back) || KeyFocus.StepBack())
            return;
        if (GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && !KeyFocus.IsCovered && EscKeyDownHandler.IsEmptyStack
            && !KeyIsTaken.Exists(static taken => taken()))
            PromptQuitMsgBox();
    }

    /// <summary>Only tells; nothing depends on the device's clock.</summary>
    private static IEnumerator CheckClock()
    {
        ClientData.GetApproxServerTime(true);
        yield return Wait.RealSeconds(30);
        while (true)
        {
            DateTime server = ClientData.GetApproxServerTime(true);
            if ((ServerClock.DeviceTime - server).TotalMinutes > MostMinutesApart)
                Log.Warning($"Time out-of-sync!! Server time: {server}");
            yield return Wait.RealSeconds(300);
        }
    }
}
