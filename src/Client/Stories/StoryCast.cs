namespace Vellmarch.Client.Stories;

/// <summary>
/// Gives each person of a story one side of the picture for the whole story, so that nobody has to be looked for. People who speak to
/// each other stand on opposite sides as far as possible; the first one stands at the right.
/// </summary>
public static class StoryCast
{
    /// <summary>The person to whom a face belongs: below 2000 it is the player, and higher digits only tell the mood.</summary>
    public static int PersonOf(int faceID) => UnitDataObject.IsMyMainUnit(faceID) ? 0 : faceID % EventNode.Moods;

    /// <param name="before">
    /// The story before this one, such as that before a battle. The picture is turned round where more people keep their sides that way.
    /// </param>
    /// <returns>Whether each person stands at the right.</returns>
    public static Dictionary<int, bool> Place(IEnumerable<EventNode> story, IEnumerable<EventNode> before)
    {
        Dictionary<int, bool> now = Place(story), then = Place(before);
        int known = now.Keys.Count(then.ContainsKey), kept = now.Count(then.Contains);
        return 2 * kept < known ? now.ToDictionary(static one => one.Key, static one => !one.Value) : now;
    }

    private static Dictionary<int, bool> Place(IEnumerable<EventNode> story)
    {
        int[] speakers = [.. story.Where(static node => string.IsNullOrEmpty(node.command)).Select(static node => node.faceID)
            .Where(static face => face is >= 0 and not EventNode.Narrator).Select(PersonOf)];
        Dictionary<int, bool> isRight = [];
        int[] people = [.. speakers.Distinct()];
        foreach (int person in people)
            isRight[person] = isRight.Count == 0 || Partners(person, atRight: false) > Partners(person, atRight: true);
        // Whoever came early was placed before those to whom they speak later. Only the first one stays in any case.
        int[] others = [.. people.Skip(1)];
        while (Array.FindIndex(others, IsBetterOpposite) is >= 0 and int place)
            isRight[others[place]] = !isRight[others[place]];
        return isRight;

        // How often somebody speaks right before or after people of one side.
        int Partners(int person, bool atRight) => speakers.Zip(speakers.Skip(1)).Count(pair =>
            (pair.First == person) != (pair.Second == person)
            && isRight.TryGetValue(pair.First == person ? pair.Second : pair.First, out bool other) && other == atRight);

        bool IsBetterOpposite(int person) => Partners(person, isRight[person]) > Partners(person, !isRight[person]);
    }
}
