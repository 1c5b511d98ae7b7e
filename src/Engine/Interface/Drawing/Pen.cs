using System.Numerics;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>
/// Draws sprites and texts for a widget, in layout units around the widget's position. What it draws is kept until the
/// widget asks to be painted again.
/// </summary>
public sealed partial class Pen
{
    private readonly Stack<PixelRect> clips = new();
    private List<Quad> quads = [];
    private Widget painted = null!;
    private Vector2 corner;
    private float scale = 1;

    internal Pen()
    {
    }

    internal void Begin(Widget widget, List<Quad> into)
    {
        (painted, quads) = (widget, into);
        quads.Clear();
        clips.Clear();
        clips.Push(PixelRect.Everywhere);
        scale = widget.Density;
        corner = new Vector2(widget.Box.Left, widget.Box.Top);
    }

    public void PushClip(Box box) => PushClip(ToPixels(box));

    public void PopClip() => clips.Pop();

    // ---- Sprites

    public void Sprite(string name, Box box) => Sprite(SpriteAtlas.Skin, name, box, Tint.None);

    public void Sprite(string name, Box box, Tint tint) => Sprite(SpriteAtlas.Skin, name, box, tint);

    public void Sprite(SpriteAtlas atlas, string name, Box box, Tint tint)
    {
        if (box.Width <= 0 || box.Height <= 0 || string.IsNullOrEmpty(name))
            return;
        if (SpritePictures.Get(atlas, name, box.Width, box.Height, scale, painted) is not { } image)
            return;
        PixelRect target = ToPixels(box);
        PixelRect outer = new(target.Left - image.Bleed, target.Top - image.Bleed, target.Right + image.Bleed, target.Bottom + image.Bleed);

        Region region = image.Region;
        int borderX = image.SliceX > 0 ? image.SliceX + image.Bleed : 0, borderY = image.SliceY > 0 ? image.SliceY + image.Bleed : 0;
        // A sprite that is stretched as a whole is drawn without its outermost half pixel, which would mix with the neighbours.
        bool isStretched = borderX + borderY == 0 && (region.Width != outer.Width || region.Height != outer.Height);
        float trim = isStretched ? 0.5f : 0;
        ReadOnlySpan<float> x = [outer.Left, outer.Left + borderX, outer.Right - borderX, outer.Right];
        ReadOnlySpan<float> y = [outer.Top, outer.Top + borderY, outer.Bottom - borderY, outer.Bottom];
        ReadOnlySpan<float> u = [trim, borderX + trim, region.Width - borderX - trim, region.Width - trim];
        ReadOnlySpan<float> v = [trim, borderY + trim, region.Height - borderY - trim, region.Height - trim];

        // Without a border the outer strips are empty and only the middle is drawn.
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                PixelRect part = new(x[column], y[row], x[column + 1], y[row + 1]);
                // The stretched strips of a sliced sprite are of one colour along their way.
                if (!part.IsEmpty)
                    Add(region, part, new PixelRect(u[column], v[row], u[column + 1], v[row + 1]), tint, !isStretched);
            }
        }
    }

    /// <summary>Covers a box with copies of a square pattern.</summary>
    public void Pattern(string name, Box box, float size, Tint tint)
    {
        if (SpritePictures.Get(SpriteAtlas.Skin, name, size, size, scale, painted) is not { Region: var region })
            return;
        PushClip(box);
        PixelRect area = ToPixels(box);
        for (float y = area.Top; y < area.Bottom; y += region.Height)
        {
            for (float x = area.Left; x < area.Right; x += region.Width)
                Add(region, new PixelRect(x, y, x + region.Width, y + region.Height),
                    new PixelRect(0, 0, region.Width, region.Height), tint);
        }
        PopClip();
    }

    public void Icon(string name, Vector2 center, float size, Tint tint) => Sprite("icon." + name, Box.At(center, size, size), tint);

    public void Fill(Box box, Tint color) => Sprite(SpriteAtlas.Plain, box, color);

    /// <summary>Fills a box but for an area in it. The parts around the area meet on the same pixels, so that no seam shows.</summary>
    public void FillAround(Box spared, Box box, Tint color)
    {
        PixelRect all = ToPixels(box), hole = ToPixels(spared).Intersect(all);
        ReadOnlySpan<PixelRect> parts =
        [
            all with { Bottom = hole.Top }, all with { Top = hole.Bottom },
            hole with { Left = all.Left, Right = hole.Left }, hole with { Left = hole.Right, Right = all.Right },
        ];
        foreach (PixelRect part in parts)
        {
            PushClip(part);
            Fill(box, color);
            PopClip();
        }
    }

    /// <summary>
    /// Stretches a part of a texture over a box; the part is given in shares of the texture, from its upper left. Beyond its
    /// edges the texture begins anew.
    /// </summary>
    public void Texture(Texture texture, Box box, PixelRect part, Tint tint)
    {
        PixelRect target = ToPixels(box);
        float acrossX = target.Width / part.Width, downY = target.Height / part.Height;
        for (float top = MathF.Floor(part.Top); top < part.Bottom; top++)
        {
            for (float left = MathF.Floor(part.Left); left < part.Right; left++)
            {
                PixelRect piece = part.Intersect(new PixelRect(left, top, left + 1, top + 1));
                PixelRect place = new(
                    target.Left + (piece.Left - part.Left) * acrossX, target.Top + (piece.Top - part.Top) * downY,
                    target.Right - (part.Right - piece.Right) * acrossX, target.Bottom - (part.Bottom - piece.Bottom) * downY);
                if (!place.IsEmpty)
                    Add(texture, place, new PixelRect(piece.Left - left, piece.Top - top, piece.Right - left, piece.Bottom - top), tint,
                        isExact: false);
            }
        }
    }

    /// <summary>Stretches a part of a texture over a box, and lets it fade out towards the left and the right edge.</summary>
    /// <param name="fading">How wide the part at each side is that fades.</param>
    public void Texture(Texture texture, Box box, PixelRect part, Tint tint, float fading)
    {
        const int Steps = 16;
        PixelRect area = ToPixels(box);
        float step = MathF.Round(fading * scale / Steps);
        for (int i = 0; i < Steps; i++)
        {
            Color faint = Color.White.WithAlpha((i + 0.5f) / Steps);
            Show(area with { Right = area.Left + step }, faint);
            Show(area with { Left = area.Right - step }, faint);
            area = area with { Left = area.Left + step, Right = area.Right - step };
        }
        Show(area, Color.White);

        void Show(PixelRect strip, Color light)
        {
            PushClip(strip);
            Texture(texture, box, part, tint * light);
            PopClip();
        }
    }

    /// <summary>How much has been drawn for the widget so far.</summary>
    public int Count => quads.Count;

    /// <summary>Swaps the sides of a box in everything that was drawn since a <see cref="Count"/>.</summary>
    public void Mirror(int since, Box box, bool leftAndRight, bool topAndBottom)
    {
        PixelRect around = ToPixels(box);
        for (int i = since; i < quads.Count; i++)
        {
            Quad quad = quads[i];
            PixelRect target = quad.Target, source = quad.Source;
            if (leftAndRight)
            {
                float sum = around.Left + around.Right;
                target = target with { Left = sum - target.Right, Right = sum - target.Left };
                source = source with { Left = source.Right, Right = source.Left };
            }
            if (topAndBottom)
            {
                float sum = around.Top + around.Bottom;
                target = target with { Top = sum - target.Bottom, Bottom = sum - target.Top };
                source = source with { Top = source.Bottom, Bottom = source.Top };
            }
            quads[i] = quad with { Target = target, Source = source };
        }
    }

    // ---- Pixels

    private void Add(Region region, PixelRect target, PixelRect part, Tint tint, bool isExact = true)
    {
        float u = 1f / region.Texture.Width, v = 1f / region.Texture.Height;
        PixelRect source = new(
            (region.X + part.Left) * u, (region.Y + part.Top) * v, (region.X + part.Right) * u, (region.Y + part.Bottom) * v);
        Add(region.Texture, target, source, tint, isExact);
    }

    private void Add(Texture texture, PixelRect target, PixelRect source, Tint tint, bool isExact)
    {
        PixelRect clip = clips.Peek();
        Quad quad = new(texture, target, source, tint.Top.ToPixel(), tint.Bottom.ToPixel(), isExact);
        if (target.Intersect(clip).IsEmpty)
            return;
        quads.Add(clip.Contains(target) ? quad : quad.Cut(clip));
    }

    private void PushClip(PixelRect area) => clips.Push(area.Intersect(clips.Peek()));

    /// <summary>Boxes end on whole pixels, so that edges stay sharp.</summary>
    private PixelRect ToPixels(Box box)
    {
        float left = MathF.Round((box.Left - corner.X) * scale), top = MathF.Round((corner.Y - box.Top) * scale);
        return new PixelRect(left, top, left + MathF.Round(box.Width * scale), top + MathF.Round(box.Height * scale));
    }
}
