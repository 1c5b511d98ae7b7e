using Vellmarch.Engine.Interface;

namespace Vellmarch.Engine.Assets;

/// <summary>What is shown in place of broken files, so that nobody overlooks them.</summary>
public static class StandIns
{
    private const int Size = 16, Square = 4;

    /// <summary>Squares in pink and dark.</summary>
    public static Texture Picture(string name)
    {
        byte[] pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            bool light = (i % Size / Square + i / Size / Square) % 2 == 0;
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = light ? ((byte)255, (byte)64, (byte)200, (byte)255) : ((byte)40, (byte)20, (byte)50, (byte)255);
        }
        return new Texture(name, Size, Size, pixels);
    }

    /// <summary>The same squares as a part of the interface.</summary>
    public static Picture Widget(string name) => new() { Name = name, Texture = Picture(name) };
}
