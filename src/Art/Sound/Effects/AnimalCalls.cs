using Vellmarch.Art.Sound.Instruments;

namespace Vellmarch.Art.Sound.Effects;

/// <summary>Animal calls. Each call is made on a table and can be put into any sound.</summary>
internal static class AnimalCalls
{
    private static readonly Mode[] Beak = [new(1050, 260, 1), new(2300, 500, 0.45)];
    private static readonly Mode[] WideMouth = [new(430, 130, 1), new(1150, 300, 0.5)];
    private static readonly Mode[] Muzzle = [new(720, 200, 1), new(1600, 350, 0.6), new(2700, 500, 0.25)];
    private static readonly Mode[] Gull = [new(1500, 450, 1), new(3100, 700, 0.5)];

    public static void Hen(Foley table, double at, double strength)
    {
        double time = at, pitch = 430 * table.Vary(0.15);
        for (int cluck = 0; cluck < 3; cluck++, time += 0.19 * table.Vary(0.3))
            table.Call(time, 0.075, [pitch, pitch * 1.45, pitch * 1.05], Beak, strength * 0.8);
        if (table.Vary(1) > 1.1)
            table.Call(time, 0.34, [pitch * 1.2, pitch * 2.1, pitch * 1.9, pitch * 1.3], Beak, strength);
    }

    public static void Frog(Foley table, double at, double strength)
    {
        double pitch = 210 * table.Vary(0.2);
        table.Call(at, 0.13, [pitch, pitch * 1.1], WideMouth, strength, 58);
        table.Call(at + 0.17, 0.16, [pitch * 1.25, pitch * 1.45], WideMouth, strength, 66);
    }

    /// <summary>The call of a tiny frog.</summary>
    public static void Peeper(Foley table, double at, double strength)
    {
        double pitch = 2500 * table.Vary(0.12);
        table.Slide(at, pitch, pitch * 1.13, 0.13, strength);
    }

    public static void Goat(Foley table, double at, double strength)
    {
        double pitch = 390 * table.Vary(0.12);
        table.Call(at, 0.75, [pitch, pitch * 1.08, pitch * 1.02, pitch * 0.9], Muzzle, strength, 8.5);
    }

    public static void Seagull(Foley table, double at, double strength)
    {
        double time = at, pitch = 880 * table.Vary(0.1);
        for (int cry = 0; cry < 3; cry++, time += 0.42 * table.Vary(0.1))
            table.Call(time, 0.33, [pitch, pitch * 1.5, pitch * 1.35, pitch * 1.05], Gull, strength * (1 - 0.2 * cry));
    }

    public static void Owl(Foley table, double at, double strength)
    {
        table.Slide(at, 335, 350, 0.35, strength);
        table.Slide(at + 0.75, 340, 352, 0.18, strength * 0.8);
        table.Slide(at + 1, 350, 325, 0.6, strength);
    }
}
