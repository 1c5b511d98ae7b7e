using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

var root = args[0];
var data = new FolderData(root);
Dictionary<string, int> complaints = [];
Complaints.Heard = (isError, text) => { lock (complaints) complaints[text] = complaints.GetValueOrDefault(text) + 1; };
List<(int Area, QuestObject Quest)> stages =
[
    .. from file in Directory.GetFiles(Path.Combine(root, "StaticData", "QuestData")).Order()
       where int.TryParse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture, out _)
       from quest in Json.Read<QuestObject[]>(File.ReadAllText(file))!
       select (int.Parse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture), quest),
];
var own = stages.FindAll(stage => stage.Quest.allies?.Any(slot => slot.id == UnitSlot.TeamMember) == true);
Console.WriteLine($"{stages.Count} stages, {own.Count} with a company");
int main = data.Kinds.Where(UnitDataObject.IsMyMainUnit).Min();
int[] company = [main, 2000, 2016, 2036];

StageSettings Settings(QuestObject quest, int seed, bool strong, bool tells = true)
{
    var level = strong ? Math.Max(quest.levels.At(0), 1) + 5 : 1;
    return new StageSettings { Seed = seed, Tells = tells, Team = [.. company.Select(id => new TeamMember(id, level, "U"))] };
}

(StageBattle Battle, int Orders, int Happenings, string Digest) Play(QuestObject quest, StageSettings settings, bool digest = false, bool saves = false)
{
    using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
    var battle = StageBattle.Begin(data, quest, settings, out var told);
    var (orders, happenings) = (0, 0);
    void Note(IReadOnlyList<Happening> list)
    {
        happenings += list.Count;
        if (digest)
        {
            foreach (var one in list)
                hash.AppendData(JsonSerializer.SerializeToUtf8Bytes(one, Json.Options));
        }
    }

    Note(told);
    var computer = new ComputerPlayer(battle);
    while (!battle.IsOver)
    {
        var unit = battle.Ready.First();
        foreach (var order in computer.Decide(unit))
        {
            if (battle.IsOver)
                break;
            Note(battle.Do(order));
            orders++;
            if (saves)
            {
                battle = StageBattle.Resume(data, quest, Json.Read<StageSaveData>(Json.Write(battle.Save()))!);
                computer = new ComputerPlayer(battle);
            }
        }
        if (orders > 20000)
            throw new InvalidOperationException("endless");
    }
    return (battle, orders, happenings, Convert.ToHexString(hash.GetHashAndReset()));
}

