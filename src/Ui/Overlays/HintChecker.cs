using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Overlays;

/// <summary>Shows a hint until all of some flags of the player are set.</summary>
public sealed class HintChecker : Component
{
    public IReadOnlyList<string> Keys { get; set; } = [];

    /// <summary>The hint; it is a child, because a hidden object receives no events.</summary>
    public SceneObject? target { get; set; }

    protected override void OnEnabled()
    {
        Topics.Changed += Hear;
        Check();
    }

    protected override void OnDisabled() => Topics.Changed -= Hear;

    private void Hear(Topic what)
    {
        if (what.HasFlag(Topic.Flags))
            Check();
    }

    private void Check() => target.SetShown(Keys.Any(ClientFlag.IsNew));
}
