using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Files;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;

namespace Vellmarch.Art.World;

/// <summary>Everything seen in 3D, where the game looks for it.</summary>
public static class WorldJobs
{
    private static readonly SourceFolder Source = SourceFolder.Of("Art/World", "Skin/Solids");

    public static IEnumerable<BakeJob> All =>
    [
        new("unit/builtin", "Unit/_builtin/faces.png", Source, FaceFile.Picture),
        new("unit/builtin", "Unit/_builtin/faces.json", Source, FaceFile.Cells),
        .. People, .. Wayleaders, .. Clips,
    ];

    private static IEnumerable<BakeJob> People => Company.All.Select(look =>
        new BakeJob($"unit/{look.Model % 100}_batch", $"Unit/{look.Model}.glb", Source,
            () => ModelFile.Pack(look.Make(), ("clips", look.Bearing.ToString()))));

    /// <summary>The player's figure, and the hair that it can wear.</summary>
    private static IEnumerable<BakeJob> Wayleaders => ((bool[])[true, false]).SelectMany(static woman => (IEnumerable<BakeJob>)
    [
        new("unit/builtin", $"Unit/_builtin/AvatarUnit_{(woman ? "Female" : "Male")}.glb", Source,
            () => ModelFile.Pack(Wayleader.Make(woman), ("clips", nameof(Bearing.Sword)))),
        .. Enumerable.Range(0, Wayleader.HairCount).Select(number => new BakeJob(
            "unit/builtin", $"Unit/_builtin/Models/Hair/{(woman ? 'g' : 'b')}{number}.glb", Source, () => ModelFile.Pack(Wayleader.Hair(woman, number)))),
    ]);

    /// <summary>One folder for each way to carry a weapon; its clips have the names that the game plays.</summary>
    private static IEnumerable<BakeJob> Clips =>
        from bearing in Enum.GetValues<Bearing>()
        from movement in MovementBook.For(bearing).Values
        let path = $"Unit/Animation/{bearing}/{movement.Name}.glb"
        select new BakeJob("builtin", "BuiltIn/" + path, Source,
            () => ClipFile.Pack(movement, Build.Female.MakeAnatomy())) { Aliases = [path] };
}
