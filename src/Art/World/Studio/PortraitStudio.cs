using System.Numerics;
using SkiaSharp;
using Vellmarch.Art.Darkroom;
using Vellmarch.Art.World.Painting;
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

    /// <summary>How far the middle of the picture lies to the viewer's right, in cells.</summary>
    public float Aside { get; init; }

    /// <summary>Within this many pixels of the border the picture fades away, so that nothing looks cut off.</summary>
    public int Fade { get; init; }

    /// <summary>The eye that sees it.</summary>
    public Sight Sight
    {
        get
        {
            Vector3 middle = new Vector3(0, Middle, 0) + Vector3.Transform(new Vector3(Aside, 0, 0), Angles.FromDegrees(0, Heading, 0));
            return new Sight(middle, Heading, Tilt, High);
        }
    }

    /// <summary>How much is left of the picture at a pixel.</summary>
    public float CoverAt(int x, int y) => Fade == 0 ? 1
        : Curve.Smooth((Math.Min(Math.Min(x, Width - 1 - x), Math.Min(y, Height - 1 - y)) + 0.5f) / Fade);
}

/// <summary>Takes pictures of beings with nothing behind them, for cards, stories and sheets to look through.</summary>
public static class PortraitStudio
{
    internal const int Lines = 100;

    /// <summary>Width of the lines around things, as a part of the picture's height.</summary>
    private const float Line = 0.0045f;

    /// <summary>Draws a being in several moods at once; only its face changes.</summary>
    /// <param name="fineness">Pictures are drawn so many times larger and then reduced, which gives clean lines and soft edges.</param>
    public static SKBitmap[] Take(Statue statue, Frame frame, int fineness, params Mood[] moods)
    {
        Film film = Expose([.. statue.Solids.Select(static solid => (solid, 0))], frame, fineness, out UnitLook look);
        return Develop(film, look, statue, frame, fineness, moods);
    }

    /// <summary>Finds out what every pixel sees, and how it is lit.</summary>
    /// <param name="solids">Each with the layer that is returned for it; for the lines around it that is <see cref="Lines"/> more.</param>
    internal static Film Expose(IReadOnlyList<(Solid Solid, int Layer)> solids, Frame frame, int fineness, out UnitLook look)
    {
        Quaternion turn = Angles.FromDegrees(0, frame.Heading, 0);
        Sight sight = frame.Sight;
        Film film = new(frame.Width * fineness, frame.Height * fineness, sight);
        foreach ((Solid solid, int layer) in solids)
            film.Add(solid, layer);
        foreach ((Solid solid, int layer) in solids)
            film.Add(solid, Lines + layer, frame.High * Line);

        // The lamp stands at the viewer's left shoulder, wherever the viewer stands.
        Light lamp = Light.Room with { ToSun = Vector3.Transform(Light.Room.ToSun, turn) };
        Shade shade = new(solids.Select(static entry => entry.Solid), lamp.ToSun, sight.Middle, MathF.Max(frame.High, 1.2f) * 1.5f, 1400);
        look = new UnitLook(lamp, -sight.Forward, shade, 0.035f * MathF.Max(1, frame.High / 1.6f));
        return film;
    }

    private static SKBitmap[] Develop(Film film, UnitLook look, Statue statue, Frame frame, int fineness, Mood[] moods)
    {
        Vector4[] sums = new Vector4[moods.Length];
        Print[] prints = [.. moods.Select(_ => new Print(frame.Width, frame.Height))];
        Face[] faces = [.. moods.Select(mood => Face.Of(statue.Figure.Face, mood))];
        int parts = fineness * fineness;
        for (int y = 0; y < frame.Height; y++)
        {
            for (int x = 0; x < frame.Width; x++)
            {
                Array.Clear(sums);
                int last = 0;
                Vector3 color = default;
                for (int part = 0; part < parts; part++)
                {
                    int pixel = film.PartOf(x, y, part, fineness), triangle = film[pixel];
                    if (triangle == 0)
                        continue;
                    // Neighbours on the same triangle look alike, unless a face is painted on it.
                    if (triangle != last || part % fineness == 0)
                    {
                        int layer = film.Look(pixel, out Spot spot);
                        if (layer < Lines && spot.Finish.W > 0.5f)
                        {
                            last = 0;
                            for (int i = 0; i < sums.Length; i++)
                                sums[i] += new Vector4(Vector3.Clamp(look.Show(spot, faces[i], statue.Figure.Eyes), Vector3.Zero,
                                    Vector3.One), 1);
                            continue;
                        }
                        last = triangle;
                        color = Vector3.Clamp(layer >= Lines ? UnitLook.Line(spot) : look.Show(spot, null, default), Vector3.Zero,
                            Vector3.One);
                    }
                    for (int i = 0; i < sums.Length; i++)
                        sums[i] += new Vector4(color, 1);
                }
                float cover = frame.CoverAt(x, y);
                for (int i = 0; i < sums.Length; i++)
                    Put(sums[i], cover / parts, prints[i][x, y]);
            }
        }
        return [.. prints.Select(print => print.ToBitmap())];
    }

    /// <param name="cover">What each of the parts that were added up covers.</param>
    private static void Put(Vector4 sum, float cover, Span<byte> pixel)
    {
        if (sum.W == 0)
            return;
        Vector4 color = sum / sum.W * 255 + new Vector4(0.5f);
        (pixel[0], pixel[1], pixel[2], pixel[3]) = ((byte)color.X, (byte)color.Y, (byte)color.Z, (byte)(sum.W * cover * 255 + 0.5f));
    }
}
