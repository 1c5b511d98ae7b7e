using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;
using SharpGLTF.Validation;
using Vellmarch.Art.World.Rig;

namespace Vellmarch.Art.World.Files;

/// <summary>What models and clips have in common: the one skeleton, in the game's own left-handed space.</summary>
internal static class GltfFile
{
    public static ModelRoot Create()
    {
        ModelRoot root = ModelRoot.CreateModel();
        root.Asset.Extras = new JsonObject { ["handed"] = "left" };
        root.DefaultScene = root.UseScene(0);
        return root;
    }

    /// <summary>One node for each joint, named and ordered as in <see cref="Bone"/>.</summary>
    public static Node[] AddBones(ModelRoot root, Anatomy anatomy)
    {
        Node[] nodes = new Node[Bones.Count];
        for (int i = 0; i < nodes.Length; i++)
        {
            Bone bone = (Bone)i;
            nodes[i] = i == 0 ? root.DefaultScene.CreateNode(bone.ToString()) : nodes[(int)Bones.Parent(bone)].CreateNode(bone.ToString());
            float size = anatomy.Size(bone);
            if (size != 1 || anatomy.Offset(bone) != Vector3.Zero)
                nodes[i].LocalTransform = new AffineTransform(new Vector3(size), Quaternion.Identity, anatomy.Offset(bone));
        }
        return nodes;
    }

    public static byte[] Pack(ModelRoot root)
    {
        root.MergeBuffers();
        return [.. root.WriteGLB(new WriteSettings { Validation = ValidationMode.Skip })];
    }

    /// <summary>Rows of numbers for the corners of a surface; each row must be a multiple of four bytes.</summary>
    public static Accessor AddRows<T>(ModelRoot root, T[] rows, DimensionType parts, EncodingType encoding = EncodingType.FLOAT,
        bool normalized = false)
        where T : unmanaged
    {
        Accessor accessor = root.CreateAccessor();
        int size = Marshal.SizeOf<T>();
        BufferView view = root.UseBufferView(MemoryMarshal.AsBytes(rows.AsSpan()).ToArray(), 0, null, size, BufferMode.ARRAY_BUFFER);
        accessor.SetVertexData(view, 0, rows.Length, new AttributeFormat(parts, encoding, normalized));
        return accessor;
    }

    public static Accessor AddIndices(ModelRoot root, IReadOnlyList<int> indices)
    {
        Accessor accessor = root.CreateAccessor();
        ushort[] packed = [.. indices.Select(index => checked((ushort)index))];
        BufferView view = root.UseBufferView(MemoryMarshal.AsBytes(packed.AsSpan()).ToArray(), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER);
        accessor.SetIndexData(view, 0, packed.Length, IndexEncodingType.UNSIGNED_SHORT);
        return accessor;
    }
}
