namespace Vellmarch.Ui.Widgets;

/// <summary>Makes the widget on its object twinkle: it vanishes for a moment and returns.</summary>
[FixedName]
public sealed class TwinkLabel : Component
{
    public float Speed { get; set; } = 3;

    protected override void OnUpdate() => Object.Get<Widget>().SetAlpha(MathF.Abs(MathF.Sin(Clock.FlowingTime * Speed)));
}

/// <summary>Makes the panel on its object fade in and out, about once a second.</summary>
[FixedName]
public sealed class FlickPanel : Component
{
    protected override void OnUpdate() => Object.Get<Panel>().SetAlpha(MathF.Sin(6 * Clock.FlowingTime) * 0.5f + 0.5f);
}

/// <summary>Passes a colour on to the widget on its object, for clips that move values of components.</summary>
[FixedName]
public sealed class ColorWrapper : Component
{
    public Color color { get; set; } = Color.White;

    protected override void OnUpdate() => Object.Get<Widget>().SetColor(color);
}

/// <summary>Plays fades one after the other, again and again.</summary>
[FixedName]
public sealed class UIMarqueeTweenAlpha : Component
{
    private IReadOnlyList<Func<Tween>> tweenAlphaList = [];
    private int currentIndex;

    public bool playOnEnable { get; set; } = true;

    /// <param name="fades">Each begins its fade when it is called.</param>
    public void Setup(IReadOnlyList<Func<Tween>> fades)
    {
        tweenAlphaList = fades;
        Play(0);
    }

    public void Play(int index)
    {
        if (index < 0 || index >= tweenAlphaList.Count)
            return;
        currentIndex = index;
        tweenAlphaList[index]().Then(PlayNext);
    }

    public void PlayNext()
    {
        if (this.IsShown() && tweenAlphaList.Count > 0)
            Play((currentIndex + 1) % tweenAlphaList.Count);
    }

    protected override void OnEnabled()
    {
        if (playOnEnable)
            Play(0);
    }
}
