using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>A value from 0 to 1 that the player sets by dragging along it or clicking on it.</summary>
public class Slider : Widget, IPressed, IDragged
{
    private float share;

    public Slider() => Touchable = true;

    public float Value
    {
        get => share;
        set
        {
            if (Change(ref share, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)))
                Changed?.Invoke(share);
        }
    }

    /// <summary>Called after the value has changed.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>The value only takes this many places, evenly spread; 0 for any.</summary>
    public int Steps { get; set; }

    /// <summary>Called when the player lets it go.</summary>
    public Action<float>? Settled { get; set; }

    protected internal override bool IsDrawn => Object.ActiveInScene;

    /// <summary>Moves the value as the player would, by a share of the way or to the next place.</summary>
    public void Nudge(float by)
    {
        Value = Math.Clamp(Value + (Steps > 1 ? MathF.Sign(by) / (Steps - 1f) : by), 0, 1);
        Settled?.Invoke(Value);
    }

    void IPressed.OnPress(bool down)
    {
        // A press from the keyboard has no place on it.
        if (down && Pointer.Pressed == Object)
            Follow();
        else if (!down)
            Settled?.Invoke(Value);
    }

    void IDragged.OnDrag(Vector2 movement) => Follow();

    private void Follow()
    {
        float share = Math.Clamp((ToLocal(Pointer.Position).X - Box.Left) / Width, 0, 1);
        Value = Steps > 1 ? MathF.Round(share * (Steps - 1)) / (Steps - 1) : share;
    }
}