if (args.Contains("fuzz"))
{
    // Whole tables: any unit with any four skills and a partner behind it, on any stage.
    var kinds = data.Kinds.Where(id => id >= 0 && data.GetUnitData(id)!.maxHP > 0).ToArray();
    var skills = data.Tables.Skills.Where(skill => skill.id > 0).Select(skill => skill.id).ToArray();
    Dictionary<string, int> kindsOfNews = [], problems = [];
    var (battles, twice, replayed, resumed) = (0, 0, 0, 0);
    var clock = Stopwatch.StartNew();
    Parallel.For(0, int.Parse(args[2]), seed =>
    {
        var random = new Random(seed);
        var (area, quest) = own[random.Next(own.Count)];
        var settings = new StageSettings { Seed = seed, Team = [.. Enumerable.Range(0, 6).Select(_ => new TeamMember(random.Next(6) == 0 ? 2030 : kinds[random.Next(kinds.Length)], Math.Max(1, quest.levels.At(0) + 3), "U",
            [.. Enumerable.Range(0, 4).Select(_ => skills[random.Next(skills.Length)])], kinds[random.Next(kinds.Length)]))] };
        try
        {
            List<StageCommand> orders = [];
            List<string> Run(int how)
            {
                List<string> lines = [];
                var battle = StageBattle.Begin(data, quest, settings, out var told);
                var next = 0;
                void Take(IReadOnlyList<Happening> news)
                {
                    foreach (var one in news) lines.Add(JsonSerializer.Serialize(one, Json.Options));
                    if (how == 0)
                        lock (kindsOfNews)
                            foreach (var one in news)
                            {
                                var name = one.GetType().Name + (one is Happening.Acted acted ? " " + acted.As : one is Happening.Struck struck ? " " + struck.Result : "");
                                kindsOfNews[name] = kindsOfNews.GetValueOrDefault(name) + 1;
                            }
                }
                Take(told);
                if (how == 2) // replay of the orders alone, with a curious player who looks at everything in between
                    foreach (var order in orders)
                    {
                        foreach (var unit in battle.Units.ToArray()) new ComputerPlayer(battle).Decide(unit);
                        Take(battle.Do(order));
                    }
                else
                    while ((!battle.IsOver || (!battle.HasWon && next < 400)) && next < 3000)
                        foreach (var order in Choose())
                        {
                            if (battle.IsOver && order.type != StageCommand.CommandType.Retry) break;
                            next++;
                            if (how == 0 && next % 7 == 0) TryNonsense();
                            if (how == 0) orders.Add(order);
                            Take(battle.Do(order));
                            if (how == 3)
                            {
                                var old = battle;
                                battle = StageBattle.Resume(data, quest, Json.Read<StageSaveData>(Json.Write(battle.Save()))!);
                                foreach (var (x, y) in old.Units.Zip(battle.Units))
                                {
                                    foreach (var property in Enum.GetValues<Vellmarch.Shared.Tables.Battle.Property>())
                                        if (x.GetProperty(property) != y.GetProperty(property)) Mind($"property {property}", seed);
                                    foreach (var field in typeof(Unit).GetFields(System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic))
                                        if ((field.FieldType.IsPrimitive || field.FieldType.IsEnum || field.FieldType == typeof(string) || field.FieldType == typeof(Point)) && !Equals(field.GetValue(x), field.GetValue(y)) && !field.Name.Contains("eedCalc") && !field.Name.Contains("SkillKnown") && !field.Name.Contains("cachedUnitE"))
                                            Mind($"field {field.Name} {field.GetValue(x)} {field.GetValue(y)}", seed);
                                    if (x.CanUnitChange() != y.CanUnitChange()) Mind("CanUnitChange", seed);
                                    if (x.Skills.Count != y.Skills.Count) Mind($"skills", seed);
                                    if ((x.BeforeUnit is null) != (y.BeforeUnit is null)) Mind($"before", seed);
                                    if ((x.ChangedUnit is null) != (y.ChangedUnit is null)) Mind($"changed", seed);
                                }
                            }
                        }
                return lines;

                void Mind(string what, int seed) { lock (problems) problems["! " + what] = problems.GetValueOrDefault("! " + what) + 100; }

                List<StageCommand> Choose()
                {
                    if (battle.IsOver)
                        return [new StageCommand { type = StageCommand.CommandType.Retry }];
                    var unit = battle.Ready.First();
                    if (unit.CanUnitChange())
                        return [new StageCommand { type = StageCommand.CommandType.UnitChange, subUnitIdx = unit.initIdx }];
                    if (unit is { supportBuffOn: true, supporterUnit: not null })
                        return [new StageCommand { type = StageCommand.CommandType.SupportBuff, subUnitIdx = unit.initIdx }];
                    return new ComputerPlayer(battle).Decide(unit);
                }

                // What no honest player would send is refused, and leaves no trace.
                void TryNonsense()
                {
                    var before = Json.Write(battle.Save());
                    for (var i = 0; i < 10; i++)
                    {
                        var unit = battle.Units.Concat(battle.CurrentTurnDeadUnits).ElementAt(random.Next(battle.Units.Count));
                        var nonsense = new StageCommand { type = (StageCommand.CommandType)random.Next(12), subUnitIdx = unit.initIdx, sklID = unit.Skills.Count > 0 ? unit.Skills[random.Next(unit.Skills.Count)].skill.id : 5, objCellX = random.Next(-3, 60), objCellY = random.Next(-3, 60) };
                        if (nonsense.type is StageCommand.CommandType.ServerEffects or StageCommand.CommandType.Retry or StageCommand.CommandType.Activated or StageCommand.CommandType.UnitChange or StageCommand.CommandType.SupportBuff or StageCommand.CommandType.StopSinging) continue;
                        if (nonsense.type == StageCommand.CommandType.Skill && battle.Board.IsInside(new Point(nonsense.objCellX, nonsense.objCellY))) continue;
                        if (nonsense.type == StageCommand.CommandType.Skill && data.Tables.GetSkill(nonsense.sklID)!.IsSong) continue;
                        if (nonsense.type == StageCommand.CommandType.Move && battle.Board.IsInside(new Point(nonsense.objCellX, nonsense.objCellY))) continue;
                        try { battle.Do(nonsense); lock (problems) problems["taken: " + nonsense.type] = problems.GetValueOrDefault("taken: " + nonsense.type) + 1; }
                        catch (InvalidOperationException) { }
                    }
                    if (Json.Write(battle.Save()) != before) lock (problems) problems["nonsense leaves traces"] = 1;
                }
            }
            var first = Run(0);
            Interlocked.Increment(ref battles);
            if (!first.SequenceEqual(Run(1))) { Interlocked.Increment(ref twice); }
            if (!first.SequenceEqual(Run(2))) { Interlocked.Increment(ref replayed); lock (problems) problems[$"replay {seed}"] = 1; }
            var again = Run(3);
            if (!first.SequenceEqual(again))
            {
                Interlocked.Increment(ref resumed);
                var at = first.Zip(again).TakeWhile(pair => pair.First == pair.Second).Count();
                lock (problems) problems[$"resume {seed} {area}.{quest.id} at {at}: {string.Join("\n      ", first.Skip(at - 2).Take(3).Select(line => line[..Math.Min(230, line.Length)]))}\n   -> {again.ElementAtOrDefault(at)}"] = 1;
            }
        }
        catch (Exception problem)
        {
            var text = $"{problem.GetType().Name} {System.Text.RegularExpressions.Regex.Replace(problem.Message, "[0-9]+", "#")} {string.Join(" < ", (problem.StackTrace ?? "").Split('\n').Take(4).Select(line => line.Trim().Split('(')[0]))}";
            lock (problems) problems[text] = problems.GetValueOrDefault(text) + 1;
        }
    });
    Console.WriteLine($"{battles} battles of every kind of unit and skill in {clock.Elapsed.TotalSeconds:0} s: {twice} differ when played twice, {replayed} when replayed with previews between, {resumed} when saved after every order");
    foreach (var (text, count) in problems.OrderByDescending(pair => pair.Value).Take(14)) Console.WriteLine($"  x{count} {text}");
    Console.WriteLine(string.Join(", ", kindsOfNews.OrderByDescending(pair => pair.Value).Select(pair => $"{pair.Key} {pair.Value}")));
    foreach (var (text, count) in complaints.OrderByDescending(static pair => pair.Value).Take(8)) Console.WriteLine($"complaint x{count}: {text}");
    return;
}

