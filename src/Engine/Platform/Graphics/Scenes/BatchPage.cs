using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>The part of the chosen surfaces that a draw call draws.</summary>
internal enum BatchGroup
{
    /// <summary>Solid surfaces that stand out to an outline.</summary>
    Outlined,

    /// <summary>All solid surfaces.</summary>
    Solid,

    /// <summary>What adds light or lets it through.</summary>
    SeeThrough,

    Shadow,
}

/// <summary>One surface of a renderer on a page.</summary>
internal sealed class BatchedSurface(BatchPage page, ModelRenderer renderer, int index, int number, int start)
{
    private readonly ModelMaterial material = renderer.MaterialFor(index);
    private readonly int version = renderer.Version;

    public BatchPage Page => page;

    public int Number => number;

    /// <summary>Its first vertex on the page.</summary>
    public int Start => start;

    public MeshData Mesh { get; } = renderer.Surfaces[index].Mesh;

    public MeshDetail Detail { get; } = MeshDetail.Of(renderer.Surfaces[index].Mesh);

    public bool IsSolid => material.Look == MaterialLook.Solid;

    public bool CastsShadow => renderer.CastsShadow && IsSolid;

    public bool IsCurrent => renderer.Version == version && material.Texture == page.Texture && material.DyeMask == page.DyeMask;

    /// <summary>Writes down how it is painted; unit.vert and unit.frag read it.</summary>
    public void Write(Span<Vector4> paint, int firstJoint)
    {
        Vector2 face = FaceSheet.Current.Cell(renderer.Rig?.Object.Get<Animator>()?.Mood ?? "", renderer.Face);
        Color tint = material.Color;
        paint[0] = new Vector4(firstJoint, face.X, face.Y, material.Vividness);
        paint[1] = tint.ToVector();
        paint[2] = material.Flash.ToVector();
        paint[3] = material.Dye1.ToVector() with { W = material.Offset.X };
        paint[4] = material.Dye2.ToVector() with { W = material.Offset.Y };
        paint[5] = material.Dye3.ToVector() with { W = material.Scale.X };
        paint[6] = new Vector4(material.Scale.Y, material.Look == MaterialLook.Additive ? 0 : 1, material.Veil, 0);
    }
}

/// <summary>A stretch of graphics memory that many surfaces share. Its triangles are arranged anew when others are chosen.</summary>
internal sealed class BatchPage : IDisposable
{
    private static readonly VertexPart[] Layout =
        [.. GpuVertex.Layout, VertexPart.Of<PageVertex>(7, nameof(PageVertex.Number), 4, VertexNumber.Byte)];

    private readonly GpuVertices<PageVertex> vertices;
    private readonly List<(int Start, int End)> free;
    private readonly List<ushort> indices = [];
    private readonly int[] starts = new int[Enum.GetValues<BatchGroup>().Length + 1];
    private int arranged, used;

    /// <param name="least">As many vertices as the first surface needs.</param>
    public BatchPage(Texture? texture, Texture? dyeMask, int least)
    {
        (Texture, DyeMask) = (texture, dyeMask);
        // Textured models are rare and have a page of their own each, so those pages are small.
        int room = texture is null ? MeshCutter.MostVertices : Math.Clamp(least * 4, 4096, MeshCutter.MostVertices);
        vertices = new GpuVertices<PageVertex>(new PageVertex[room], [], Layout, changes: true);
        free = [(0, room)];
    }

    public Texture? Texture { get; }

    public Texture? DyeMask { get; }

    public bool IsEmpty => used == 0;

    public List<BatchedSurface> Chosen { get; } = [];

