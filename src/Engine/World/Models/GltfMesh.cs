using System.Numerics;
using SharpGLTF.Schema2;

namespace Vellmarch.Engine.World;

/// <summary>Turns the surfaces of glTF files into ours.</summary>
internal static class GltfMesh
{
    public static MeshData Read(MeshPrimitive primitive, Node node, GltfJoints joints, GltfSpace space)
    {
        IReadOnlyList<Vector3> places = primitive.GetVertexAccessor("POSITION").AsVector3Array();
        IReadOnlyList<Vector3>? normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
        IReadOnlyList<Vector2>? uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        IReadOnlyList<Vector4>? colors = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray(1);
        IReadOnlyList<Vector4>? finishes = primitive.GetVertexAccessor("_FINISH")?.AsVector4Array();
        IReadOnlyList<Vector3>? hulls = primitive.GetVertexAccessor("_HULL")?.AsVector3Array();
        IReadOnlyList<float>? dyes = primitive.GetVertexAccessor("_DYE")?.AsScalarArray();
        Func<int, Bytes4> skin = SkinOf(primitive, node, joints);
        Vector4 paint = primitive.Material?.FindChannel("BaseColor")?.Color ?? Vector4.One;
        Matrix4x4 toModel = node.Skin is null ? node.WorldMatrix : joints.ToModel;

        MeshVertex[] vertices = new MeshVertex[places.Count];
        for (int i = 0; i < vertices.Length; i++)
        {
            Vector4 color = (colors?[i] ?? Vector4.One) * paint;
            vertices[i] = new MeshVertex
            {
                Position = space.Place(Vector3.Transform(places[i], toModel)),
                Normal = normals is null ? default : space.Place(Turned(normals[i], toModel)),
                Hull = hulls is null ? default : space.Place(Vector3.TransformNormal(hulls[i], toModel)),
                Color = Bytes4.From(color.X, color.Y, color.Z, color.W),
                Finish = finishes is null ? default : Bytes4.From(finishes[i].X, finishes[i].Y, finishes[i].Z, finishes[i].W),
                Skin = skin(i) with { W = (byte)(dyes?[i] ?? 0) },
                Uv = uvs?[i] ?? default,
            };
        }
        int[] triangles = [.. primitive.GetTriangleIndices().SelectMany<(int, int, int), int>(triangle =>
            space.Mirrored ? [triangle.Item1, triangle.Item3, triangle.Item2] : [triangle.Item1, triangle.Item2, triangle.Item3])];
        if (triangles.Any(corner => corner < 0 || corner >= vertices.Length))
            throw new InvalidDataException("a triangle has a corner that does not exist");
        if (normals is null)
            Smoothing.AddNormals(vertices, triangles);
        if (hulls is null)
            Smoothing.AddHulls(vertices);
        return new MeshData(vertices, triangles);
    }

    private static Vector3 Turned(Vector3 normal, Matrix4x4 by) => Vector3.Normalize(Vector3.TransformNormal(normal, by));

    private static Func<int, Bytes4> SkinOf(MeshPrimitive primitive, Node node, GltfJoints joints)
    {
        IReadOnlyList<Vector4>? indices = primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        IReadOnlyList<Vector4>? weights = primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        if (node.Skin is null || indices is null || weights is null)
        {
            byte carrier = (byte)Math.Max(joints.Above(node), 0);
            return _ => new Bytes4(carrier, carrier, 0, 0);
        }
        byte[] places = [.. node.Skin.Joints.Select(joint => (byte)Math.Max(joints.Find(joint), 0))];
        return vertex =>
        {
            // The two heaviest joints are enough for sturdy little bodies.
            (int first, int second) = (0, 0);
            Vector4 weight = weights[vertex];
            for (int i = 1; i < 4; i++)
                first = weight[i] > weight[first] ? i : first;
            second = first == 0 ? 1 : 0;
            for (int i = 0; i < 4; i++)
                second = i != first && weight[i] > weight[second] ? i : second;
            float share = weight[second] <= 0 ? 0 : weight[second] / (weight[first] + weight[second]);
            byte from = Joint(first);
            return new Bytes4(from, share > 0 ? Joint(second) : from, (byte)(share * 255 + 0.5f), 0);

            byte Joint(int part) => places[Math.Clamp((int)indices[vertex][part], 0, places.Length - 1)];
        };
    }
}
