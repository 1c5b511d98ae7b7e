namespace Vellmarch.Art.Sound.Effects;

/// <summary>Footsteps. Heel and toe are two sounds, and four takes keep a long walk from sounding mechanical.</summary>
internal static class StepSounds
{
    public static readonly Effect[] All =
    [
        new("Step/Grass", Family.Step, 4, table =>
        {
            table.Thump(0, 88 * table.Vary(), 0.25, 0.06);
            table.Air(0, 0.012, 0.07, 900 * table.Vary(0.2), 1500, 0.35);
            table.Grains(0.01, 0.08, 14, 2200, 5200, 0.05);
            table.Air(0.07 * table.Vary(0.2), 0.015, 0.06, 1600, 2400, 0.2);
        }),
        new("Step/Stone", Family.Step, 4, table =>
        {
            table.Thump(0, 120 * table.Vary(), 0.35, 0.05);
            table.Knock(0, Material.Stone, 1150 * table.Vary(0.12), 0.4);
            table.Knock(0.06 * table.Vary(0.2), Material.Stone, 1600 * table.Vary(0.12), 0.18);
            table.Air(0.05, 0.01, 0.05, 3000, 2400, 0.1);
        }),
        new("Step/Snow", Family.Step, 4, table =>
        {
            table.Thump(0, 95, 0.2, 0.05);
            table.Grains(0, 0.13, 70, 1300 * table.Vary(0.2), 4200, 0.13, 0.006);
            table.Air(0, 0.03, 0.11, 1700 * table.Vary(0.15), 2600, 0.3, 1.5);
        }),
        new("Jump", Family.Step with { Loudness = -27 }, 2, table =>
        {
            table.Air(0, 0.05, 0.12, 700, 1900 * table.Vary(), 0.4);
            table.Thump(0, 110, 0.3, 0.05);
        }),
        new("Land", Family.Step with { Loudness = -25 }, 3, table =>
        {
            table.Thump(0, 72 * table.Vary(), 0.8, 0.12);
            table.Air(0, 0.004, 0.1, 900, 500, 0.4);
            table.Knock(0.03, Material.Coin, 2900 * table.Vary(0.1), 0.04);
        }),
        // Steps of the player's company, whose gear jingles.
        new("Step/Company", Family.Step, 4, table =>
        {
            table.Thump(0, 105 * table.Vary(), 0.5, 0.07);
            table.Air(0, 0.006, 0.06, 1300 * table.Vary(0.2), 900, 0.35);
            table.Knock(0.05 * table.Vary(0.3), Material.Coin, 3600 * table.Vary(0.15), 0.05);
        }),
    ];
}
