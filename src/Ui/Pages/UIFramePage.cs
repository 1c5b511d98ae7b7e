using Vellmarch.Engine.Assets;

namespace Vellmarch.Ui.Pages;

/// <summary>
/// A page of the lobby. What it does stands in its class, what is on it in <see cref="Build"/>, in a file of its own:
/// one tree of initialisers that sets the page's fields on the way.
/// </summary>
public abstract partial class UIFramePage : Panel
{
    private const float FadeIn = 0.2f;

    /// <summary>The frame in which the page was hidden. Opened again within the same frame, it does not fade in anew.</summary>
    private int hiddenIn = -1;

    protected UIFramePage()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        try
        {
            Build();
        }
        catch (Exception error)
        {
            Log.Error($"The layout of {GetType().Name} is broken", error);
            Children.Add(StandIns.Widget(GetType().Name));
        }
        if (Lesson != "" && MakeLesson is { } make)
            Parts.Add(make(Lesson));
    }

    /// <summary>Makes the part that explains a page when the player first sees it, from the key of its lesson.</summary>
    public static Func<string, Component>? MakeLesson { get; set; }

    /// <summary>The page's own address, such as "/questpage/".</summary>
    public abstract string URL { get; }

    /// <summary>The section of the page; empty for pages that lie over the sections.</summary>
    public virtual string positionURL => "";

    /// <summary>
    /// What is seen behind the page: a place in its own light, by its name in <see cref="Skin.Scenery.PlaceLight"/>; empty for that of the
    /// section below.
    /// </summary>
    protected internal virtual string Outlook => "";

    /// <summary>
    /// The lesson for the player's first visit: an entry of newTutorialActive in the world's
    /// MasterDataSwitcher.txt, which names the script.
    /// </summary>
    protected virtual string Lesson => "";

    /// <summary>Called when the page hands something back to its opener.</summary>
    public Action? Back { get; set; }

    /// <summary>The tab under which it was opened.</summary>
    public int tabIndex { get; set; }

    /// <summary>Whether it covers the section below, and so has to go when the player presses the way to another one.</summary>
    protected internal virtual bool CoversSections => false;

    /// <summary>Whether it only serves the tab below it, and so closes with that.</summary>
    protected internal virtual bool ClosesWithTab => false;

    /// <summary>Whether it stays while sections come and go, as the bars at the edges and all messages do.</summary>
    protected internal virtual bool IsFrame => OnTop;

    /// <summary>
    /// Whether it can be hidden as it stands while the player is elsewhere for a moment. Otherwise it closes, and is opened again.
    /// </summary>
    protected internal virtual bool CanWait => true;

    /// <summary>Whether the open page shows what an address leads to.</summary>
    protected internal virtual bool Shows(string url) => url == URL;

    /// <summary>The address by which it was opened last.</summary>
    internal string OpenedAs { get; set; } = "";

    /// <summary>Seconds in which its picture fades after it has been closed.</summary>
    protected internal virtual float FadeOut => 0;

    /// <summary>Whether the page has been opened and not closed since. One that waits for the player doesn't count as open.</summary>
    protected bool isOK { get; private set; }

    /// <summary>
    /// Puts everything on the page. Called once, before the page is shown, and even before the body of its own constructor: what that sets
    /// is not there yet.
    /// </summary>
    protected abstract void Build();

    /// <param name="param">The address, split at "/": an empty text, the page's name, and whatever follows.</param>
    public virtual void OnOpen(string[] param) => isOK = true;

    /// <summary>
    /// Brings the open page up to date: a day of the server has begun, or the player has been elsewhere for a moment. It keeps what they
    /// have chosen, fetches what may have changed, and begins anew what it does all the time.
    /// </summary>
    public virtual void CatchUp()
    {
    }

    /// <summary>Makes what opens the page again as it is now, for when it is needed for something else meanwhile.</summary>
    protected internal virtual Action Bookmark()
    {
        string url = OpenedAs;
        return () => UIFrameManager.GoURL(url);
    }

    /// <summary>Lets the player leave the page by a way of their own. A page on which something would be lost asks first.</summary>
    /// <param name="go">Goes on to wherever the player wants to be.</param>
    protected internal virtual void LeaveFor(Action go) => go();

    /// <summary>Leads back by one step. A page may have to close a part of itself first, or to open another page.</summary>
    protected internal virtual void GoBack() => LeaveFor(Close);

    /// <summary>Called after the page has been hidden.</summary>
    public virtual void OnClose() => isOK = false;

    /// <summary>Closes the page by its own address.</summary>
    public void Close() => UIFrameManager.CloseURL(URL);

    /// <summary>Hides the page as it stands, until the player comes back.</summary>
    internal void StepAside()
    {
        isOK = false;
        this.Hide();
    }

    internal void Return()
    {
        isOK = true;
        CatchUp();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The second press of a double click would hit the new page. One that comes back at once, as for the next of many, isn't new.
        if (hiddenIn != Clock.Frame)
            Pointer.RestHere();
        if (hiddenIn == Clock.Frame || UIFrameManager.TakesOver(this))
        {
            Tween.Stop(this, "alpha");
            Alpha = 1;
            return;
        }
        Alpha = 0;
        this.FadeTo(1, FadeIn).With(Ease.OutCubic);
    }

    protected override void OnDisabled()
    {
        hiddenIn = Clock.Frame;
        base.OnDisabled();
    }
}
