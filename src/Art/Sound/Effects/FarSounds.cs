namespace Vellmarch.Art.Sound.Effects;

/// <summary>Background sounds from afar.</summary>
internal static class FarSounds
{
    public static void Drip(Foley table)
    {
        double pitch = 900 * table.Vary(0.4);
        table.Slide(0, pitch, pitch * 1.7, 0.045, 0.4);
        table.Slide(0.07, pitch * 1.3, pitch * 2, 0.03, 0.15);
    }

    public static void Hammer(Foley table)
    {
        table.Knock(0, Material.Blade, 880 * table.Vary(0.02), 0.35);
        table.Knock(0, Material.Stone, 620, 0.5);
        table.Knock(0.16, Material.Stone, 1400 * table.Vary(0.1), 0.1);
    }

    public static void Door(Foley table) => table.Knock(0, Material.Wood, 210, 0.6);

    public static void HillFoot(Foley table)
    {
        table.Thump(0, 36, 1, 1.2);
        table.Air(0, 0.05, 1.4, 200, 70, 0.6);
    }
}
