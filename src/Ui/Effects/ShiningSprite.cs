namespace Vellmarch.Ui.Effects;

/// <summary>Makes a widget blink, to call for attention or to show that it is selected.</summary>
[FixedName]
public sealed class ShiningSprite : Component
{
    private bool stopped;

    public float speed { get; set; } = 5;

    /// <summary>Whether the widget blinks while its selection frame is on.</summary>
    public bool shiningWhenSelect { get; set; }

    public bool AlwaysShining { get; set; }

    /// <summary>Whether the widget blinks from the start until it is first selected.</summary>
    public bool ShiningStarted { get; set; }

    /// <summary>The selection frame; that of its own object unless another is given.</summary>
    public SelectBorder? Selector { get; set; }

    public Widget? shiningTarget { get; set; }

    /// <summary>Whether the widget blinks right now.</summary>
    public bool isSpritePlaying { get; private set; }

    private bool IsSelected => Selector?.isSelect == true;

    public void Shining() => (isSpritePlaying, stopped) = (true, false);

    public void StopShining()
    {
        stopped = true;
        Rest();
    }

    protected override void OnCreated()
    {
        Selector ??= Object.Get<SelectBorder>();
        shiningTarget ??= Object.Get<Widget>();
        if (shiningTarget is null || (shiningWhenSelect && Selector is null))
            Object.Hide();
    }

    protected override void OnUpdate()
    {
        if (shiningTarget is null)
            return;
        if (isSpritePlaying && ShiningStarted && IsSelected)
            StopShining();
        else if (isSpritePlaying && shiningWhenSelect && !IsSelected)
            Rest();
        if ((shiningWhenSelect && IsSelected) || (ShiningStarted && !stopped) || AlwaysShining)
            isSpritePlaying = true;
        if (isSpritePlaying)
            shiningTarget.Alpha = MathF.Abs(MathF.Sin(Clock.FlowingTime * speed));
    }

    private void Rest()
    {
        if (isSpritePlaying)
            shiningTarget?.Alpha = 1;
        isSpritePlaying = false;
    }
}
