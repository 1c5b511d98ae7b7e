using System.Numerics;
using Vellmarch.Art.Darkroom;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Studio;

/// <summary>Colours the pixels of beings as the game's own shaders do it.</summary>
internal sealed class UnitLook(Light light, Vector3 toViewer, Shade shade, float lift)
{
    private static readonly Vector3 Ink = Rgb(Hue.Ink), Lips = new(0.72f, 0.25f, 0.27f);

    private readonly Vector3 key = Vector3.Normalize(light.ToSun + toViewer * 0.55f), middle = Vector3.Normalize(light.ToSun + toViewer);
    private readonly Vector3 sunColor = Rgb(light.Sun), shadeColor = Rgb(light.Shade), rimColor = Rgb(light.Rim);

    public static Vector3 Line(in Spot spot)
    {
        Vector3 dye = Rgb(spot.Color);
        return Vector3.Lerp(Ink, dye * Ink * 1.6f, 0.55f);
    }

    public Vector3 Show(in Spot spot, Face? face, Color eyes)
    {
        Vector3 color = Rgb(spot.Color);
        if (face != null && spot.Finish.W > 0.5f)
        {
            Vector4 drawn = face.At(spot.Uv);
            color = color * (1 - drawn.W) + Ink * drawn.X + Rgb(eyes) * drawn.Y + new Vector3(drawn.Z)
                + Lips * (drawn.W - drawn.X - drawn.Y - drawn.Z);
        }

        Vector3 normal = Vector3.Normalize(spot.Normal);
        float turned = Vector3.Dot(normal, key) * 0.5f + 0.5f, open = shade.Open(spot.Place, lift);
        float lit = Curve.Between(0.50f, 0.60f, turned * spot.Color.W) * open, deep = Curve.Between(0.18f, 0.34f, turned * spot.Color.W);
        Vector3 shaded = color * shadeColor * Curve.Mix(0.78f, 1, deep) * Curve.Mix(0.95f, 1.08f, normal.Y * 0.5f + 0.5f);
        Vector3 shown = Vector3.Lerp(shaded, color * sunColor, lit);

        float facing = Vector3.Dot(normal, toViewer), edge = 1 - MathF.Max(facing, 0);
        shown += rimColor * Curve.Between(0.62f, 0.78f, edge) * (0.10f + 0.22f * Curve.Between(0.4f, 0.7f, turned)) * Curve.Mix(0.4f, 1,
            open);
        shown += sunColor * Curve.Between(0.90f, 0.94f, Vector3.Dot(normal, middle)) * spot.Finish.X * 0.45f * Curve.Mix(0.3f, 1, open);

        shown += (color * 0.6f + new Vector3(0.16f)) * Sheen(spot) * Curve.Mix(0.25f, 0.55f, lit);
        return Vector3.Lerp(shown, color * 1.15f, spot.Finish.Y);
    }

    /// <summary>The band of light around hair.</summary>
    public float Sheen(in Spot spot)
    {
        Vector3 normal = Vector3.Normalize(spot.Normal);
        return Curve.Between(0.13f, 0.05f, MathF.Abs(normal.Y - 0.66f)) * Curve.Between(0.1f, 0.5f,
            Vector3.Dot(normal, toViewer)) * spot.Finish.Z;
    }

    /// <summary>What is drawn on a face in colours that never change, and how much of the place it covers.</summary>
    public static Vector4 Drawn(Vector4 drawn)
    {
        // Lashes that were painted over an iris leave less than nothing for the lips.
        float red = MathF.Max(drawn.W - drawn.X - drawn.Y - drawn.Z, 0);
        return new Vector4(Ink * drawn.X + new Vector3(drawn.Z) + Lips * red, drawn.X + drawn.Z + red);
    }

    private static Vector3 Rgb(Color color) => new(color.R, color.G, color.B);

    private static Vector3 Rgb(Vector4 color) => new(color.X, color.Y, color.Z);
}
