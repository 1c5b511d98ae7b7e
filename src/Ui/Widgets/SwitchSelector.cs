namespace Vellmarch.Ui.Widgets;

/// <summary>Switches between two groups of objects: one is shown together with its own object, the other while that is hidden.</summary>
public sealed class SwitchSelector : Component
{
    /// <summary>The objects that are shown while it is closed.</summary>
    public List<Component> GOListDisable { get; } = [];

    /// <summary>The objects that are shown while it is open.</summary>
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
