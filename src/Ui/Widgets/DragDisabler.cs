namespace Vellmarch.Ui.Widgets;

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
