using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Effects;

/// <summary>Bends its object's line into a wave that moves along.</summary>
[FixedName]
public sealed class LineWave : Component
{
    private double walkShift;

    public enum Origins
    {
        Start,
        Middle,
    }

    /// <summary>Whether the line begins at its object or has it in its middle.</summary>
    public Origins origin { get; set; }

    /// <summary>The number of points on the line.</summary>
    public int size { get; set; } = 300;

    /// <summary>Length of the line.</summary>
    public float lengh { get; set; } = 10;

    /// <summary>The number of waves on the whole line.</summary>
    public float freq { get; set; } = 2.5f;

    public float amp { get; set; } = 1;

    public bool ampByFreq { get; set; }

    /// <summary>Whether the middle of the wave is in the middle of the line; with <see cref="centCrest"/> that is a crest.</summary>
    public bool centered { get; set; } = true;

    public bool centCrest { get; set; } = true;

    /// <summary>Whether the wave grows thin towards its ends, or with <see cref="warpInvert"/> towards its middle.</summary>
    public bool warp { get; set; } = true;

    public bool warpInvert { get; set; }

    public float warpRandom { get; set; }

    public float walkManual { get; set; }

    /// <summary>How fast the wave moves.</summary>
    public float walkAuto { get; set; }

    /// <summary>Whether the line winds around its axis.</summary>
    public bool spiral { get; set; }

    protected override void OnUpdate()
    {
        (size, warpRandom) = (Math.Max(size, 2), Math.Max(warpRandom, 0));
        centCrest &= centered;
        warpInvert &= warp;
        float height = amp * (ampByFreq ? MathF.Sin(freq * MathF.PI) : 1) * (warpInvert ? 0.5f : 1);
        float start = origin == Origins.Middle ? lengh / 2 : 0;
        double begin = (centered ? -Math.PI * freq : 0) - (centCrest ? Math.PI / 2 : 0) + walkManual;

        Vector3[] points = new Vector3[size];
        for (int i = 0; i < size; i++)
        {
            walkShift += walkAuto / 10000 * Clock.Delta * 50;
            (double sin, double cos) = Math.SinCos(Math.Tau / size * i * freq + begin + walkShift);
            float reach = height * Taper(i);
            points[i] = new Vector3(lengh / size * i - start, (float)sin * reach, spiral ? (float)cos * reach : 0);
        }
        // The first point copies the second, since an inverted taper has no end where the line begins.
        if (warpInvert)
            points[0] = points[1];
        Object.GetOrAdd<LineRenderer>().Points = points;
    }

    private float Taper(int point)
    {
        if (!warp)
            return 1;
        float taper = MathF.Sin((warpRandom + 1) * ((float)(size - point) / size * MathF.PI));
        return warpInvert ? 1 / taper : taper;
    }
}
