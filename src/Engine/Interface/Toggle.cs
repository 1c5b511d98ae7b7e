using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>A switch that is on or off. Of those in one group, only one is on.</summary>
public class Toggle : Button
{
    private bool on;

    public Toggle() => TakesBack = true;

    public bool IsOn
    {
        get => on;
        set
        {
            if (on == value)
                return;
            on = value;
            Repaint();
            Mark?.SetShown(on);
            if (on)
                SwitchOthersOff();
            Changed?.Invoke(on);
        }
    }

    /// <summary>Called after it was switched, by the player or by code.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Is shown only while the switch is on.</summary>
    public Widget? Mark
    {
        get;
        set
        {
            field = value;
            value?.SetShown(on);
        }
    }

    /// <summary>Presses here mean the switch as well: the row in which it stands beside its words.</summary>
    public Widget? Row { get; set; }

    /// <summary>Toggles of the same group under the same object switch each other off; 0 for none.</summary>
    public int Group { get; set; }

    protected internal override bool IsUsed => true;

    public override bool IsHitAt(Vector2 point) => base.IsHitAt(point) || Row?.IsHitAt(point) == true;

    public override void Click()
    {
        // One of a group must stay on.
        if (Group == 0 || !on)
            IsOn = !on;
        base.Click();
    }

    private void SwitchOthersOff()
    {
        if (Group == 0 || Parent is null)
            return;
        foreach (Toggle other in Parent.GetAllBelow<Toggle>(hiddenToo: true))
        {
            if (other != this && other.Group == Group)
                other.IsOn = false;
        }
    }
}