if (args.Contains("part"))
{
    var (area, quest) = own.First(stage => stage.Area == int.Parse(args[2]) && stage.Quest.id == int.Parse(args[3]));
    List<string> Lines(bool saves)
    {
        List<string> lines = [];
        var battle = StageBattle.Begin(data, quest, Settings(quest, 7, true), out var told);
        battle.Rules.Dice.Record = [];
        lines.AddRange(told.Select(one => JsonSerializer.Serialize(one, Json.Options)));
        while (!battle.IsOver)
            foreach (var order in new ComputerPlayer(battle).Decide(battle.Ready.First()))
            {
                if (battle.IsOver) break;
                lines.Add("> " + order);
                lines.AddRange(battle.Do(order).Select(one => JsonSerializer.Serialize(one, Json.Options)));
                lines.AddRange(battle.Rules.Dice.Record!.Select(roll => "    " + roll));
                lines.Add(JsonSerializer.Serialize(battle.Save(), Json.Options));
                if (saves)
                {
                    var old = battle;
                    battle = StageBattle.Resume(data, quest, Json.Read<StageSaveData>(Json.Write(battle.Save()))!);
                    foreach (var (x, y) in old.Units.Zip(battle.Units))
                    {
                        foreach (var property in Enum.GetValues<Vellmarch.Shared.Tables.Battle.Property>())
                            if (x.GetProperty(property) != y.GetProperty(property)) Console.WriteLine($"unit {x.initIdx} turn {old.gameState.TurnCount} {property}: {x.GetProperty(property)} became {y.GetProperty(property)}");
                        foreach (var field in typeof(Unit).GetFields(System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic))
                            if ((field.FieldType.IsPrimitive || field.FieldType.IsEnum || field.FieldType == typeof(string) || field.FieldType == typeof(Point)) && !Equals(field.GetValue(x), field.GetValue(y)))
                                Console.WriteLine($"unit {x.initIdx} {field.Name}: {field.GetValue(x)} became {field.GetValue(y)}");
                    }
                }
                battle.Rules.Dice.Record = [];
            }
        return lines;
    }
    var (a, b) = (Lines(false), Lines(true));
    var at = a.Zip(b).TakeWhile(pair => pair.First == pair.Second).Count();
    for (var i = Math.Max(0, at - 12); i < at; i++) Console.WriteLine("    " + a[i][..Math.Min(300, a[i].Length)]);
    var place = a[at].Zip(b[at]).TakeWhile(pair => pair.First == pair.Second).Count();
    Console.WriteLine($"at {place}\n- " + a[at][Math.Max(0, place - 200)..Math.Min(a[at].Length, place + 150)] + "\n+ " + b[at][Math.Max(0, place - 200)..Math.Min(b[at].Length, place + 150)]);
    return;
}

