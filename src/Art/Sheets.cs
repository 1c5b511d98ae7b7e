using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Views;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Creatures.Habits;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Studio;
using Vellmarch.Art.World.Things;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine.World;
using Vellmarch.Skin;
using Vellmarch.Skin.Land;

namespace Vellmarch.Art;

/// <summary>Pictures that show many things side by side, to check that they share one style.</summary>
public static class Sheets
{
    /// <summary>The most typical moment of each clip: a cue or the beginning, and how much of the clip later.</summary>
    private static readonly (string Clip, Cue? Cue, float After)[] Moments =
    [
        ("Idle", null, 0), ("Walk", null, 0.2f), ("Run", null, 0.2f), ("Jump", Cue.Jump, 0.2f), ("Atk_0", Cue.Whoop, 0),
        ("Atk_0", Cue.Hit, 0), ("Atk_1", Cue.Hit, 0), ("Cast", Cue.Cast, 0), ("Cast", Cue.Hit, 0),
        ("Wound", null, 0.15f), ("Block", null, 0.3f), ("Dodge", null, 0.3f), ("Sit", null, 0), ("Victory", Cue.Jump, 0.1f),
        ("Dead", null, 1),
    ];

    /// <param name="names">Saves only those sheets; all without any. Names of beings give a sheet that shows them larger.</param>
    public static void Save(string folder, params string[] names)
    {
        Directory.CreateDirectory(folder);
        Look[] people = [.. Company.Everybody, .. Company.Talkers];
        Sheet("people", 10, people, look => Portraits.Large(look, Mood.Calm)[0]);
        Sheet("cards", 12, people, Portraits.Small);
        Sheet("creatures", 7, Bestiary.All, creature => Portraits.Large(creature, Mood.Calm)[0]);
        Sheet("creaturecards", 12, Bestiary.All, Portraits.Small);
        Sheet("moods", Portraits.Moods.Length, [.. people.Take(6).SelectMany(look => Portraits.Moods.Select(mood => (look, mood)))],
            pair => Portraits.Large(pair.look, pair.mood)[0]);
        Sheet("poses", Moments.Length,
            [.. people.DistinctBy(look => look.Bearing)
                .SelectMany(look => Moments.Select(moment => (look.Make(), MovementBook.For(look.Bearing), moment, 1)))], Still);
        Sheet("habits", Moments.Length,
            [.. Bestiary.All.SelectMany(creature =>
                Moments.Select(moment => (creature.Make(), HabitBook.For(creature.Habit), moment, creature.Cells)))], Still);
        Sheet("avatar", 10, [.. Portraits.SmallAvatar(true)], layer => layer.Picture);
        Sheet("avatars", 10, [.. Enumerable.Range(0, Wayleader.HairCount * 2)], i => Avatar(i % 2 == 0, i / 2));
        Sheet("weapons", Smith.Ranks * 3,
            [.. Armoury.All.SelectMany(kind => Enumerable.Range(1, Smith.Ranks).Select(rank => (kind, rank)))],
            made => Portraits.Thing(new Smith(made.rank, Palette.OfElement(made.rank + 1)).Shown(made.kind), 150));
        Sheet("marks", 7, [.. Marks.All.Values, Chest.Make], make => Portraits.Thing(make().Turn(0, 24, 0).Turn(34, 0, 0), 260));
        Sheet("goods", 14, [.. Goods.All.Values], make => Portraits.Thing(make(), 128));
        Sheet("stages", 8, [.. Stages()],
            plan => LandStudio.Take(Landscape.Make(plan), 300, 230, MathF.Max(plan.Width, plan.Depth) * 1.15f));
        Sheet("regions", 3, Regions.All, region => LandStudio.Take(Landscape.Make(Sample(region)), 620, 430, 9.4f));
        if (names.Length == 0 || names.Contains("icons"))
            IconSheet.Save(Path.Combine(folder, "icons.png"));
        if (people.Where(look => names.Contains(look.Name)).ToArray() is { Length: > 0 } chosen)
            Save(Path.Combine(folder, "chosen.png"), 6, chosen, look => Portraits.Large(look, Mood.Calm)[0]);
        if (Bestiary.All.Concat(Bestiary.Talkers).Where(creature => names.Contains(creature.Name)).ToArray() is { Length: > 0 } beasts)
            Save(Path.Combine(folder, "beasts.png"), 6, beasts, creature => Portraits.Large(creature, Mood.Calm)[0]);

        void Sheet<T>(string name, int columns, IReadOnlyList<T> things, Func<T, SKBitmap> take)
        {
            if (names.Length == 0 || names.Contains(name))
                Save(Path.Combine(folder, name + ".png"), columns, things, take);
        }
    }

