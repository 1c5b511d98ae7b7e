namespace Vellmarch.Ui.Effects;

/// <summary>Shows a small effect at every touch, in all scenes. There is only one instance.</summary>
public sealed class ScreenTapFX : Panel
{
    private const float Life = 1.5f;

    private static ScreenTapFX? ins;

    public ScreenTapFX() => (OnTop, Depth, Width, Height) = (true, 1000, 0, 0);

    /// <summary>The template that is copied to the place of the touch.</summary>
    public Template effectGo { get; set; } = new("Tap", static () => new TapRipple());

    protected override void OnStarted()
    {
        if (ins && ins != this)
        {
            Object.Destroy();
            return;
        }
        ins = this;
        Object.KeepAcrossScenes();
    }

    protected override void OnUpdate()
    {
        if (ins != this || !Pointer.WentDown())
            return;
        SceneObject effect = effectGo.Copy(Object, copy => copy.LocalPosition = new(Pointer.Position, 0));
        Tween.After(effect, "life", Life, effect.Destroy).InRealTime = true;
    }
}
