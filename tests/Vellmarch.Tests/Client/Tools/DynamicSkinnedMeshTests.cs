using Vellmarch.Client.Tools.Models;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Server;

namespace Vellmarch.Tests.Client.Tools;

public sealed class DynamicSkinnedMeshTests : IDisposable
{
    private readonly Model[] people;

    public DynamicSkinnedMeshTests()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        people = [.. new[] { 2000, 2033, 2007, 3000 }.Select(static id => AssetStore.Load<Model>($"Unit/{id}")!)];
    }

    public void Dispose() => AssetStore.Clear();

    /// <summary>The tall one's clothes carry the small one's head; each corner hangs on a joint of the same name as before.</summary>
    [Fact]
    public void Parts_of_several_people_move_with_the_joints_of_one()
    {
        DynamicSkinnedMesh mesh = new(people);
        Assert.Equal([3, 1, 0, 0, 0, 3, 0, 0], Enumerable.Range(0, 8).Select(mesh.GetElementLength));
        byte[] config = [0, 0, 0, 0, 0, 1, 0];
        Model figure = mesh.GenerateWithConfig(config), head = mesh.GenerateProtraitWithConfig(config);

        MeshVertex[] mixed = [.. head.Parts[0].Surfaces.SelectMany(static surface => surface.Mesh.Vertices)];
        MeshVertex[] own = [.. new[] { "Head", "Hair" }.SelectMany(name => people[0].Parts.First(part => part.Name == name).Surfaces)
            .SelectMany(static surface => surface.Mesh.Vertices)];
        Assert.Equal(Joints(people[0], own), Joints(head, mixed));
        Assert.True(figure.Parts[0].Surfaces.Sum(static surface => surface.Mesh.Vertices.Length) > mixed.Length);
        // The head sits higher on the taller body.
        Assert.True(mixed.Average(static corner => corner.Position.Y) > own.Average(static corner => corner.Position.Y) + 0.05f);
    }

    private static string[] Joints(Model model, MeshVertex[] corners) =>
        [.. corners.Select(corner => model.Skeleton![corner.Skin.X].Name).Order(StringComparer.Ordinal)];
}
