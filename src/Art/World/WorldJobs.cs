using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Creatures.Habits;
using Vellmarch.Art.World.Files;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Things;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Skin;

namespace Vellmarch.Art.World;

/// <summary>Everything seen in 3D, and the portraits made from it, where the game looks for them.</summary>
public static partial class WorldJobs
{
    private const string Model = "Files/ModelFile.cs";

    private static readonly ConcurrentDictionary<(string Maker, string From), SourceFolder> Sources = [];

    private static SourceFolder Moves => By("Files/ClipFile.cs", "Motion/MovementBook.cs");

    private static SourceFolder Habits => By("Files/ClipFile.cs", "Creatures/Habits/HabitBook.cs");

    public static IEnumerable<BakeJob> All =>
    [
        new("unit/builtin", "Unit/_builtin/faces.png", By("Files/FaceFile.cs", "Painting"), FaceFile.Picture),
        new("unit/builtin", "Unit/_builtin/faces.json", By("Files/FaceFile.cs", "Painting"), FaceFile.Cells),
        .. Beings, .. Wayleaders, .. HandForms, .. Mounts, .. Arms, .. Things, .. Clips, .. CommonClips, .. Portraits, .. Icons,
    ];

    private static IEnumerable<BakeJob> Beings =>
    [
        .. Company.Everybody.Select(look => Unit(look.Model, DescriptionOf(look), () => ModelFile.Pack(look.Make(), Notes(look)))),
        .. Bestiary.All.Select(creature =>
            Unit(creature.Model, Animals, () => ModelFile.Pack(creature.Make(), ("clips", creature.Habit.ToString())))),
    ];

    /// <summary>The player's figure, and the hair that it can wear.</summary>
    private static IEnumerable<BakeJob> Wayleaders => ((bool[])[true, false]).SelectMany(static woman => (IEnumerable<BakeJob>)
        [
            new("unit/builtin", $"Unit/_builtin/AvatarUnit_{(woman ? "Female" : "Male")}.glb", By(Model, "People/Wayleader.cs"),
                () => ModelFile.Pack(Wayleader.Make(woman), ("clips", nameof(Bearing.Sword)))),
            .. Enumerable.Range(0, Wayleader.HairCount).Select(number => new BakeJob(
                "unit/builtin", $"Unit/_builtin/Models/Hair/{(woman ? 'g' : 'b')}{number}.glb", By(Model, "People/Wayleader.cs"),
                () => ModelFile.Pack(Wayleader.Hair(woman, number)))),
        ]);

    private static IEnumerable<BakeJob> HandForms => Enum.GetValues<HandForm>().Select(form =>
        new BakeJob("builtin", $"BuiltIn/Unit/Mesh/{(int)form}.glb", By(Model, "People/Hands.cs"), () =>
            ModelFile.Pack(Hands.Alone(form))));

    private static IEnumerable<BakeJob> Mounts => Enum.GetValues<Mount>().Select(mount =>
        new BakeJob("unit/builtin", MountPath(mount) + ".glb", By(Model, "Creatures/Stable.cs"),
            () => ModelFile.Pack(
                Stable.Make(mount), ("clips", Stable.HabitOf(mount).ToString()), ("row", Stable.HabitOf(mount) == Habit.Bird ? 1 : 0))));

    /// <summary>
    /// Every kind in five qualities. The right hand takes the model with the number alone, the left one that with "_2"; what is shown
    /// upright and whole, for pages about weapons, ends in "_view".
    /// </summary>
    private static IEnumerable<BakeJob> Arms =>
        from weapon in Weapons
        from job in new (string End, Func<byte[]> Make)[]
        {
            ("", () => ModelFile.Pack(weapon.Smith.InHand(weapon.Kind.Right))),
            ("_2", () => ModelFile.Pack(weapon.Smith.InHand(weapon.Kind.Left))),
            ("_view", () => ModelFile.Pack(weapon.Smith.Shown(weapon.Kind))),
        }
        where job.End == "_view" || (job.End == "" ? weapon.Kind.Right : weapon.Kind.Left) != Weapon.None
        select new BakeJob("weapon", $"Weapon/{weapon.Number}{job.End}.glb", By(Model, "Weapons"), job.Make);

    private static IEnumerable<(int Number, WeaponKind Kind, Smith Smith)> Weapons =>
        from kind in Armoury.All
        from rank in Enumerable.Range(1, Smith.Ranks)
        select (kind.Type * 10 + rank, kind, new Smith(rank, Palette.OfElement(rank + 1)));

    private static IEnumerable<BakeJob> Things =>
    [
        .. Marks.All.Select(mark => new BakeJob(
            "builtin", $"BuffObj/Object/o{mark.Key}.glb", By(Model, "Things/Marks.cs"), () => ModelFile.Pack(mark.Value()))),
        new("misc", "Misc/Chest.glb", By(Model, "Things/Chest.cs"), () => ModelFile.Pack(Chest.Make())),
    ];

    /// <summary>A folder for each way to carry a weapon and for each kind of creature; clips have the names that the game plays.</summary>
    private static IEnumerable<BakeJob> Clips =>
        from book in Enum.GetValues<Bearing>().Select(bearing => (Name: $"{bearing}", Source: Moves, Clips: MovementBook.For(bearing)))
            .Concat(Enum.GetValues<Habit>().Select(habit => (Name: $"{habit}", Source: Habits, Clips: HabitBook.For(habit))))
        from movement in book.Clips.Values
        select Clip($"{book.Name}/{movement.Name}", book.Source, movement);

    /// <summary>Clips for people who are only looked at, whatever they carry.</summary>
    private static IEnumerable<BakeJob> CommonClips
    {
        get
        {
            IReadOnlyDictionary<string, Movement> clips = MovementBook.For(Bearing.Bare);
            return [Clip("DemoIdle", Moves, clips["Idle"]), Clip("DemoWalk", Moves, clips["Walk"]), Clip("DemoRun", Moves, clips["Run"]),
                Clip("Base/Sit", Moves, clips["Sit"]), Clip("Base/Idle1", Moves, PeopleClips.Wait(Guards.Of(Bearing.Bare)))];
        }
    }

    private static BakeJob Clip(string name, SourceFolder source, Movement movement) => new(
        "builtin", $"BuiltIn/Unit/Animation/{name}.glb", source,
        () => ClipFile.Pack(movement, Path.GetFileName(name))) { Aliases = [$"Unit/Animation/{name}.glb"] };

    private static BakeJob Unit(int model, string from, Func<byte[]> make) =>
        new($"unit/{model % 100}_batch", $"Unit/{model}.glb", By(Model, from), make);

    private static string MountPath(Mount mount) => $"Unit/_builtin/Mounts/{mount}";

    /// <summary>What an asset is made with, so that a new hat makes its wearer again, and leaves all others alone.</summary>
    /// <param name="maker">The file that packs it or takes its picture, counted from this folder.</param>
    /// <param name="from">Where it is described.</param>
    private static SourceFolder By(string maker, string from) => Sources.GetOrAdd((maker, from), static key => SourceFolder.Behind(
        ["Art/World/WorldJobs.cs", "Art/World/WorldJobs.Portraits.cs"], $"Art/World/{key.Maker}", $"Art/World/{key.From}"));

    private static string DescriptionOf(Look look) => $"Cast/{Path.GetFileName(look.File)}";

    private static IEnumerable<(string, JsonNode)> Notes(Look look)
    {
        yield return ("clips", look.Bearing.ToString());
        if (look.Mount is { } mount)
            yield return ("carrier", MountPath(mount));
    }
}
