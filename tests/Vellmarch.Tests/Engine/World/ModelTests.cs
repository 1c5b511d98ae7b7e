using System.Numerics;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Engine.World;

public class ModelTests : EngineTest
{
    [Fact]
    public void A_model_of_ours_keeps_its_space_and_attributes()
    {
        Model model = ModelReader.Read("Unit/Small", SmallFigure.Model("left", ownAttributes: true));
        ModelSurface surface = Assert.Single(Assert.Single(model.Parts).Surfaces);
        Assert.Equal(("cloth_1", "Man", 1.5f, Color.Hex("102030")), (surface.Material, model.Face, model.Height, surface.Dye));
        Assert.Equal([0, 1, 2], surface.Mesh.Triangles);
        MeshVertex[] vertices = surface.Mesh.Vertices;
        Assert.Equal(
            (new Vector3(2, 0, 0), Vector3.UnitZ, new Bytes4(0, 255, 0, 0)), (vertices[1].Position, vertices[1].Hull, vertices[1].Finish));
        Assert.Equal((Vector3.Zero, new Bytes4(0, 1, 64, 0)), (vertices[2].Hull, vertices[2].Skin));
        Assert.Equal(Vector3.UnitZ, vertices[0].Normal);
        Assert.Equal((0, 1, -1), (model.Skeleton!.Find("Hips"), model.Skeleton.Find("Hand"), model.Skeleton.Find("Tail")));
    }

    [Fact]
    public void A_model_from_another_tool_is_mirrored_and_gets_outlines()
    {
        Model model = ModelReader.Read("Unit/Small", SmallFigure.Model("", ownAttributes: false));
        MeshData mesh = model.Parts[0].Surfaces[0].Mesh;
        Assert.Equal((new Vector3(-2, 0, 0), new Vector3(-1, 0, 0)), (mesh.Vertices[1].Position, model.Skeleton![0].Place));
        // The front still faces the front, though left and right have changed.
        Assert.All(mesh.Vertices, vertex => Assert.Equal((Vector3.UnitZ, Vector3.UnitZ), (vertex.Normal, vertex.Hull)));
        Assert.Equal(Vector3.UnitZ, Vector3.Normalize(Vector3.Cross(
            mesh.Vertices[mesh.Triangles[1]].Position - mesh.Vertices[mesh.Triangles[0]].Position,
            mesh.Vertices[mesh.Triangles[2]].Position - mesh.Vertices[mesh.Triangles[0]].Position)));
    }

    [Fact]
    public void Broken_files_are_named_in_the_log_and_a_broken_model_is_seen()
    {
        string folder = Directory.CreateTempSubdirectory("vellmarch").FullName;
        try
        {
            File.WriteAllBytes(Path.Combine(folder, "hero.glb"), SmallFigure.Model("left", ownAttributes: true)[..200]);
            File.WriteAllText(Path.Combine(folder, "fire.json"), """{ "length": 1, "emitters": [{ "pictur": "flame" }] }""");
            File.WriteAllText(Path.Combine(folder, AssetPackage.ManifestFile), """
                { "name": "test", "assets": [{ "path": "Unit/Hero.glb", "file": "hero.glb" }, { "path": "FX/Fire.json", "file": "fire.json" }] }
                """);
            AssetStore.Mount(AssetPackage.Open(folder)!);

            Model model = AssetStore.Load<Model>("Unit/Hero")!;
            Assert.InRange(model.Height, 0.9f, 1.1f);
            Assert.NotEmpty(model.Parts[0].Surfaces[0].Mesh.Triangles);
            Assert.Null(AssetStore.Load<EffectData>("FX/Fire"));
            Complaints.Take("Unit/Hero.glb");
            Complaints.Take("pictur");
        }
        finally
        {
            AssetStore.Clear();
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void Values_are_set_by_the_names_of_shaders_on_one_object_only()
    {
        Model model = ModelReader.Read("Unit/Small", SmallFigure.Model("left", ownAttributes: true));
        ModelRenderer one = model.Build().GetBelow<ModelRenderer>(hiddenToo: true)!,
            other = model.Build().GetBelow<ModelRenderer>(hiddenToo: true)!;
        one.Material.Set("_Color2", Color.Black);
        one.Material.Set("_GA", 0.5f);
        Assert.Equal((Color.Black, 0.5f, Color.White, 1),
            (one.Material.Dye2, one.Material.Vividness, other.Material.Dye2, other.Material.Vividness));

        IReadOnlyList<ModelMaterial> before = one.Materials;
        one.Materials = [new ModelMaterial("fade") { Look = MaterialLook.Additive }];
        one.Materials = before;
        Assert.Equal(("cloth_1", 0.5f), (one.Material.Name, one.Material.Vividness));
        one.Material.Set("_Nonsense", 1f);
        Assert.Contains("_Nonsense", Assert.Single(Complaints));
    }
}
