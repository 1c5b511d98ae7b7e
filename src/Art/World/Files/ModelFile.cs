using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Files;

/// <summary>
/// Writes beings and things as glTF files. Beside the usual attributes there are "_HULL" (where the outline stands out to),
/// "_FINISH" (gloss, glow, silk, face) and "_DYE" (which of the material's dyes multiplies the colour). What the game asks
/// about the whole being stands in the extras of the scene.
/// </summary>
public static class ModelFile
{
    /// <param name="notes">Further extras: texts and numbers by name.</param>
    public static byte[] Pack(Figure figure, params IEnumerable<(string Name, JsonNode Value)> notes)
    {
        ModelRoot root = GltfFile.Create();
        Node[] bones = GltfFile.AddBones(root, figure.Anatomy);
        SharpGLTF.Schema2.Skin skin = root.CreateSkin();
        skin.BindJoints([.. bones.Select((bone, i) => (bone, Matrix4x4.CreateTranslation(-figure.Anatomy[(Bone)i])))]);
        foreach (IGrouping<string, FigurePart> parts in figure.Parts.Where(part => part.Solid.Triangles.Count > 0)
            .GroupBy(part => part.Name))
        {
            Node node = root.DefaultScene.CreateNode(parts.Key);
            node.Mesh = root.CreateMesh(parts.Key);
            node.Skin = skin;
            foreach (FigurePart part in parts)
                AddSurface(root, node.Mesh.CreatePrimitive(), part.Solid, part.Material, bends: true);
        }
        JsonObject extras = new()
        {
            ["eyes"] = string.Create(CultureInfo.InvariantCulture, $"{figure.Eyes}")[..6],
            ["face"] = figure.Face.ToString(),
            ["height"] = MathF.Round(figure.Height, 3),
        };
        foreach ((string name, JsonNode value) in notes)
            extras[name] = value;
        root.DefaultScene.Extras = extras;
        return GltfFile.Pack(root);
    }

    /// <summary>A thing without joints.</summary>
    public static byte[] Pack(Solid solid)
    {
        ModelRoot root = GltfFile.Create();
        Node node = root.DefaultScene.CreateNode("Thing");
        node.Mesh = root.CreateMesh("Thing");
        AddSurface(root, node.Mesh.CreatePrimitive(), solid, "", bends: false);
        return GltfFile.Pack(root);
    }

    private static void AddSurface(ModelRoot root, MeshPrimitive surface, Solid solid, string material, bool bends)
    {
        solid.Smooth();
        List<MeshVertex> corners = solid.Vertices;
        if (material != "")
            surface.Material = root.CreateMaterial(material);
        surface.SetIndexAccessor(GltfFile.AddIndices(root, solid.Triangles));
        surface.SetVertexAccessor("POSITION", GltfFile.AddRows(root, Rows(v => v.Position), DimensionType.VEC3));
        surface.SetVertexAccessor("NORMAL", GltfFile.AddRows(root, Rows(v => v.Normal), DimensionType.VEC3));
        surface.SetVertexAccessor("_HULL", GltfFile.AddRows(root, Rows(v => v.Hull), DimensionType.VEC3));
        surface.SetVertexAccessor("COLOR_0", GltfFile.AddRows(root, Rows(v => v.Color), DimensionType.VEC4, EncodingType.UNSIGNED_BYTE,
            true));
        surface.SetVertexAccessor("_FINISH", GltfFile.AddRows(root, Rows(v => v.Finish), DimensionType.VEC4, EncodingType.UNSIGNED_BYTE,
            true));
        if (corners.Exists(v => v.Uv != Vector2.Zero))
            surface.SetVertexAccessor("TEXCOORD_0", GltfFile.AddRows(root, Rows(v => v.Uv), DimensionType.VEC2));
        if (corners.Exists(v => v.Skin.W > 0))
            surface.SetVertexAccessor("_DYE", GltfFile.AddRows(root, Rows(v => (float)v.Skin.W), DimensionType.SCALAR));
        if (!bends)
            return;
        surface.SetVertexAccessor("JOINTS_0",
            GltfFile.AddRows(root, Rows(v => new Bytes4(v.Skin.X, v.Skin.Z == 0 ? (byte)0 : v.Skin.Y, 0, 0)),
                DimensionType.VEC4, EncodingType.UNSIGNED_BYTE));
        surface.SetVertexAccessor("WEIGHTS_0", GltfFile.AddRows(root, Rows(v => new Bytes4((byte)(255 - v.Skin.Z), v.Skin.Z, 0, 0)),
            DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true));

        T[] Rows<T>(Func<MeshVertex, T> part) => [.. corners.Select(part)];
    }
}
