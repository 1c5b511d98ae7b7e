using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using Vellmarch.Engine.Assets;

namespace Vellmarch.Engine.World;

/// <summary>
/// Reads models from glTF files. Ours bring their outlines, finish and dyes along as attributes of their own; for files from
/// other tools all of that is worked out or left plain.
/// </summary>
public static class ModelReader
{
    /// <exception cref="Exception">The file is broken; its message says how.</exception>
    public static Model Read(string name, byte[] file)
    {
        (ModelRoot root, GltfSpace space) = GltfSpace.Open(file);
        GltfJoints joints = new(root, space);
        JsonNode? extras = root.DefaultScene?.Extras;
        Color eyes = Color.TryHex(GltfSpace.Text(extras, "eyes")) ?? Color.Hex("3F8FE0");
        List<ModelPart> parts = [];
        Dictionary<SharpGLTF.Schema2.Texture, Texture?> textures = [];
        foreach (Node node in root.LogicalNodes.Where(node => node.Mesh != null))
        {
            IEnumerable<ModelSurface> surfaces = node.Mesh.Primitives
                .Where(static primitive => primitive.DrawPrimitiveType
                    is PrimitiveType.TRIANGLES or PrimitiveType.TRIANGLE_FAN or PrimitiveType.TRIANGLE_STRIP)
                .SelectMany(primitive => SurfacesOf(primitive, node));
            parts.Add(new ModelPart(node.Name ?? node.Mesh.Name ?? "", [.. surfaces]));
        }
        if (parts.Sum(part => part.Surfaces.Sum(surface => surface.Mesh.Triangles.Length)) == 0)
            throw new InvalidDataException("there is no surface in it");
        return new Model(name, parts, joints.Skeleton)
        {
            Face = GltfSpace.Text(extras, "face") ?? "",
            Clips = GltfSpace.Text(extras, "clips") ?? "",
            Carrier = GltfSpace.Text(extras, "carrier") ?? "",
            Row = (int)(GltfSpace.Number(extras, "row") ?? 0),
            GivenHeight = GltfSpace.Number(extras, "height"),
        };

        IEnumerable<ModelSurface> SurfacesOf(MeshPrimitive primitive, Node node)
        {
            MeshData mesh = GltfMesh.Read(primitive, node, joints, space);
            bool hasFace = mesh.Vertices.Any(static vertex => vertex.HasFace);
            Texture? texture = TextureOf(primitive.Material);
            return MeshCutter.Cut(mesh, cell: 0).Select(piece =>
                new ModelSurface(piece, primitive.Material?.Name ?? "", texture) { Dye = hasFace ? eyes : Color.White });
        }

        Texture? TextureOf(SharpGLTF.Schema2.Material? material)
        {
            if (material?.FindChannel("BaseColor")?.Texture is not { } picture)
                return null;
            if (!textures.TryGetValue(picture, out Texture? texture))
            {
                texture = Texture.Decode(name, picture.PrimaryImage.Content.Content.ToArray());
                if (texture is null)
                    Log.Error($"A picture in the model '{name}' cannot be read.");
                textures[picture] = texture ??= StandIns.Picture(name);
            }
            return texture;
        }
    }
}
