using System.Collections.Concurrent;
using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Studio;

/// <summary>One painted face, large enough for portraits.</summary>
internal sealed class Face
{
    private const int Size = 448;

    private static readonly ConcurrentDictionary<(FaceKind, Mood), Lazy<Face>> Known = [];

    private readonly byte[] pixels;

    private Face(FaceKind kind, Mood mood)
    {
        Canvas canvas = new Canvas(Size, Size).Window(Size / 2f, Size / 2f, Size / 2f, Size / 2f, Size / 2f);
        FacePainter.Paint(canvas, kind, mood);
        pixels = canvas.ToBytes();
    }

    public static Face Of(FaceKind kind, Mood mood) =>
        Known.GetOrAdd((kind, mood), static key => new Lazy<Face>(() => new Face(key.Item1, key.Item2))).Value;

    /// <summary>Ink, eye colour, white and cover at a place from 0 to 1.</summary>
    public Vector4 At(Vector2 place)
    {
        Vector2 at = Vector2.Clamp(place, new Vector2(0.01f), new Vector2(0.99f)) * Size - new Vector2(0.5f);
        int x = (int)at.X, y = (int)at.Y;
        float u = at.X - x, v = at.Y - y;
        return Vector4.Lerp(Vector4.Lerp(Pixel(x, y), Pixel(x + 1, y), u), Vector4.Lerp(Pixel(x, y + 1), Pixel(x + 1, y + 1), u), v) / 255;
    }

    private Vector4 Pixel(int x, int y)
    {
        int at = (Math.Min(y, Size - 1) * Size + Math.Min(x, Size - 1)) * 4;
        return new Vector4(pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]);
    }
}
