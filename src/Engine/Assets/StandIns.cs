using Vellmarch.Engine.Interface;

namespace Vellmarch.Engine.Assets;

/// <summary>What is shown in place of broken files, so that they are noticed.</summary>
public static class StandIns
{
    private const int Size = 16, Square = 4;

    /// <summary>A picture of pink and dark squares.</summary>
    public static Texture Picture(string name)
    {
        byte[] pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            bool light = (i % Size / Square + i / Size / Square) % 2 == 0;
            ReadOnlySpan<byte> color = light ? [255, 64, 200, 255] : [40, 20, 50, 255];
            color.CopyTo(pixels.AsSpan(i * 4));
        }
        return new Texture(name, Size, Size, pixels);
    }

    /// <summary>A widget that shows the pink and dark squares.</summary>
    public static Picture Widget(string name) => new() { Name = name, Texture = Picture(name) };
}
