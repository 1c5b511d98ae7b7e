using System.Numerics;
using SkiaSharp;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Studio;

/// <summary>What a portrait shows and how large it is.</summary>
/// <param name="Middle">Height of the middle of the picture above the ground, in cells.</param>
/// <param name="High">How much it shows from top to bottom, in cells.</param>
public sealed record Frame(float Middle, float High, int Width, int Height)
{
    /// <summary>Degrees; 180 looks at the viewer.</summary>
    public float Heading { get; init; } = 180;

    /// <summary>Degrees that the viewer looks down.</summary>
    public float Tilt { get; init; } = 4;

    /// <summary>How far the middle of the picture lies to the being's left, in cells.</summary>
    public float Aside { get; init; }
}

/// <summary>Takes pictures of beings with nothing behind them, for cards, stories and sheets to look through.</summary>
public static class PortraitStudio
{
    /// <summary>Pictures are drawn larger and then reduced, which gives clean lines and soft edges.</summary>
    private const int Scale = 3;

    /// <summary>Width of the lines around things, in pixels.</summary>
    private const float Line = 1.5f;

    /// <summary>Draws a being in several moods at once; only its face changes.</summary>
    public static SKBitmap[] Take(Figure figure, Pose pose, Frame frame, params Mood[] moods)
    {
        Quaternion turn = Angles.FromDegrees(0, frame.Heading, 0);
        Vector3 middle = new Vector3(0, frame.Middle, 0) + Vector3.Transform(new Vector3(frame.Aside, 0, 0), turn);
        Sight sight = new(middle, frame.Heading, frame.Tilt, frame.High);
        Solid[] statues = [.. figure.Parts.Select(part => Refined.Make(Statue.Of(part, figure.Anatomy, pose)))];

        Film film = new(frame.Width * Scale, frame.Height * Scale, sight);
        foreach (Solid statue in statues)
            film.Add(statue, 0);
        foreach (Solid statue in statues)
            film.Add(statue, 1, film.Pixel * Scale * Line);

        // The lamp stands at the viewer's left shoulder, wherever he stands.
        Light lamp = Light.Room with { ToSun = Vector3.Transform(Light.Room.ToSun, turn) };
        UnitLook look = new(lamp, -sight.Forward, new Shade(statues, lamp.ToSun, middle, MathF.Max(frame.High, 1.2f) * 1.5f, 1400), 0.035f);
        return Develop(film, look, figure, moods);
    }

    private static SKBitmap[] Develop(Film film, UnitLook look, Figure figure, Mood[] moods)
    {
        Vector4[] sums = new Vector4[moods.Length];
        SKBitmap[] pictures =
            [.. moods.Select(_ => new SKBitmap(film.Width / Scale, film.Height / Scale, SKColorType.Rgba8888, SKAlphaType.Unpremul))];
        Face[] faces = [.. moods.Select(mood => Face.Of(figure.Face, mood))];
        for (int y = 0; y < film.Height / Scale; y++)
        {
            for (int x = 0; x < film.Width / Scale; x++)
            {
                Array.Clear(sums);
                for (int part = 0; part < Scale * Scale; part++)
                {
                    int layer = film.Look((y * Scale + part / Scale) * film.Width + x * Scale + part % Scale, out Spot spot);
                    if (layer < 0)
                        continue;
                    bool changes = layer == 0 && spot.Finish.W > 0.5f;
                    Vector3 color = layer == 1 ? UnitLook.Line(spot) : changes ? default : look.Show(spot, null, default);
                    for (int i = 0; i < sums.Length; i++)
                        sums[i] += new Vector4(Vector3.Clamp(changes ? look.Show(spot, faces[i], figure.Eyes) : color, Vector3.Zero,
                            Vector3.One), 1);
                }
                for (int i = 0; i < sums.Length; i++)
                    pictures[i].SetPixel(x, y, Pixel(sums[i]));
            }
        }
        return pictures;
    }

    private static SKColor Pixel(Vector4 sum)
    {
        if (sum.W == 0)
            return SKColors.Transparent;
        Vector4 color = sum / sum.W * 255 + new Vector4(0.5f);
        return new SKColor((byte)color.X, (byte)color.Y, (byte)color.Z, (byte)(sum.W / (Scale * Scale) * 255 + 0.5f));
    }
}
