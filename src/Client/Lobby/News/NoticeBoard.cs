using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Loading;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.News;

/// <summary>The server's notices to the player, shown one after the other. Each stays on the server until it has been seen.</summary>
public static class NoticeBoard
{
    private const float LongestPicture = 15;

    private static bool isTelling, looksAgain;

    static NoticeBoard() => Loop.AddReset(static () => isTelling = looksAgain = false);

    /// <summary>Fetches notices and shows them. If some are being shown already, that run fetches again at its end.</summary>
    public static IEnumerator Show()
    {
        looksAgain = isTelling;
        if (isTelling)
            yield break;
        isTelling = true;
        try
        {
            do
            {
                looksAgain = false;
                Reply<List<NoticeMsgResult>> reply = new();
                yield return Server.AskQuietly(new GetNotice { noclear = true }, reply);
                if (reply.Value is not { Count: > 0 } notices)
                    continue;
                yield return Wait.UntilPlayer(static () => !WindowPage.IsOpen && !UIFrameManager.GetPage<LoadingPage>().IsShown());
                foreach (NoticeMsgResult notice in notices)
                {
                    yield return Show(notice);
                    yield return Server.AskQuietly(new ClearNotify { msg = notice.msg }, new());
                }
            }
            while (looksAgain);
        }
        finally
        {
            isTelling = false;
        }
    }

    private static IEnumerator Show(NoticeMsgResult notice)
    {
        if (notice.command == "event")
        {
            DebugUI.SendMsg($"Run Notify Event ({notice.msg})");
            yield return StoryTeller.Tell(notice.msg ?? "");
        }
        else if (notice.type == "Boss" && UIFrameManager.GetOrAddPage<BossMsgPanel>() is { } panel)
        {
            DebugUI.SendMsg("Pop Boss Msg.");
            DownloadImgManager.ShowImg(notice.imgURL, panel.BossTexture);
            yield return Wait.Until("the picture of a notice", () => !DownloadImgManager.IsDownloading(panel.BossTexture), LongestPicture);
            panel.Open(notice.title ?? "", notice.msg ?? "");
            yield return Wait.UntilPlayer(() => !panel.IsShown());
        }
        else if (UIFrameManager.GetPageFromURL(BaseLobbyMode.noticeMsgURL) is MessagePage page)
        {
            DebugUI.SendMsg("Pop Notify Msg.");
            page.Setup(notice.title ?? "", notice.msg ?? "", null);
            yield return Wait.UntilPlayer(() => !page.IsShown());
        }
    }
}
