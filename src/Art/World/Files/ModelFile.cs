using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using Vellmarch.Art.World.People;
using Vellmarch.Craft.Shapes;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Files;

/// <summary>
/// Writes beings as glTF files. Besides the usual attributes they have "_HULL", where the outline stands out to, and
/// "_FINISH": gloss, glow, silk, and whether the face is painted on. The scene's extras tell the eyes and the kind of face.
/// </summary>
internal static class ModelFile
{
    public static byte[] Pack(Figure figure)
    {
        (ModelRoot file, Node[] joints) = GltfFile.Begin(figure.Skeleton);
        Mesh mesh = file.CreateMesh("Body");
        MeshPrimitive surface = mesh.CreatePrimitive();
        surface.Material = file.CreateMaterial("body");
        Solid solid = figure.Solid.Copy().Smooth();
        MeshVertex[] corners = [.. solid.Vertices];
        GltfFile.SetIndices(file, surface, solid.Triangles, corners.Length);
        GltfFile.Set(file, surface, "POSITION", [.. corners.Select(corner => corner.Position)], DimensionType.VEC3);
        GltfFile.Set(file, surface, "NORMAL", [.. corners.Select(corner => corner.Normal)], DimensionType.VEC3);
        GltfFile.Set(file, surface, "_HULL", [.. corners.Select(corner => corner.Hull)], DimensionType.VEC3);
        GltfFile.Set(file, surface, "TEXCOORD_0", [.. corners.Select(corner => corner.Uv)], DimensionType.VEC2);
        GltfFile.Set(file, surface, "COLOR_0", [.. corners.Select(corner => corner.Color)], DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true);
        GltfFile.Set(file, surface, "_FINISH", [.. corners.Select(corner => corner.Finish)], DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true);
        GltfFile.Set(file, surface, "JOINTS_0", [.. corners.Select(corner => corner.Skin with { Z = 0, W = 0 })], DimensionType.VEC4, EncodingType.UNSIGNED_BYTE);
        GltfFile.Set(file, surface, "WEIGHTS_0",
            [.. corners.Select(corner => new Bytes4((byte)(255 - corner.Skin.Z), corner.Skin.Z, 0, 0))], DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true);

        SharpGLTF.Schema2.Skin skin = file.CreateSkin();
        skin.BindJoints(joints);
        Node body = file.DefaultScene.CreateNode("Body");
        (body.Mesh, body.Skin) = (mesh, skin);
        file.DefaultScene.Extras = new JsonObject
        {
            ["eyes"] = HexOf(figure.Eyes), ["face"] = figure.Face.ToString(), ["height"] = corners.Max(corner => corner.Position.Y),
        };
        return GltfFile.Pack(file);
    }

    private static string HexOf(Rgb color) => new Vellmarch.Engine.Color(color.R, color.G, color.B).ToString()[..6];
}
