using System.Text.RegularExpressions;
using Vellmarch.Shared.Tables;

/// <summary>
/// Sets the level that earns extra in each stage, for all difficulties: so low that automatic play wins little more than half, but not so
/// low that care isn't enough. Companies are lowered as in the game, which leaves weapons and skills as they are.
/// </summary>
internal static partial class Courage
{
    /// <summary>No level further below a stage than this is tried.</summary>
    private const int Farthest = 24;

    /// <summary>The share of battles that automatic play wins at the level.</summary>
    private const double Share = 0.6;

    /// <summary>The share that a careful player wins there at least, who doesn't bring the company that suits the stage least.</summary>
    private const double CarefulShare = 0.93;

    [GeneratedRegex("""(?<="levelBonusThres": \[)[^\]]*""")]
    private static partial Regex Levels { get; }

    public static void Set(
        string content, World world, (int Area, QuestObject Quest)[] stages, (string Name, int[] Units)[] companies, int battles)
    {
        foreach (IGrouping<int, (int Area, QuestObject Quest)> area in stages.GroupBy(static stage => stage.Area))
        {
            Dictionary<int, string> found = area.ToDictionary(static stage => stage.Quest.id, Find);
            string file = Path.Combine(content, "StaticData", "QuestData", $"{area.Key}.txt");
            int stage = 0;
            File.WriteAllText(file, Levels.Replace(File.ReadAllText(file), old => found.GetValueOrDefault(++stage, old.Value)));
        }

        string Find((int Area, QuestObject Quest) stage)
        {
            List<int> levels = [];
            for (world.Difficulty = 0; world.Difficulty < stage.Quest.levels!.Length; world.Difficulty++)
            {
                int high = stage.Quest.levels[world.Difficulty], low = Math.Max(0, high - Farthest);
                while (high - low > 1)
                {
                    int middle = (low + high) / 2;
                    double won = Won(stage, middle, World.Computer, Need.Faster * battles).Average();
                    (low, high) = won < Share ? (middle, high) : (low, middle);
                }
                while (high < stage.Quest.levels[world.Difficulty]
                    && Won(stage, high, world.Careful, battles).Order().Skip(1).Average() < CarefulShare)
                {
                    high++;
                }
                levels.Add(high);
            }
            string all = string.Join(", ", levels);
            Console.WriteLine($"{$"{stage.Area}-{stage.Quest.id}",-8}{string.Join(", ", stage.Quest.levels),-14}{all}");
            return all;
        }

        // The share that each company wins.
        double[] Won((int Area, QuestObject Quest) stage, int lowered, Leader lead, int times) =>
        [
            .. Enumerable.Range(0, times).AsParallel().Select(seed => (Company: seed % companies.Length, world.Play(
                    stage, seed, companies[seed % companies.Length].Units, lead, World.Computer, lowered: lowered).HasWon))
                .GroupBy(static one => one.Company).Select(static all => all.Average(static one => one.HasWon ? 1d : 0)),
        ];
    }
}
