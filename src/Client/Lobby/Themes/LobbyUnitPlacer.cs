namespace Vellmarch.Client.Lobby.Themes;

/// <summary>Assigns the spots of a theme in groups that look good together.</summary>
[FixedName]
public sealed class LobbyUnitPlacer : Component
{
    private const int PerPattern = 4;

    // Static, so that each theme continues where the last one stopped.
    private static int patternIdx, spotIdx;

    static LobbyUnitPlacer() => Loop.AddReset(static () => (patternIdx, spotIdx) = (0, 0));

    public static LobbyUnitPlacer? instance { get; private set; }

    public List<BasePositionMark> spots { get; init; } = [];

    /// <summary>The patterns: each holds the spots for the first to the fourth unit; below 0 for none.</summary>
    public List<Vector4> patterns { get; init; } = [];

    /// <summary>Returns the next spot of the pattern; null when it has none.</summary>
    public static BasePositionMark? GetNextSpot()
    {
        if (!instance || instance.patterns.Count == 0)
            return null;
        if (spotIdx is < 0 or >= PerPattern)
            spotIdx = 0;
        int spot = (int)MathF.Round(instance.patterns[patternIdx][spotIdx], MidpointRounding.ToEven);
        if (spot < 0 || spot >= instance.spots.Count)
            return null;
        spotIdx++;
        return instance.spots[spot];
    }

    protected override void OnCreated()
    {
        instance = this;
        if (spots.Count > 0 && patterns.Count > 0)
            MiscUtilities.RandomShuffle(patterns);
        else
            Enabled = false;
    }

    protected override void OnEnabled()
    {
        patternIdx++;
        if (patternIdx >= 0 && patternIdx < patterns.Count)
            return;
        patternIdx = 0;
        MiscUtilities.RandomShuffle(patterns);
    }
}
