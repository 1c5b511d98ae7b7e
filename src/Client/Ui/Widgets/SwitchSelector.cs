using Vellmarch.Engine;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Changes between two groups of things: its own with everything that belongs to it, and what is seen otherwise.</summary>
public sealed class SwitchSelector : Component
{
    /// <summary>Seen while it is closed.</summary>
    public List<Component> GOListDisable { get; } = [];

    /// <summary>Seen while it is open.</summary>
    public List<Component> GOListEnable { get; } = [];

    public void Open() => Switch(true);

    public void Close() => Switch(false);

    private void Switch(bool isOpen)
    {
        Object.Active = isOpen;
        GOListDisable.ForEach(thing => thing.SetShown(!isOpen));
        GOListEnable.ForEach(thing => thing.SetShown(isOpen));
    }
}
