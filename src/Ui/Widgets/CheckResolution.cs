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
