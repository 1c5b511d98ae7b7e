namespace Vellmarch.Art.Sound.Effects;

/// <summary>
/// Sounds of buttons and pages. Pitched ones keep to D, A and G, which fit whatever music is playing.
/// </summary>
internal static class InterfaceSounds
{
    public static readonly Effect[] All =
    [
        new("System/ok", Family.Touch, 1, table =>
        {
            table.Knock(0, Material.Wood, 620, 0.35);
            table.Play(0.005, "musicbox", "A5 D6", 0.065, 0.6, 0.4);
            table.Hush(0.14, 0.5);
        }),
        new("System/cancel", Family.Touch, 1, table =>
        {
            table.Knock(0, Material.Wood, 480, 0.4);
            table.Play(0.005, "musicbox", "D6 A5", 0.065, 0.45, 0.28);
            table.Hush(0.12, 0.4);
        }),
        new("System/click", Family.Touch, 3, table =>
        {
            table.Knock(0, Material.Wood, 950 * table.Vary(), 0.5);
            table.Knock(0.012, Material.Coin, 3800 * table.Vary(), 0.05);
        }),
        // Also played thirty times a second while experience counts up, so it is very short.
        new("System/add", Family.Touch with { Loudness = -30 }, 4, table =>
        {
            table.Knock(0, Material.Clay, 1174 * table.Vary(0.02), 0.4);
            table.Tone(0, 2349, 0.08, 0.05);
        }),
        // A press that only selects something: felt on wood.
        new("System/select", Family.Touch with { Loudness = -28 }, 2, table =>
        {
            table.Thump(0, 190 * table.Vary(), 0.5, 0.06);
            table.Knock(0, Material.Wood, 420 * table.Vary(), 0.22);
        }),
        new("System/tip", Family.Touch, 1, table =>
        {
            table.Air(0, 0.03, 0.09, 2200, 4200, 0.12);
            table.Play(0.03, "teacup", "D6 A", 0.07, 0.5, 0.4);
        }),
        new("System/bell", Family.Jingle with { Loudness = -23 }, 1, table =>
        {
            table.Knock(0, Material.Coin, 5200, 0.05);
            table.Play(0, "handbell", "D6", 0.5, 0.65, 0.5);
            table.Play(0, "handbell", "A6", 0.5, 0.4, 0.12);
        }),
        new("System/page", Family.Touch, 3, table =>
        {
            table.Air(0, 0.05 * table.Vary(0.2), 0.12, 1500, 3800, 0.3);
            table.Air(0.1, 0.015, 0.07, 3400, 1800, 0.35);
            table.Grains(0.02, 0.16, 26, 1800, 6000, 0.06);
        }),
        new("System/tab", Family.Touch, 2, table =>
        {
            table.Air(0, 0.03, 0.03, 900, 1600, 0.15);
            table.Knock(0.045, Material.Wood, 760 * table.Vary(), 0.45);
        }),
        new("Timer", Family.Touch, 2, table =>
        {
            table.Knock(0, Material.Wood, 1500 * table.Vary(0.03), 0.5);
            table.Knock(0.004, Material.Coin, 4400, 0.06);
        }),
        new("Trun", Family.Jingle, 1, table =>
        {
            table.Air(0, 0.16, 0.2, 500, 1700, 0.35);
            table.Thump(0.17, 92, 0.7, 0.3);
            table.Thump(0.33, 92, 0.5, 0.3);
            table.Play(0.17, "lute", "D3+A+D+F#+A . D5", 0.16, 0.7, 0.5);
        }),
    ];
}
