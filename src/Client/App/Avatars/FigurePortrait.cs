namespace Vellmarch.Client.App.Avatars;

/// <summary>
/// The large drawn portrait beside a figure that is being dressed. It waits beyond the left edge and slides in from there.
/// </summary>
public sealed class FigurePortrait : Widget
{
    private const float SlideTime = 0.47f, Low = 318;

    private static readonly Vector2 mySpriteOpenPos = new(232, Low), mySpriteClosePos = mySpriteOpenPos with { X = -300 };

    private readonly MyUnitSprite myUnitSprite = new() { Name = "portrait", Position = mySpriteClosePos };

    public FigurePortrait()
    {
        (Width, Height, Pivot) = (0, 0, Pivot.BottomLeft);
        Parts.Add(new Anchor { Left = new Edge(0), Bottom = new Edge(0) });
        Children.Add(myUnitSprite);
    }

    public void Setup(CharactorGen look) => myUnitSprite.Setup(look);

    public void Open() => myUnitSprite.MoveTo(mySpriteOpenPos, SlideTime).With(Ease.InOutQuad);

    public void Close() => myUnitSprite.MoveTo(mySpriteClosePos, SlideTime).With(Ease.InOutQuad);
}
