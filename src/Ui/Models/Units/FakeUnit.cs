namespace Vellmarch.Ui.Models.Units;

/// <summary>
/// Replaces a fighting unit outside of battle. It remembers the unit's number, and the events of its clips do nothing.
/// </summary>
public sealed class FakeUnit : Component
{
    private const float inactiveGA = 1;

    private static readonly Color inactiveColor = Color.White;

    public int UnitID { get; set; } = -1;

    /// <summary>Replaces a mount that waits for a fighting rider with one that does not.</summary>
    protected override void OnCreated()
    {
        if (Object.Children.Select(static child => child.Get<Horse>())
            .FirstOrDefault(static horse => horse is { Enabled: true }) is not { } mount)
            return;
        mount.Enabled = false;
        mount.Object.Add(new FakeHorse { type = mount.type });
    }

    protected override void OnStarted() => Object.SetColorAndGA(inactiveColor, inactiveGA);
}