if (args.Contains("one"))
{
    var (area, quest) = own.First(stage => stage.Area == int.Parse(args[2]) && stage.Quest.id == int.Parse(args[3]));
    var battle = StageBattle.Begin(data, quest, Settings(quest, 1, true), out var told);
    foreach (var one in told) Console.WriteLine(one);
    var computer = new ComputerPlayer(battle);
    while (!battle.IsOver)
        foreach (var order in computer.Decide(battle.Ready.First()))
        {
            Console.WriteLine($"> {order.type} {order.subUnitIdx} {order.sklID} ({order.objCellX}, {order.objCellY})");
            if (!battle.IsOver)
                foreach (var one in battle.Do(order)) Console.WriteLine("  " + one);
        }
    return;
}

foreach (var (area, quest) in stages.Where(stage => stage.Area == 6201))
{
    var legion = new StageSettings { Seed = 3, Mode = Vellmarch.Shared.Tables.Battle.GameMode.Legion, Team = [.. quest.enemys!.Select(slot => new TeamMember(slot.id, Math.Max(1, quest.levels.At(0)), "U"))] };
    string Fight(bool saves)
    {
        var war = StageBattle.Begin(data, quest, legion, out var told);
        var lines = string.Concat(told);
        while (!war.IsOver)
        {
            lines += string.Concat(war.Do(new StageCommand { type = StageCommand.CommandType.Exchange }));
            if (saves) war = StageBattle.Resume(data, quest, Json.Read<StageSaveData>(Json.Write(war.Save()))!);
        }
        return $"won {war.HasWon} in {war.gameState.TurnCount} exchanges, {war.Units.Count} left {lines.GetHashCode()}";
    }
    Console.WriteLine($"war {quest.id}: {Fight(false)} {(Fight(false) == Fight(true) ? "also when saved" : "OTHERWISE WHEN SAVED")}");
}

