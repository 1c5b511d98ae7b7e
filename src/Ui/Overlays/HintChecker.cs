using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Overlays;

/// <summary>Shows a hint on a button until all of some flags of the player are set; none while the button is closed or hidden.</summary>
public sealed class HintChecker : Component
{
    public IReadOnlyList<string> Keys { get; set; } = [];

    /// <summary>The hint; it is a child, because a hidden object receives no events.</summary>
    public SceneObject? target { get; set; }

    /// <summary>Whether the world lets the player go where the button leads.</summary>
    public bool IsOpen => ClosedPlaces.WhyNot(Name) == "" && ClientData.GetMasterData()?.GetButtonSwitcher(Name)?.visiable != false;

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

    private void Check() => target.SetShown(IsOpen && Keys.Any(ClientFlag.IsNew));
}
