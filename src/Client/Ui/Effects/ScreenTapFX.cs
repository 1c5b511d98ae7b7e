using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Client.Ui.Effects;

/// <summary>Answers every touch with a small effect, in all scenes. There is only one.</summary>
public sealed class ScreenTapFX : Panel
{
    private const float Life = 1.5f;

    private static ScreenTapFX? ins;

    public ScreenTapFX() => (OnTop, Depth, Width, Height) = (true, 1000, 0, 0);

    /// <summary>What is copied to where the touch was.</summary>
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
