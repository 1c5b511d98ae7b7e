namespace Vellmarch.Client.Lobby.Home;

/// <summary>
/// The places that have little for a newcomer yet. Their doors are open from the start, but stay small and pale until the story has come so
/// far that the place is of use.
/// </summary>
internal static class LaterPlaces
{
    /// <summary>The stage after which a place is of use, by the name of its buttons.</summary>
    private static readonly Dictionary<string, (int Area, int Stage)> after = new()
    {
        ["armory"] = (1, 1), ["summon"] = (1, 1), ["market"] = (1, 2), ["arena"] = (1, 6), ["guild"] = (1, 6), ["raid"] = (1, 6),
        ["legion"] = (2, 6),
    };

    public static bool IsQuiet(string place) => after.TryGetValue(place, out (int Area, int Stage) stage)
        && QuestObject.GetQuestObject(stage.Stage, stage.Area) is not null
        && ClientData.instance.userData?.IsQuestPass(stage.Area, stage.Stage) != true;
}
