using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// Lets an effect happen at its object's place. It ends by itself when its last spark is gone, whether or not it is seen,
/// and destroys its object.
/// </summary>
public sealed class Effect : Component, IOperation
{
    private readonly List<Live> sparks = [];
    private float[] owed = [];
    private EffectData data = new();
    private int given;
    private bool stopped;

    /// <summary>Called for each event of the effect.</summary>
    public event Action<string>? Heard;

    /// <summary>The effect that is shown. Setting it starts it from the beginning.</summary>
    public EffectData Data
    {
        get => data;
        set
        {
            data = value;
            Restart();
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>Seconds since it began.</summary>
    public double Age { get; private set; }

    /// <summary>Multiplies the colours, so that one effect serves all elements.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Leaves its object in the scene when it is over.</summary>
    public bool Remains { get; set; }

    /// <summary>The number of living sparks.</summary>
    public int Count => sparks.Count;

    /// <summary>Whether it still gives new sparks.</summary>
    public bool IsGiving => !stopped && (data.Loops || Age < data.Length);

    /// <summary>Whether the last spark is gone and none will come.</summary>
    public bool IsDone => !IsGiving && sparks.Count == 0;

    /// <summary>Sparks that come in a second.</summary>
    public float Rate => data.Emitters.Sum(static emitter => emitter.Rate);

    /// <summary>Stops making new sparks; those in the air live out their time.</summary>
    public void StopGiving() => stopped = true;

    public void Restart()
    {
        sparks.Clear();
        owed = new float[data.Emitters.Count];
        (Age, given, stopped) = (0, 0, false);
    }

    protected override void OnEnabled() => Shown<Effect>.Set(this, true);

    protected override void OnDisabled() => Shown<Effect>.Set(this, false);

    protected override void OnAnimate()
    {
        double from = Age;
        Age += Clock.Delta * Speed;
        sparks.RemoveAll(spark => Age >= spark.Born + spark.Life);
        if (!stopped)
        {
            Give(from, Age);
            Tell(from, Age);
        }
        if (IsDone && !Remains)
            Object.Destroy();
    }

    private void Give(double from, double to)
    {
        float length = MathF.Max(data.Length, 1e-3f);
        for (int i = 0; i < data.Emitters.Count; i++)
        {
            Emitter emitter = data.Emitters[i];
            int round = data.Loops ? (int)(from / length) : 0;
            for (; round * length < to && (round == 0 || data.Loops); round++)
            {
                for (int k = 0; k < emitter.Count; k++)
                {
                    double at = round * length + emitter.Start + emitter.During * k / emitter.Count;
                    if ((at >= from || from == 0) && at < to)
                        Add(i, at);
                }
            }
            if (emitter.Rate <= 0)
                continue;
            double end = data.Loops ? to : Math.Min(to, data.Length);
            owed[i] += (float)Math.Max(0, end - Math.Max(from, emitter.Start)) * emitter.Rate;
            for (; owed[i] >= 1; owed[i]--)
                Add(i, end - (owed[i] - 1) / emitter.Rate);
        }
    }

    private void Add(int emitter, double born)
    {
        Emitter from = data.Emitters[emitter];
        int seed = given++;
        float life = from.Life.At(Chance(seed, 0));
        if (born + life > Age)
            sparks.Add(new Live(emitter, seed, born, life, Object.ToWorld(from.Place)));
    }

    private void Tell(double from, double to)
    {
        foreach (ClipMark mark in data.Events)
        {
            double time = data.Loops && data.Length > 0
                ? mark.Time + Math.Ceiling((from - mark.Time) / data.Length) * data.Length : mark.Time;
            if (time >= from && time < to)
                Heard?.Invoke(mark.Name);
        }
    }

    /// <summary>The sparks that are visible right now. The same age gives the same picture.</summary>
    public IEnumerable<(Emitter Emitter, Spark Spark)> Sparks()
    {
        float size = Object.World.GetScale();
        foreach (Live live in sparks)
        {
            Emitter emitter = data.Emitters[live.Emitter];
            float part = Math.Clamp((float)(Age - live.Born) / live.Life, 0, 1);
            Vector3 origin = emitter.StaysBehind ? live.Origin : Object.ToWorld(emitter.Place);
            Vector3 now = Way(emitter, live.Seed, part) * size;
            float turn = emitter.Turn.At(Chance(live.Seed, 1)) + emitter.Spin * part;
            if (emitter.Pointed)
            {
                Vector3 way = Way(emitter, live.Seed, part + 0.02f) * size - now;
                turn += Angles.Degrees(MathF.Atan2(way.Y, way.X));
            }
            Color color = emitter.Colors[live.Seed % emitter.Colors.Count] * Color;
            yield return (emitter, new Spark(emitter.Cell, emitter.Upright ? origin : origin + now,
                emitter.Size.At(part) * emitter.Scale.At(Chance(live.Seed, 2)) * size, color with { A = color.A * emitter.Alpha.At(part) })
            {
                Turn = turn, Stretch = emitter.Stretch, Glows = emitter.Glows,
                Aside = emitter.Upright ? new Vector2(now.X, now.Y) : default,
            });
        }
    }

    /// <summary>How far a spark has come from the place of its emitter.</summary>
    private static Vector3 Way(Emitter emitter, int seed, float part)
    {
        float paced = emitter.Pace switch
        {
            SparkPace.Settling => Curve.Out(part),
            SparkPace.Gathering => part * part,
            _ => part,
        };
        // Steps by the golden angle spread any number of sparks evenly; 144 of them are whole turns.
        float angle = Angles.Radians(seed % 144 * 137.5f + 40 * Chance(seed, 3) + emitter.Swirl * part);
        float reach = emitter.Radius.At(Chance(seed, 4)) + emitter.Away.At(Chance(seed, 5)) * paced;
        float up = emitter.Height.At(Chance(seed, 6)) + emitter.Rise.At(Chance(seed, 7)) * paced - emitter.Fall * part * part;
        (float sin, float cos) = MathF.SinCos(angle);
        return emitter.Upright ? new Vector3(cos * reach, sin * reach + up, 0) : new Vector3(sin * reach, up, cos * reach);
    }

    private static float Chance(int seed, int what) => Noise.Chance(seed, what, 71);

    private readonly record struct Live(int Emitter, int Seed, double Born, float Life, Vector3 Origin);
}
