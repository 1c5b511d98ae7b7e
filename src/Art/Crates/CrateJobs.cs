using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Files;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Land.Props;

namespace Vellmarch.Art.Crates;

/// <summary>The crates that stand in the way on stages, one for each region.</summary>
public static class CrateJobs
{
    private static readonly SourceFolder Source =
        SourceFolder.Behind(["Art/Crates/CrateJobs.cs"], "Art/World/Files/ModelFile.cs", "Skin/Land/Props");

    public static IEnumerable<BakeJob> All => Regions.All.Select(static region => new BakeJob(
        "tiles" + region.Theme.ToLowerInvariant(), $"Tiles/{region.Theme}/Object/crate.glb", Source,
        () => ModelFile.Pack(ThingMaker.Make(Thing.Crates, new Site(region, 1))!)));
}
