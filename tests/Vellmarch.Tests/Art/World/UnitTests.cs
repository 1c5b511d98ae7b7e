/*
 * Checks the baked figures, their movements and the names by which the tables ask for them.
 * Figures and movements are packed into their file format and read back with the engine's readers,
 * so the tests judge what the game would load and not the objects in the baker. The table tests
 * collect names or ids from the static data and expect nothing to be left after removing what is
 * baked.
 */
using System.Text.Json.Nodes;
using Vellmarch.Art.World;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Creatures.Habits;
using Vellmarch.Art.World.Files;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;
using Vellmarch.Server;
using Goods = Vellmarch.Art.World.Things.Goods;

namespace Vellmarch.Tests.Art.World;

public class UnitTests
{
    private static readonly string[] Attacks = ["Atk_0", "Atk_1", "Cast", "Song"];

    /// <summary>
    /// Includes the attacks, so a clip added to Attacks is both required and expected to land a
    /// blow.
    /// </summary>
    private static readonly HashSet<string> NeededClips =
        ["Idle", "Run", "Walk", "Jump", "Wound", "Block", "Dodge", "Dead", "Sit", "Victory", .. Attacks];

    /// <summary>The paths of all baked assets, as the game asks for them.</summary>
    private static readonly HashSet<string> Baked = [.. WorldJobs.All.SelectMany(static job => job.Aliases.Append(job.Path))
        .Select(static path => Path.ChangeExtension(path, null))];

    /// <summary>
    /// Bearings and habits share one list of names; the test finds out again which of the two a
    /// name is.
    /// </summary>
    public static TheoryData<string> Folders => [.. Enum.GetNames<Bearing>(), .. Enum.GetNames<Habit>()];

    [Fact]
    public void Everybody_has_the_one_skeleton_and_stands_on_the_ground()
    {
        // People, creatures and mounts are checked together because they must all have the same
        // bones.
        Figure[] beings = [.. Company.Everybody.Select(look => look.Make()), .. Bestiary.All.Select(creature => creature.Make()),
            .. Enum.GetValues<Mount>().Select(Stable.Make)];
        Assert.All(beings, being =>
        {
            Model model = ModelReader.Read("being", ModelFile.Pack(being));
            // Order counts as well as names: bone i of the model must bear the i-th name of the
            // Bone enum.
            Assert.Equal(Enum.GetNames<Bone>(), Enumerable.Range(0, model.Skeleton!.Count).Select(i => model.Skeleton[i].Name));
            // The ground is at height 0, so the lowest point may sink 0.4 below it or float 0.45
            // above.
            Assert.InRange(model.Extent.Low.Y, -0.4f, 0.45f);
            Assert.InRange(model.Height, 0.5f, 3.5f);
        });
    }

    [Theory]
    [MemberData(nameof(Folders))]
    public void Whoever_it_is_every_clip_is_there_and_every_blow_lands_once(string folder)
    {
        // Bearing is tried first, so a habit with the same name as a bearing would never have its
        // own book tested. A name in neither enum throws.
        IReadOnlyDictionary<string, Movement> book = Enum.TryParse(folder, out Bearing bearing) ? MovementBook.For(bearing)
            : HabitBook.For(Enum.Parse<Habit>(folder));
        Clip[] clips =
            [.. book.Values.Select(movement => ClipReader.Read(movement.Name, ClipFile.Pack(movement))!)];
        // Clips beyond the needed ones are allowed, but they too must pass the next check.
        Assert.Superset(NeededClips, clips.Select(clip => clip.Name).ToHashSet());
        // Each attack has exactly one HitCallback and every other clip has none.
        Assert.All(clips, clip => Assert.Equal(Attacks.Contains(clip.Name) ? 1 : 0, clip.Events.Count(mark => mark.Name == "HitCallback")));
    }

    [Fact]
    public void Whatever_the_tables_show_is_baked()
    {
        // A unit with image 12 needs both Unit/Image/12 and Unit/Image/small/s12. A weapon's model
        // of "0" stands for no model and is dropped.
        string[] named =
        [
            .. Table("Unit.txt")
            .SelectMany(row => new[] { $"Unit/{row["model"]}", $"Unit/Image/{row["image"]}", $"Unit/Image/small/s{row["image"]}" })
                // The player's own portrait has layers.
                .Where(path => path is not ("Unit/Image/0" or "Unit/Image/1000" or "Unit/Image/small/s0" or "Unit/Image/small/s1000")),
            .. Table("ClassConfig.txt").Concat(Table("MountConfig.txt")).SelectMany(row => Texts(row["animation"]!)),
            .. Table("ZoneBuff.txt").Select(row => $"BuffObj/Object/o{row["objId"]}"),
            .. Table("ExtraAnim.txt").SelectMany(row => row["settings"]!.AsArray()).SelectMany(setting => Texts(setting!["anims"]!)),
            .. Table("Weapon_C.json").SelectMany(row => new[] { $"{row["model_main"]}", $"{row["model_sub"]}", $"{row["model_view"]}" })
            .Where(path => path != "0"),
        ];
        // Both sides are without file endings: Baked has cut them off, and the tables don't write
        // them.
        Assert.Equal([], named.Distinct().Except(Baked));
    }

    /// <summary>
    /// Goods are looked up by item id; goods that no item uses don't matter.
    /// </summary>
    [Fact]
    public void Every_item_has_an_icon() =>
        Assert.Equal([], Table("Item.txt").Select(row => (int)row["id"]!).Except(Goods.All.Keys));

    private static IEnumerable<JsonNode> Table(string name) =>
        JsonNode.Parse(File.ReadAllText(Path.Combine(ShippedFolders.Content, "StaticData", name)))!.AsArray()!;

    /// <summary>
    /// Only the values of the map are paths to check; its keys are dropped.
    /// </summary>
    private static IEnumerable<string> Texts(JsonNode map) => map.AsObject().Select(entry => $"{entry.Value}");
}
