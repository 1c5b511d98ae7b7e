namespace Vellmarch.Art.Sound.Instruments;

/// <summary>Instruments that are struck: bells, drums and kitchen tools.</summary>
internal static class StruckPlayers
{
    public static readonly Dictionary<string, Chair> All = new()
    {
        ["musicbox"] = new(new Chime
        {
            Tones = [new(1, 1, 1), new(2, 0.05, 0.5), new(6.27, 0.2, 0.14), new(17.5, 0.06, 0.05)],
            Ring = 1.9, Click = 0.09, ClickHertz = 5200, Beat = 0.5,
        })
        { Pan = -0.2, Distance = 0.3, Level = -5, Range = ("C4", "C8"), Hand = ("C4", "E5") },

        ["handbell"] = new(new Chime
        {
            Tones = [new(1, 1, 1), new(2.01, 0.12, 0.6), new(2.99, 0.32, 0.35), new(5.4, 0.12, 0.15)],
            Ring = 2.6, Click = 0.03, Beat = 0.9,
        })
        { Pan = 0.5, Distance = 0.5, Level = -8, Range = ("C4", "E7"), Hand = ("C4", "C5") },

        // A church bell is tuned so that a minor third sounds above its note, and an octave below it.
        ["bell"] = new(new Chime
        {
            Tones =
            [
                new(0.5, 0.45, 1.5), new(1, 0.8, 1), new(1.2, 0.5, 0.8), new(1.5, 0.25, 0.5), new(2, 0.9, 0.5),
                new(2.52, 0.2, 0.3), new(3, 0.3, 0.28), new(4.05, 0.25, 0.2), new(5.2, 0.14, 0.13),
            ],
            Ring = 5, Click = 0.03, ClickHertz = 2600, Beat = 0.6,
        })
        { Pan = 0.6, Distance = 0.9, Level = -10, Range = ("G3", "C6") },

        ["teacup"] = new(new Chime
        {
            Tones = [new(1, 1, 1), new(1.03, 0.4, 0.9), new(2.68, 0.5, 0.5), new(4.9, 0.25, 0.3)],
            Ring = 0.45, Click = 0.12, Beat = 6,
        })
        { Pan = -0.5, Distance = 0.3, Level = -13 },

        // Strokes: o in the middle of the skin, x at its edge, t with a finger.
        ["handdrum"] = new(new Drum
        {
            Hertz = 96,
            Hits = new()
            {
                ['o'] = new(1, 0.4, 0.22, 800, 0.03),
                ['x'] = new(0.25, 0.12, 0.8, 2500, 0.05, 1.8),
                ['t'] = new(0.12, 0.08, 0.35, 3200, 0.03, 2.1),
            },
        })
        { Pan = -0.12, Distance = 0.3, Level = -9 },

        ["lowdrum"] = new(new Drum
        {
            Hertz = 56, Bend = 0.25,
            Hits = new() { ['o'] = new(1, 1.1, 0.25, 300, 0.06), ['x'] = new(0.6, 0.5, 0.5, 700, 0.08, 1.3) },
        })
        { Distance = 0.55, Level = -7 },

        ["spoons"] = new(new Drum
        {
            Hertz = 1750, Bend = 0,
            Hits = new() { ['x'] = new(0.5, 0.045, 0.5, 4300, 0.014), ['o'] = new(0.5, 0.06, 0.35, 3000, 0.016, 0.78) },
        })
        { Pan = 0.45, Distance = 0.25, Level = -15 },

        // Strokes: s forward, b back.
        ["shaker"] = new(new Shaker()) { Pan = 0.5, Distance = 0.3, Level = -17 },
    };
}
