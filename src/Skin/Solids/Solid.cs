using System.Numerics;
using System.Runtime.InteropServices;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Skin.Solids;

/// <summary>
/// A surface in the making. Parts are shaped and painted one by one and then joined; the calls change the solid in place and
/// return it, so that a part reads as one sentence.
/// </summary>
public sealed class Solid
{
    private const float DefaultCrease = 50;

    private bool isSmooth;

    public delegate void VertexEdit(ref MeshVertex vertex);

    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Triangles { get; } = [];

    /// <summary>Joins a finished part to this one.</summary>
    public Solid Add(Solid part)
    {
        if (Triangles.Count > 0)
            Smooth();
        part.Smooth();
        isSmooth = true;
        int first = Vertices.Count;
        Vertices.AddRange(part.Vertices);
        foreach (int index in part.Triangles)
            Triangles.Add(first + index);
        return this;
    }

    public Solid Copy()
    {
        Solid copy = new() { isSmooth = isSmooth };
        copy.Vertices.AddRange(Vertices);
        copy.Triangles.AddRange(Triangles);
        return copy;
    }

    /// <summary>The faces whose first corner is wanted, as a solid of their own.</summary>
    public Solid Take(Predicate<MeshVertex> wanted)
    {
        Smooth();
        Solid taken = new() { isSmooth = true };
        for (int i = 0; i < Triangles.Count; i += 3)
        {
            if (!wanted(Vertices[Triangles[i]]))
                continue;
            for (int k = i; k < i + 3; k++)
            {
                taken.Triangles.Add(taken.Vertices.Count);
                taken.Vertices.Add(Vertices[Triangles[k]]);
            }
        }
        return taken;
    }

    public MeshData ToMesh()
    {
        Smooth();
        return new MeshData([.. Vertices], [.. Triangles]);
    }

    // ---- Shape

    public Solid Place(Matrix4x4 place) => Edit((ref MeshVertex v) =>
    {
        v.Position = Vector3.Transform(v.Position, place);
        v.Normal = Turned(v.Normal);
        v.Hull = Turned(v.Hull) * v.Hull.Length();

        Vector3 Turned(Vector3 direction)
        {
            Vector3 turned = Vector3.TransformNormal(direction, place);
            float length = turned.Length();
            return length > 0 ? turned / length : turned;
        }
    });

    public Solid Move(float x, float y, float z) => Move(new Vector3(x, y, z));

    public Solid Move(Vector3 by) => Edit((ref MeshVertex v) => v.Position += by);

    public Solid Scale(float x, float y, float z) => Place(Matrix4x4.CreateScale(x, y, z));

    public Solid Scale(float factor) => Edit((ref MeshVertex v) => v.Position *= factor);

    /// <summary>Turns by degrees: first about z (roll), then about x (pitch), then about y (yaw).</summary>
    public Solid Turn(float x, float y, float z) => Place(Matrix4x4.CreateFromQuaternion(Angles.FromDegrees(x, y, z)));

    /// <summary>Puts every point somewhere else: folds, bends, dents.</summary>
    public Solid Bend(Func<Vector3, Vector3> place) => Edit((ref MeshVertex v) => v.Position = place(v.Position));

    /// <summary>Turns the surface into its mirror image on the other side of x = 0.</summary>
    public Solid Mirror()
    {
        Edit(static (ref MeshVertex v) =>
        {
            v.Position.X = -v.Position.X;
            v.Normal.X = -v.Normal.X;
            v.Hull.X = -v.Hull.X;
        });
        Triangles.Reverse();
        return this;
    }

    /// <summary>Gives every corner its normals. Faces that meet at more than the crease angle keep a hard edge.</summary>
    public Solid Smooth(float crease = DefaultCrease)
    {
        if (!isSmooth)
            Creases.Apply(this, crease);
        isSmooth = true;
        return this;
    }

    /// <summary>Makes the outline of this part thinner or thicker (1 is normal, 0 is none).</summary>
    public Solid Outline(float width)
    {
        Smooth();
        return Edit((ref MeshVertex v) => v.Hull *= width);
    }

    // ---- Paint

    public Solid Paint(Paint paint) => Paint(_ => paint);

    public Solid Paint(Func<Vector3, Paint> paintAt) => Edit((ref MeshVertex v) => Set(ref v, paintAt(v.Position)));

    /// <summary>Paints whole faces, so that the border between two colours stays sharp.</summary>
    public Solid PaintFaces(Func<Vector3, Paint> paintAt)
    {
        MeshVertex[] corners = [.. Triangles.Select(index => Vertices[index])];
        for (int i = 0; i < corners.Length; i += 3)
        {
            Paint paint = paintAt((corners[i].Position + corners[i + 1].Position + corners[i + 2].Position) / 3);
            for (int k = i; k < i + 3; k++)
            {
                Set(ref corners[k], paint);
                Triangles[k] = k;
            }
        }
        Vertices.Clear();
        Vertices.AddRange(corners);
        return this;
    }

    public Solid Edit(VertexEdit edit)
    {
        foreach (ref MeshVertex vertex in CollectionsMarshal.AsSpan(Vertices))
            edit(ref vertex);
        return this;
    }

    private static void Set(ref MeshVertex vertex, Paint paint)
    {
        vertex.Color = Bytes4.From(paint.Color.R, paint.Color.G, paint.Color.B, 1);
        vertex.Finish = Bytes4.From(paint.Gloss, paint.Glow, 0, 0);
        vertex.Skin = vertex.Skin with { W = paint.Dye };
    }
}
