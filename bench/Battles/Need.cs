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
        (Leader Lead, int Below)[] columns = [.. leaders.SelectMany(static leader => Below.Select(below => (leader.Lead, below)))];
        Console.WriteLine("won in %, by levels below the stage's");
        Console.WriteLine($"{"",-8}{string.Concat(leaders.Select(static leader => $"{leader.Name,-20}"))}");
        string levels = string.Concat(Below.Select(static below => $"{below,5}"));
        Console.WriteLine($"{"",-8}{string.Concat(leaders.Select(_ => $"{levels,-20}"))}");
        foreach (IGrouping<int, (int Area, QuestObject Quest)> area in stages.GroupBy(static stage => stage.Area))
        {
            double[][] all = [.. area.Select(Play)];
            Tell($"area {area.Key}", [.. columns.Select((_, column) => all.Average(won => won[column]))]);
        }

        double[] Play((int Area, QuestObject Quest) stage)
        {
            ILookup<int, bool> results = ParallelEnumerable.Range(0, columns.Length * battles).Select(i =>
            {
                (int seed, int column) = Math.DivRem(i, columns.Length);
                (Leader lead, int below) = columns[column];
                return (column, world.Play(stage, seed, companies[seed % companies.Length].Units, lead, World.Computer, below).HasWon);
            }).ToLookup(static one => one.column, static one => one.HasWon);
            double[] won = [.. columns.Select((_, column) => results[column].Average(static hasWon => hasWon ? 100d : 0))];
            Tell($"{stage.Area}-{stage.Quest.id}", won);
            return won;
        }
    }

    private static void Tell(string what, double[] won) => Console.WriteLine(
        $"{what,-8}{string.Join("     ", won.Chunk(Below.Length).Select(
            static part => string.Concat(part.Select(static one => one.ToString("0", CultureInfo.InvariantCulture).PadLeft(5)))))}");
}