foreach (var strong in (bool[])[false, true])
{
    var (won, orders, happenings, turns) = (0, 0, 0, 0);
    List<string> failed = [];
    List<(double Time, string Stage)> times = [];
    var watch = Stopwatch.StartNew();
    foreach (var (area, quest) in own)
    {
        var start = watch.Elapsed;
        try
        {
            var run = Play(quest, Settings(quest, 7, strong));
            won += run.Battle.HasWon ? 1 : 0;
            (orders, happenings, turns) = (orders + run.Orders, happenings + run.Happenings, turns + run.Battle.gameState.TurnCount);
        }
        catch (Exception problem) { failed.Add($"{area}.{quest.id} {problem.GetType().Name} {problem.Message} {problem.StackTrace?.Split('\n').FirstOrDefault()}"); }
        times.Add(((watch.Elapsed - start).TotalMilliseconds, $"{area}.{quest.id}"));
    }
    Console.WriteLine($"strong {strong}: {own.Count} battles in {watch.Elapsed.TotalSeconds:0.0} s, won {won}, orders {orders}, happenings {happenings}, turns {turns}, failed {failed.Count}; median {times.Select(t => t.Time).Order().ElementAt(times.Count / 2):0.0} ms, longest {string.Join(", ", times.OrderDescending().Take(3).Select(t => $"{t.Stage} {t.Time:0} ms"))}");
    foreach (var problem in failed.Take(12)) Console.WriteLine("  " + problem);
}

foreach (var (text, count) in complaints.OrderByDescending(static pair => pair.Value).Take(12))
    Console.WriteLine($"complaint x{count}: {text}");

if (args.Contains("quick"))
    return;

var differing = own.Where(stage => Play(stage.Quest, Settings(stage.Quest, 7, true), digest: true).Digest != Play(stage.Quest, Settings(stage.Quest, 7, true), digest: true).Digest).ToList();
Console.WriteLine($"same seed twice: {differing.Count} differ");
List<string> parted = [];
foreach (var (area, quest) in own)
{
    var straight = Play(quest, Settings(quest, 7, true), digest: true);
    var saved = Play(quest, Settings(quest, 7, true), digest: true, saves: true);
    if (straight.Digest != saved.Digest)
        parted.Add($"{area}.{quest.id}");
}
Console.WriteLine($"saved after every order: {parted.Count} go another way: {string.Join(' ', parted.Take(20))}");

{
    var (area, quest) = own.First(stage => stage.Area == 5 && stage.Quest.id == 6);
    var battle = StageBattle.Begin(data, quest, Settings(quest, 7, true), out _);
    var text = Json.Write(battle.Save());
    var clock = Stopwatch.StartNew();
    for (var i = 0; i < 500; i++) text = Json.Write(battle.Save());
    var write = clock.Elapsed.TotalMilliseconds / 500;
    clock.Restart();
    for (var i = 0; i < 500; i++) StageBattle.Resume(data, quest, Json.Read<StageSaveData>(text)!);
    Console.WriteLine($"a save: {text.Length / 1024} KB for {battle.Units.Count} units, {write:0.00} ms to write, {clock.Elapsed.TotalMilliseconds / 500:0.00} ms to resume");
}

foreach (var threads in (int[])[1, 2, 4, 8])
{
    var before = GC.GetTotalAllocatedBytes(true);
    var watch2 = Stopwatch.StartNew();
    var rounds = 4 * threads;
    Parallel.For(0, rounds, new ParallelOptions { MaxDegreeOfParallelism = threads }, round =>
    {
        foreach (var (_, quest) in own)
            Play(quest, Settings(quest, round, true, tells: false));
    });
    var count = rounds * own.Count;
    Console.WriteLine($"{threads} threads: {count / watch2.Elapsed.TotalSeconds:0} battles/s, {(GC.GetTotalAllocatedBytes(true) - before) / count / 1024} KB allocated each, heap {GC.GetTotalMemory(true) / 1048576} MB, process {Environment.WorkingSet / 1048576} MB");
}
