using System.Globalization;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Things;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Art.World;

/// <summary>
/// Pictures of all units. Stories ask for other moods by other numbers: 10000 more is joy, 20000 sadness, 30000 anger, 40000 wonder, so
/// 12000 is a happy Latch.
/// </summary>
public static partial class WorldJobs
{
    private const int MoodStep = 10000;
    private const string Portrait = "Studio/Portraits.cs", Animals = "Creatures/Bestiary.cs";

    private static IEnumerable<BakeJob> Portraits =>
    [
        .. Company.Everybody.Concat(Company.Talkers)
        .SelectMany(look => Large(look.Model, DescriptionOf(look), Studio.Portraits.Moods, moods => Studio.Portraits.Large(look, moods))
            .Append(Small(look.Model, DescriptionOf(look), () => Studio.Portraits.Small(look)))),
        .. Bestiary.All.Concat(Bestiary.Talkers)
        .SelectMany(creature => Large(creature.Model, Animals, [Mood.Calm], moods => Studio.Portraits.Large(creature, moods))
            .Append(Small(creature.Model, Animals, () => Studio.Portraits.Small(creature)))),
        .. Card("Prefab_MyUnitFemale", () => Studio.Portraits.LargeAvatar(true)),
        .. Card("Prefab_MyUnitFemaleSmall", () => Studio.Portraits.SmallAvatar(true)),
        .. Card("Prefab_MyUnitMale", () => Studio.Portraits.LargeAvatar(false)),
        .. Card("Prefab_MyUnitMaleSmall", () => Studio.Portraits.SmallAvatar(false)),
    ];

    /// <summary>Pictures of things for lists and shops; their names are the things' numbers.</summary>
    private static IEnumerable<BakeJob> Icons
    {
        get
        {
            const int Size = 128;
            return
            [
                .. Atlas("extatlas0", "extatlas0/ItemIcon0", "Things", () =>
                    Shoot(Goods.All, make => Studio.Portraits.Thing(make(), Size))),
                .. Atlas("extatlas0", "extatlas0/WeaponIcon0", "Weapons", () =>
                    Shoot(Weapons.ToDictionary(weapon => weapon.Number), weapon =>
                        Studio.Portraits.Thing(weapon.Smith.Stout(weapon.Kind).Turn(0, 0, weapon.Kind.IsPair ? 0 : -38), Size))),
            ];
        }
    }

    private static IEnumerable<(string, SKBitmap)> Shoot<T>(IReadOnlyDictionary<int, T> things, Func<T, SKBitmap> take) =>
        things.AsParallel().AsOrdered().Select(thing => (thing.Key.ToString(CultureInfo.InvariantCulture), take(thing.Value)));

    private static IEnumerable<BakeJob> Card(string name, Func<IEnumerable<(string, SKBitmap)>> take) =>
        Atlas("unit/builtin", "Unit/_builtin/Card/" + name, "People/Wayleader.cs", take);

    /// <summary>Both files of an atlas.</summary>
    private static IEnumerable<BakeJob> Atlas(string package, string path, string from, Func<IEnumerable<(string, SKBitmap)>> take)
    {
        string name = Path.GetFileName(path);
        Lazy<IReadOnlyDictionary<string, byte[]>> files = new(() => SpriteSheet.Pack(name, take()));
        return ((string[])[".png", SpriteSheet.Ending])
            .Select(ending => new BakeJob(package, path + ending, By(Portrait, from), () => files.Value[name + ending]) { IsLong = true });
    }

    /// <summary>All moods of a being are drawn at once, by the first job that runs.</summary>
    private static IEnumerable<BakeJob> Large(int id, string from, Mood[] moods, Func<Mood[], SKBitmap[]> take)
    {
        Lazy<byte[][]> files = new(() => [.. take(moods).Select(Pack)]);
        return moods.Select((_, i) => new BakeJob($"image/{id % 100}_batch", $"Unit/Image/{id + MoodStep * i}.webp", By(Portrait, from),
            () => files.Value[i]));
    }

    private static BakeJob Small(int id, string from, Func<SKBitmap> take) => new($"image/{id % 100}_batch", $"Unit/Image/small/s{id}.webp",
        By(Portrait, from), () => Pack(take()));

    private static byte[] Pack(SKBitmap picture)
    {
        const int Quality = 88;
        using SKData data = picture.PeekPixels().Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, Quality))
            ?? throw new InvalidOperationException("A portrait cannot be written.");
        byte[] file = data.ToArray();
        picture.Dispose();
        return file;
    }
}
