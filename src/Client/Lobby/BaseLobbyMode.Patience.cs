using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby;

/// <summary>
/// The lobby asks for the account until it comes. A player who has to wait with it is told why, and may go back to the title.
/// </summary>
public sealed partial class BaseLobbyMode
{
    public const string patienceURL = "/patience/";
    private const string Patience = "patience", NoAnswer = "ServerIsSlow";
    private const float LongWait = 15;

    /// <summary>Something covers the lobby until the account has come.</summary>
    private static bool IsPlayerWaiting =>
        isInEnterNow || UIFrameManager.GetPageFromURL(connectingURL).IsShown() || UIFrameManager.GetPageFromURL(loadingURL).IsShown();

    /// <summary>From now on the answer may take a while, but not for ever.</summary>
    private void BeginWaiting() => Tween.After(this, Patience, LongWait, static () => AskForPatience(NoAnswer)).InRealTime = true;

    private void EndWaiting()
    {
        Tween.Stop(this, Patience);
        if (UIFrameManager.GetPageFromURL(patienceURL).IsShown())
            UIFrameManager.CloseURL(patienceURL);
    }

    private static void AskForPatience(string reason)
    {
        if (!IsPlayerWaiting || Message(patienceURL) is not { } page || page.IsShown())
            return;
        string words = Caption.GetOr(reason, Caption.Get(NoAnswer));
        page.SetupYesNo(
            Caption.Get("Warning"), $"{words}\n{Caption.Get("KeepsTrying")}", Caption.Get("BackToOp"), Caption.Get("KeepWaiting"), static _ => GoBackTitle(), null);
    }
}
