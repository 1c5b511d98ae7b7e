using System.Text.RegularExpressions;
using Vellmarch.Shared.Tables;

/// <summary>
/// Sets the level that earns extra in each stage, for all difficulties: so low that automatic play wins little more than half, and whoever
/// leads the company with care nearly always. Companies are lowered as in the game, which leaves weapons and skills as they are.
/// </summary>
internal static partial class Courage
{
    /// <summary>No level further below a stage than this is tried.</summary>
    private const int Farthest = 24;

    /// <summary>The share of battles that automatic play wins at the level.</summary>
    private const double Share = 0.6;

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
                    (low, high) = Won(stage, middle) < Share ? (middle, high) : (low, middle);
                }
                levels.Add(high);
            }
            string all = string.Join(", ", levels);
            Console.WriteLine($"{$"{stage.Area}-{stage.Quest.id}",-8}{string.Join(", ", stage.Quest.levels),-14}{all}");
            return all;
        }

        double Won((int Area, QuestObject Quest) stage, int lowered) => ParallelEnumerable.Range(0, battles).Average(seed => world.Play(
            stage, seed, companies[seed % companies.Length].Units, World.Computer, World.Computer, lowered: lowered).HasWon ? 1d : 0);
    }
}
