using System.Globalization;
using Vellmarch.Shared.Tables;

/// <summary>
/// Whether battles need the player: how many of a hundred are won by automatic play and by somebody careful, at a stage's level, and five
/// and ten levels below. Stages are balanced by this table.
/// </summary>
internal static class Need
{
    private static readonly int[] Below = [0, 5, 10];

    public static void Measure(World world, (int Area, QuestObject Quest)[] stages, (string Name, int[] Units)[] companies, int battles)
    {
        (string Name, Leader Lead)[] leaders = [("automatic", World.Computer), ("careful", world.Careful)];
        Console.WriteLine($"won in %, by levels below the stage's\n{"",-8}{string.Concat(leaders.Select(static one => $"{one.Name,-20}"))}");
        Console.WriteLine($"{"",-8}{string.Concat(leaders.Select(static _ => $"{string.Concat(Below.Select(static one => $"{one,5}")),-20}"))}");
        foreach (IGrouping<int, (int Area, QuestObject Quest)> area in stages.GroupBy(static stage => stage.Area))
        {
            double[][] all = [.. area.Select(stage =>
            {
                double[] won = [.. leaders.SelectMany(leader => Below.Select(below => 100 * Enumerable.Range(0, battles).AsParallel().Average(
                    seed => world.Play(stage, seed, companies[seed % companies.Length].Units, leader.Lead, World.Computer, below).HasWon
                        ? 1d : 0)))];
                Tell($"{stage.Area}-{stage.Quest.id}", won);
                return won;
            })];
            Tell($"area {area.Key}", [.. all[0].Select((_, column) => all.Average(won => won[column]))]);
        }
    }

    private static void Tell(string what, double[] won) => Console.WriteLine(
        $"{what,-8}{string.Join("     ", won.Chunk(Below.Length).Select(
            static part => string.Concat(part.Select(static one => one.ToString("0", CultureInfo.InvariantCulture).PadLeft(5)))))}");
}