    /// <summary>Takes a surface in, or answers nothing when there is no room.</summary>
    public BatchedSurface? TryLoad(ModelRenderer renderer, int index, int number)
    {
        MeshVertex[] mesh = renderer.Surfaces[index].Mesh.Vertices;
        int gap = free.FindIndex(gap => gap.End - gap.Start >= mesh.Length);
        if (gap < 0)
            return null;
        int start = free[gap].Start;
        free[gap] = free[gap] with { Start = start + mesh.Length };
        Bytes4 name = new((byte)number, (byte)(number >> 8), 0, 0);
        vertices.Update(Array.ConvertAll(mesh, vertex => new PageVertex { Mesh = GpuVertex.Of(vertex), Number = name }), start);
        arranged = 0;
        used++;
        return new BatchedSurface(this, renderer, index, number, start);
    }

    public void Free(BatchedSurface surface)
    {
        used--;
        int start = surface.Start, end = start + surface.Mesh.Vertices.Length;
        int place = free.FindIndex(gap => gap.Start >= end);
        place = place < 0 ? free.Count : place;
        free.Insert(place, (start, end));
        for (int i = Math.Min(place + 1, free.Count - 1); i > 0 && i >= place; i--)
        {
            if (free[i - 1].End != free[i].Start)
                continue;
            free[i - 1] = (free[i - 1].Start, free[i].End);
            free.RemoveAt(i);
        }
        arranged = 0;
    }

    /// <summary>Puts the triangles of the chosen surfaces in order, unless they are still those of the last time.</summary>
    public void Arrange(bool plain)
    {
        int now = Fingerprint(plain);
        if (arranged == now)
            return;
        arranged = now;
        indices.Clear();
        Take(BatchGroup.Outlined, surface => surface.IsSolid ? Triangles(surface).Outlined : []);
        Take(BatchGroup.Solid, surface => surface.IsSolid ? Triangles(surface).Others : []);
        Take(BatchGroup.SeeThrough, surface => surface.IsSolid ? [] : [.. surface.Detail.Full.Outlined, .. surface.Detail.Full.Others]);
        Take(BatchGroup.Shadow, surface => surface.CastsShadow ? surface.Detail.Shadow ?? surface.Detail.Full.Outlined : []);
        starts[^1] = indices.Count;
        vertices.Update(CollectionsMarshal.AsSpan(indices));

        MeshDetail.Triangles Triangles(BatchedSurface surface) => plain ? surface.Detail.Plain : surface.Detail.Full;
    }

    public bool Has(BatchGroup group) => Range(group).Count > 0;

    public void Draw(BatchGroup group)
    {
        (int start, int count) = Range(group);
        vertices.Draw(start, count);
    }

    public void Dispose() => vertices.Dispose();

    private (int Start, int Count) Range(BatchGroup group)
    {
        // All solid surfaces are those with an outline and the others after them.
        int start = group == BatchGroup.Solid ? 0 : starts[(int)group];
        return (start, starts[(int)group + 1] - start);
    }

    private void Take(BatchGroup group, Func<BatchedSurface, ushort[]> choose)
    {
        starts[(int)group] = indices.Count;
        foreach (BatchedSurface surface in Chosen)
        {
            ushort[] triangles = choose(surface);
            int first = indices.Count;
            CollectionsMarshal.SetCount(indices, first + triangles.Length);
            Span<ushort> target = CollectionsMarshal.AsSpan(indices)[first..];
            for (int i = 0; i < triangles.Length; i++)
                target[i] = (ushort)(triangles[i] + surface.Start);
        }
    }

    private int Fingerprint(bool plain)
    {
        HashCode hash = default;
        hash.Add(plain);
        foreach (BatchedSurface surface in Chosen)
        {
            hash.Add(surface.Number);
            hash.Add(surface.IsSolid);
            hash.Add(surface.CastsShadow);
            hash.Add(RuntimeHelpers.GetHashCode(plain ? surface.Detail.Plain : surface.Detail.Full));
            hash.Add(surface.Detail.Shadow is null);
        }
        int now = hash.ToHashCode();
        return now == 0 ? 1 : now;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct PageVertex
    {
        public GpuVertex Mesh;

        /// <summary>Which of the written surfaces it belongs to, low byte first.</summary>
        public Bytes4 Number;
    }
}
