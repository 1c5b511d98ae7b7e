using System.Numerics;
using System.Runtime.InteropServices;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>
/// A corner of a surface as graphics memory holds it, which has hundreds of thousands of them. Directions take half the room there;
/// nobody sees the difference.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct GpuVertex
{
    private Vector3 position;

    /// <summary>The normal, and x of where the outline stands out to: values begin at every fourth byte, as drivers like it.</summary>
    private Halves4 normal;

    private Halves2 hull;

    private Bytes4 color, finish, skin;

    private Vector2 uv;

    /// <summary>How the shaders see it.</summary>
    public static VertexPart[] Layout { get; } =
    [
        VertexPart.Of<GpuVertex>(0, nameof(position), 3),
        VertexPart.Of<GpuVertex>(1, nameof(normal), 4, VertexNumber.Half),
        VertexPart.Of<GpuVertex>(2, nameof(hull), 2, VertexNumber.Half),
        VertexPart.Of<GpuVertex>(3, nameof(color), 4, VertexNumber.Byte),
        VertexPart.Of<GpuVertex>(4, nameof(finish), 4, VertexNumber.Byte),
        VertexPart.Of<GpuVertex>(5, nameof(skin), 4, VertexNumber.Byte),
        VertexPart.Of<GpuVertex>(6, nameof(uv), 2),
    ];

    public static GpuVertex Of(MeshVertex vertex) => new()
    {
        position = vertex.Position,
        normal = new Halves4(Pack(vertex.Normal.X), Pack(vertex.Normal.Y), Pack(vertex.Normal.Z), Pack(vertex.Hull.X)),
        hull = new Halves2(Pack(vertex.Hull.Y), Pack(vertex.Hull.Z)),
        color = vertex.Color,
        finish = vertex.Finish,
        skin = vertex.Skin,
        uv = vertex.Uv,
    };

    private static ushort Pack(float value) => BitConverter.HalfToUInt16Bits((Half)value);

    private readonly record struct Halves4(ushort X, ushort Y, ushort Z, ushort W);

    private readonly record struct Halves2(ushort X, ushort Y);
}
