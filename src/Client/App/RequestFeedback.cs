using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.App;

/// <summary>
/// Shows the state of requests to the server: a cover while they wait, and a message after an error. In the lobby these are
/// pages, elsewhere windows of the running scene.
/// </summary>
public static class RequestFeedback
{
    /// <summary>The address of the lobby's page that tells why the game cannot go on.</summary>
    public const string LineLostURL = "/linelost/";

    private static LoadingFreeze? cover;
    private static IDisposable? wait;

    internal static bool IsInLobby => BaseLobbyMode.instance is { IsRunning: true };

    public static void Register()
    {
        Server.Covering = Cover;
        Server.Delaying = static isLong =>
        {
            if (isLong)
                PatienceQuestion.Ask();
            else
                PatienceQuestion.TakeBack();
        };
        Server.Refusing = Refuse;
        Server.LineLost = TellLineLost;
        TeamCommits.Refused += static (_, problem) => Tell(problem, null);
        TeamCommits.Delayed += static () => Notice.Show(Caption.Get("Team_kept"));
    }

    /// <summary>Asks a question in the lobby or elsewhere.</summary>
    public static void Ask(string title, string words, Action yes, Action? no = null)
    {
        if (IsInLobby)
            Message.Ask(title, words, yes, no);
        else
            MessageBox.instance?.Show(title, words, yes, no);
    }

    private static void Refuse(Refusal refusal)
    {
        Tell(refusal.Caption, null);
        // The server takes the next order for one by the newer view.
        if (refusal.Word == Request.OtherDevice && IsInLobby)
            CoroutineHub.GetInstance().StartRoutine(AccountRefresh.Run(force: false, withGuild: true, withNotices: false));
    }

    private static void Cover(bool isCovered)
    {
        if (!isCovered)
        {
            cover?.Close();
            wait?.Dispose();
        }
        else if (IsInLobby)
        {
            wait = Waiting.Cover();
        }
        else
        {
            if (!cover)
            {
                cover = new LoadingFreeze();
                cover.Object.KeepAcrossScenes();
            }
            cover.Show();
        }
    }

    /// <summary>
    /// No cover may hide this message, since the lobby may still be waiting, as on its way in, for an answer that never comes.
    /// </summary>
    private static void TellLineLost(string words)
    {
        if (IsInLobby && Message.Page(LineLostURL) is { } page)
            page.Setup(Caption.Get("Error"), words, static _ => BaseLobbyMode.GoBackTitle());
        else
            Tell(words, BaseLobbyMode.GoBackTitle);
    }

    private static void Tell(string words, Action? then)
    {
        if (IsInLobby)
            Message.Tell(Caption.Get("Error"), words, then);
        else if (MessageBox.instance is { } box && box)
            box.Show(Caption.Get("Error"), words, then, isCancel: false);
        else
            Log.Warning(words);
    }
}
