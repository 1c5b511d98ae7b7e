namespace Vellmarch.Ui.Widgets;

/// <summary>
/// Keeps the button on its object closed until the player has cleared a stage, or the player's own figure has reached a level.
/// If both are required, both count. The world's switches can require something else under the same key.
/// </summary>
public sealed class ButtonStateCheck : Component
{
    private bool isClosed;

    public string key { get; set; } = "";

    // Values below 1 require nothing.
    public int passedArea { get; set; } = -1;
    public int passedQuest { get; set; } = -1;
    public int level { get; set; } = -1;

    /// <summary>The widget that is shown while the button is closed.</summary>
    public Widget? tips { get; set; }

    /// <summary>The label for the required level.</summary>
    public Label? hintLabel { get; set; }

    /// <summary>Checks the account again; this also happens whenever the button is shown.</summary>
    public void CheckBtnState()
    {
        if (ClientData.instance.userData is null)
            return;
        ButtonStateSwitcher state =
            ClosedPlaces.NeededFor(key) ?? new() { passedArea = passedArea, passedQuest = passedQuest, level = level };
        bool isOpen = ClosedPlaces.IsReached(state);
        // Others may have closed the button for another reason, so it is opened only by what has closed it.
        if (!isOpen || isClosed)
            Object.Get<Button>().SetEnabled(isOpen);
        isClosed = !isOpen;
        tips.SetShown(!isOpen);
        hintLabel.SetText(state.level < 1 ? "" : Caption.Get("OpenTips_level", $"{state.level}"));
    }

    protected override void OnEnabled() => CheckBtnState();
}
