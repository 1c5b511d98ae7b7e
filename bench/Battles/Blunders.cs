using System.Globalization;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;

/// <summary>
/// How often the computer does something at which a player would laugh, or be angry: in a thousand turns of a company that plays by itself,
/// of guests, and of foes. Tells examples, and why battles were lost.
/// </summary>
internal static class Blunders
{
    /// <summary>How many examples of each kind are told at most.</summary>
    private const int Examples = 5;

    private static readonly GameState.Turn[] Sides = [GameState.Turn.Player, GameState.Turn.Guest, GameState.Turn.Enemy];

    public static void Measure(World world, (int Area, QuestObject Quest)[] stages, (string Name, int[] Units)[] companies, int battles)
    {
        Witness[] all = [.. Enumerable.Range(0, stages.Length * battles).AsParallel().AsOrdered().Select(i =>
        {
            ((int Area, QuestObject Quest) stage, int seed) = (stages[i / battles], i % battles);
            (string name, int[] units) = companies[seed % companies.Length];
            Witness witness = new($"{stage.Area}-{stage.Quest.id}, seed {seed}, {name}");
            world.Play(stage, seed, units, witness.Watch, witness.Watch);
            return witness;
        })];
        double[] turns = [.. Sides.Select(side => Math.Max(1, all.Sum(one => one.Turns.GetValueOrDefault(side))) / 1000d)];
        IGrouping<string, Blunder>[] kinds =
            [.. all.SelectMany(static one => one.Seen).GroupBy(static one => one.Kind).OrderByDescending(static kind => kind.Count())];
        Console.WriteLine($"{"in 1,000 turns",-45}{"company",9}{"guests",9}{"foes",9}");
        foreach (IGrouping<string, Blunder> kind in kinds)
            Tell(kind.Key, kind);
        Tell("all", all.SelectMany(static one => one.Seen));
        foreach (IGrouping<string, Witness> end in all.GroupBy(static one => one.End).OrderByDescending(static end => end.Count()))
            Console.WriteLine($"{end.Key,-45}{end.Count(),9}");
        foreach (IGrouping<string, Blunder> kind in kinds)
        {
            Console.WriteLine($"\n{kind.Key}, such as");
            foreach (Blunder[] part in kind.Chunk(1 + kind.Count() / Examples))
                Console.WriteLine($"  {part[0].Tale}");
        }

        void Tell(string what, IEnumerable<Blunder> seen)
        {
            ILookup<GameState.Turn, Blunder> found = seen.ToLookup(static one => one.Side);
            Console.WriteLine($"{what,-45}{string.Concat(Sides.Select(
                (side, i) => (found[side].Count() / turns[i]).ToString("0.0", CultureInfo.InvariantCulture).PadLeft(9)))}");
        }
    }
}

/// <summary>Something that a player would laugh at, and who did it.</summary>
internal readonly record struct Blunder(string Kind, GameState.Turn Side, string Tale);
