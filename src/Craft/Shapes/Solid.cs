using System.Numerics;
using Vellmarch.Craft.Rig;
using Vellmarch.Engine.World;
using Joint = Vellmarch.Craft.Rig.Joint;

namespace Vellmarch.Craft.Shapes;

/// <summary>
/// A surface as plain data. Parts are shaped, painted and tied to joints one by one and then joined;
/// the calls change the solid in place and return it, so that a part reads as one sentence.
/// </summary>
public sealed class Solid
{
    private const float DefaultCrease = 50;

    private bool smooth;

    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Triangles { get; } = [];

    /// <summary>Joins a finished part to this one.</summary>
    public Solid Add(Solid part)
    {
        part.Smooth();
        smooth = true;
        int first = Vertices.Count;
        Vertices.AddRange(part.Vertices);
        foreach (int index in part.Triangles)
        {
            Triangles.Add(first + index);
        }
        return this;
    }

    /// <summary>Joins a part and its mirror image on the other side of the body.</summary>
    public Solid AddPair(Solid right)
    {
        right.Smooth();
        return Add(right).Add(right.Copy().Mirror());
    }

    /// <summary>The finished surface as the engine draws it.</summary>
    public MeshData ToMesh()
    {
        Smooth();
        return new MeshData([.. Vertices], [.. Triangles]);
    }

    public Solid Copy()
    {
        var copy = new Solid { smooth = smooth };
        copy.Vertices.AddRange(Vertices);
        copy.Triangles.AddRange(Triangles);
        return copy;
    }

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

    public Solid Move(float x, float y, float z) => Place(Matrix4x4.CreateTranslation(x, y, z));

    public Solid Move(Vector3 by) => Place(Matrix4x4.CreateTranslation(by));

    public Solid Scale(float x, float y, float z) => Place(Matrix4x4.CreateScale(x, y, z));

    public Solid Scale(float factor) => Place(Matrix4x4.CreateScale(factor));

    /// <summary>Turns by degrees: first about z (roll), then about x (pitch), then about y (yaw).</summary>
    public Solid Turn(float x, float y, float z) => Place(Matrix4x4.CreateFromQuaternion(Angles.Turn(x, y, z)));

    /// <summary>Puts every point somewhere else: folds, bends, dents.</summary>
    public Solid Bend(Func<Vector3, Vector3> place) => Edit((ref MeshVertex v) => v.Position = place(v.Position));

    public Solid Dye(Paint paint) => Dye(_ => paint);

    public Solid Dye(Func<Vector3, Paint> paintAt) => Edit((ref MeshVertex v) =>
    {
        Paint paint = paintAt(v.Position);
        v.Color = Dyed(paint);
        v.Finish = Finished(paint);
    });

    /// <summary>Colors whole faces, so that the border between two colours stays sharp.</summary>
    public Solid DyeFaces(Func<Vector3, Paint> paintAt)
    {
        List<MeshVertex> corners = [.. Triangles.Select(index => Vertices[index])];
        for (int i = 0; i < corners.Count; i += 3)
        {
            Paint paint = paintAt((corners[i].Position + corners[i + 1].Position + corners[i + 2].Position) / 3);
            for (int k = i; k < i + 3; k++)
            {
                corners[k] = corners[k] with { Color = Dyed(paint), Finish = Finished(paint) };
                Triangles[k] = k;
            }
        }
        Vertices.Clear();
        Vertices.AddRange(corners);
        return this;
    }

    public Solid Tie(Joint joint) => Tie(_ => Ties.On(joint));

    public Solid Tie(Func<Vector3, Bytes4> skinAt) => Edit((ref MeshVertex v) => v.Skin = skinAt(v.Position));

    /// <summary>Makes the outline of this part thinner or thicker (1 is normal, 0 is none).</summary>
    public Solid Outline(float width)
    {
        Smooth();
        return Edit((ref MeshVertex v) => v.Hull *= width);
    }

    /// <summary>Gives every vertex its normals. Faces that meet at more than the crease angle keep a hard edge.</summary>
    public Solid Smooth(float crease = DefaultCrease)
    {
        if (!smooth)
        {
            Smoothing.Apply(this, crease);
            smooth = true;
        }
        return this;
    }

    public delegate void VertexEdit(ref MeshVertex vertex);

    public Solid Edit(VertexEdit edit)
    {
        foreach (ref MeshVertex vertex in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Vertices))
        {
            edit(ref vertex);
        }
        return this;
    }

    private static Bytes4 Dyed(Paint paint) => Bytes4.From(paint.Color.R, paint.Color.G, paint.Color.B, 1);

    private static Bytes4 Finished(Paint paint) => Bytes4.From(paint.Gloss, paint.Glow, 0, 0);

    private Solid Mirror()
    {
        Edit((ref MeshVertex v) =>
        {
            v.Position.X = -v.Position.X;
            v.Normal.X = -v.Normal.X;
            v.Hull.X = -v.Hull.X;
            v.Skin = v.Skin with
            {
                X = (byte)Joints.Mirror((Joint)v.Skin.X),
                Y = (byte)Joints.Mirror((Joint)v.Skin.Y),
            };
        });
        Triangles.Reverse();
        return this;
    }
}
