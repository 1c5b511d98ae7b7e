using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Faces;
using Vellmarch.Art.World.Files;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Craft.Rig;

namespace Vellmarch.Art.World;

/// <summary>Everybody who can stand on a map, and how they move.</summary>
public static class WorldJobs
{
    private static readonly SourceFolder Source = SourceFolder.Of("Art/World", "Craft");

    public static IEnumerable<BakeJob> All =>
    [
        new("unit/builtin", "Unit/_builtin/faces.png", Source, FaceFile.Picture),
        new("unit/builtin", "Unit/_builtin/faces.json", Source, FaceFile.Cells),
        .. Classes, .. Monsters, .. Clips,
    ];

    /// <summary>A sample person for each class.</summary>
    private static IEnumerable<BakeJob> Classes => Heroes.All.Select(look =>
        new BakeJob("unit/builtin", $"Unit/_builtin/{look.Outfit}.glb", Source, () => ModelFile.Pack(look.Make())));

    private static IEnumerable<BakeJob> Monsters => Enum.GetValues<Creature>().Select(creature =>
        new BakeJob("unit/builtin", $"Unit/_builtin/{creature}.glb", Source, () => ModelFile.Pack(CreatureMaker.Make(creature))));

    /// <summary>People share their clips by the way they carry their weapon, creatures have their own.</summary>
    private static IEnumerable<BakeJob> Clips =>
    [
        .. Enum.GetValues<Bearing>().SelectMany(bearing => ClipBook.For(bearing).Values.Select(clip => Job(bearing.ToString(), clip, () => new Body(Build.Female).Skeleton))),
        .. Enum.GetValues<Creature>().SelectMany(creature => CreatureMaker.Clips(creature).Values.Select(clip => Job(creature.ToString(), clip, () => CreatureMaker.Make(creature).Skeleton))),
    ];

    private static BakeJob Job(string owner, Clip clip, Func<Skeleton> skeleton) =>
        new("unit/builtin", $"Unit/Animation/{owner}/{clip.Name}.glb", Source, () => ClipFile.Pack(clip, skeleton()));
}
