using SkiaSharp;

namespace Vellmarch.Skin.Scenery;

/// <summary>
/// The rolling country of the backdrops: a plain of square fields, seen from a hill. X runs to the right and
/// Z into the distance, one unit per field.
/// </summary>
public sealed class Terrain(SKSize picture, float horizon, int seed)
{
    private const float EyeHeight = 2.9f;
    // Standing over the middle of a field, the eye sees no field edge run straight up the picture.
    private const float EyeX = 0.55f;

    private readonly float zoom = picture.Height * 1.05f;

    public float Horizon => picture.Height * horizon;

    /// <summary>Pixels per field at a distance.</summary>
    public float ScaleAt(float z) => zoom / z;

    /// <summary>Where a point of the ground, or above it, appears in the picture.</summary>
    public SKPoint Project(float x, float z, float above = 0)
    {
        float scale = ScaleAt(z);
        return new SKPoint(picture.Width / 2 + (x - EyeX) * scale, Horizon + (EyeHeight - HeightAt(x, z) - above) * scale);
    }

    /// <summary>Hills that rise with the distance; the road keeps to a valley.</summary>
    public float HeightAt(float x, float z)
    {
        float hills =
            MathF.Sin(x * 0.31f + seed) * MathF.Cos(z * 0.23f + seed * 0.7f) + 0.45f * MathF.Sin(x * 0.83f + z * 0.51f + seed * 1.3f);
        float valley = Math.Clamp(Math.Abs(x - RoadAt(z)) / 5f, 0.12f, 1);
        return (hills + 0.5f) * valley * Math.Clamp(z / 14f, 0.25f, 1.5f);
    }

    public float RoadAt(float z) => MathF.Sin(z * 0.21f + seed) * (1.1f + z * 0.11f);

    /// <summary>How strongly a sun standing low on one side strikes the ground: 0 is shade, 1 full light.</summary>
    public float SunOn(float x, float z, float sunX)
    {
        float slope = HeightAt(x + 0.5f, z) - HeightAt(x - 0.5f, z);
        return Math.Clamp(0.5f - slope * (sunX > 0.5f ? 1.1f : -1.1f), 0, 1);
    }

    /// <summary>A number from 0 to 1 that is always the same for the same field.</summary>
    public float Dice(int x, int z, int salt = 0)
    {
        uint hash = (uint)(x * 374761393 + z * 668265263 + (seed + salt) * 1442695041);
        hash = (hash ^ (hash >> 13)) * 1274126177;
        return ((hash ^ (hash >> 16)) & 0xFFFF) / 65535f;
    }
}
