namespace Vellmarch.Art.Sound.Instruments;

/// <summary>All instruments, by the name that scores use.</summary>
public static class Orchestra
{
    public static IReadOnlyDictionary<string, Chair> Chairs { get; } =
        new[] { PluckedPlayers.All, SustainedPlayers.All, StruckPlayers.All }.SelectMany(group => group).ToDictionary();

    public static Chair Get(string name) => Chairs.TryGetValue(name, out Chair? chair)
        ? chair
        : throw new KeyNotFoundException($"nobody here plays the {name}");
}
