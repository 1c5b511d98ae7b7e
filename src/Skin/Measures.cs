namespace Vellmarch.Skin;

/// <summary>Distances and radii in layout units. Pages use these, so that they line up with each other.</summary>
public static class Measures
{
    public const float Gap = 8;
    public const float WideGap = 16;
    public const float Margin = 24;

    /// <summary>The least size of something that a finger can hit.</summary>
    public const float Touch = 48;

    public const float SmallButton = 46;
    public const float Button = 62;
    /// <summary>The height of the button that leads on.</summary>
    public const float GreatButton = 80;
    /// <summary>How far a button stands out of the page, and sinks when it is pressed.</summary>
    public const float ButtonDepth = 5;

    public const float PanelRadius = 16;
    public const float CardRadius = 10;

    public const float TopBarHeight = 64;
    public const float BottomBarHeight = 86;
}
