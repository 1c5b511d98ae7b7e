using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Painting;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Art.World;

/// <summary>
/// Pictures of everybody. Stories ask for other moods by other numbers: 10000 more is joy, 20000 sadness, 30000 anger, 40000 wonder, so
/// 12000 is a happy Latch.
/// </summary>
public static partial class WorldJobs
{
    private const int MoodStep = 10000;

    private static IEnumerable<BakeJob> Portraits =>
    [
        .. Company.Everybody.Concat(Company.Talkers)
        .SelectMany(look => Large(look.Model, Studio.Portraits.Moods, moods => Studio.Portraits.Large(look, moods))
            .Append(Small(look.Model, () => Studio.Portraits.Small(look)))),
        .. Bestiary.All.SelectMany(creature => Large(creature.Model, [Mood.Calm], moods => Studio.Portraits.Large(creature, moods))
            .Append(Small(creature.Model, () => Studio.Portraits.Small(creature)))),
        .. Atlas("Prefab_MyUnitFemale", () => Studio.Portraits.LargeAvatar(true)),
        .. Atlas("Prefab_MyUnitFemaleSmall", () => Studio.Portraits.SmallAvatar(true)),
        .. Atlas("Prefab_MyUnitMale", () => Studio.Portraits.LargeAvatar(false)),
        .. Atlas("Prefab_MyUnitMaleSmall", () => Studio.Portraits.SmallAvatar(false)),
    ];

    /// <summary>The player's portrait, in layers that the game dyes.</summary>
    private static IEnumerable<BakeJob> Atlas(string name, Func<IEnumerable<(string, SKBitmap)>> take)
    {
        Lazy<IReadOnlyDictionary<string, byte[]>> files = new(() => SpriteSheet.Pack(name, take()));
        return ((string[])[".png", SpriteSheet.Ending]).Select(ending =>
            new BakeJob("unit/builtin", $"Unit/_builtin/Card/{name}{ending}", Source, () => files.Value[name + ending]) { IsLong = true });
    }

    /// <summary>All moods of a being are drawn at once, by whichever job comes first.</summary>
    private static IEnumerable<BakeJob> Large(int id, Mood[] moods, Func<Mood[], SKBitmap[]> take)
    {
        Lazy<byte[][]> files = new(() => [.. take(moods).Select(Pack)]);
        return moods.Select((_, i) => new BakeJob($"image/{id % 100}_batch", $"Unit/Image/{id + MoodStep * i}.webp", Source,
            () => files.Value[i]));
    }

    private static BakeJob Small(int id, Func<SKBitmap> take) => new($"image/{id % 100}_batch", $"Unit/Image/small/s{id}.webp", Source,
        () => Pack(take()));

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
