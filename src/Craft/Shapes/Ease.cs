namespace Vellmarch.Craft.Shapes;

/// <summary>Small curves used wherever something fades, bends or swings.</summary>
public static class Ease
{
    /// <summary>0 to 1 with a soft start and a soft end; values outside are held.</summary>
    public static float Smooth(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>Where a value lies between two edges, softly, from 0 to 1.</summary>
    public static float Between(float from, float to, float value) => Smooth((value - from) / (to - from));

    /// <summary>Fast at first, then settling.</summary>
    public static float Out(float t)
    {
        t = 1 - Math.Clamp(t, 0, 1);
        return 1 - t * t * t;
    }

    /// <summary>Shoots a little past its goal before it settles.</summary>
    public static float Overshoot(float t)
    {
        t = Math.Clamp(t, 0, 1) - 1;
        return 1 + 2.7f * t * t * t + 1.7f * t * t;
    }

    public static float Mix(float from, float to, float amount) => from + (to - from) * amount;
}
