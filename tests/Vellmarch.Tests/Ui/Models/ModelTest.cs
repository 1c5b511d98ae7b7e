using Vellmarch.Art.Baking;
using Vellmarch.Art.World;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Server;
using Vellmarch.Session.Storage;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Ui.Models;

/// <summary>Tests that use the world's own tables and bake the few models that they need.</summary>
public abstract class ModelTest : ClientTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("models").FullName;
    private readonly Func<string, string?> texts = FileManager.BuiltInText;

    protected ModelTest()
    {
        FileManager.BuiltInText = new ContentFolder(ShippedFolders.Content).Read;
        Assert.True(ClientData.Tables.SetupMasterData());
    }

    public override void Dispose()
    {
        // Most clips are not baked for a test.
        Complaints.RemoveAll(static line => line.StartsWith("AnimClip", StringComparison.Ordinal));
        FileManager.BuiltInText = texts;
        AssetStore.Clear();
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Bakes the models whose paths end with these texts.</summary>
    protected void Bake(params string[] paths)
    {
        BakeJob[] wanted = [.. WorldJobs.All.Where(job => paths.Any(path => job.Path.EndsWith(path + ".glb", StringComparison.Ordinal)))];
        Assert.Empty(new Oven(folder).Bake(wanted));
        AssetStore.MountAll(folder);
    }

    protected static SceneObject Build(string path) => AssetStore.Load<Model>(path)!.BuildUnit();

    protected static ModelRenderer Part(SceneObject model, string name) => model.Child(name)!.Get<ModelRenderer>()!;
}
