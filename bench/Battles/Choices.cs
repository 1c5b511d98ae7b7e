using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Stage = (int Area, Vellmarch.Shared.Tables.QuestObject Quest);

/// <summary>
/// Which choices are never the best: companions, elements, devotion, fittings, and all that a legion is made of. The same battles are
/// played with each of the things that one chooses between. Where everybody wins or loses, nothing can be seen, so companies are as many
/// levels below a stage as it takes for them to win about half of the battles.
/// </summary>
internal sealed class Choices(World world, string content, Stage[] story, Leader lead, int battles)
{
    private const int War = 6201, BestQuality = 5;

    private static readonly int[] Usual = [0, 2000, 2016, 2036], Advised = [2000, 2036, 0, 2016], Troops = [3101, 3102, 3103, 3104];

    /// <summary>Two commanders with each of the skills that they can call.</summary>
    private static readonly (string Call, int[] Who)[] Commanders =
        [("Ring", [2000, 2001]), ("Bell", [2012, 2013]), ("Mud", [2016, 2017]), ("Kettle", [2032, 2033])];

    private readonly string tables = Path.Combine(content, "StaticData");

    /// <summary>Whether a company wins in a stage, so many levels below it.</summary>
    private delegate bool Trial(Stage stage, int seed, int below);

    /// <param name="kinds">The kinds of choices, or the beginnings of their names; all without any.</param>
    public void Measure(string[] kinds)
    {
        Console.WriteLine("points of a hundred victories above the average, and in how many stages it is probably the best and the worst");
        (string Name, Action Compare)[] all =
        [
            ("companions", CompareCompanions), ("elements", CompareElements), ("devotion", CompareDevotion), ("fittings", CompareFittings),
            ("legions", CompareLegions),
        ];
        foreach ((_, Action compare) in all.Where(one => kinds.Length == 0 || kinds.Any(one.Name.StartsWith)))
            compare();
    }

    /// <summary>Each companion with two others of as many stars.</summary>
    private void CompareCompanions()
    {
        foreach (IGrouping<int, UnitDataObject> equals in Companions.GroupBy(static unit => unit.rare).OrderBy(static group => group.Key))
        {
            Compare($"companions of {equals.Key} stars", story, equals.Select(unit => (
                $"{unit.id} {unit.name}", (Trial)((stage, seed, below) =>
                {
                    int[] three = [unit.id, .. Some(2, equals.Where(other => other != unit), seed)];
                    new Random(seed).Shuffle(three);
                    return Wins(stage, seed, [0, .. three], below);
                }))));
        }
    }

    private void CompareElements() => Compare("elements", story, Enumerable.Range(1, 6).Select(element =>
    {
        World changed = new(content);
        foreach (int id in Usual)
            changed.Data.GetUnitData(id)!.element = element;
        return ($"{(Element)element}", (Trial)((stage, seed, below) => Wins(stage, seed, Usual, below, where: changed)));
    }));

    /// <summary>A whole branch, learned by everybody.</summary>
    private void CompareDevotion()
    {
        foreach (IGrouping<string?, UnitDataObject> alike in Companions.Where(static unit => unit.rare == 3).GroupBy(
            static unit => unit.talent))
        {
            TalentNode[] nodes = Json.Read<TalentNode[]>(File.ReadAllText(Path.Combine(tables, "Talent", $"{alike.Key}.txt")))!;
            Compare($"devotion of the {alike.Key}", story, nodes.GroupBy(static node => node.devotionTalentType).Select(branch =>
            {
                List<TalentInfo> learned =
                    [.. branch.Select(static node => new TalentInfo { id = node.id, abilityType = node.abilityType })];
                return ($"{branch.Key}", (Trial)((stage, seed, below) => Wins(
                    stage, seed, Some(4, alike, seed), below, unit => unit.to = new Talent { talent = learned })));
            }));
        }
    }

    /// <summary>All fittings of the best weapons for the same value.</summary>
    private void CompareFittings()
    {
        WeaponDesignTable designs = WeaponDesignTable.ParseDesignData(File.ReadAllText(Path.Combine(tables, "Weapon_C.json")));
        foreach (WeaponDesignData design in designs.Rows.Where(static design => design.rare == BestQuality))
        {
            UnitDataObject[] carriers = [.. Companions.Where(unit =>
                unit.rare > 2 && design.CanBeCarriedBy(unit, world.Data.GetClassData(unit._class)!.cluster))];
            Compare($"fittings of {design.type}", story, design.GetBaseTypes().Select((value, place) => (
                $"{(Property)value}", (Trial)((stage, seed, below) => Wins(stage, seed, Some(4, carriers, seed), below, unit =>
                    (unit.wo!.id, unit.wo.reform) = (design.id, [place, place, place, place, place]))))));
        }
    }

