using System.Numerics;
using System.Runtime.InteropServices;

namespace Vellmarch.Engine.World;

/// <summary>Four bytes that the shaders read as numbers from 0 to 1.</summary>
public readonly record struct Bytes4(byte X, byte Y, byte Z, byte W)
{
    public static Bytes4 From(float x, float y, float z, float w) => new(Pack(x), Pack(y), Pack(z), Pack(w));

    public static Bytes4 From(Color color) => From(color.R, color.G, color.B, color.A);

    private static byte Pack(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}

/// <summary>A corner of a surface. Models and ground share one layout, so that a single way to the graphics memory serves both.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct MeshVertex
{
    public Vector3 Position;

    public Vector3 Normal;

    /// <summary>Where the outline stands out to: smooth over hard edges, so that it never tears open. Zero has no outline.</summary>
    public Vector3 Hull;

    /// <summary>Red, green, blue and how open the place is to the sky (0 deep fold, 1 free).</summary>
    public Bytes4 Color;

    /// <summary>
    /// Gloss and glow; then for models how silky the surface is and whether the face is painted on, for ground how far the
    /// wind moves it and its grain.
    /// </summary>
    public Bytes4 Finish;

    /// <summary>
    /// First joint, second joint, weight of the second joint; then which of the material's three dyes multiplies the colour
    /// (1 to 3, 0 for none). For ground the first number is the part that can be veiled.
    /// </summary>
    public Bytes4 Skin;

    public Vector2 Uv;

    /// <summary>Whether the face is painted here; the grain of ground stays far below.</summary>
    public readonly bool HasFace => Finish.W > 127;
}

/// <summary>
/// A surface as plain data: its corners, and three of them for each triangle. Triangles run clockwise as seen from outside,
/// in the game's left-handed space. It must not change once it is drawn.
/// </summary>
public sealed class MeshData(MeshVertex[] vertices, int[] triangles)
{
    public static readonly MeshData Empty = new([], []);

    private Extent? extent;

    public MeshVertex[] Vertices { get; private set; } = vertices;

    /// <summary>Indices into <see cref="Vertices"/>.</summary>
    public int[] Triangles { get; private set; } = triangles;

    public bool IsEmpty { get; } = triangles.Length == 0;

    public Extent Extent => extent ??= Extent.Around(Vertices.Select(static vertex => vertex.Position));

    /// <summary>Gives back the corners of a large surface once they lie in graphics memory, from where it is drawn on.</summary>
    internal void LetGo()
    {
        _ = Extent;
        (Vertices, Triangles) = ([], []);
    }
}
