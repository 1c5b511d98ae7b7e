namespace Vellmarch.Ui.Overlays;

/// <summary>A ring of small tiles through which a wave runs while something is being waited for.</summary>
public sealed class LoadingAnimation : Widget
{
    private const int circleAmount = 12;
    private const float loadingRadius = 42, DotSize = 15;
    private const float tweenScaleSize = 1.6f, scaleSpeed = 0.25f, rotateSpeed = 1;

    private readonly Sprite[] circleList;
    private float animateTimer;

    public LoadingAnimation()
    {
        (Width, Height) = (2 * loadingRadius + DotSize, 2 * loadingRadius + DotSize);
        circleList = [.. Enumerable.Range(0, circleAmount).Select(MakeDot)];
        Children.Add(circleList);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        animateTimer = rotateSpeed;
    }

    protected override void OnUpdate()
    {
        animateTimer += Clock.RealDelta;
        if (animateTimer < rotateSpeed)
            return;
        animateTimer = 0;
        const float step = circleAmount / 3;
        for (int i = 0; i < circleAmount; i++)
        {
            Tween pulse = circleList[i].ScaleTo(tweenScaleSize, scaleSpeed / 2).With(Ease.InOutQuad, delay: i / step * scaleSpeed);
            (pulse.Returns, pulse.InRealTime) = (true, true);
        }
    }

    private static Sprite MakeDot(int number)
    {
        (float sin, float cos) = MathF.SinCos(MathF.Tau * number / circleAmount);
        return new Sprite
        {
            SpriteName = "icon.Rhombus", Width = DotSize, Height = DotSize, Color = Palette.Brass,
            Position = new Vector2(cos, sin) * loadingRadius,
        };
    }
}
