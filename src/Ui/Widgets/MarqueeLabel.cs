namespace Vellmarch.Ui.Widgets;

/// <summary>Moves the text on its object steadily to the left, and begins again when it has gone far enough.</summary>
[FixedName]
public sealed class MarqueeLabel : Component
{
    /// <summary>The speed in units a second.</summary>
    public float Speed { get; set; } = 100;

    /// <summary>The distance in units after which it begins again.</summary>
    public float Way { get; set; } = 4000;

    protected override void OnUpdate()
    {
        if (Object.Get<Widget>() is not { } text)
            return;
        float x = text.Position.X - Speed * Clock.Delta;
        text.Position = text.Position with { X = x < -Way ? 0 : x };
    }
}
