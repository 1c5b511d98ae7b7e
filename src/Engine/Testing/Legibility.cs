using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Testing;

/// <summary>Checks whether the texts in a picture can be read: the height of their capitals and their contrast to the ground.</summary>
public static class Legibility
{
    private const float LeastCapitals = 11, LeastContrast = 4.5f;

    /// <summary>Where something scrolls or fades, a few pixels are all that is left of a text.</summary>
    private const int LeastPixels = 60;

    /// <param name="picture">What the window shows, four bytes a pixel, row by row from the top; without it only sizes are checked.</param>
    /// <returns>A line for each text that is hard to read.</returns>
    public static IReadOnlyList<string> Complain(uint[]? picture = null)
    {
        List<string> complaints = [];
        int cover = PlaceOfCover();
        Pen.Written = (widget, letters, capitals) =>
        {
            if (!widget.IsRunning || widget.Panel?.Shows(widget.PlaceOf(Pivot.Center)) == false || Opacity(widget) < 0.99f
                || PlaceOf(widget) < cover)
                return;
            Vector2 low = PixelOf(widget, new Vector2(letters.Left, letters.Bottom)),
                high = PixelOf(widget, new Vector2(letters.Right, letters.Top));
            float size = capitals * MathF.Abs(high.Y - low.Y) / letters.Height;
            float contrast = picture is null ? float.PositiveInfinity : ContrastIn(picture, low, high);
            string words = Sight.WordsOn(widget) is { Length: > 0 } text ? $"\"{text.ReplaceLineEndings(" ")}\"" : widget.Name;
            if (size < LeastCapitals - 0.5f)
                complaints.Add($"small, {size:0.0} pixels: {words}");
            if (contrast < LeastContrast)
                complaints.Add($"pale, {contrast:0.0} to 1: {words}");
        };
        Pictures.Clear();
        Composition.Build();
        Pen.Written = null;
        return [.. complaints.Distinct()];
    }

    /// <summary>The place of the front widget that hides or shades everything behind it; texts behind it need not be legible.</summary>
    private static int PlaceOfCover()
    {
        ReadOnlySpan<int> drawn = DrawOrder.FromBack;
        for (int i = drawn.Length - 1; i >= 0; i--)
        {
            if (DrawOrder.InTree[drawn[i]].Widget is { IsRunning: true } widget && (widget is Blocker || widget.IsSolid))
                return i;
        }
        return -1;
    }

    private static int PlaceOf(Widget widget)
    {
        ReadOnlySpan<int> drawn = DrawOrder.FromBack;
        for (int i = 0; i < drawn.Length; i++)
        {
            if (DrawOrder.InTree[drawn[i]].Widget == widget)
                return i;
        }
        return -1;
    }

    private static float Opacity(Widget widget)
    {
        float alpha = 1;
        for (Widget? part = widget; part != null; part = part.Parent?.GetAbove<Widget>())
            alpha *= part.Alpha;
        return alpha;
    }

    private static Vector2 PixelOf(Widget widget, Vector2 point) => Interface.Screen.ToPixels(widget.ToInterface(point));

    /// <summary>The contrast between the lightest and the darkest pixel there: letters and ground, or letters and their outline.</summary>
    private static float ContrastIn(uint[] picture, Vector2 low, Vector2 high)
    {
        const float Edge = 0.03f;
        List<float> lights = [];
        for (int y = Math.Max(0, (int)high.Y - 1); y <= Math.Min(Interface.Screen.PixelHeight - 1, (int)low.Y + 1); y++)
        {
            for (int x = Math.Max(0, (int)low.X); x <= Math.Min(Interface.Screen.PixelWidth - 1, (int)high.X); x++)
                lights.Add(LightOf(picture[y * Interface.Screen.PixelWidth + x]));
        }
        if (lights.Count < LeastPixels)
            return float.PositiveInfinity;
        lights.Sort();
        return (lights[(int)((lights.Count - 1) * (1 - Edge))] + 0.05f) / (lights[(int)((lights.Count - 1) * Edge)] + 0.05f);
    }

    /// <summary>Relative luminance, as the usual rules for contrast count it.</summary>
    private static float LightOf(uint pixel)
    {
        return 0.2126f * Part(pixel) + 0.7152f * Part(pixel >> 8) + 0.0722f * Part(pixel >> 16);

        static float Part(uint value)
        {
            float share = (value & 255) / 255f;
            return share <= 0.04045f ? share / 12.92f : MathF.Pow((share + 0.055f) / 1.055f, 2.4f);
        }
    }
}
