using System.Numerics;
using System.Runtime.InteropServices;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>A corner of a quad that lives for one frame only. The last four bytes mean what the shader makes of them.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct WorldCorner(Vector3 position, Vector2 uv, Bytes4 color, Bytes4 extra)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public Bytes4 Color = color, Extra = extra;
}

/// <summary>Collects quads in the world anew for each camera and draws them in one call.</summary>
internal sealed class QuadStream : IDisposable
{
    private const int FirstRoom = 1024, MostQuads = MeshCutter.MostVertices / 4;

    private static readonly VertexPart[] Layout =
    [
        VertexPart.Of<WorldCorner>(0, nameof(WorldCorner.Position), 3),
        VertexPart.Of<WorldCorner>(1, nameof(WorldCorner.Uv), 2),
        VertexPart.Of<WorldCorner>(2, nameof(WorldCorner.Color), 4, VertexNumber.Byte),
        VertexPart.Of<WorldCorner>(3, nameof(WorldCorner.Extra), 4, VertexNumber.Byte),
    ];

    private readonly List<WorldCorner> corners = [];
    private GpuVertices<WorldCorner>? loaded;
    private int room;

    /// <summary>Adds a quad; its corners run around it. Beyond 16384 further ones are left out.</summary>
    public void Add(in WorldCorner a, in WorldCorner b, in WorldCorner c, in WorldCorner d)
    {
        if (corners.Count < MostQuads * 4)
            corners.AddRange([a, b, c, d]);
    }

    /// <summary>Draws everything that was added since the last call, both sides of it.</summary>
    public void Flush()
    {
        if (corners.Count == 0)
            return;
        if (corners.Count / 4 > room)
            Grow();
        loaded!.Update(CollectionsMarshal.AsSpan(corners));
        Gpu.SetCull(Cull.None);
        loaded.Draw(0, corners.Count / 4 * 6);
        corners.Clear();
    }

    public void Dispose() => loaded?.Dispose();

    private void Grow()
    {
        loaded?.Dispose();
        room = Math.Min(MostQuads, Math.Max(FirstRoom, corners.Count / 2));
        ushort[] indices = new ushort[room * 6];
        for (int i = 0; i < room; i++)
        {
            for (int k = 0; k < 6; k++)
                indices[i * 6 + k] = (ushort)(i * 4 + (k < 3 ? k : k == 3 ? 0 : k - 2));
        }
        loaded = new GpuVertices<WorldCorner>(new WorldCorner[room * 4], indices, Layout, changes: true);
    }
}
