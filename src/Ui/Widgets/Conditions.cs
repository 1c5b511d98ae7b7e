namespace Vellmarch.Ui.Widgets;

/// <summary>Hides its object while the window is nearly square, where there is no room for it.</summary>
public sealed class CheckResolution : Component
{
    private const float Narrowest = 1.5f;

    protected override void OnCreated()
    {
        Screen.Resized += Check;
        Check();
    }

    protected override void OnDestroyed() => Screen.Resized -= Check;

    private void Check() => this.SetShown((float)Screen.PixelWidth / Screen.PixelHeight >= Narrowest);
}

/// <summary>Is shown in place of a picture until that has been loaded.</summary>
public sealed class DownLoadImageTips : Component
{
    protected override void OnUpdate()
    {
        if (Object.GetAbove<Picture>()?.Texture is not null)
            this.Hide();
    }
}

/// <summary>Lets the world's switches show, hide, open and close a button, by the name of its object or else by a key.</summary>
public sealed class UISwitch : Component
{
    public string key { get; set; } = "";

    protected override void OnCreated()
    {
        if (ClientData.GetMasterData() is not { homeButtonSwitch: not null } switches)
            return;
        ButtonSwitcher? state = switches.GetButtonSwitcher(Name) ?? switches.GetButtonSwitcher(key);
        this.SetShown(state?.visiable != false);
        if (state is not null)
            Object.Get<Button>().SetEnabled(state.active);
    }
}

/// <summary>Keeps the battle's map from being dragged while its object is held.</summary>
public sealed class DragDisabler : Component, IPressed
{
    private static int dragDiabledCount;

    private bool isPressed;

    static DragDisabler() => Loop.AddReset(Reset);

    public static bool DragDiabled
    {
        get => dragDiabledCount > 0;
        set => dragDiabledCount = Math.Max(0, dragDiabledCount + (value ? 1 : -1));
    }

    public static void Reset() => dragDiabledCount = 0;

    /// <summary>Resets the count, since an object that is held while a new one appears may never report its release.</summary>
    protected override void OnCreated() => Reset();

    protected override void OnDisabled()
    {
        if (isPressed)
            DragDiabled = isPressed = false;
    }

    void IPressed.OnPress(bool down)
    {
        if (isPressed != down)
            DragDiabled = isPressed = down;
    }
}
