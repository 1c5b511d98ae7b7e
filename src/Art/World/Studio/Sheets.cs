using SkiaSharp;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Creatures.Habits;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Art.World.Studio;

/// <summary>Pictures that show many things side by side, to see whether they are the work of one hand.</summary>
public static class Sheets
{
    /// <param name="names">Saves only those sheets; all without any. Names of people give a sheet that shows them larger.</param>
    public static void Save(string folder, params string[] names)
    {
        Directory.CreateDirectory(folder);
        Sheet("heroes", 7, Company.Everybody, look => Portrait(look, new Frame(0.66f, 1.6f, 260, 340)));
        Sheet("busts", 7, Company.Everybody, look => Portrait(look, new Frame(0.84f, 0.84f, 240, 240)));
        Sheet("creatures", 6, Bestiary.All, creature => Portrait(creature, 310));
        Sheet("mounts", 6, Enum.GetValues<Mount>(), mount => Portrait(new Creature(mount.ToString(), 0, Stable.HabitOf(mount), () => Stable.Make(mount)), 310));
        if (Company.Everybody.Where(look => names.Contains(look.Name)).ToArray() is { Length: > 0 } chosen)
            Save(Path.Combine(folder, "chosen.png"), 4, chosen, look => Portrait(look, new Frame(0.66f, 1.6f, 460, 600)));
        if (Bestiary.All.Where(creature => names.Contains(creature.Name)).ToArray() is { Length: > 0 } beasts)
            Save(Path.Combine(folder, "chosen.png"), 4, beasts, creature => Portrait(creature, 480));
        Sheet("regions", 3, Regions.All, region => LandStudio.Take(Landscape.Make(Sample(region)), 620, 430, 9.4f));

        Sheet("village", 1, [Regions.All[0]], region => LandStudio.Take(Landscape.Make(Sample(region)), 1400, 900, 6.6f));
        Sheet("hush", 1, [Regions.All[4]], region => LandStudio.Take(Landscape.Make(Sample(region)), 1400, 900, 6.6f));

        void Sheet<T>(string name, int columns, IReadOnlyList<T> things, Func<T, SKBitmap> take)
        {
            if (names.Length == 0 || names.Contains(name))
                Save(Path.Combine(folder, name + ".png"), columns, things, take);
        }
    }

    private static SKBitmap Portrait(Look look, Frame frame)
    {
        Figure figure = look.Make();
        Pose pose = new(figure.Anatomy.Skeleton.Count);
        StanceSolver.Solve(Guards.Portrait(look.Bearing), figure.Anatomy, pose);
        return PortraitStudio.Take(figure, pose, frame, Mood.Calm)[0];
    }

    private static SKBitmap Portrait(Creature creature, int size)
    {
        Figure figure = creature.Make();
        Pose pose = new(figure.Anatomy.Skeleton.Count);
        HabitBook.For(creature.Habit)["Idle"].Apply(0.16f, figure.Anatomy, pose);
        return PortraitStudio.Take(figure, pose, new Frame(0.55f * creature.Cells, 1.4f * creature.Cells, size, size) { Heading = 156, Tilt = float.Parse(Environment.GetEnvironmentVariable("TILT") ?? "12") }, Mood.Calm)[0];
    }

    /// <summary>A map that has something of everything.</summary>
    private static MapPlan Sample(Region region)
    {
        string[] heights = ["3332211111", "3332211111", "2222111111", "1111111111", "0000110000", "1111111111", "1111111222", "1112211222",
            "1112211111", "1111111111"];
        string[] things = ["HHT..L.g.T", "....f..gu.", "T..b..X.uR", "rrrrrrrrrr", "....pp....", "..L.rr.ww.", "HH..rr.ww.", "W..s.r.FF.",
            "WWW..r.C..", "T.R.Sr.HHT"];
        Dictionary<char, Thing> letters = new()
        {
            ['.'] = Thing.None, ['r'] = Thing.Road, ['g'] = Thing.TallGrass, ['f'] = Thing.Flowers, ['b'] = Thing.Bench,
                ['s'] = Thing.Stump, ['p'] = Thing.Planks,
            ['u'] = Thing.Reeds, ['w'] = Thing.Crops, ['T'] = Thing.Tree, ['R'] = Thing.Rock, ['H'] = Thing.House, ['L'] = Thing.Milelamp,
                ['C'] = Thing.Cart,
            ['F'] = Thing.Fence, ['W'] = Thing.Wall, ['S'] = Thing.Pillar, ['X'] = Thing.Closed,
        };
        return new MapPlan(region, heights.Length, heights[0].Length, [.. heights.SelectMany(row => row.Select(height => height - '0'))],
            [.. things.SelectMany(row => row.Select(letter => (int)letters[letter]))]);
    }

    /// <summary>Lays pictures side by side, each on a card.</summary>
    private static void Save<T>(string file, int columns, IReadOnlyList<T> things, Func<T, SKBitmap> take)
    {
        SKBitmap[] pictures = new SKBitmap[things.Count];
        Parallel.For(0, pictures.Length, i => pictures[i] = take(things[i]));
        const int Gap = 8;
        int wide = pictures[0].Width + Gap, high = pictures[0].Height + Gap, rows = (pictures.Length + columns - 1) / columns;
        using SKBitmap sheet = new(columns * wide + Gap, rows * high + Gap);
        using SKCanvas canvas = new(sheet);
        canvas.Clear(new SKColor(0xFFD9CDB4));
        for (int i = 0; i < pictures.Length; i++)
            canvas.DrawBitmap(pictures[i], i % columns * wide + Gap, i / columns * high + Gap, new SKSamplingOptions(SKFilterMode.Nearest));
        using FileStream stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
