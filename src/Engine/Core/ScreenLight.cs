namespace Vellmarch.Engine;

/// <summary>Keeps the screen from going dark as long as its object is shown, for what people watch without touching anything.</summary>
public sealed class ScreenLight : Component
{
    private static int shown;

    protected override void OnEnabled()
    {
        if (shown++ == 0)
            Host.KeepScreenOn(true);
    }

    protected override void OnDisabled()
    {
        if (--shown == 0)
            Host.KeepScreenOn(false);
    }
}
