using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Effects;

/// <summary>
/// Sounds of rewards. They quote the game's song: a reward its beginning, a new level the same notes upside down, and
/// a lit lamp its lost sixth line.
/// </summary>
internal static class RewardSounds
{
    public static readonly Effect[] All =
    [
        new("Coin", Family.Touch with { Loudness = -24 }, 4, table =>
        {
            table.Knock(0, Material.Coin, 3300 * table.Vary(), 0.4);
            table.Knock(0.055 * table.Vary(0.2), Material.Coin, 4100 * table.Vary(), 0.3);
        }),
        new("cash", Family.Thing, 1, table =>
        {
            for (int i = 0; i < 9; i++)
                table.Knock(0.02 + 0.045 * i * table.Vary(0.15), Material.Coin, 2700 * table.Vary(0.3), 0.35 - 0.02 * i);
            table.Knock(0.46, Material.Wood, 330, 0.5);
            table.Play(0.48, "handbell", "D6", 0.3, 0.5, 0.3);
        }),
        new("Reward", Family.Jingle, 1, table =>
        {
            table.Play(0, "musicbox", "D6 G5 A C B - -", 0.105, 0.7, 0.5);
            table.Play(0.42, "harp", "G4+B+D+G", 0.5, 0.6, 0.35);
        }),
        new("LevelUp", Family.Jingle with { Loudness = -18 }, 1, table =>
        {
            table.Play(0, "flute", "D5 A - G E F# - - -", 0.1, 0.75, 0.4);
            table.Play(0, "musicbox", "D6 A - G E F# - - -", 0.1, 0.6, 0.3);
            table.Play(0.5, "harp", "D4+F#+A+D+F#", 0.8, 0.7, 0.4);
            table.Thump(0.5, 74, 0.4, 0.4);
        }),
        new("LampLit", Family.Jingle, 1, table =>
        {
            table.Air(0, 0.02, 0.25, 5200, 2600, 0.4);
            table.Grains(0, 0.25, 30, 2500, 7000, 0.12);
            table.Air(0.22, 0.06, 0.3, 220, 500, 0.5);
            table.Play(0.3, "musicbox", "A5 - F# G - E D - C# D - - -", 0.085, 0.6, 0.5);
            table.Play(1.15, "harp", "D4+A+D+F#", 0.6, 0.5, 0.25);
        }),
        Reveal(1, "D5 A"),
        Reveal(2, "D5 F# A"),
        Reveal(3, "D5 F# A D"),
        Reveal(4, "D5 F# A D F#"),
        Reveal(5, "D5 F# A D F# A"),
        Reveal(6, "D5 F# A D F# A D"),
        // The next three accompany the envelope with the letter of a new companion.
        new("Gacha", Family.Magic, 1, table =>
        {
            table.Air(0, 0.25, 0.5, 900, 4200, 0.12, 1.5);
            table.Play(0, "musicbox", "D6 E A5 B6 F#6 A G#6 E B6 D7", 0.075, 0.45, 0.35);
            table.Grains(0.1, 0.9, 40, 3000, 8000, 0.03, 0.08);
        }),
        new("Harp", Family.Jingle, 1, table =>
            table.Play(0, "harp", "D4 E F# G# A B C# D E F# G# A B C# D - -", 0.042, 0.6, 0.6)),
        new("logo2", Family.Jingle with { Loudness = -18 }, 1, table =>
        {
            table.Thump(0, 85, 0.9, 0.25);
            table.Knock(0, Material.Wood, 260, 0.8);
            table.Air(0.02, 0.004, 0.09, 900, 500, 0.4);
            table.Play(0.09, "harp", "D4+A+D+F#+A+D", 0.9, 0.8, 0.5);
            table.Play(0.12, "handbell", "D6", 0.8, 0.6, 0.25);
        }),
        new("fx_shine", Family.Magic, 2, table =>
        {
            string[] names = ["D6", "E6", "F#6", "A6", "B6", "D7", "E7", "F#7", "A7", "B7", "D8"];
            for (int i = 0; i < names.Length; i++)
                table.Tone(0.038 * i * table.Vary(0.3), Audio.Hertz(Pitch.Of(names[i])) * table.Vary(0.002), 0.12, 0.45);
            table.Air(0, 0.12, 0.5, 5000, 9000, 0.07);
        }),
        Title("title_01", "musicbox", "D6 G5 - A C - B"),
        Title("title_02", "harp", "D5 G4 - A C - B"),
        Title("title_03", "flute", "D5 G4 - A C - B"),
    ];

    /// <summary>The reveal of a companion: the rarer, the longer the run of notes; from gold up a choir ends it.</summary>
    private static Effect Reveal(int rarity, string notes)
    {
        Family family = Family.Jingle with { Loudness = -22 + 0.8 * rarity };
        return new Effect($"Reveal_{rarity}", family, 1, table => Reveal(table, rarity, notes));
    }

    private static void Reveal(Foley table, int rarity, string notes)
    {
        double end = 0.075 * notes.Split(' ').Length;
        table.Play(0, "harp", notes + " - -", 0.075, 0.5 + 0.06 * rarity, 0.5);
        table.Play(0, "musicbox", notes + " - -", 0.075, 0.4 + 0.06 * rarity, 0.2);
        if (rarity >= 3)
            table.Play(end, "handbell", "D6+F#", 0.8, 0.5, 0.06 * rarity);
        if (rarity >= 4)
            table.Play(end, "choir", "D4+A+D+F#", 1.1, 0.6, 0.3);
        if (rarity >= 5)
        {
            table.Thump(end, 74, 0.6, 0.6);
            table.Grains(end, 1.2, 60, 3000, 8500, 0.03, 0.12);
        }
    }

    private static Effect Title(string name, string instrument, string notes) =>
        new(name, Family.Jingle, 1, table => table.Play(0.02, instrument, notes + " - - -", 0.16, 0.6, 0.6));
}
