using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>How numbers lie in a vertex, by the graphics library's names. Shaders read all of them as floats.</summary>
public enum VertexNumber
{
    /// <summary>Numbers from 0 to 1.</summary>
    Byte = 0x1401,

    Float = 0x1406,

    /// <summary>Two bytes, exact to three digits.</summary>
    Half = 0x140B,
}

/// <summary>One value of a vertex as the shaders see it: where it lies in the vertex and how many parts it has.</summary>
/// <param name="Place">The "location" in the shader.</param>
public readonly record struct VertexPart(uint Place, int Offset, int Parts, VertexNumber Number)
{
    public static VertexPart Of<T>(uint place, string field, int parts, VertexNumber number = VertexNumber.Float) =>
        new(place, (int)Marshal.OffsetOf<T>(field), parts, number);
}

/// <summary>Vertices and the order in which triangles use them, in graphics memory.</summary>
public sealed unsafe class GpuVertices<T> : IDisposable where T : unmanaged
{
    private readonly int window = Gpu.Window;
    private readonly uint array, vertexBuffer;
    private uint indexBuffer;
    private int indexRoom;

    /// <param name="changes">Whether vertices or indices are going to be replaced often.</param>
    public GpuVertices(ReadOnlySpan<T> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<VertexPart> layout, bool changes)
    {
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (T* first = vertices)
            vertexBuffer = Rlgl.LoadVertexBuffer(first, vertices.Length * sizeof(T), changes);
        foreach (VertexPart part in layout)
        {
            Rlgl.SetVertexAttribute(
                part.Place, part.Parts, (int)part.Number, part.Number == VertexNumber.Byte, sizeof(T), part.Offset);
            Rlgl.EnableVertexAttribute(part.Place);
        }
        LoadIndices(indices, indices.Length, changes);
        Rlgl.DisableVertexArray();
    }

    /// <summary>The memory of surfaces that are no longer referred to is released while frames are drawn.</summary>
    ~GpuVertices()
    {
        (uint, uint, uint) parts = (array, vertexBuffer, indexBuffer);
        Gpu.ReleaseLater(window, () => Release(parts));
    }

    /// <summary>Replaces vertices from a place on.</summary>
    public void Update(ReadOnlySpan<T> vertices, int start = 0)
    {
        fixed (T* first = vertices)
            Rlgl.UpdateVertexBuffer(vertexBuffer, first, vertices.Length * sizeof(T), start * sizeof(T));
    }

    /// <summary>Replaces all indices; there may be more than before.</summary>
    public void Update(ReadOnlySpan<ushort> indices)
    {
        Rlgl.EnableVertexArray(array);
        if (indices.Length > indexRoom)
        {
            Rlgl.UnloadVertexBuffer(indexBuffer);
            LoadIndices(indices, indices.Length * 5 / 4, changes: true);
        }
        else
        {
            fixed (ushort* first = indices)
                Rlgl.UpdateVertexBufferElements(indexBuffer, first, indices.Length * sizeof(ushort), 0);
        }
        Rlgl.DisableVertexArray();
    }

    /// <summary>Draws triangles with the current program.</summary>
    public void Draw(int start, int count)
    {
        if (count <= 0)
            return;
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(start, count, null);
        Rlgl.DisableVertexArray();
        Gpu.DrawCalls++;
    }

    public void Dispose()
    {
        if (window == Gpu.Window)
            Release((array, vertexBuffer, indexBuffer));
        GC.SuppressFinalize(this);
    }

    private static void Release((uint Array, uint Vertices, uint Indices) parts)
    {
        Rlgl.UnloadVertexArray(parts.Array);
        Rlgl.UnloadVertexBuffer(parts.Vertices);
        Rlgl.UnloadVertexBuffer(parts.Indices);
    }

    private void LoadIndices(ReadOnlySpan<ushort> indices, int room, bool changes)
    {
        indexRoom = room;
        if (room == indices.Length)
        {
            fixed (ushort* first = indices)
                indexBuffer = Rlgl.LoadVertexBufferElement(first, room * sizeof(ushort), changes);
            return;
        }
        indexBuffer = Rlgl.LoadVertexBufferElement(null, room * sizeof(ushort), changes);
        fixed (ushort* first = indices)
            Rlgl.UpdateVertexBufferElements(indexBuffer, first, indices.Length * sizeof(ushort), 0);
    }
}
