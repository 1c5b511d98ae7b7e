using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>A value that moves from key to key.</summary>
public sealed class Track<T>(float[] times, T[] values, Func<T, T, float, T> mix)
{
    public int Count => times.Length;

    public T At(float time)
    {
        if (time <= times[0])
            return values[0];
        if (time >= times[^1])
            return values[^1];
        int next = Array.BinarySearch(times, time);
        if (next >= 0)
            return values[next];
        next = ~next;
        return mix(values[next - 1], values[next], (time - times[next - 1]) / (times[next] - times[next - 1]));
    }
}

public static class Track
{
    public static Track<Quaternion> Of(float[] times, Quaternion[] values) => new(times, values, Quaternion.Lerp);

    public static Track<Vector3> Of(float[] times, Vector3[] values) => new(times, values, Vector3.Lerp);
}
