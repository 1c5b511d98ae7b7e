namespace Vellmarch.Ui.Messages;

/// <summary>Messages over the pages: they tell the player something, or ask for an answer, an amount or a text.</summary>
public static class Message
{
    public const string URL = "/message/", FixedURL = "/fixedmessage/", AmountURL = "/nummessage/", FixedAmountURL = "/fixednummessage/",
        InputURL = "/inputmessage/";

    public static void Tell(string title, string text, MessagePage.Callback? ok = null)
    {
        Log.Info($"OpenMsg {title}:{text}");
        Page(URL)?.Setup(title, text, ok);
    }

    public static void Ask(string title, string text, MessagePage.Callback? yes, MessagePage.Callback? no = null) =>
        Page(URL)?.Setup(title, text, yes, no);

    /// <summary>Asks a question whose two answers have words of their own.</summary>
    public static void Ask(
        string title, string text, string yesWord, string noWord, MessagePage.Callback? yes, MessagePage.Callback? no = null) =>
        Page(URL)?.SetupYesNo(title, text, yesWord, noWord, yes, no);

    /// <param name="changed">Called for each amount that the player tries, to show what it costs.</param>
    public static void AskAmount(
        string title, string text, MessagePage.Callback? yes, MessagePage.Callback? no, int most, MessagePage.NumberCallback? changed) =>
        Page(AmountURL)?.Setup(title, text, yes, no, most, changed);

    /// <param name="limit">The greatest number of characters.</param>
    public static void AskText(
        string title, string text, MessagePage.Callback? yes, MessagePage.Callback? no, string written, int limit, bool showsCount) =>
        Page(InputURL)?.Setup(title, text, yes, no, written, showsCount, limit);

    /// <summary>The message page of an address; null before the lobby has been built.</summary>
    public static MessagePage? Page(string url) => UIFrameManager.GetPageFromURL(url) as MessagePage;
}
