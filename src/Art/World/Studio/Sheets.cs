using SkiaSharp;
using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Studio;

/// <summary>Pictures that show many things side by side, to see whether they are the work of one hand.</summary>
public static class Sheets
{
    public static void Save(string folder)
    {
        Directory.CreateDirectory(folder);
        Save(Path.Combine(folder, "heroes.png"), 7, Company.All, look =>
        {
            Figure figure = look.Make();
            Pose pose = new(figure.Anatomy.Skeleton.Count);
            StanceSolver.Solve(Guards.Portrait(look.Bearing), figure.Anatomy, pose);
            return PortraitStudio.Take(figure, pose, new Frame(0.6f, 1.5f, 240, 300), Mood.Calm)[0];
        });
        Save(Path.Combine(folder, "busts.png"), 7, Company.All, look =>
        {
            Figure figure = look.Make();
            Pose pose = new(figure.Anatomy.Skeleton.Count);
            StanceSolver.Solve(Guards.Portrait(look.Bearing), figure.Anatomy, pose);
            return PortraitStudio.Take(figure, pose, new Frame(0.84f, 0.84f, 240, 240), Mood.Calm)[0];
        });
        Save(Path.Combine(folder, "creatures.png"), 5, Enum.GetValues<Creature>(), creature =>
        {
            Figure figure = CreatureMaker.Make(creature);
            return PortraitStudio.Take(figure, new Pose(figure.Anatomy.Skeleton.Count), new Frame(0.6f, 1.5f, 300, 300) { Heading = 150, Tilt = 20 }, Mood.Calm)[0];
        });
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
