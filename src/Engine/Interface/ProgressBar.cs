namespace Vellmarch.Engine.Interface;

/// <summary>Shows a share from 0 to 1.</summary>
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
            Changed?.Invoke(share);
        }
    }

    /// <summary>Called after the value has changed.</summary>
    public Action<float>? Changed { get; set; }
}
