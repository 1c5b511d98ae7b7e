namespace Vellmarch.Ui.Pages;

/// <summary>
/// Makes a button lead to another page. The world's switches can hide it or close it for now, by the name of its object; a closed
/// one tells why when it is pressed.
/// </summary>
public sealed class ButtonController : Component
{
    private const float ClosedLight = 0.75f;

    /// <summary>Seconds before the page changes, so that the player sees the button react.</summary>
    private const float BeforeLeaving = 0.1f;

    private static bool _bump;

    private bool _preventOnce;

    static ButtonController() => Loop.AddReset(static () => _bump = false);

    public string goURL { get; set; } = "/homepage/";

    /// <summary>The address to which the next press leads instead.</summary>
    public string overwriteURL { get; set; } = "";

    /// <summary>The page on which the button lies; it closes when the button is pressed.</summary>
    public UIFramePage? location { get; set; }

    /// <summary>Whether to close the open section with everything over it, for buttons outside of sections.</summary>
    public bool leavesSection { get; set; }

    /// <summary>Whether it leads to another section for a look: what is open now stays as it is, and the way back leads there.</summary>
    public bool comesBack { get; set; }

    public bool useBackKey { get; set; }

    /// <summary>Why the place is closed for now, in words; "" if it is open. A press on a closed one only tells why.</summary>
    public string WhyClosed => ClosedPlaces.WhyNot(Object.Name);

    [FixedName]
    public void SetPreventOnce(bool preventOnce) => _preventOnce = preventOnce;

    public void OnIconClick()
    {
        // Taken at once: if this press leads nowhere, the next one must not lead there.
        (string target, overwriteURL) = (overwriteURL == "" ? goURL : overwriteURL, "");
        if (_preventOnce || _bump)
        {
            _preventOnce = false;
            return;
        }
        if (WhyClosed is { Length: > 0 } reason)
        {
            ButtonSFX.Cancel();
            Message.Tell(Caption.Get("NotYetOpen_title"), reason);
            return;
        }
        Departure.To(() =>
        {
            if (_bump)
                return;
            _bump = true;
            CoroutineHub.GetInstance().StartRoutine(Leave(target));
        });
    }

    protected override void OnEnabled()
    {
        Object.Get<Button>()?.Clicked = OnIconClick;
        if (useBackKey)
            EscKeyDownHandler.RegisterDoEscKeyDownGo(Object);
        if (ClientData.GetMasterData()?.GetButtonSwitcher(Object.Name) is not { } state)
            return;
        Object.Get<Widget>()?.Brightness = WhyClosed == "" ? 1 : ClosedLight;
        Object.Active = state.visiable;
    }

    protected override void OnDisabled() => EscKeyDownHandler.UnregisterDoEscKeyDownGo(Object);

    protected override void OnUpdate()
    {
        // A section can show its way back again below a close-up, which is left first.
        if (!useBackKey || _bump || !Keys.WentDown(Keys.Back) || KeyFocus.IsCovered || UIFrameManager.HasCloseUp
            || !EscKeyDownHandler.CheckEscKeyDownAndOnlyGoDo(Object))
            return;
        OnIconClick();
        ButtonSFX.Cancel();
    }

    private IEnumerator Leave(string target)
    {
        using IDisposable wait = Waiting.Cover();
        yield return Wait.Seconds(BeforeLeaving);
        _bump = false;
        // Another press has led out of the lobby meanwhile.
        if (UIFrameManager.ins is { IsRunning: false })
            yield break;
        // The page had nothing to show, and has led back by itself.
        if (location is not null && !location.IsShown())
            yield break;
        if (comesBack)
            UIFrameManager.GoAside(target);
        else if (location is null || !UIFrameManager.ComeBackFrom(location))
            Go(target);
        yield return null;
    }

    private void Go(string target)
    {
        if (UIFrameManager.GetPageFromURL(goURL) is not null)
        {
            // The section that is open may be known by one of its tabs.
            string? left = leavesSection ? UIFrameManager.activePage?.positionURL : location?.URL;
            if (leavesSection)
                UIFrameManager.CloseCloseUps();
            UIFrameManager.CloseURL(left);
        }
        UIFrameManager.GoURL(target);
    }
}
