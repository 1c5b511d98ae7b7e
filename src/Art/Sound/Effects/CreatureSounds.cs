namespace Vellmarch.Art.Sound.Effects;

/// <summary>Sounds of units without weapons: beasts, hushlings, engines and mounts.</summary>
internal static class CreatureSounds
{
    public static readonly Effect[] All =
    [
        new("Step/Hoof", Family.Step, 4, table =>
        {
            StorySounds.Hoof(table, 0, 0.5);
            StorySounds.Hoof(table, 0.085 * table.Vary(0.15), 0.35);
        }),
        new("Step/Paw", Family.Step with { Loudness = -32 }, 4, table =>
        {
            table.Thump(0, 130 * table.Vary(0.1), 0.4, 0.04);
            table.Air(0, 0.01, 0.05, 1200 * table.Vary(0.2), 1800, 0.25);
        }),
        // Steps of creatures without feet: hops.
        new("Step/Hop", Family.Step, 4, table =>
        {
            table.Slide(0, 170 * table.Vary(0.12), 330, 0.08, 0.3);
            table.Thump(0.15, 105 * table.Vary(), 0.4, 0.08);
            table.Air(0.15, 0.01, 0.06, 700, 400, 0.25);
        }),
        // Steps of hushlings: only the air moves.
        new("Step/Hush", Family.Step with { Loudness = -34 }, 4, static table =>
            table.Air(0, 0.12, 0.14, 500 * table.Vary(0.2), 1100, 0.4, 2)),
        new("Swing/Bite", Family.Swing, 3, table =>
        {
            table.Air(0, 0.09, 0.04, 420, 1300 * table.Vary(), 0.4);
            table.Knock(0.11, Material.Wood, 900 * table.Vary(0.1), 0.35);
        }),
        new("Hit/Bite", Family.Blow, 3, table =>
        {
            table.Knock(0, Material.Wood, 760 * table.Vary(0.1), 0.7);
            table.Thump(0, 105 * table.Vary(), 0.8, 0.1);
            table.Air(0.01, 0.004, 0.07, 2200, 900, 0.4);
        }),
        new("Swing/Spit", Family.Swing, 3, table =>
        {
            table.Air(0, 0.02, 0.12, 1700 * table.Vary(), 900, 0.5, 1.5);
            table.Bubbles(0, 0.08, 3, 500, 0.2);
        }),
        new("Hit/Splat", Family.Blow with { Loudness = -21 }, 3, table =>
        {
            table.Thump(0, 120 * table.Vary(), 0.7, 0.08);
            table.Air(0, 0.005, 0.2, 1300 * table.Vary(0.15), 380, 0.8, 1.3);
            table.Bubbles(0.04, 0.2, 5, 340, 0.15);
        }),
        new("Swing/Wing", Family.Swing, 3, table =>
        {
            foreach (int beat in Enumerable.Range(0, 3))
                table.Air(0.08 * beat, 0.025, 0.05, 350 * table.Vary(0.1), 900, 0.4 + 0.1 * beat);
        }),
        new("Swing/Hush", Family.Swing with { Loudness = -27 }, 3, table =>
        {
            table.Air(0, 0.28, 0.03, 300, 1900 * table.Vary(), 0.5, 3);
            table.Air(0, 0.26, 0.04, 900, 3600, 0.2, 4);
        }),
        // A hit on a hushling: a breath that stops.
        new("Hit/Hush", Family.Blow with { Loudness = -22 }, 3, table =>
        {
            table.Thump(0, 70 * table.Vary(), 0.8, 0.2);
            table.Air(0, 0.004, 0.3, 1300, 240, 0.5, 2);
            table.Play(0.02, "musicbox", "Eb5", 0.1, 0.4, 0.12);
        }),
    ];
}
