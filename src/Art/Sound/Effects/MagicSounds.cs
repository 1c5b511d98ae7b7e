namespace Vellmarch.Art.Sound.Effects;

/// <summary>Sounds of spells and healing.</summary>
internal static class MagicSounds
{
    public static readonly Effect[] All =
    [
        new("Spell/Light", Family.Magic, 2, table =>
        {
            table.Air(0, 0.18, 0.5, 2500, 8000, 0.16);
            table.Play(0.12, "handbell", "D6+A+D", 0.6, 0.7, 0.5);
            table.Play(0.12, "choir", "D5+A", 0.45, 0.6, 0.22);
            table.Grains(0.15, 0.9, 40, 3500, 9000, 0.03, 0.12);
        }),
        // Sounds like a heavy drawer that is opened and shut.
        new("Spell/Dark", Family.Magic, 2, table =>
        {
            table.Air(0, 0.5, 0.06, 180, 900, 0.55, 1.6);
            table.Play(0, "choir", "D3+Eb", 0.5, 0.5, 0.35);
            table.Thump(0.53, 44, 1, 0.6);
            table.Air(0.54, 0.01, 0.5, 420, 120, 0.4);
        }),
        new("Spell/Earth", Family.Magic with { Loudness = -18 }, 2, table =>
        {
            table.Thump(0, 52, 0.9, 0.4);
            table.Air(0, 0.05, 0.6, 260, 130, 0.7);
            foreach (int i in Enumerable.Range(0, 14))
                table.Knock(0.03 + 0.045 * i * table.Vary(0.4), Material.Stone, 520 * table.Vary(0.5), 0.5 / (1 + 0.15 * i));
            table.Knock(0.5, Material.Clay, 700, 0.25);
        }),
        new("Spell/Water", Family.Magic, 2, table =>
        {
            table.Air(0, 0.12, 0.7, 500, 2600, 0.55);
            table.Air(0.15, 0.03, 0.5, 3500, 1500, 0.3);
            table.Bubbles(0.05, 0.8, 26, 520, 0.2);
            table.Thump(0.12, 95, 0.5, 0.15);
        }),
        new("Spell/Fire", Family.Magic, 2, table =>
        {
            table.Air(0, 0.09, 0.75, 240, 900, 0.8);
            table.Air(0.05, 0.06, 0.55, 1400, 3000, 0.25);
            table.Grains(0.05, 0.9, 80, 1200, 5200, 0.22);
            table.Thump(0.05, 70, 0.5, 0.2);
        }),
        new("Spell/Wind", Family.Magic, 2, table =>
        {
            table.Air(0, 0.3, 0.5, 500, 1500 * table.Vary(), 0.5, 5);
            table.Air(0.08, 0.25, 0.6, 900, 380, 0.45, 3);
            table.Air(0, 0.2, 0.6, 2200, 4200, 0.16);
            table.Knock(0.42, Material.Wood, 230, 0.35);
        }),
        // A harp over bubbling soup.
        new("Heal", Family.Magic with { Loudness = -18 }, 2, table =>
        {
            table.Play(0, "handbell", "D6 A F# D7 - -", 0.07, 0.6, 0.4);
            table.Play(0, "harp", "D4 A D F# A D - -", 0.07, 0.55, 0.45);
            table.Bubbles(0, 0.5, 7, 380, 0.12);
            table.Air(0.05, 0.3, 0.6, 500, 1100, 0.08);
        }),
        new("Buff", Family.Magic with { Loudness = -18 }, 2, table =>
        {
            table.Play(0, "handbell", "D6 G A - -", 0.075, 0.6, 0.4);
            table.Play(0, "flute", "D5 G A - -", 0.075, 0.7, 0.35);
            table.Play(0.15, "harp", "D4+A+D+A", 0.4, 0.6, 0.35);
            table.Thump(0.15, 95, 0.35, 0.15);
        }),
        new("Debuff", Family.Magic with { Loudness = -18 }, 2, table =>
        {
            table.Air(0, 0.05, 0.35, 5200, 2400, 0.35, 3);
            table.Play(0, "kettle", "A5 Eb - D -", 0.11, 0.5, 0.3);
            table.Slide(0.02, 420, 170, 0.55, 0.2);
            table.Air(0, 0.1, 0.5, 1500, 300, 0.2);
        }),
        new("Song", Family.Magic, 2, table =>
        {
            table.Play(0, "lute", "D3+A+D+F#+A", 0.7, 0.7, 0.5);
            table.Play(0.1, "choir", "A4 D4 E -", 0.28, 0.6, 0.4);
        }),
        new("Smoke", Family.Magic with { Loudness = -22 }, 2, table =>
        {
            table.Thump(0, 105, 0.6, 0.12);
            table.Air(0, 0.02, 0.9, 1700, 500, 0.5);
            table.Grains(0, 0.3, 20, 1500, 4000, 0.08);
        }),
        new("Call", Family.Magic with { Loudness = -21 }, 2, table =>
        {
            table.Play(0, "handbell", "A5 D -", 0.13, 0.6, 0.4);
            table.Bubbles(0.2, 0.25, 5, 900, 0.12);
            table.Air(0.15, 0.1, 0.3, 700, 2600, 0.2);
        }),
        new("fx_skill_active2", Family.Magic with { Loudness = -21 }, 1, table =>
        {
            table.Air(0, 0.14, 0.25, 900, 3600, 0.25);
            table.Play(0.12, "musicbox", "D6+A", 0.3, 0.7, 0.4);
            table.Play(0.12, "harp", "D4+A+E", 0.4, 0.6, 0.3);
        }),
    ];
}
