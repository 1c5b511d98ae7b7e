namespace Vellmarch.Ui.Overlays;

/// <summary>Blocks all touches during requests to the server, outside of the lobby.</summary>
public sealed class LoadingFreeze : Panel
{
    private const float FadeOut = 0.25f;

    public LoadingFreeze()
    {
        // Above all windows, since the player waits in some of them.
        (OnTop, Depth) = (true, 100);
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { GivesPause = false, Darkness = 0.35f });
        Children.Add(new LoadingAnimation());
        Object.Active = false;
    }

    /// <summary>Covers the screen, also while a former cover is still fading.</summary>
    /// <param name="seenAfter">Seconds until the cover is seen, so that quick answers cause no flicker. It blocks input at once.</param>
    public void Show(float seenAfter = 0)
    {
        Tween.Stop(this, "alpha");
        Alpha = seenAfter > 0 ? 0 : 1;
        Object.Active = true;
        if (seenAfter > 0)
            this.FadeTo(1, FadeOut).With(Ease.Linear, seenAfter).InRealTime = true;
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
