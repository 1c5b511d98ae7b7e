namespace Vellmarch.Ui.Overlays;

/// <summary>Blocks all touches during requests to the server, outside of the lobby.</summary>
public sealed class LoadingFreeze : Panel
{
    private const float FadeOut = 0.25f;

    public LoadingFreeze()
    {
        OnTop = true;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.35f });
        Children.Add(new LoadingAnimation());
        Object.Active = false;
    }

    /// <summary>Covers the screen, also while a former cover is still fading.</summary>
    public void Show()
    {
        Tween.Stop(this, "alpha");
        Alpha = 1;
        Object.Active = true;
    }

    public void Close()
    {
        if (Object.ActiveInScene)
            this.FadeTo(0, FadeOut).With(Ease.OutExpo).Then(this.Hide);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageHold.Take(this);
    }

    protected override void OnDisabled()
    {
        StageHold.Release(this);
        base.OnDisabled();
    }
}
