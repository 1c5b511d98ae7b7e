namespace Vellmarch.Ui.Pages;

/// <summary>The way from the open pages to another place or scene. Pages on which something would be lost ask the player first.</summary>
public static class Departure
{
    /// <param name="go">Called when no open page keeps the player.</param>
    public static void To(Action go)
    {
        foreach (UIFramePage page in UIFrameManager.OpenPages)
            go = Past(page, go);
        go();
    }

    private static Action Past(UIFramePage page, Action go) => () => page.LeaveFor(go);
}
