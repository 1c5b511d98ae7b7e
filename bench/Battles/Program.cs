using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Shared.Tables;

// Battles CONTENT                  plays every stage once
// Battles CONTENT balance BATTLES  how several companies fare in each stage; areas (3) and stages (4-1) can follow
// Battles CONTENT need BATTLES     what automatic play and a careful player win in each stage, and below its level; the same
// Battles CONTENT blunders BATTLES at how many turns of the computer a player would laugh, with examples; the same
// Battles CONTENT courage BATTLES  sets the level that earns extra to one at which care is needed, and enough; the same
// Battles CONTENT compare BATTLES  lets the computer player and a simple one meet on both sides
// Battles CONTENT wars BATTLES     which legions win where; another area than the war's can follow
// Battles CONTENT cellar BATTLES   how much health the bosses of guilds lose in one visit
// Battles CONTENT worth BATTLES    what each companion adds to a company, best seen with "-6"
// Battles CONTENT choices BATTLES  which companions, talents, fittings and legions are never the best; areas and a kind can follow
// Battles CONTENT arena BATTLES    how often those who attack in the arena beat a company of their own level
// Battles CONTENT speed            how long battles take, and how much memory they ask for
// Battles CONTENT show AREA STAGE  prints the orders of a battle and their results
// "+3" or "-5" anywhere lets the companies come with so many levels more or fewer than the stage has, "dusk" or "dark" changes the
// difficulty.
// The last word can say who leads the company: "careful" thinks two rounds ahead, "simple" strikes as hard as it can, "newcomer"
// knows only how to walk and to strike, "waits" only ends turns, and "runs" keeps away from its foes. Nobody should win by those two.
Dictionary<string, int> complaints = [];
Complaints.Heard = (_, text) =>
{
    lock (complaints)
        complaints[text] = complaints.GetValueOrDefault(text) + 1;
};
int ahead = args.FirstOrDefault(static word => word[0] is '+' or '-') is { } levels ? int.Parse(levels, CultureInfo.InvariantCulture) : 0;
string content = args[0];
World world = new(content) { Ahead = ahead, Difficulty = args.Contains("dark") ? 2 : args.Contains("dusk") ? 1 : 0 };
args = [.. args.Where(static word => word[0] is not ('+' or '-') && word is not ("dusk" or "dark"))];
(int Area, QuestObject Quest)[] stages = world.GetStages();
(string Name, int[] Units)[] companies =
[
    ("usual", [0, 2000, 2016, 2036, 2008]),
    ("recruits", [0, 2003, 2019, 2039, 2011]),
    ("blades", [0, 2000, 2004, 2008, 2028]),
    ("far off", [0, 2016, 2020, 2032, 2036]),
    ("quick", [0, 2012, 2024, 2028, 2040]),
    ("heavy", [0, 2044, 2008, 2036, 2040]),
];
switch (args.ElementAtOrDefault(1) ?? "")
{
    case "balance":
        Console.WriteLine("won in %, turns, health left in %");
        Console.WriteLine($"{"",-8}{string.Concat(companies.Select(static company => $"{company.Name,-18}"))}");
        foreach ((int Area, QuestObject Quest) stage in ChosenStages())
        {
            IEnumerable<string> results = companies.Select(company => Sum(Number(2), seed => Play(stage, seed, company.Units)));
            Console.WriteLine($"{$"{stage.Area}-{stage.Quest.id}",-8}{string.Join("    ", results)}");
        }
        break;

    case "need":
        Need.Measure(world, ChosenStages(), companies, Number(2));
        break;

    case "blunders":
        Blunders.Measure(world, ChosenStages(), companies, Number(2));
        break;

    case "courage":
        Courage.Set(args[0], world, ChosenStages(), companies, Number(2));
        break;

    case "compare":
        (string Name, Leader Lead)[] leaders = [("simple", World.Simple), ("computer", World.Computer)];
        foreach (((string Name, Leader Lead) own, (string Name, Leader Lead) others) in leaders.SelectMany(
            own => leaders.Select(others => (own, others))))
        {
            string all = Sum(Number(2) * stages.Length, i =>
                world.Play(stages[i % stages.Length], i, companies[0].Units, own.Lead, others.Lead));
            Console.WriteLine($"{own.Name,8} with the company, {others.Name,8} against it: {all} (won in %, turns, health left in %)");
        }
        break;

    case "wars":
        Wars.Measure(world, args.Length > 3 ? Number(3) : 6201, Number(2));
        break;

    case "cellar":
        Cellars.Measure(world, companies, Number(2));
        break;

    case "arena":
        Bouts.Measure(world, companies, Number(2));
        break;

    case "worth":
        Companions.Measure(world, Number(2), (stage, seed, company) => Play(stage, seed, company));
        break;

    case "choices":
        new Choices(world, content, ChosenStages(), LeaderOf(args[^1]), Number(2)).Measure(
            [.. args.Skip(3).Where(static word => word != "careful" && !char.IsAsciiDigit(word[0]))]);
        break;

    case "speed":
        Speed.Measure(world, companies[0].Units);
        break;

    case "show":
        (int Area, QuestObject Quest) shown = stages.First(stage => stage.Area == Number(2) && stage.Quest.id == Number(3));
        Console.WriteLine(Play(shown, 1, companies[0].Units, Tell));
        break;

    default:
        foreach ((int Area, QuestObject Quest) stage in stages)
            Console.WriteLine($"{stage.Area}-{stage.Quest.id} {Play(stage, 1, companies[0].Units)}");
        break;
}

foreach ((string text, int count) in complaints.OrderByDescending(static pair => pair.Value).Take(8))
    Console.WriteLine($"x{count} {text}");

int Number(int place) => int.Parse(args[place], CultureInfo.InvariantCulture);

(int Area, QuestObject Quest)[] ChosenStages()
{
    string[] chosen = [.. args.Skip(3).Where(static word => char.IsAsciiDigit(word[0]))];
    return [.. stages.Where(stage =>
        chosen.Length == 0 || chosen.Contains($"{stage.Area}") || chosen.Contains($"{stage.Area}-{stage.Quest.id}"))];
}

World.Outcome Play(
    (int Area, QuestObject Quest) stage, int seed, int[] company, Action<StageCommand, IReadOnlyList<Happening>>? told = null) =>
    world.Play(stage, seed, company, LeaderOf(args[^1]), World.Computer, told: told);

Leader LeaderOf(string word) => word switch
{
    "careful" => world.Careful,
    "simple" => World.Simple,
    "newcomer" => World.New,
    "waits" => World.Waiting,
    "runs" => World.Running,
    _ => World.Computer,
};

static string Sum(int battles, Func<int, World.Outcome> play) =>
    World.Outcome.Sum([.. Enumerable.Range(0, battles).AsParallel().Select(play)]);

static void Tell(StageCommand order, IReadOnlyList<Happening> news)
{
    Console.WriteLine($"> {order.type} {order.subUnitIdx} {order.sklID} {order.Cell}");
    foreach (Happening one in news)
        Console.WriteLine($"  {one}");
}
