using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models;

/// <summary>A component that reacts to the events in the clips of an animator while it is enabled.</summary>
public abstract class AnimatorListener : Component
{
    private Animator? heard;

    /// <summary>The animator to listen to: that of the same object, unless a class names another.</summary>
    protected virtual Animator? Animator => Object.Get<Animator>();

    /// <param name="what">The name of the event.</param>
    protected abstract void Hear(string what);

    protected override void OnEnabled()
    {
        heard = Animator;
        if (heard)
            heard.Heard += Hear;
    }

    protected override void OnDisabled()
    {
        if (heard)
            heard.Heard -= Hear;
    }
}
