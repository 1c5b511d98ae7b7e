using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;
using SharpGLTF.Validation;
using Vellmarch.Craft.Rig;

namespace Vellmarch.Art.World.Files;

/// <summary>
/// What models and clips have in common as glTF files: one node for each joint, named like it, in the game's left-handed
/// space, which the file tells its readers.
/// </summary>
internal static class GltfFile
{
    public static (ModelRoot File, Node[] Joints) Begin(Skeleton skeleton)
    {
        ModelRoot file = ModelRoot.CreateModel();
        file.Asset.Extras = new JsonObject { ["handed"] = "left" };
        Scene scene = file.UseScene(0);
        file.DefaultScene = scene;
        Node[] joints = new Node[Joints.Count];
        for (int i = 0; i < joints.Length; i++)
        {
            Joint joint = (Joint)i;
            Joint parent = Joints.Parent(joint);
            joints[i] = i == 0 ? scene.CreateNode(joint.ToString()) : joints[(int)parent].CreateNode(joint.ToString());
            Vector3 place = i == 0 ? skeleton[joint] : skeleton[joint] - skeleton[parent];
            joints[i].LocalTransform = new AffineTransform(null, null, place);
        }
        return (file, joints);
    }

    public static byte[] Pack(ModelRoot file) => [.. file.WriteGLB(new WriteSettings { Validation = ValidationMode.Skip })];

    public static void SetIndices(ModelRoot file, MeshPrimitive surface, IReadOnlyCollection<int> indices, int vertices)
    {
        Accessor accessor = file.CreateAccessor();
        bool small = vertices <= ushort.MaxValue;
        byte[] bytes = small
            ? MemoryMarshal.AsBytes(indices.Select(index => (ushort)index).ToArray().AsSpan()).ToArray()
            : MemoryMarshal.AsBytes(indices.ToArray().AsSpan()).ToArray();
        accessor.SetIndexData(file.UseBufferView(bytes, 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER), 0, indices.Count,
            small ? IndexEncodingType.UNSIGNED_SHORT : IndexEncodingType.UNSIGNED_INT);
        surface.SetIndexAccessor(accessor);
    }

    public static void Set<T>(ModelRoot file, MeshPrimitive surface, string name, T[] values, DimensionType dimensions,
        EncodingType encoding = EncodingType.FLOAT, bool normalized = false) where T : unmanaged
    {
        Accessor accessor = file.CreateAccessor();
        byte[] bytes = MemoryMarshal.AsBytes(values.AsSpan()).ToArray();
        accessor.SetVertexData(file.UseBufferView(bytes, 0, null, 0, BufferMode.ARRAY_BUFFER), 0, values.Length, new AttributeFormat(dimensions, encoding, normalized));
        surface.SetVertexAccessor(name, accessor);
    }
}
