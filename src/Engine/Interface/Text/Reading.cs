namespace Vellmarch.Engine.Interface.Text;

/// <summary>
/// Keeps texts large enough to read: in small windows they shrink less than everything around them. Titles are large anyway and
/// stay as they are.
/// </summary>
public static class Reading
{
    /// <summary>Capitals of this size are 11 pixels high where a unit is a pixel.</summary>
    private const float Smallest = 15.5f;

    private const float Text = 20, Title = 34, Most = 1.5f;

    /// <summary>Narrower letters and closer lines are hard to read.</summary>
    private const float Narrowest = 0.8f, Closest = 1.03f;

    private static float scale = 1;

    /// <summary>Changes when all texts have to be set anew.</summary>
    internal static int Version { get; private set; }

    /// <summary>The style in the size in which it is shown.</summary>
    public static TextStyle Shown(this TextStyle style)
    {
        float size = SizeOf(style.Size);
        return size == style.Size ? style : style with { Size = size };
    }

    /// <summary>
    /// The shown style for a text that has only a share of the room it needs. Letters become smaller while they can be read well, then
    /// narrower, and only then smaller still. Before that, lines move together.
    /// </summary>
    internal static TextStyle Squeeze(this TextStyle style, float share)
    {
        style = style with { LineHeight = Math.Min(style.LineHeight, Math.Max(Closest, style.LineHeight * share * share)) };
        float readable = Math.Min(1, SizeOf(Smallest) / style.Size);
        if (share >= readable)
            return style with { Size = style.Size * share, Tracking = style.Tracking * share };
        IFace face = NarrowFace.Of(style.Face, Math.Max(Narrowest, share / readable));
        float size = Math.Min(readable, share / Narrowest);
        return style with { Face = face, Size = style.Size * size, Tracking = style.Tracking * share };
    }

    /// <summary>Follows the window in steps, since each costs a new picture of everything.</summary>
    internal static void Fit(float pixelsPerUnit)
    {
        float next = MathF.Round(Math.Min(1, pixelsPerUnit) * 20) / 20;
        if (next == scale)
            return;
        scale = next;
        Renew();
    }

    private static float SizeOf(float size)
    {
        float more = Math.Clamp(1 / scale, 1, Most) - 1, share = Math.Clamp((Title - size) / (Title - Text), 0, 1);
        return Math.Max(size, Smallest) * (1 + more * share);
    }

    private static void Renew()
    {
        Version++;
        Widget.ForgetSizes();
    }
}
