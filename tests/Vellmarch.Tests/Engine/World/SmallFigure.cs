using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using ModelRoot = SharpGLTF.Schema2.ModelRoot;

namespace Vellmarch.Tests.Engine.World;

/// <summary>Writes the smallest model and clip files with all features of the game's own: a body of one triangle on two joints.</summary>
internal static class SmallFigure
{
    public static byte[] Model(string handed, bool ownAttributes)
    {
        ModelRoot root = Skeleton(handed, out Node hips, out Node hand);
        Mesh mesh = root.CreateMesh("Body");
        MeshPrimitive surface = mesh.CreatePrimitive();
        surface.Material = root.CreateMaterial("cloth_1");
        surface.SetIndexAccessor(Indices(root, [0, 1, 2]));
        Vector3[] places = [new(0, 0, 0), new(1, 0, 0), new(0, 1, 0)];
        Set(root, surface, "POSITION", places, DimensionType.VEC3);
        Set(root, surface, "JOINTS_0", [Joints(1, 0), Joints(1, 0), Joints(0, 1)], DimensionType.VEC4, EncodingType.UNSIGNED_BYTE);
        Set(root, surface, "WEIGHTS_0", new Vector4[] { new(1, 0, 0, 0), new(1, 0, 0, 0), new(0.75f, 0.25f, 0, 0) }, DimensionType.VEC4);
        if (ownAttributes)
        {
            Set(root, surface, "_HULL", new Vector3[] { new(0, 0, 1), new(0, 0, 1), Vector3.Zero }, DimensionType.VEC3);
            Set(root, surface, "_FINISH", [0x000000ffu, 0x0000ff00u, 0xff000000u], DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true);
        }
        SharpGLTF.Schema2.Skin skin = root.CreateSkin();
        skin.BindJoints(hips, hand);
        Node node = root.DefaultScene.CreateNode("Body");
        node.Mesh = mesh;
        node.Skin = skin;
        root.DefaultScene.Extras = new JsonObject { ["eyes"] = "102030", ["face"] = "Man", ["height"] = 1.5f };
        return [.. root.WriteGLB(new WriteSettings { Validation = ValidationMode.Skip })];
    }

    /// <summary>Writes a clip in which the hand rises by 1 and the hips turn by a quarter within a second.</summary>
    public static byte[] Clip()
    {
        ModelRoot root = Skeleton("left", out Node hips, out Node hand);
        Animation wave = root.CreateAnimation("Wave");
        wave.CreateTranslationChannel(hand, new Dictionary<float, Vector3> { [0] = new(0, 0.5f, 0), [1] = new(0, 1.5f, 0) });
        wave.CreateRotationChannel(hips, new Dictionary<float, Quaternion>
        {
            [0] = Quaternion.Identity, [1] = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2),
        });
        wave.Extras = JsonNode.Parse("""{ "length": 1.25, "loops": true, "events": [[0.5, "Hit"], [0.2, "Step"]], "moods": [[0.4, "Joy"]] }""");
        return [.. root.WriteGLB(new WriteSettings { Validation = ValidationMode.Skip })];
    }

    private static ModelRoot Skeleton(string handed, out Node hips, out Node hand)
    {
        ModelRoot root = ModelRoot.CreateModel();
        root.Asset.Extras = new JsonObject { ["handed"] = handed };
        hips = root.UseScene(0).CreateNode("Hips");
        root.DefaultScene = root.UseScene(0);
        hips.LocalTransform = new SharpGLTF.Transforms.AffineTransform(null, null, new Vector3(1, 0, 0));
        hand = hips.CreateNode("Hand");
        hand.LocalTransform = new SharpGLTF.Transforms.AffineTransform(null, null, new Vector3(0, 0.5f, 0));
        return root;
    }

    private static uint Joints(byte first, byte second) => first | (uint)second << 8;

    private static Accessor Indices(ModelRoot root, uint[] indices)
    {
        Accessor accessor = root.CreateAccessor();
        accessor.SetIndexData(
            root.UseBufferView(MemoryMarshal.AsBytes(indices.AsSpan()).ToArray(), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER), 0,
            indices.Length, IndexEncodingType.UNSIGNED_INT);
        return accessor;
    }

    private static void Set<T>(ModelRoot root, MeshPrimitive surface, string name, T[] values, DimensionType dimensions,
        EncodingType encoding = EncodingType.FLOAT, bool normalized = false) where T : unmanaged
    {
        Accessor accessor = root.CreateAccessor();
        accessor.SetVertexData(
            root.UseBufferView(MemoryMarshal.AsBytes(values.AsSpan()).ToArray(), 0, null, 0, BufferMode.ARRAY_BUFFER), 0, values.Length,
            new AttributeFormat(dimensions, encoding, normalized));
        surface.SetVertexAccessor(name, accessor);
    }
}
