using System.Text.Json;
using SkiaSharp;

namespace Vellmarch.Art.World.Faces;

/// <summary>The sheet of all faces as files: the picture, and what its cells show.</summary>
internal static class FaceFile
{
    public static byte[] Picture()
    {
        Vellmarch.Engine.World.Canvas canvas = FaceSheet.Paint();
        using SKBitmap bitmap = new(new SKImageInfo(canvas.Width, canvas.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        canvas.ToBytes().CopyTo(bitmap.GetPixelSpan());
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    public static byte[] Cells() => JsonSerializer.SerializeToUtf8Bytes(new
    {
        columns = FaceSheet.CellsPerSide,
        rows = FaceSheet.CellsPerSide,
        kinds = Enum.GetNames<FaceKind>(),
        moods = Enum.GetNames<Mood>(),
    });
}
