namespace Vellmarch.Engine.Interface;

/// <summary>An invisible area that keeps all touches from what lies behind it. Without a size of its own it covers everything.</summary>
public class Blocker : Widget, IClicked
{
    private const float Everything = 100_000;

    public Blocker()
    {
        Touchable = true;
        Width = Height = Everything;
    }

    /// <summary>
    /// Whether no press counts for a moment when the area comes or goes, so that the second press of a double click doesn't hit what
    /// nobody has seen yet. Menus that open where the hand is, and covers that come and go unseen, do without.
    /// </summary>
    public bool GivesPause { get; init; } = true;

    /// <summary>Called when the player clicks on it, for menus that close with a click beside them.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Whether the back key closes what lies before it and does nothing else, whatever page listens to that key.</summary>
    public bool ClosesFirst { get; init; }

    /// <summary>What the keys press before it while no arrow has led anywhere.</summary>
    public Answering Answering { get; set; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (GivesPause)
            Pointer.RestForCover();
    }

    protected override void OnDisabled()
    {
        if (GivesPause)
            Pointer.Rest();
        base.OnDisabled();
    }

    void IClicked.OnClick()
    {
        // The first click of a double click may have opened the menu.
        if (!Pointer.IsSecondClick)
            Clicked?.Invoke();
    }
}
