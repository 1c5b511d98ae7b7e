using System.Diagnostics;
using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

var data = new TableData(Path.Combine(args[0], "StaticData"));
Dictionary<string, int> complaints = [];
Complaints.Heard = (_, text) => complaints[text] = complaints.GetValueOrDefault(text) + 1;
var areas = Directory.GetFiles(Path.Combine(args[0], "StaticData", "QuestData")).Select(Path.GetFileNameWithoutExtension)
    .Where(static name => int.TryParse(name, out _)).Select(static name => int.Parse(name!, CultureInfo.InvariantCulture)).Order();
var stages = areas.SelectMany(area => data.ReadQuests(area).Select(quest => (area, quest))).Where(static s => s.quest.allies?.Length > 0).ToArray();
int[] company = [data.Units.Where(static u => UnitDataObject.IsMyMainUnit(u.id)).Min(static u => u.id), 2000, 2016, 2036];
var clock = Stopwatch.StartNew();
int won = 0, turns = 0;
foreach (var (area, quest) in stages)
{
    var account = new UserDataObject { UID = "U", units = [.. company.Select(static id => new UnitObject { id = id, skill1 = -1, skill2 = -1, skill3 = -1 })] };
    var settings = StageSetUp.Make(data, quest, new StageParty { areaID = area, randTableSeed = 7, account = account, team = company });
    foreach (var unit in settings.units.Where(static u => u.team == 0)) unit.Lv = Math.Max(1, quest.levels![0]) + 5;
    var battle = StageBattle.Begin(data, quest, settings, out var told);
    var start = clock.Elapsed;
    var orders = 0;
    if (args.Contains("tell")) foreach (var one in told) Console.WriteLine(one);
    try
    {
        while (!battle.IsOver)
            foreach (var order in new ComputerPlayer(battle).Decide(battle.Ready.First()))
                if (!battle.IsOver)
                {
                    orders++;
                    told = battle.Do(order);
                    if (args.Contains("tell")) { Console.WriteLine("> " + order); foreach (var one in told) Console.WriteLine(one); }
                }
        won += battle.HasWon ? 1 : 0; turns += battle.gameState.TurnCount;
        Console.WriteLine($"{area}-{quest.id} {(battle.HasWon ? "won" : "LOST")} turn {battle.gameState.TurnCount} orders {orders} {(clock.Elapsed - start).TotalMilliseconds:0.0} ms");
    }
    catch (Exception problem) { Console.WriteLine($"{area}-{quest.id} {problem}"); }
    if (args.Contains("tell")) break;
}
Console.WriteLine($"{won} of {stages.Length} won, {turns} turns, {clock.Elapsed.TotalSeconds:0.0} s");
foreach (var (text, count) in complaints.OrderByDescending(static p => p.Value).Take(8)) Console.WriteLine($"x{count} {text}");
