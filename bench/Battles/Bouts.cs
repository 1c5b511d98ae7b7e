/*
 * Prints one row per level, with a column for each company as attacker. Measure sets every
 * attacker against the companies in turn, and LayOut puts the defenders into an arena quest for a
 * single battle. The computer leads both sides.
 */
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

/// <summary>Lets companies of the same level meet in the arena. About half of the attacks should succeed at every level.</summary>
internal static class Bouts
{
    private const int Area = 6101;

    private static readonly int[] Levels = [15, 30, 45, 60, 75, 90];

    public static void Measure(World world, (string Name, int[] Units)[] companies, int battles)
    {
        Console.WriteLine("attacks won in %, turns, health left in %");
        Console.WriteLine($"{"",-8}{string.Concat(companies.Select(static company => $"{company.Name,-18}"))}all");
        QuestObject[] grounds = [.. world.Data.ReadQuests(Area)];
        foreach (int level in Levels)
        {
            // Each defender comes up exactly battles times: with 3 companies and 10 battles, i
            // runs from 0 to 29. As i is also the seed, all attackers get the same series.
            World.Outcome[][] results = [.. companies.Select(own => Enumerable.Range(0, battles * companies.Length).AsParallel().Select(i =>
            {
                QuestObject ground = LayOut(world, grounds[i % grounds.Length], companies[i % companies.Length].Units, level);
                return world.Play((Area, ground), i, own.Units, World.Computer, World.Computer);
            }).ToArray())];
            // The last column pools all single battles of the level.
            IEnumerable<string> sums = results.Append([.. results.SelectMany(static one => one)]).Select(World.Outcome.Sum);
            Console.WriteLine($"{level,-8}{string.Join("    ", sums)}");
        }
    }

    private static QuestObject LayOut(World world, QuestObject ground, int[] defenders, int level)
    {
        // Battles run in parallel and share the grounds, so each changes only its own copy.
        QuestObject field = Json.Copy(ground);
        field.levels = [level];
        // Zip ends with the shorter list, so places without a defender vanish from the field.
        field.enemys = [.. field.enemys!.Zip(defenders, (place, id) =>
        {
            (place.id, place.aiType) = (id, (int)AIType.SkillBySkillType);
            place.wo = world.ArmOf(id, level);
            return place;
        })];
        return field;
    }
}
