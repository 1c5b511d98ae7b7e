using System.Globalization;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

/// <summary>
/// Whether battles need the player: how many of a hundred are won by automatic play and by somebody careful at a stage's level, lowered to
/// the level that earns extra, and five and ten levels below. Stages are balanced by this table.
/// </summary>
internal static class Need
{
    private const int Below = 5, FarBelow = 10;

    /// <summary>How many more battles automatic play has, since it is so much faster than somebody careful.</summary>
    public const int Faster = 4;

    public static void Measure(World world, (int Area, QuestObject Quest)[] stages, (string Name, int[] Units)[] companies, int battles)
    {
        (Leader Lead, int Below, bool IsLowered)[] columns =
        [
            (World.Computer, 0, false), (World.Computer, 0, true), (World.Computer, Below, false), (World.Computer, FarBelow, false),
            (world.Careful, 0, true), (world.Careful, FarBelow, false),
        ];
        Console.WriteLine("won in %");
        Console.WriteLine($"{"",-8}{"",11}   automatic at the       careful at the");
        Console.WriteLine($"{"",-8}level extra   level extra  -{Below} -{FarBelow}   extra -{FarBelow}");
        foreach (IGrouping<int, (int Area, QuestObject Quest)> area in stages.GroupBy(static stage => stage.Area))
        {
            double[][] all = [.. area.Select(Play)];
            Tell($"area {area.Key}", "", "", [.. columns.Select((_, column) => all.Average(won => won[column]))]);
        }

        double[] Play((int Area, QuestObject Quest) stage)
        {
            int extra = stage.Quest.levelBonusThres.At(world.Difficulty);
            ILookup<int, bool> results = columns.SelectMany((one, column) => Enumerable.Range(
                0, one.Lead == World.Computer ? Faster * battles : battles).Select(seed => (column, seed))).AsParallel().Select(job =>
            {
                (Leader lead, int below, bool isLowered) = columns[job.column];
                int[] company = companies[job.seed % companies.Length].Units;
                return (job.column, world.Play(stage, job.seed, company, lead, World.Computer, below, isLowered ? extra : 0).HasWon);
            }).ToLookup(static one => one.column, static one => one.HasWon);
            double[] won = [.. columns.Select((_, column) => results[column].Average(static hasWon => hasWon ? 100d : 0))];
            Tell($"{stage.Area}-{stage.Quest.id}", $"{stage.Quest.levels.At(world.Difficulty)}", $"{extra}", won);
            return won;
        }
    }

    private static void Tell(string what, string level, string extra, double[] won)
    {
        string[] shown = [.. won.Select(static one => one.ToString("0", CultureInfo.InvariantCulture))];
        Console.WriteLine($"{what,-8}{level,5}{extra,6}   {shown[0],5}{shown[1],6}{shown[2],4}{shown[3],4}   {shown[4],5}{shown[5],4}");
    }
}
