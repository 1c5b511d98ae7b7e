using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Art;

/// <summary>The game's sign as the files that systems show in folders and menus.</summary>
internal static class AppIcon
{
    private const string Name = "vellmarch";
    private const int HeadLength = 6, EntryLength = 16, Largest = 256;

    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 128, Largest];

    /// <summary>Saves a picture for menus, and all sizes in one file for Windows.</summary>
    public static void Save(string folder)
    {
        SpriteAtlas atlas = new(Name);
        Logo.Register(atlas);
        PaintedSprite sign = atlas.Find(Logo.Sign)!;
        byte[][] pictures = [.. Sizes.Select(size => Paint(sign, size))];
        File.WriteAllBytes(Path.Combine(folder, Name + ".png"), pictures[^1]);
        using BinaryWriter file = new(File.Create(Path.Combine(folder, Name + ".ico")));
        file.Write([0, 0, 1, 0, (byte)pictures.Length, 0]);
        int start = HeadLength + EntryLength * pictures.Length;
        foreach ((int size, byte[] picture) in Sizes.Zip(pictures))
        {
            // A side of 0 stands for 256 pixels. One plane with 32 bits for each pixel follows.
            byte side = (byte)(size % Largest);
            file.Write([side, side, 0, 0, 1, 0, 32, 0]);
            file.Write(picture.Length);
            file.Write(start);
            start += picture.Length;
        }
        foreach (byte[] picture in pictures)
            file.Write(picture);
    }

    private static byte[] Paint(PaintedSprite sign, int size)
    {
        using SKBitmap bitmap = new(size, size);
        using (SKCanvas canvas = new(bitmap))
        {
            canvas.Clear();
            sign.Paint(canvas, new SKSize(size, size));
        }
        using SKData data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
