namespace Vellmarch.Ui.Overlays;

/// <summary>
/// A window that pops up over the lobby's pages and keeps touches from them. Messages can still lie over it. Escape, or a press
/// beside the window, closes it.
/// </summary>
public abstract class LobbyPanel : UIFramePage
{
    /// <summary>The distance of the title and the close button from the edges of the window.</summary>
    protected const float Corner = 44;

    protected Panel Window { get; private set; } = null!;

    protected internal override float FadeOut => 0.25f;

    protected internal override bool IsFrame => false;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        ButtonSFX.Tip();
        Window.PopIn();
    }

    /// <summary>Calls the opener back, once.</summary>
    public override void OnClose()
    {
        base.OnClose();
        (Action? back, Back) = (Back, null);
        back?.Invoke();
    }

    /// <summary>Makes the window with everything on it. Called once.</summary>
    protected abstract Panel BuildWindow();

    protected sealed override void Build()
    {
        (OnTop, Depth) = (true, -10);
        Window = BuildWindow();
        // Otherwise presses on the window would count as beside it.
        Window.Touchable = true;
        Children.Add(MakeGround());
        Children.Add(Window);
        Parts.Add(new BackKey(Cancel));
    }

    /// <summary>Makes the ground behind the window.</summary>
    protected virtual Widget MakeGround() => new Shade { Name = "beside", Clicked = Cancel };

    /// <summary>Makes the close button in the upper right corner of a window of the given size.</summary>
    protected RoundButton WayOut(float width, float height) => new()
    {
        Name = "close", Icon = "CloseThick", Position = new Vector2(width / 2 - Corner, height / 2 - Corner), Clicked = Cancel,
    };

    /// <summary>Closes the window without applying changes.</summary>
    protected void Cancel()
    {
        ButtonSFX.Cancel();
        LeaveFor(Close);
    }
}
