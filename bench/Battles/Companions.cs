using Vellmarch.Shared.Tables;

/// <summary>
/// What each companion is worth to a company: how many battles of the story it wins with them in it. The others are the leader and two of
/// those with three stars. Nobody with three stars or more should be worth less than Latch, with whom everybody begins.
/// </summary>
internal static class Companions
{
    private const int LastArea = 6;

    /// <summary>Companions with three stars, one of each class.</summary>
    private static readonly int[] Usual = [2000, 2004, 2008, 2012, 2016, 2020, 2024, 2028, 2032, 2036, 2040, 2044];

    /// <param name="battles">The battles in each stage.</param>
    /// <param name="play">Plays a battle with a seed and a company.</param>
    public static void Measure(World world, int battles, Func<(int Area, QuestObject Quest), int, int[], World.Outcome> play)
    {
        // The first area is won by everybody.
        (int Area, QuestObject Quest)[] story = [.. world.GetStages().Where(static stage => stage.Area is > 1 and <= LastArea)];
        Console.WriteLine("won in %, turns, health left in %");
        foreach (UnitDataObject companion in world.Data.Units.Where(static unit => unit.order > 0).OrderBy(static unit => unit.rare))
        {
            World.Outcome[] all =
            [
                .. Enumerable.Range(0, battles * story.Length).AsParallel().Select(
                    seed => play(story[seed % story.Length], seed, Gather(companion.id, new Random(seed)))),
            ];
            Console.WriteLine($"{companion.rare} {companion.id} {companion.name,-15}{World.Outcome.Sum(all)}");
        }
    }

    /// <summary>A company with somebody in it, in any order behind the leader.</summary>
    private static int[] Gather(int companion, Random dice)
    {
        int[] others = [.. Usual.Where(id => id != companion)];
        dice.Shuffle(others);
        int[] three = [companion, .. others[..2]];
        dice.Shuffle(three);
        return [0, .. three];
    }
}
