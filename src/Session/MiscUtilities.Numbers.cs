using System.Numerics;
using Vellmarch.Engine;

namespace Vellmarch.Session;

/// <summary>Small helpers for numbers, directions and lists.</summary>
public static partial class MiscUtilities
{
    [FixedName]
    public static bool BitFlagAnd(int a, int b) => (a & b) != 0;

    /// <summary>Wraps a number into the range from 0 to below a limit.</summary>
    public static int WrapInt(int subject, int intervalMax, int intervalMin = 0)
    {
        if (Math.Min(intervalMax, intervalMin) < 0)
        {
            Log.Warning("Positive integer only!!");
            return 0;
        }
        if (intervalMin != 0)
        {
            Log.Warning("Not implemented yet!!");
            return 0;
        }
        if (intervalMax == 0)
            return subject;
        int rest = subject % intervalMax;
        return rest < 0 ? rest + intervalMax : rest;
    }

    /// <summary>The nearest of some equal steps between two bounds.</summary>
    [FixedName]
    public static float SnapToStep(float subject, float min, float max, int steps)
    {
        float low = Math.Min(min, max);
        float step = (Math.Max(min, max) - low) / steps;
        return low + step * MathF.Round((subject - low) / step);
    }

    /// <summary>Rounds down to a multiple.</summary>
    [FixedName]
    public static float TruncateWithBase(float targetNumber, float baseNumber) => MathF.Floor(targetNumber / baseNumber) * baseNumber;

    /// <summary>The number further from 0; the first one when equally far.</summary>
    public static T AbsMax<T>(T a, T b)
        where T : INumber<T> => T.Abs(a) >= T.Abs(b) ? a : b;

    /// <summary>The number nearer to 0; the second one when equally near.</summary>
    public static T AbsMin<T>(T a, T b)
        where T : INumber<T> => T.Abs(a) < T.Abs(b) ? a : b;

    public static bool IsInvalidFloat(float value) => !float.IsFinite(value);

    [FixedName]
    public static bool IsInvalidVector(Vector3 value) => IsInvalidFloat(value.X) || IsInvalidFloat(value.Y) || IsInvalidFloat(value.Z);

    /// <summary>Wraps an angle into the range from above -180 to 180.</summary>
    public static float WrapDegree(float raw)
    {
        float angle = raw - MathF.Floor(raw / 360) * 360;
        return angle > 180 ? angle - 360 : angle;
    }

    [FixedName]
    public static Vector3 WrapEulerAngle(Vector3 euler) => new(WrapDegree(euler.X), WrapDegree(euler.Y), WrapDegree(euler.Z));

    /// <summary>A random point in a box.</summary>
    [FixedName]
    public static Vector3 RandomVector(Vector3 lower_bound, Vector3 upper_bound) => new(
        float.Lerp(lower_bound.X, upper_bound.X, Random.Shared.NextSingle()),
        float.Lerp(lower_bound.Y, upper_bound.Y, Random.Shared.NextSingle()),
        float.Lerp(lower_bound.Z, upper_bound.Z, Random.Shared.NextSingle()));

    /// <summary>Adds the numbers that a list does not contain yet.</summary>
    [FixedName]
    public static List<int> MergeListNoDuplicate(List<int> container, List<int> box)
    {
        foreach (int value in box)
        {
            if (!container.Contains(value))
                container.Add(value);
        }
        return container;
    }

    /// <summary>Puts a list into a random order.</summary>
    public static void RandomShuffle<T>(IList<T> list)
    {
        for (int n = list.Count; n > 1; n--)
        {
            int k = Random.Shared.Next(n);
            (list[n - 1], list[k]) = (list[k], list[n - 1]);
        }
    }
}
