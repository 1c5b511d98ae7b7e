namespace Vellmarch.Art.Sound.Effects;

/// <summary>Sounds for stories. Scripts ask for these by their plain names.</summary>
internal static class StorySounds
{
    public static readonly Effect[] All =
    [
        new("lamp_out", Family.Thing, 1, table =>
        {
            table.Air(0, 0.03, 0.3, 1600, 420, 0.5);
            table.Grains(0.04, 0.3, 18, 2500, 6000, 0.05);
            table.Thump(0.03, 80, 0.25, 0.12);
            table.Play(0.05, "musicbox", "A5 F# - - -", 0.12, 0.4, 0.3);
            table.Hush(0.45, 0.5);
        }),
        new("match", Family.Thing, 1, table =>
        {
            table.Air(0, 0.05, 0.12, 2200, 4800, 0.5);
            table.Air(0.16, 0.02, 0.5, 5200, 1400, 0.55);
            table.Grains(0.16, 0.5, 34, 1800, 6500, 0.12);
        }),
        new("rumble", Family.Great with { Loudness = -19 }, 2, table =>
        {
            table.Air(0, 0.12, 2.1, 120 * table.Vary(), 60, 1);
            foreach (int i in Enumerable.Range(0, 5))
                table.Thump(0.05 + 0.27 * i * table.Vary(0.2), 40 * table.Vary(0.1), 0.8 / (1 + 0.4 * i), 0.6);
            foreach (int i in Enumerable.Range(0, 9))
                table.Knock(0.2 + 0.14 * i * table.Vary(0.4), Material.Glass, 2100 * table.Vary(0.15), 0.07 / (1 + 0.2 * i));
        }),
        // A hill with a hiccup: the ground jumps, then everything on it lands again.
        new("hiccup", Family.Thing with { Loudness = -20 }, 2, table =>
        {
            table.Slide(0, 75, 240 * table.Vary(), 0.14, 0.9);
            table.Air(0.02, 0.05, 0.06, 500, 1300, 0.3);
            table.Thump(0.3, 66, 0.7, 0.2);
            foreach (int i in Enumerable.Range(0, 6))
                table.Knock(0.31 + 0.035 * i * table.Vary(0.4), Material.Clay, 1300 * table.Vary(0.3), 0.16 / (1 + 0.3 * i));
        }),
        new("snap", Family.Thing, 2, table =>
        {
            table.Air(0, 0.06, 0.02, 700, 2200, 0.2);
            table.Knock(0.07, Material.Wood, 820 * table.Vary(), 0.8);
            table.Air(0.07, 0.001, 0.03, 3200, 1800, 0.5);
        }),
        new("splat", Family.Thing, 2, table =>
        {
            table.Thump(0, 110 * table.Vary(), 0.6, 0.08);
            table.Air(0, 0.006, 0.22, 1100 * table.Vary(0.15), 320, 0.8, 1.4);
            table.Bubbles(0.05, 0.3, 7, 260, 0.2);
            table.Air(0.24, 0.02, 0.12, 600, 300, 0.25);
        }),
        new("splash", Family.Thing, 2, table =>
        {
            table.Thump(0, 130, 0.6, 0.12);
            table.Air(0, 0.02, 0.6, 900, 3200 * table.Vary(), 0.6);
            table.Bubbles(0.08, 0.6, 16, 420, 0.2);
            table.Grains(0.2, 0.7, 40, 2200, 6500, 0.06);
        }),
        new("wind", Family.Thing with { Room = Studio.Room.Hall, Distance = 0.6, Wide = true, Loudness = -24 }, 1, table =>
        {
            table.Air(0, 0.8, 1, 320, 620 * table.Vary(0.2), 0.7, 2.5);
            table.Air(0.3, 0.6, 0.9, 700, 420 * table.Vary(0.2), 0.4, 6);
        }),
        new("crack", Family.Thing with { Loudness = -19 }, 2, table =>
        {
            table.Knock(0.005, Material.Stone, 900 * table.Vary(), 0.9);
            table.Air(0.005, 0.001, 0.08, 3400, 900, 0.8);
            table.Knock(0.008, Material.Blade, 640 * table.Vary(), 0.25);
            foreach (int i in Enumerable.Range(0, 7))
                table.Knock(0.09 + 0.05 * i * table.Vary(0.5), Material.Stone, 1300 * table.Vary(0.4), 0.3 / (1 + 0.4 * i));
        }),
        new("hooves", Family.Thing with { Loudness = -23 }, 1, table =>
        {
            foreach (int stride in Enumerable.Range(0, 5))
                foreach (double beat in new[] { 0, 0.1, 0.2 })
                    Hoof(table, 0.4 * stride + beat, 0.3 + 0.12 * stride);
        }),
        new("knock", Family.Thing, 1, table =>
        {
            foreach (double time in new[] { 0, 0.19, 0.4 })
            {
                table.Knock(time, Material.Wood, 240 * table.Vary(0.03), 0.8);
                table.Thump(time, 130, 0.35, 0.05);
            }
        }),
        new("kettle", Family.Thing with { Loudness = -24 }, 1, table =>
        {
            table.Air(0, 0.8, 1, 1500, 3200, 0.2);
            table.Play(0, "kettle", "D5 - A - D - - -", 0.18, 0.5, 0.4);
        }),
        new("churchbell", Family.Thing with { Room = Studio.Room.Hall, Distance = 0.8 }, 1, table =>
        {
            table.Play(0, "bell", "G4 - - - - -", 0.3, 0.7, 0.7);
            table.Hush(0.5, 3);
        }),
        new("hen", Family.Thing with { Loudness = -25 }, 3, static table => AnimalCalls.Hen(table, 0, 0.5)),
        new("frog", Family.Thing with { Loudness = -25 }, 3, static table => AnimalCalls.Frog(table, 0, 0.6)),
        new("goat", Family.Thing with { Loudness = -24 }, 2, static table => AnimalCalls.Goat(table, 0, 0.6)),
    ];

    public static void Hoof(Foley table, double at, double strength)
    {
        table.Knock(at, Material.Clay, 360 * table.Vary(0.15), strength);
        table.Thump(at, 92 * table.Vary(), strength * 0.8, 0.06);
    }
}
