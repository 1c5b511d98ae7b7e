namespace Vellmarch.Client.App;

/// <summary>Screenshots of the parts that all pages share.</summary>
public static class UiShots
{
    [AddsShots]
    public static void Register()
    {
        Shots.Add("message", () => Show(new MessagePage("/message/"),
            page => page.Setup("The road is closed", "The mill bridge has been washed away. Come back when the water has fallen.", null)));
        Shots.Add("message-question", () => Show(new MessagePage("/message/"),
            page => page.SetupYesNo(
                "Leave the battle?", "Everything won since the first turn is lost, and the action points are not given back.", "Leave",
                "Fight on", null, null)));
        Shots.Add("message-input", () => Show(new MessagePage("/inputmessage/", MessageParts.Input),
            page => page.Setup("Your name", "How shall the company call you?", null, null, "Maribel", true, 12)));
        Shots.Add("message-amount", () => Show(new MessagePage("/nummessage/", MessageParts.Amount),
            page => page.Setup("Use Honey Cakes", "Each gives 30 action points.", null, null, 25, null)));
        Shots.Add("message-draw", () => Show(new MessagePage("/message/"),
            page => page.Setup("Light the lantern", "Whom will the light find tonight?", true, false, 10, null, null, null)));
        Shots.Add("connecting", () => Show(new ConnectingPage(), static page => UIFrameManager.GoURL(page.URL)));
        Shots.Add("window", () => Show(new WindowPage(), static page =>
        {
            UIFrameManager.GoURL("/window/Laying out the cards/Two hundred companions want to be seen.");
            page.RefreshProgress(0.62f);
        }));
        Shots.Add("message-box", ShowBox);
    }

    private static IEnumerator Show<T>(T page, Action<T> setup) where T : UIFramePage
    {
        UIFrameManager router = MakeGround();
        setup(router.Add(page));
        yield break;
    }

    private static IEnumerator ShowBox()
    {
        Scenes.Active.Add(new Backdrop());
        MessageBox.AddTo(Scenes.Active).Show(
            "No answer", "The server does not answer. Is it running, and is the way to it open?", null, isCancel: false);
        yield break;
    }

    private static UIFrameManager MakeGround()
    {
        Scenes.Active.Add(new Backdrop());
        return Scenes.Active.Add(new UIFrameManager());
    }
}
