using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>A ray from a place in a direction of length 1.</summary>
public readonly record struct Ray(Vector3 Start, Vector3 Direction)
{
    public Vector3 At(float distance) => Start + Direction * distance;
}

/// <summary>
/// How a camera sees the world, as plain numbers. The world is left-handed (x to the right, y up, z away from the viewer), so
/// that a map is never mirrored; the matrix here is the only place that has to know.
/// </summary>
public readonly record struct Lens
{
    private readonly float slopeUp, slopeRight;

    /// <param name="angle">Height of the picture in degrees; 0 sees everything at the same size.</param>
    /// <param name="halfHeight">Half the height of the picture in units of the world, for an angle of 0.</param>
    public Lens(Vector3 place, Quaternion turn, float angle, float halfHeight, float aspect, float near, float far)
    {
        (Place, Right, Up, Forward) =
            (place, Vector3.Transform(Vector3.UnitX, turn), Vector3.Transform(Vector3.UnitY, turn), Vector3.Transform(Vector3.UnitZ, turn));
        Flat = angle <= 0;
        slopeUp = Flat ? halfHeight : MathF.Tan(Angles.Radians(angle) / 2);
        slopeRight = slopeUp * aspect;
        Matrix4x4 look = new(
            Right.X, Up.X, Forward.X, 0,
            Right.Y, Up.Y, Forward.Y, 0,
            Right.Z, Up.Z, Forward.Z, 0,
            -Vector3.Dot(Right, place), -Vector3.Dot(Up, place), -Vector3.Dot(Forward, place), 1);
        float depth = far - near;
        Matrix = look * (Flat
            ? new Matrix4x4(1 / slopeRight, 0, 0, 0, 0, 1 / slopeUp, 0, 0, 0, 0, 2 / depth, 0, 0, 0, -(far + near) / depth, 1)
            : new Matrix4x4(
                1 / slopeRight, 0, 0, 0, 0, 1 / slopeUp, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0, -2 * far * near / depth, 0));
    }

    public Vector3 Place { get; }

    public Vector3 Right { get; }

    public Vector3 Up { get; }

    public Vector3 Forward { get; }

    /// <summary>Whether the camera has no perspective.</summary>
    public bool Flat { get; }

    /// <summary>From the world to the picture, -1 to 1 in all directions; rows are multiplied from the left.</summary>
    public Matrix4x4 Matrix { get; }

    /// <summary>Where a point appears, from 0, 0 at the lower left to 1, 1; z is the distance, below 0 behind the viewer.</summary>
    public Vector3 ToPicture(Vector3 point)
    {
        Vector3 from = point - Place;
        float distance = Vector3.Dot(from, Forward), scale = Flat ? 1 : MathF.CopySign(MathF.Max(MathF.Abs(distance), 1e-6f), distance);
        return new Vector3(
            Vector3.Dot(from, Right) / (slopeRight * scale) / 2 + 0.5f,
            Vector3.Dot(from, Up) / (slopeUp * scale) / 2 + 0.5f,
            distance);
    }

    /// <summary>The point that appears at a place of the picture and lies at a distance, measured straight ahead.</summary>
    public Vector3 ToWorld(Vector3 picture)
    {
        float scale = Flat ? 1 : picture.Z;
        return Place + Forward * picture.Z + Right * ((picture.X - 0.5f) * 2 * slopeRight * scale)
            + Up * ((picture.Y - 0.5f) * 2 * slopeUp * scale);
    }

    public Ray RayAt(Vector2 picture)
    {
        Vector3 near = ToWorld(new Vector3(picture, 0)), ahead = ToWorld(new Vector3(picture, 1));
        return new Ray(near, Vector3.Normalize(ahead - near));
    }

    /// <summary>Whether any part of a ball may be in the picture.</summary>
    public bool Sees(Vector3 middle, float radius)
    {
        Vector3 from = middle - Place;
        float distance = Vector3.Dot(from, Forward), scale = Flat ? 1 : distance;
        // The sides of the view lean outwards, so a ball reaches in from farther away than its radius.
        float up = Flat ? radius : radius * MathF.Sqrt(1 + slopeUp * slopeUp);
        float right = Flat ? radius : radius * MathF.Sqrt(1 + slopeRight * slopeRight);
        return distance > -radius
            && MathF.Abs(Vector3.Dot(from, Up)) < scale * slopeUp + up
            && MathF.Abs(Vector3.Dot(from, Right)) < scale * slopeRight + right;
    }

    /// <summary>How many units of the world one pixel covers at a distance.</summary>
    public float PixelSize(float distance, float pictureHeight) => 2 * slopeUp * (Flat ? 1 : distance) / pictureHeight;
}
