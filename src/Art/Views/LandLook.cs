using System.Numerics;
using Vellmarch.Art.Darkroom;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.Views;

/// <summary>Colours the pixels of land as the game's own shaders do it.</summary>
internal sealed class LandLook(Light light, Shade shade)
{
    /// <summary>Keeps the ground out of its own shadow, in cells.</summary>
    private const float Lift = 0.06f;

    private static readonly Lazy<byte[]> Grains = new(() => GrainSheet.Paint().ToBytes());
    private static readonly Lazy<Canvas> Ripples = new(RippleSheet.Paint);

    // Fetched before many threads need them: they are painted by many threads themselves.
    private readonly byte[] grains = Grains.Value;
    private readonly Canvas ripples = Ripples.Value;
    private readonly Vector3 sun = Rgb(light.Sun), shaded = Rgb(light.Shade), haze = Rgb(light.Haze);

    public Vector3 Line(in Spot spot) => Vector3.Lerp(Vector3.Lerp(Rgb(Skin.Solids.Hue.Ink), Rgb(spot.Color) * 0.45f, 0.55f), haze,
        Haze(spot));

    public Vector3 Show(in Spot spot)
    {
        int pattern = (int)(spot.Finish.W * 255 + 0.5f), grain = (pattern & 7) - 1;
        Vector3 dye = Rgb(spot.Color), color = dye;
        if (grain >= 0)
        {
            float tone = Grain(spot.Uv, grain) - 0.5f;
            color *= new Vector3(0.985f, 0.97f, 0.97f) + new Vector3(0.37f, 0.38f, 0.22f) * tone;
        }
        if (pattern >= 8)
        {
            float line = MathF.Min(FromLine(spot.Place.X), FromLine(spot.Place.Z));
            color *= 1 - 0.14f * Math.Clamp(1.7f - 56 * line, 0, 1);
        }
        Vector3 normal = Vector3.Normalize(spot.Normal);
        float lit = Curve.Between(0.05f, 0.42f, Vector3.Dot(normal, light.ToSun)) * shade.Open(spot.Place, Lift);
        Vector3 shown = color * Vector3.Lerp(shaded * (0.88f + 0.16f * normal.Y), sun, lit);
        shown *= new Vector3(0.62f, 0.56f, 0.74f) + new Vector3(0.38f, 0.44f, 0.26f) * spot.Color.W;
        return Vector3.Lerp(Vector3.Lerp(shown, dye * 1.1f, spot.Finish.Y), haze, Haze(spot));
    }

    /// <summary>Water and what else flows, at one moment.</summary>
    public Vector3 ShowLiquid(in Spot spot)
    {
        float falling = 1 - Curve.Between(0.5f, 0.95f, Vector3.Normalize(spot.Normal).Y);
        float other = Ripple(spot.Place.X * 0.23f, spot.Place.Z * 0.23f);
        float shore = spot.Color.W * 6 + (other - 0.5f) * 1.6f;
        float white = MathF.Max(Curve.Between(0.80f, 0.55f, shore) * 0.85f, falling * 0.5f);
        Vector3 shown = Vector3.Lerp(Rgb(spot.Color) * Curve.Mix(0.94f, 1.08f, other), new Vector3(0.93f, 1, 0.98f), white);
        shown *= Vector3.Lerp(Vector3.Lerp(shaded, sun, 0.35f), sun, MathF.Max(shade.Open(spot.Place, Lift), falling));
        return Vector3.Lerp(shown, haze, Haze(spot));
    }

    private static float Haze(in Spot spot) => Curve.Between(0.2f, -2.3f, spot.Place.Y) * 0.96f;

    private static float FromLine(float place) => MathF.Abs(place - MathF.Round(place));

    private float Grain(Vector2 uv, int part)
    {
        int x = (int)((uv.X - MathF.Floor(uv.X)) * GrainSheet.Size) & (GrainSheet.Size - 1),
            y = (int)((uv.Y - MathF.Floor(uv.Y)) * GrainSheet.Size) & (GrainSheet.Size - 1);
        return grains[(y * GrainSheet.Size + x) * 4 + part] / 255f;
    }

    private float Ripple(float x, float y) => ripples.Grey(x - MathF.Floor(x), y - MathF.Floor(y));

    private static Vector3 Rgb(Color color) => new(color.R, color.G, color.B);

    private static Vector3 Rgb(Vector4 color) => new(color.X, color.Y, color.Z);
}
