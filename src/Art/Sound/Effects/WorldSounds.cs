namespace Vellmarch.Art.Sound.Effects;

/// <summary>Sounds of doors, chests and the ground.</summary>
internal static class WorldSounds
{
    public static readonly Effect[] All =
    [
        new("Chest", Family.Thing, 2, table =>
        {
            table.Knock(0, Material.Pan, 1700, 0.2);
            table.Knock(0.05, Material.Wood, 520, 0.4);
            table.Creak(0.12, 0.3, 620 * table.Vary(), 0.3);
            table.Knock(0.46, Material.Wood, 210, 0.5);
            table.Play(0.5, "musicbox", "A5 D F# A - -", 0.06, 0.5, 0.25);
        }),
        new("Door", Family.Thing, 2, table =>
        {
            table.Knock(0, Material.Pan, 1300, 0.16);
            table.Creak(0.08, 0.45, 430 * table.Vary(0.1), 0.35);
            table.Thump(0.62, 92, 0.7, 0.15);
            table.Knock(0.62, Material.Wood, 180, 0.7);
        }),
        new("fx_smash", Family.Great, 1, table =>
        {
            table.Thump(0, 46, 1, 0.9);
            table.Air(0, 0.002, 0.8, 1500, 120, 1);
            table.Knock(0, Material.Pan, 190, 0.4);
            foreach (int i in Enumerable.Range(0, 12))
                table.Knock(0.05 + 0.05 * i * table.Vary(0.5), Material.Stone, 480 * table.Vary(0.5), 0.5 / (1 + 0.3 * i));
        }),
        new("fx_impact", Family.Great with { Loudness = -19 }, 1, table =>
        {
            table.Air(0, 0.28, 0.04, 300, 2600, 0.5);
            table.Thump(0.3, 66, 1, 0.35);
            table.Knock(0.3, Material.Blade, 900, 0.3);
            table.Air(0.3, 0.002, 0.3, 1900, 400, 0.6);
        }),
    ];
}
