namespace Vellmarch.Ui.Pages;

/// <summary>Where the sheets of a page begin and end, counted from the edges of the window. Higher windows stretch them.</summary>
public readonly record struct SheetFrame(float Top, float Foot)
{
    private const float FootRoom = 46;

    /// <summary>The height of a sheet in a window of the usual shape.</summary>
    public float Height => Screen.LayoutHeight - Top - Foot;

    /// <summary>The line on which the last buttons of a sheet stand, for <see cref="AtFoot"/>.</summary>
    public float FootLine => FootRoom - Height / 2;

    /// <summary>An anchor as high as the sheet, less the room that is left free above and below.</summary>
    public Anchor Fill(float above = 0, float below = 0) => Anchor.Upright(Top + above, Foot + below);

    /// <summary>Groups widgets at the upper end of a sheet. Positions count from the middle of a sheet of the usual height.</summary>
    public Widget AtTop(params ReadOnlySpan<Widget> parts) => Group("top", parts, Anchor.Upright(top: Top + Height / 2));

    /// <summary>Groups widgets at the lower end of a sheet. Positions count from the middle of a sheet of the usual height.</summary>
    public Widget AtFoot(params ReadOnlySpan<Widget> parts) => Group("foot", parts, Anchor.Upright(bottom: Foot + Height / 2));

    /// <summary>Groups widgets above the foot of a sheet without lists; higher windows set them further apart.</summary>
    /// <param name="foot">The height of the foot.</param>
    public Widget Spread(float foot, params ReadOnlySpan<Widget> parts) => new SpreadParts(Height, foot, parts) { Parts = { Fill() } };

    /// <summary>Groups widgets on the upper edge of a sheet, such as its tabs. Positions count from that edge.</summary>
    public Widget Above(params ReadOnlySpan<Widget> parts) => Group("above", parts, Anchor.Upright(top: Top + 1));

    /// <summary>The frame that is left below a part of the given height at the upper end.</summary>
    public SheetFrame Below(float height) => new(Top + height, Foot);

    private static Widget Group(string name, ReadOnlySpan<Widget> parts, Anchor place)
    {
        Widget group = new() { Name = name, Size = Vector2.Zero, Parts = { place } };
        foreach (Widget part in parts)
            group.Children.Add(part);
        return group;
    }
}
