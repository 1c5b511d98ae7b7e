namespace Vellmarch.Art.Sound.Instruments;

/// <summary>Lute, harp and upright bass: one kind of string, three sizes of wood.</summary>
internal static class PluckedPlayers
{
    public static readonly Dictionary<string, Chair> All = new()
    {
        ["lute"] = new(new PluckedString
        {
            Finger = 0.14, Edge = 4200, Ring = 3.2, Loss = 1.6, Course = 4, Release = 0.5, Touch = 0.06, Strum = 0.014,
            Body = [new(122, 30, 1), new(232, 50, 0.9), new(410, 90, 0.6), new(780, 200, 0.5), new(1500, 500, 0.35)],
        })
        { Pan = -0.35, Distance = 0.25, Level = -7, Range = ("C2", "D6"), Hand = ("E2", "A3") },

        ["harp"] = new(new PluckedString
        {
            Finger = 0.27, Edge = 3600, Ring = 5, Loss = 1, Release = 1.5, Touch = 0.03, Strum = 0.022,
            Body = [new(180, 120, 0.6), new(420, 300, 0.5), new(900, 600, 0.3)],
        })
        { Pan = 0.4, Distance = 0.4, Level = -8, Range = ("B1", "E7"), Hand = ("G2", "E4") },

        ["bass"] = new(new PluckedString
        {
            Finger = 0.21, Edge = 1000, Ring = 1.7, Loss = 4, Release = 0.13, Touch = 0.1, Stiffness = 0.0001,
            Body = [new(72, 25, 0.9), new(112, 40, 1), new(210, 70, 0.6), new(520, 200, 0.25)],
        })
        { Pan = 0.05, Distance = 0.15, Level = -4, Range = ("E1", "C4"), Hand = ("E1", "C3") },
    };
}
