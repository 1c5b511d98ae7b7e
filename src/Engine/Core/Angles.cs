using System.Numerics;

namespace Vellmarch.Engine;

/// <summary>Turns as people write them: degrees about x, y and z.</summary>
public static class Angles
{
    public static float Radians(float degrees) => degrees * (MathF.PI / 180);

    public static float Degrees(float radians) => radians * (180 / MathF.PI);

    /// <summary>Turns about z first, then about x, then about y.</summary>
    public static Quaternion FromDegrees(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(Radians(degrees.Y), Radians(degrees.X), Radians(degrees.Z));

    public static Quaternion FromDegrees(float x, float y, float z) => FromDegrees(new Vector3(x, y, z));

    /// <summary>The turns that lead to a rotation, each from 0 up to 360 degrees.</summary>
    public static Vector3 ToDegrees(Quaternion turn)
    {
        Matrix4x4 m = Matrix4x4.CreateFromQuaternion(turn);
        float sinX = Math.Clamp(-m.M32, -1, 1);
        Vector3 radians = MathF.Abs(sinX) > 0.99999f
            ? new Vector3(MathF.Asin(sinX), MathF.Atan2(-m.M13, m.M11), 0)
            : new Vector3(MathF.Asin(sinX), MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22));
        return new Vector3(Round(radians.X), Round(radians.Y), Round(radians.Z));

        static float Round(float angle)
        {
            float degrees = Degrees(angle) % 360;
            return degrees < 0 ? degrees + 360 : degrees;
        }
    }

    /// <summary>The turn that points +z along a direction and keeps +y as far up as possible.</summary>
    public static Quaternion Facing(Vector3 direction)
    {
        if (direction.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        direction = Vector3.Normalize(direction);
        float yaw = MathF.Atan2(direction.X, direction.Z), pitch = -MathF.Asin(Math.Clamp(direction.Y, -1, 1));
        return Quaternion.CreateFromYawPitchRoll(yaw, pitch, 0);
    }
}
