using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Session.Net;

namespace Vellmarch.Client.App;

/// <summary>
/// Asks a player who waits for the server whether to go on waiting: in the lobby on a page, elsewhere in the box of the scene.
/// </summary>
public static class PatienceQuestion
{
    /// <summary>The address of the lobby's page.</summary>
    public const string URL = "/patience/";

    private const string NoAnswer = "ServerIsSlow";

    /// <summary>The box that was asked last, and the answer that tells its question from others.</summary>
    private static (MessageBox Box, Answer Wait)? last;

    static PatienceQuestion() => Loop.AddReset(static () => last = null);

    /// <summary>Whether the player is being asked.</summary>
    public static bool IsAsked => BoxThatAsks is not null || UIFrameManager.GetPageFromURL(URL).IsShown();

    /// <param name="reason">The caption that tells what the game waits for.</param>
    public static void Ask(string reason = NoAnswer)
    {
        string title = Caption.Get("Warning");
        string words = $"{Caption.GetOr(reason, Caption.Get(NoAnswer))}\n{Caption.Get("KeepsTrying")}";
        string back = Caption.Get(CanStay ? "Back" : "BackToOp"), wait = Caption.Get("KeepWaiting");
        if (!RequestFeedback.IsInLobby)
        {
            if (MessageBox.instance is not { } here || !here || here.showing)
                return;
            last = (here, new Answer(wait));
            here.ShowLeaving(title, words, new Answer(back, GoBack), last.Value.Wait);
        }
        else if (UIFrameManager.GetPageFromURL(URL) is MessagePage page && !page.IsShown())
        {
            page.SetupYesNo(title, words, back, wait, static _ => GoBack(), null);
            // To wait is what helps most, and what Enter presses.
            (page.YesButton.Enamel, page.NoButton.Enamel) = (Enamel.Paper, Enamel.Gold);
        }
    }

    /// <summary>Takes back the question, since the waiting is over. A message that has taken its place in the box stays.</summary>
    public static void TakeBack()
    {
        UIFrameManager.CloseURL(URL);
        BoxThatAsks?.Close();
    }

    private static MessageBox? BoxThatAsks => last is { } one && one.Box && one.Box.Offers(one.Wait) ? one.Box : null;

    /// <summary>Whether the player stays in the lobby or in the battle.</summary>
    private static bool CanStay =>
        (RequestFeedback.IsInLobby ? !BaseLobbyMode.isInEnterNow : SceneController.ins is not null) && Server.CanGoOnWithout;

    /// <summary>
    /// Leaves the page that only wanted to show something, or goes on without what was asked for. Everything else begins anew at the title.
    /// </summary>
    private static void GoBack()
    {
        bool canStay = CanStay, isPageEmpty = Server.IsReading;
        Server.GiveUp();
        if (!canStay)
            BaseLobbyMode.GoBackTitle();
        else if (RequestFeedback.IsInLobby && isPageEmpty)
            UIFrameManager.StepBack();
    }
}
