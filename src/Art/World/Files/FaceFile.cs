using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.World.Painting;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Files;

/// <summary>The sheet of all faces as files: the picture, and what its cells show.</summary>
internal static class FaceFile
{
    private const int CellSize = 144, Columns = 14;

    private static readonly FaceKind[] Kinds = Enum.GetValues<FaceKind>();
    private static readonly Mood[] Moods = Enum.GetValues<Mood>();

    private static int Rows => (Kinds.Length * Moods.Length + Columns - 1) / Columns;

    public static byte[] Picture()
    {
        Canvas canvas = new(Columns * CellSize, Rows * CellSize);
        for (int i = 0; i < Kinds.Length * Moods.Length; i++)
        {
            Vector2 middle = new Vector2(i % Columns + 0.5f, i / Columns + 0.5f) * CellSize;
            const float Half = CellSize / 2f;
            FacePainter.Paint(canvas.Window(middle.X, middle.Y, Half, Half - 2, Half - 2), Kinds[i / Moods.Length],
                Moods[i % Moods.Length]);
        }
        using SKBitmap bitmap = new(new SKImageInfo(canvas.Width, canvas.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        canvas.ToBytes().CopyTo(bitmap.GetPixelSpan());
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    public static byte[] Cells() =>
        JsonSerializer.SerializeToUtf8Bytes(new { columns = Columns, rows = Rows, kinds = Names(Kinds), moods = Names(Moods) });

    private static string[] Names<T>(T[] values) => [.. values.Select(value => value!.ToString()!)];
}
