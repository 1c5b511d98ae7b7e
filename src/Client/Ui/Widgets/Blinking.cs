using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Lets the widget on its object twinkle: it dips into nothing for a moment and is back.</summary>
public sealed class TwinkLabel : Component
{
    public float Speed { get; set; } = 3;

    protected override void OnUpdate() => Object.Get<Widget>().SetAlpha(MathF.Abs(MathF.Sin(Clock.Time * Speed)));
}

/// <summary>Lets the panel on its object come and go softly, about once a second.</summary>
public sealed class FlickPanel : Component
{
    protected override void OnUpdate() => Object.Get<Panel>().SetAlpha(MathF.Sin(6 * Clock.Time) * 0.5f + 0.5f);
}

/// <summary>Hands a colour on to the widget on its object, for clips that move values of components.</summary>
public sealed class ColorWrapper : Component
{
    public Color color { get; set; } = Color.White;

    protected override void OnUpdate() => Object.Get<Widget>().SetColor(color);
}

/// <summary>Plays fades one after the other, and from the first one again.</summary>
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
