namespace Vellmarch.Art.Sound.Instruments;

/// <summary>Instruments that hold a note with breath, bow or bellows.</summary>
internal static class SustainedPlayers
{
    private static readonly Mode[] ViolinBody =
        [new(270, 60, 0.5), new(440, 100, 0.7), new(540, 100, 0.7), new(900, 350, 0.6), new(1500, 600, 0.6), new(2700, 1300, 0.8)];
    private static readonly Mode[] CelloBody =
        [new(100, 35, 0.6), new(185, 50, 0.9), new(300, 90, 0.8), new(620, 250, 0.6), new(1300, 700, 0.55)];
    private static readonly Mode[] Throat =
        [new(400, 200, 1), new(800, 220, 0.4), new(2600, 400, 0.08), new(3400, 500, 0.05)];

    public static readonly Dictionary<string, Chair> All = new()
    {
        ["flute"] = new(new Flute
        {
            Player = new()
            {
                Attack = 0.045, Release = 0.08, Dip = 0.45, Swell = 0.25, Scoop = 25,
                VibratoRate = 5, VibratoDepth = 9,
            },
        })
        { Pan = 0.15, Distance = 0.35, Level = -4, Range = ("D4", "D7") },

        ["kettle"] = new(new Flute
        {
            Harmonics = [0.07, 0.02], Breath = 0.45, Chiff = 0.1,
            Player = new()
            {
                Attack = 0.16, Release = 0.22, Glide = 0.11, Dip = 0.05, Drift = 10, Scoop = 500,
                VibratoRate = 6.6, VibratoDepth = 20, VibratoDelay = 0.05,
            },
        })
        { Pan = -0.55, Distance = 0.5, Level = -7, Range = ("E4", "E7") },

        ["fiddle"] = new(new Bowed
        {
            Body = ViolinBody, Top = 6500,
            Player = new() { Attack = 0.035, Release = 0.08, Dip = 0.4, VibratoRate = 5.8, VibratoDepth = 14, Scoop = 30 },
        })
        { Pan = -0.25, Distance = 0.35, Level = -4, Range = ("G3", "D7") },

        ["cello"] = new(new Bowed
        {
            Body = CelloBody, Top = 4200,
            Player = new()
            {
                Attack = 0.07, Release = 0.18, Dip = 0.25, Glide = 0.04, Scoop = 20,
                VibratoRate = 5, VibratoDepth = 15,
            },
        })
        { Pan = 0.3, Distance = 0.4, Level = -5, Range = ("C2", "G5"), Hand = ("C2", "D3") },

        ["strings"] = new(new Bowed
        {
            SoftSlope = 1.35, LoudSlope = 0.95, Body = ViolinBody, Top = 4200,
            Player = new()
            {
                Attack = 0.17, Release = 0.32, Dip = 0.18, Glide = 0.035, Drift = 6,
                VibratoRate = 5.4, VibratoDepth = 13,
            },
        })
        { Distance = 0.6, Level = -10, Players = 5, Width = 1.3, Range = ("G2", "C7"), Hand = ("G2", "D4") },

        ["choir"] = new(new Bowed
        {
            SoftSlope = 1.5, LoudSlope = 1, Body = Throat, Direct = 0.12, Top = 5000, Noise = 0.05, NoiseHertz = 2400,
            Player = new()
            {
                Attack = 0.26, Release = 0.42, Dip = 0.12, Glide = 0.06, Drift = 9, Scoop = 40,
                VibratoRate = 5.1, VibratoDepth = 18, VibratoDelay = 0.4,
            },
        })
        { Distance = 0.75, Level = -10, Players = 6, Width = 1.5, Range = ("E2", "C6"), Hand = ("G2", "D4") },

        ["concertina"] = new(new Reed
        {
            Player = new()
            {
                Attack = 0.035, Release = 0.06, Dip = 0.35, Glide = 0.004, Drift = 1, Tremor = 0.025, Swell = 0.15,
                VibratoDepth = 2,
            },
        })
        { Pan = 0.3, Distance = 0.3, Level = -6, Range = ("C3", "C7"), Hand = ("C3", "D4") },

        ["harmonium"] = new(new Reed
        {
            Tremble = 9, Second = 0.45, Brightness = 1500, Button = 0,
            Player = new()
            {
                Attack = 0.14, Release = 0.22, Dip = 0.1, Glide = 0.004, Drift = 1, Tremor = 0.02,
                VibratoDepth = 2,
            },
        })
        { Pan = -0.3, Distance = 0.5, Level = -10, Range = ("F2", "E6"), Hand = ("G2", "C4") },
    };
}
