using Vellmarch.Art.Sound.Instruments;

namespace Vellmarch.Art.Sound.Effects;

/// <summary>Sounds of weapons: large, but not cruel, since beaten units only sit down.</summary>
internal static class WeaponSounds
{
    public static readonly Effect[] All =
    [
        Swing("Whoop", 700, 1900, 0.2),
        Swing("Swing/Blade", 1100, 3000, 0.17),
        Swing("Swing/Spear", 900, 2300, 0.14),
        Swing("Swing/Heavy", 260, 800, 0.32),
        Swing("Swing/Dagger", 1800, 4200, 0.1),
        Swing("Swing/Fist", 500, 1300, 0.11),
        Swing("Swing/Staff", 600, 1500, 0.19),
        new("Swing/Bow", Family.Swing with { Loudness = -22 }, 3, table =>
        {
            table.Play(0, "lute", "D3", 0.05, 0.8, 0.5);
            table.Knock(0, Material.Wood, 520 * table.Vary(), 0.35);
            table.Air(0.01, 0.02, 0.22, 3800, 1700, 0.25, 2.5);
        }),
        new("Swing/Flask", Family.Swing, 3, table =>
        {
            table.Air(0, 0.1, 0.14, 600, 1200 * table.Vary(), 0.35);
            table.Bubbles(0.04, 0.16, 4, 800, 0.12);
        }),
        Hit("Hit", Material.Wood, 240, 0.35, 95),
        Hit("Hit/Blade", Material.Blade, 1500, 0.3, 105),
        Hit("Hit/Spear", Material.Wood, 420, 0.45, 110),
        new("Hit/Heavy", Family.Blow with { Loudness = -17 }, 3, table =>
        {
            table.Thump(0, 58 * table.Vary(), 0.9, 0.35);
            table.Thump(0, 116 * table.Vary(), 0.6, 0.2);
            table.Air(0, 0.001, 0.25, 1500 * table.Vary(0.15), 400, 0.6);
            table.Knock(0.001, Material.Stone, 330 * table.Vary(0.08), 0.4);
        }),
        Hit("Hit/Dagger", Material.Blade, 2600, 0.22, 150),
        Hit("Hit/Fist", Material.Clay, 190, 0.25, 88),
        Hit("fx_fistHit", Material.Clay, 210, 0.3, 92),
        Hit("Hit/Staff", Material.Pan, 760, 0.3, 120),
        new("Hit/Arrow", Family.Blow with { Loudness = -21 }, 3, table =>
        {
            table.Thump(0, 150 * table.Vary(), 0.5, 0.06);
            table.Knock(0, Material.Wood, 700 * table.Vary(0.1), 0.5);
            foreach (int i in Enumerable.Range(1, 5))
                table.Knock(0.022 * i, Material.Wood, 520, 0.2 / i);
        }),
        new("Hit/Flask", Family.Blow, 3, table =>
        {
            foreach (int i in Enumerable.Range(0, 7))
                table.Knock(0.012 * i * table.Vary(0.5), Material.Glass, 2300 * table.Vary(0.4), 0.2 / (1 + 0.4 * i));
            table.Air(0, 0.01, 0.4, 1800, 600, 0.5);
            table.Bubbles(0.05, 0.35, 8, 700, 0.1);
        }),
        new("CriHit", Family.Blow with { Loudness = -16.5 }, 3, table =>
        {
            table.Thump(0, 62 * table.Vary(), 1, 0.3);
            table.Air(0, 0.001, 0.16, 1500, 500, 0.9);
            table.Knock(0.001, Material.Pan, 620 * table.Vary(), 0.3);
            table.Play(0.02, "handbell", "D6+A", 0.3, 0.8, 0.3);
        }),
        new("Block", Family.Blow with { Loudness = -20 }, 3, table =>
        {
            table.Knock(0, Material.Pan, 480 * table.Vary(0.08), 0.45);
            table.Knock(0.002, Material.Wood, 260, 0.5);
            table.Thump(0, 120, 0.4, 0.08);
        }),
        new("Dodge", Family.Swing, 3, table =>
        {
            table.Air(0, 0.04, 0.1, 1200, 2600 * table.Vary(), 0.35);
            table.Air(0.09, 0.01, 0.06, 1500, 900, 0.2);
            table.Thump(0.13, 110, 0.2, 0.04);
        }),
        new("Wound", Family.Blow with { Loudness = -22 }, 3, table =>
        {
            table.Thump(0, 82 * table.Vary(), 0.8, 0.14);
            table.Air(0, 0.006, 0.12, 700, 380, 0.5);
            table.Play(0.03, "concertina", "D4+Eb", 0.07, 0.5, 0.12);
        }),
        // A beaten companion sits down with a sigh.
        new("Fall", Family.Blow with { Loudness = -22 }, 2, table =>
        {
            table.Air(0, 0.08, 0.2, 900, 400, 0.35);
            table.Thump(0.24, 64 * table.Vary(), 0.9, 0.2);
            table.Knock(0.27, Material.Coin, 2600, 0.06);
            table.Knock(0.33, Material.Pan, 900, 0.06);
            table.Play(0.3, "concertina", "A4 F# D - -", 0.13, 0.4, 0.22);
        }),
    ];

    /// <summary>The swing of a weapon: the pitch rises as it gathers speed, then falls.</summary>
    private static Effect Swing(string name, double low, double high, double seconds) => new(name, Family.Swing, 3, table =>
    {
        double top = high * table.Vary(0.1), length = seconds * table.Vary(0.12);
        table.Air(0, length * 0.6, length * 0.5, low, top, 0.5, 1.3);
        table.Air(length * 0.55, length * 0.15, length * 0.8, top, low, 0.4, 1.1);
    });

    /// <summary>The hit of a weapon: a thump, the ring of its material, and a rattle.</summary>
    private static Effect Hit(string name, Overtone[] material, double hertz, double strength, double weight) =>
        new(name, Family.Blow, 3, table =>
        {
            table.Thump(0, weight * table.Vary(), 0.9, 0.13);
            table.Air(0, 0.001, 0.06, 1700 * table.Vary(0.15), 600, 0.6);
            table.Knock(0.001, material, hertz * table.Vary(0.08), strength);
            table.Knock(0.05 * table.Vary(0.3), Material.Coin, 2800 * table.Vary(0.2), 0.04);
        });
}
