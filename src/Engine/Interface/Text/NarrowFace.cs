using SkiaSharp;

namespace Vellmarch.Engine.Interface.Text;

/// <summary>The letters of another face, as high as there and less wide.</summary>
internal sealed class NarrowFace : IFace
{
    private const int Steps = 20;

    private static readonly Dictionary<(IFace Face, int Step), NarrowFace> Known = [];

    private readonly IFace full;
    private readonly float share;

    private NarrowFace(IFace full, float share) => (this.full, this.share) = (full, share);

    public float CapHeight => full.CapHeight;

    /// <summary>A face that is at most so wide; only a few widths are made, since each letter needs its own picture.</summary>
    public static IFace Of(IFace full, float share)
    {
        int step = (int)(share * Steps + 0.01f);
        if (step >= Steps)
            return full;
        if (!Known.TryGetValue((full, step), out NarrowFace? face))
            Known.Add((full, step), face = new NarrowFace(full, step / (float)Steps));
        return face;
    }

    public Glyph? Find(int codePoint)
    {
        Glyph glyph = Fonts.Find(full, codePoint);
        return new Glyph(glyph.Advance * share, () =>
        {
            SKPath outline = new(glyph.Outline);
            outline.Transform(SKMatrix.CreateScale(share, 1));
            return outline;
        });
    }

    public float Kerning(int left, int right) => full.Kerning(left, right) * share;
}