    private static SKBitmap Still((Figure Figure, IReadOnlyDictionary<string, Movement> Clips, (string Clip, Cue? Cue, float After) Moment,
        int Cells) shown)
    {
        Movement movement = shown.Clips[shown.Moment.Clip];
        Pose pose = new(shown.Figure.Anatomy.Skeleton.Count);
        movement.Apply((shown.Moment.Cue is { } cue ? movement.TimeOf(cue) : 0) + shown.Moment.After * movement.Length,
            shown.Figure.Anatomy, pose);
        Frame frame = new(0.55f * shown.Cells, 1.7f * shown.Cells, 180, 160) { Heading = 130, Tilt = 18 };
        return PortraitStudio.Take(new Statue(shown.Figure, pose), frame, 2, movement.MoodAt(0.5f * movement.Length))[0];
    }

    /// <summary>Lays the layers over each other as the game does.</summary>
    private static SKBitmap Avatar(bool isWoman, int style)
    {
        Dictionary<string, SKBitmap> layers = Portraits.LargeAvatar(isWoman).ToDictionary(layer => layer.Name, layer => layer.Picture);
        SKBitmap picture = new(layers["skin"].Width, layers["skin"].Height);
        using SKCanvas canvas = new(picture);
        int face = 1 + style % Wayleader.FaceCount;
        (string Layer, SKColor Dye)[] worn =
        [
            ("skin", new SKColor(0xFFF0C7A0)), ("coat", new SKColor(0xFF2A9D9B)), ("trim", new SKColor(0xFFF4B947)),
            ("scarf", new SKColor(0xFFCF3D49)), ("trousers", new SKColor(0xFF55506E)), ("boots", new SKColor(0xFF8D573B)),
            ($"ink{face}", SKColors.White), ($"iris{face}", new SKColor(0xFF3F7FD6)),
            ($"hair{style}", new SKColor(style % 3 == 0 ? 0xFF7A4A2B : style % 3 == 1 ? 0xFFF2C14E : 0xFF5E95D6)),
            ($"hair_hl_{style}", new SKColor(0x5EFFFFFF)),
        ];
        foreach ((string layer, SKColor dye) in worn)
        {
            using SKPaint paint = new() { ColorFilter = SKColorFilter.CreateBlendMode(dye, SKBlendMode.Modulate) };
            canvas.DrawBitmap(layers[layer], 0, 0, SKSamplingOptions.Default, paint);
        }
        return picture.Resize(new SKImageInfo(256, 400), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>The maps on which the story is played.</summary>
    private static IEnumerable<MapPlan> Stages()
    {
        string folder = SourceFolder.Table("StaticData/QuestData");
        foreach (string file in Directory.GetFiles(folder).Where(file => char.IsAsciiDigit(Path.GetFileName(file)[0])).Order())
        {
            using JsonDocument stages = JsonDocument.Parse(File.ReadAllText(file));
            foreach (JsonElement stage in stages.RootElement.EnumerateArray())
                yield return StageView.Read(stage);
        }
    }

    /// <summary>A map that has something of everything.</summary>
    private static MapPlan Sample(Region region) => MapSketch.Read(
        region.Theme,
        [
            "1111012211", "1111012211", "1111012211", "1111011111", "1111111111",
            "2211111221", "2221011221", "3321011111", "3321011111", "3321011111",
        ],
        [
            "T R=     T", " rr= ::F H", "\"\" = ::FCH", "  X=      ", "L  =_=====",
            " * =_==  P", "  b=   s  ", "T  = L  WR", "H  =  H W ", "H T=  HWWT",
        ]);

    /// <summary>Lays pictures side by side, each on a card.</summary>
    private static void Save<T>(string file, int columns, IReadOnlyList<T> things, Func<T, SKBitmap> take)
    {
        SKBitmap[] pictures = new SKBitmap[things.Count];
        Parallel.For(0, pictures.Length, i => pictures[i] = Fitting(take(things[i])));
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

    private static SKBitmap Fitting(SKBitmap picture) => picture.Height < 600 ? picture
        : picture.Resize(new SKImageInfo(picture.Width / 2, picture.Height / 2, picture.ColorType, picture.AlphaType),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
}
