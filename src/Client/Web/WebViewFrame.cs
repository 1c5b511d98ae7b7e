using Vellmarch.Client.App;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Web;
using Vellmarch.Ui.Web;

namespace Vellmarch.Client.Web;

/// <summary>
/// Shows the pages of the game's own server: news, rules, rankings. Links lead to other pages in the same frame, and pages can send the
/// messages of <see cref="PageMessage"/>. Addresses elsewhere open in the player's browser, after a question.
/// </summary>
public sealed class WebViewFrame : Panel
{
    private const float Patience = 0.4f, Fade = 1, RoomToAskAgain = 240;
    private const int LargestPage = 1 << 20;

    private readonly WebSheet sheet = new() { Name = "page" };
    private readonly Label notice = new() { Name = "notice", Style = Lettering.Strong.In(Palette.Umber), Wraps = true };
    private readonly PaperButton again;

    /// <summary>The addresses before the one that is shown.</summary>
    private readonly Stack<string> former = [];

    private string url = "", bgmTemp = "";
    private bool bgmChanged;

    public WebViewFrame()
    {
        Children.Add(sheet);
        Children.Add(notice);
        Children.Add(again = new PaperButton
        {
            Name = "again", Caption = "Web_again", Width = 220, Position = new Vector2(0, -70), Clicked = () => Load(url),
        });
        sheet.Follow = Follow;
    }

    /// <summary>Called with the title of each page.</summary>
    public Action<string>? Titled { get; set; }

    /// <summary>Called when a page wants to be left.</summary>
    public Action? Left { get; set; }

    /// <summary>Leads to a stage that a page starts: its area and its number.</summary>
    public required Action<int, int> GoToStage { get; init; }

    /// <summary>Whether an address leads to a page that is shown here. One elsewhere is offered to the browser instead.</summary>
    public static bool Shows(string address)
    {
        if (WebAddress.Of(address) is not { } whole)
        {
            Log.Warning($"'{address}' is no address of a page.");
            return false;
        }
        if (WebAddress.IsOwn(whole))
            return true;
        OpenElsewhere(whole);
        return false;
    }

    /// <summary>Shows a page of the game's own server.</summary>
    /// <param name="fetched">The page, if the caller has it already.</param>
    public void ShowURL(string address, Transfer? fetched = null)
    {
        if (WebAddress.Of(address) is not { } whole)
            return;
        Log.Info($"[WebView] ShowURL: {whole.AbsolutePath}");
        former.Clear();
        Titled?.Invoke("");
        SetVisibility(true, NeedBlank: false);
        Load(whole.AbsoluteUri, fetched);
    }

    /// <summary>The height at which the whole page can be seen, or the way to ask for it again; 0 while there is nothing.</summary>
    public float WholeHeight => again.IsShown() ? RoomToAskAgain : sheet.WholeHeight;

    /// <summary>Whether a link has led here from another page.</summary>
    public bool HasFormer => former.Count > 0;

    public void GoBack()
    {
        if (former.TryPop(out string? address))
            Load(address);
    }

    /// <summary>Shows or hides the frame. The music that a page began ends with it.</summary>
    /// <param name="NeedBlank">Whether the page is forgotten.</param>
    public void SetVisibility(bool b, bool NeedBlank)
    {
        if (NeedBlank)
            sheet.Document = null;
        this.SetShown(b);
        if (b || !bgmChanged)
            return;
        if (bgmTemp != "")
            MusicManager.play(bgmTemp, Fade, Fade);
        (bgmChanged, bgmTemp) = (false, "");
    }

    protected override void Arrange()
    {
        sheet.Size = Size;
        notice.Width = Math.Max(1, Width - 80);
    }

    private void Load(string address, Transfer? fetched = null)
    {
        url = address;
        again.Hide();
        notice.Text = "";
        if (fetched is null)
            StartRoutine("page", Fetch(new Uri(address)));
        else
            Show(fetched, new Uri(address));
    }

    private IEnumerator Fetch(Uri address)
    {
        Tween.After(this, "patience", Patience, () => notice.Text = Caption.Get("LoadingData"));
        string ticket = "";
        if (ServerUtil.IsLogin() && ClientData.instance.userData is not null)
        {
            Reply<string> reply = new();
            yield return Server.AskQuietly(new GetWebTicket(), reply);
            ticket = reply.Value ?? "";
        }
        Transfer page = Transfer.Get(MiscUtilities.AppendNeededURL(address.AbsoluteUri, ticket), limit: 20, mostBytes: LargestPage);
        yield return page;
        Tween.Stop(this, "patience");
        Show(page, address);
    }

    private void Show(Transfer page, Uri address)
    {
        bool isThere = page.Error is null;
        notice.Text = isThere ? "" : Caption.Get("Web_fails");
        again.SetShown(!isThere);
        sheet.Document = isThere ? WebDocument.Read(page.Text, address) : null;
        Titled?.Invoke(sheet.Document?.Title ?? "");
        if (sheet.Document is { Opening: not "" } shown)
            Receive(shown.Opening);
    }

    private void Follow(string link)
    {
        if (link.StartsWith(PageMessage.Scheme, StringComparison.Ordinal))
        {
            ButtonSFX.Ok();
            Receive(Uri.UnescapeDataString(link[PageMessage.Scheme.Length..]));
        }
        else if (WebAddress.Of(link) is not { } address)
        {
            ButtonSFX.Cancel();
        }
        else if (WebAddress.IsOwn(address))
        {
            ButtonSFX.Open();
            former.Push(url);
            Load(address.AbsoluteUri);
        }
        else
        {
            OpenElsewhere(address);
        }
    }

    private static void OpenElsewhere(Uri address)
    {
        ButtonSFX.Open();
        RequestFeedback.Ask(
            Caption.Get("Web_away"), Caption.Get("Web_awayText", address.AbsoluteUri), () => Host.OpenAddress(address.AbsoluteUri));
    }

    // ---- Messages of pages

    private void Receive(string message)
    {
        if (message.StartsWith(PageMessage.UpdateUserData, StringComparison.Ordinal))
            UpdateUserData();
        else if (message.StartsWith(PageMessage.BackToHomePage, StringComparison.Ordinal))
            BackToHomePage();
        else if (message.StartsWith(PageMessage.StartBGM, StringComparison.Ordinal))
            StartBGM(message[PageMessage.StartBGM.Length..]);
        else if (message.StartsWith(PageMessage.StartQuest, StringComparison.Ordinal))
            StartQuest(message[PageMessage.StartQuest.Length..]);
    }

    private static void UpdateUserData() => Lobby.BaseLobbyMode.instance?.RefreshUserData();

    private void BackToHomePage()
    {
        SetVisibility(false, NeedBlank: true);
        Left?.Invoke();
    }

    private void StartBGM(string data)
    {
        if (data == "")
        {
            Log.Warning("Missing web api data! (StartBGM)");
            return;
        }
        // The track that was playing before the first page changed it.
        if (!bgmChanged)
            (bgmChanged, bgmTemp) = (true, MusicManager.current);
        MusicManager.play(data, Fade, Fade);
    }

    private void StartQuest(string data)
    {
        if (data == "")
        {
            Log.Warning("Missing web api data! (StartQuest)");
            return;
        }
        if (!Json.TryRead(data, out PageMessage.WebQuest? quest, out string problem))
        {
            Log.Error($"A page started a stage that cannot be read: {problem}");
            return;
        }
        BackToHomePage();
        GoToStage(quest.aid, quest.sid);
    }
}
