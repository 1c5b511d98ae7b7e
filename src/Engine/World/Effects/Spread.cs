namespace Vellmarch.Engine.World;

/// <summary>A value that is chosen anew for each spark, between two ends.</summary>
public readonly record struct Spread(float From, float To)
{
    public static implicit operator Spread(float value) => new(value, value);

    public float At(float part) => From + (To - From) * part;
}

/// <summary>A value that changes during the life of a spark, which runs from 0 to 1.</summary>
/// <param name="keys">At least one, in the order of time.</param>
public sealed class Course(params (float Time, float Value)[] keys)
{
    public static implicit operator Course(float value) => new((0, value));

    public float At(float time)
    {
        for (int i = 1; i < keys.Length; i++)
        {
            if (time < keys[i].Time)
                return Curve.Mix(
                    keys[i - 1].Value, keys[i].Value, Math.Clamp((time - keys[i - 1].Time) / (keys[i].Time - keys[i - 1].Time), 0, 1));
        }
        return keys[^1].Value;
    }
}
