using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>How the sparks of an emitter cover their way.</summary>
public enum SparkPace
{
    /// <summary>Fast at first, then settling.</summary>
    Settling,

    Even,

    /// <summary>Slow at first.</summary>
    Gathering,
}

/// <summary>A source of sparks. Lengths are in units of the world, times in seconds, turns in degrees.</summary>
public sealed record Emitter
{
    private int? cell;

    /// <summary>A picture of the <see cref="SparkSheet"/>.</summary>
    public string Picture { get; init; } = "glow";

    internal int Cell => cell ??= SparkSheet.Find(Picture);

    /// <summary>A sign that lies on the ground takes the picture's place.</summary>
    public MarkShape? Mark { get; init; }

    // ---- When

    /// <summary>Sparks that come in each round of the effect.</summary>
    public int Count { get; init; }

    /// <summary>Sparks per second, as long as the effect gives any.</summary>
    public float Rate { get; init; }

    /// <summary>When the first spark comes.</summary>
    public float Start { get; init; }

    /// <summary>How long it takes until the last of <see cref="Count"/> has come.</summary>
    public float During { get; init; }

    public Spread Life { get; init; } = 0.5f;

    // ---- How it looks

    public Course Size { get; init; } = 0.3f;

    /// <summary>Makes some sparks smaller or larger than others.</summary>
    public Spread Scale { get; init; } = 1;

    public Course Alpha { get; init; } = new((0, 1), (1, 0));

    /// <summary>Colours of the sparks, taken in turn.</summary>
    public IReadOnlyList<Color> Colors { get; init; } = [Color.White];

    /// <summary>Adds light instead of covering what is behind it.</summary>
    public bool Glows { get; init; }

    public Spread Turn { get; init; }

    /// <summary>Degrees by which a spark turns during its life.</summary>
    public float Spin { get; init; }

    /// <summary>Turns each spark along its way.</summary>
    public bool Pointed { get; init; }

    public float Stretch { get; init; } = 1;

    // ---- Where

    /// <summary>The place of the emitter, counted from the effect's place.</summary>
    public Vector3 Place { get; init; }

    /// <summary>How far around that place a spark begins.</summary>
    public Spread Radius { get; init; }

    /// <summary>How far a spark moves outwards; below 0 it moves inwards.</summary>
    public Spread Away { get; init; }

    public Spread Height { get; init; }

    public Spread Rise { get; init; }

    /// <summary>How far a spark falls during its life.</summary>
    public float Fall { get; init; }

    /// <summary>Degrees by which a spark circles the middle during its life.</summary>
    public float Swirl { get; init; }

    public SparkPace Pace { get; init; }

    /// <summary>Spreads the sparks in the picture instead of over the ground.</summary>
    public bool Upright { get; init; }

    /// <summary>Leaves the sparks where they came into being while the effect moves on.</summary>
    public bool StaysBehind { get; init; }
}

/// <summary>An effect as it was designed; an <see cref="Effect"/> lets it happen.</summary>
public sealed record EffectData
{
    /// <summary>How long it gives sparks, and one round of it when it loops.</summary>
    public float Length { get; init; } = 1;

    public bool Loops { get; init; }

    public IReadOnlyList<Emitter> Emitters { get; init; } = [];

    /// <summary>The path of a model that is there as long as the effect is; empty for none.</summary>
    public string Model { get; init; } = "";

    /// <summary>Events for its listeners, in the order of time.</summary>
    public IReadOnlyList<ClipMark> Events { get; init; } = [];
}
