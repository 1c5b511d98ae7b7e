namespace Vellmarch.Engine.Interface;

/// <summary>Shows a share from 0 to 1. Its foreground is any sprite, which is filled that far.</summary>
public class ProgressBar : Widget
{
    private float share;

    public float Value
    {
        get => share;
        set
        {
            if (!Change(ref share, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)))
                return;
            Foreground?.Fill = share;
            Changed?.Invoke(share);
        }
    }

    /// <summary>Called after the value has changed.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>What is filled, unless the bar paints itself.</summary>
    public Sprite? Foreground
    {
        get;
        set
        {
            field = value;
            value?.Fill = share;
        }
    }
}
