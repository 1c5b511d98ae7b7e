using Vellmarch.Engine;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Ui.Overlays;

/// <summary>Shows a hint until the player's flag of that name is set.</summary>
public sealed class HintChecker : Component
{
    private float d;

    public string Key { get; set; } = "";

    /// <summary>What is shown; a child, because a hidden object no longer checks anything.</summary>
    public SceneObject? target { get; set; }

    public float delay { get; set; } = 5;

    protected override void OnEnabled() => Check();

    protected override void OnUpdate()
    {
        d += Clock.Delta;
        if (d > delay)
            Check();
    }

    private void Check()
    {
        d = 0;
        target.SetShown(ClientFlag.Get(Key) == 0);
    }
}
