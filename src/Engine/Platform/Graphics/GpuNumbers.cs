using System.Numerics;
using Raylib_cs;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>Rows of numbers that shaders look up, four at a time.</summary>
internal sealed unsafe class GpuNumbers(int width) : IDisposable
{
    private int height;

    public uint Texture { get; private set; }

    public int Width => width;

    /// <summary>Replaces all numbers; there may be more than before.</summary>
    public void Update(ReadOnlySpan<Vector4> numbers)
    {
        int rows = (numbers.Length + width - 1) / width;
        if (rows > height)
        {
            if (Texture != 0)
                Rlgl.UnloadTexture(Texture);
            height = (int)BitOperations.RoundUpToPowerOf2((uint)rows);
            Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR32G32B32A32, 1);
        }
        int whole = numbers.Length / width, rest = numbers.Length % width;
        fixed (Vector4* first = numbers)
        {
            if (whole > 0)
                Rlgl.UpdateTexture(Texture, 0, 0, width, whole, PixelFormat.UncompressedR32G32B32A32, first);
            if (rest > 0)
                Rlgl.UpdateTexture(Texture, 0, whole, rest, 1, PixelFormat.UncompressedR32G32B32A32, first + whole * width);
        }
    }

    public void Dispose()
    {
        if (Texture != 0)
            Rlgl.UnloadTexture(Texture);
        Texture = 0;
    }
}
