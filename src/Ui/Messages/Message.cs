namespace Vellmarch.Ui.Messages;

/// <summary>
/// Messages over the pages: they tell the player something, or ask for an answer, an amount or a text, and hand it back. One that comes
/// while another is open waits until that has been answered.
/// </summary>
public static class Message
{
    public const string URL = "/message/", FixedURL = "/fixedmessage/", AmountURL = "/nummessage/", FixedAmountURL = "/fixednummessage/",
        InputURL = "/inputmessage/";

    public static void Tell(string title, string text, Action? ok = null)
    {
        // The text may name players, or hold what they have written.
        Log.Info($"OpenMsg {title}");
        Open(page => page.Ask(title, text, ok: new(Caption.Get("Confirm"), ok)));
    }

    /// <summary>Tells something that the player may need for longer, and offers to do more with it. Only an answer closes it.</summary>
    public static void Offer(string title, string text, string yesWord, Action yes) =>
        Open(page => page.Ask(title, text, ok: new(Caption.Get("Confirm"), null), yes: new(yesWord, yes)));

    public static void Ask(string title, string text, Action? yes, Action? no = null) =>
        Ask(title, text, Caption.Get("Yes"), Caption.Get("No"), yes, no);

    /// <summary>Asks a question whose two answers have words of their own.</summary>
    public static void Ask(string title, string text, string yesWord, string noWord, Action? yes, Action? no = null) =>
        Open(page => page.Ask(title, text, yes: new(yesWord, yes), no: new(noWord, no)));

    /// <summary>
    /// Asks before the player pays. Enter pressed on and on never pays: unless a click has called the question, an arrow has to lead to an
    /// answer first.
    /// </summary>
    public static void AskPrice(string title, string text, Action yes, Action? no = null) => Open(page => page.Ask(
        title, text, yes: new(Caption.Get("Yes"), yes), no: new(Caption.Get("No"), no),
        answering: MessageSheet.AnsweringPrice));

    /// <summary>
    /// Asks before something is lost for good. "No" is highlighted and the answer that Enter gives, and the question takes none at first.
    /// </summary>
    /// <param name="text">Names what is lost.</param>
    public static void AskLoss(string title, string text, Action yes, Action? no = null) =>
        Open(page => page.Ask(title, text, yes: new(Caption.Get("Yes"), yes), no: new(Caption.Get("No"), no), isLoss: true));

    /// <param name="most">The greatest amount.</param>
    /// <param name="yes">Called with the chosen amount.</param>
    /// <param name="textFor">The text for each amount that the player tries, such as what it costs.</param>
    /// <param name="first">The amount at first.</param>
    /// <param name="isPaid">Whether the amount costs something; see <see cref="AskPrice"/>.</param>
    public static void AskAmount(
        string title, string text, int most, Action<int> yes, Func<int, string>? textFor = null, int first = 1, bool isPaid = false)
    {
        if (Page(AmountURL) is { } page)
            page.Setup(title, text, _ => yes(page.useCount), null, most, textFor is null ? null : (_, count) =>
            {
                if (count > 0)
                    page.UpdateMsg(textFor(count));
            }, first, isPaid);
    }

    /// <param name="written">The text at first.</param>
    /// <param name="limit">The greatest number of characters.</param>
    /// <param name="yes">Called with the text.</param>
    public static void AskText(string title, string text, string written, int limit, Action<string> yes, bool showsCount = false)
    {
        if (Page(InputURL) is { } page)
            page.Setup(title, text, _ => yes(page.InputBox?.Value ?? ""), null, written, showsCount, limit);
    }

    /// <summary>Answers all open questions with "no", as what they promise may have changed meanwhile.</summary>
    public static void DeclineAll()
    {
        foreach (MessagePage page in UIFrameManager.OpenPages.OfType<MessagePage>().ToArray())
            page.Decline();
    }

    /// <summary>The message page of an address; null before the lobby has been built.</summary>
    public static MessagePage? Page(string url) => UIFrameManager.GetPageFromURL(url) as MessagePage;

    private static void Open(Action<MessagePage> setUp)
    {
        if (Page(URL) is { } page)
            page.InTurn(() => setUp(page));
    }
}