    private void CompareLegions()
    {
        Stage[] places = [.. world.Data.ReadQuests(War).Select(static quest => (War, quest))];
        Compare("formations", places, Enumerable.Range(1, 4).Select(formation => (
            $"formation {formation}", (Trial)((place, seed, below) => WinsWar(place, seed, below, Mix(seed), Advised, formation)))));
        Compare("three troops of a kind", places, Troops.Select(kind => (
            world.Data.GetUnitData(kind)!.name!, (Trial)((place, seed, below) =>
                WinsWar(place, seed, below, [kind, kind, kind, .. Mix(seed)[..2]], Advised, 1 + seed % 4)))));
        Compare("leader and adviser", places,
            from first in Enumerable.Range(0, Commanders.Length)
            from second in Enumerable.Range(first, Commanders.Length - first)
            let pair = (int[])[Commanders[first].Who[0], Commanders[second].Who[1]]
            select ($"{Commanders[first].Call} and {Commanders[second].Call}", (Trial)((place, seed, below) =>
                WinsWar(place, seed, below, Mix(seed), pair, 1 + seed % 3))));

        static int[] Mix(int seed) => new Random(seed).GetItems(Troops, 5);
    }

    private IEnumerable<UnitDataObject> Companions => world.Data.Units.Where(static unit => unit.order > 0);

    private static int[] Some(int count, IEnumerable<UnitDataObject> units, int seed)
    {
        int[] ids = [.. units.Select(static unit => unit.id)];
        new Random(seed).Shuffle(ids);
        return [.. ids.Take(count)];
    }

    private bool Wins(Stage stage, int seed, int[] company, int below, Action<UnitSaveData>? equip = null, World? where = null) =>
        (where ?? world).Play(stage, seed, company, lead, World.Computer, below, equip: equip).HasWon;

    /// <summary>Legions are strong for their level, so they begin ten above the place's.</summary>
    private bool WinsWar(Stage place, int seed, int below, int[] troops, int[] commanders, int formation) =>
        Wars.Play(world.Data, place.Quest, seed, troops, Math.Max(1, place.Quest.levels![0] + 10 - below), commanders, formation).HasWon;

    private void Compare(string kind, Stage[] stages, IEnumerable<(string Name, Trial Wins)> alternatives)
    {
        const int Draws = 400;
        (string Name, Trial Wins)[] choices = [.. alternatives];
        double[] points = new double[choices.Length], best = new double[choices.Length], worst = new double[choices.Length];
        Random dice = new(1);
        foreach (Stage stage in stages)
        {
            int below = FindEven(stage, choices);
            double[] won = [.. ParallelEnumerable.Range(0, choices.Length * battles).AsOrdered().Select(i =>
                choices[i / battles].Wins(stage, i % battles, below) ? 1d : 0).Chunk(battles).Select(static results => results.Average())];
            for (int i = 0; i < won.Length; i++)
                points[i] += 100 * (won[i] - won.Average()) / stages.Length;
            // The best of a few battles may have been lucky: a stage is shared out by how likely each is to be the best.
            for (int draw = 0; draw < Draws; draw++)
            {
                double[] drawn = [.. won.Select(share => share + Luck(share))];
                best[Array.IndexOf(drawn, drawn.Max())] += 1d / Draws;
                worst[Array.IndexOf(drawn, drawn.Min())] += 1d / Draws;
            }
        }
        Console.WriteLine($"\n{kind}: {best.Count(static share => share < 0.5)} of {choices.Length} are never the best");
        foreach (int i in Enumerable.Range(0, choices.Length).OrderByDescending(i => points[i]))
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture, $"  {choices[i].Name,-24}{points[i],6:+0.0;-0.0}{best[i],6:0.0}{worst[i],6:0.0}"));

        // By how much a share of so many battles may be wrong.
        double Luck(double share) => Math.Sqrt((share * (1 - share) + 0.5 / battles) / battles)
            * Math.Sqrt(-2 * Math.Log(1 - dice.NextDouble())) * Math.Cos(2 * Math.PI * dice.NextDouble());
    }

    /// <summary>How many levels below a stage about half of the battles are won.</summary>
    private static int FindEven(Stage stage, (string Name, Trial Wins)[] choices)
    {
        const int Step = 3, Most = 30, Tries = 36;
        int below = 0;
        while (below < Most && Enumerable.Range(0, Tries).AsParallel().Count(
            seed => choices[seed % choices.Length].Wins(stage, seed, below)) > Tries / 2)
            below += Step;
        return below;
    }
}
