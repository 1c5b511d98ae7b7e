/*
 * Checks the shipped stages in two ways: by reading their tables, and by playing the first one
 * against the computer. For the walking test, Cells gives the ground a unit covers, IsOpen tells
 * whether a cell can be entered, and Walk floods outwards from each ally to see which foes, other
 * units and named spots it reaches. Height is the one place that knows how the map is laid out
 * beyond its edges, and IsOpen and Walk rely on its 0 there. Tests that take a path run once for
 * each area file.
 */
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Server;
using Vellmarch.Server.Check;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle;

namespace Vellmarch.Tests.Content;

/// <summary>The stages that come with the game can be played: no unit stands in a wall, and every unit can be reached.</summary>
public sealed class StageContentTests
{
    private const string Folder = "StaticData/QuestData/";

    /// <summary>The first number of the objects that block their cell.</summary>
    private const int FirstClosing = 51;

    /// <summary>
    /// Has to stand above Units: static fields are set in the order of the text, and Units reads
    /// through this one.
    /// </summary>
    private static readonly ContentFolder Content = new(ShippedFolders.Content);

    /// <summary>
    /// ToDictionary throws on a repeated id, so two units with the same number stop these tests
    /// before they start.
    /// </summary>
    private static readonly Dictionary<int, UnitDataObject> Units =
        Read<UnitDataObject[]>("StaticData/Unit.txt").ToDictionary(static unit => unit.id);

    /// <summary>
    /// The character after the folder's 21 decides: "StaticData/QuestData/3.txt" has a digit there
    /// and is taken, QuestInfo.txt is not.
    /// </summary>
    public static TheoryData<string> Areas =>
        [.. Content.Below("StaticData/QuestData").Where(static path => char.IsDigit(path[Folder.Length]))];

    private static T Read<T>(string path) where T : class =>
        Json.TryRead(Content.Read(path)!, out T? table, out string problem) ? table : throw new InvalidDataException($"{path}: {problem}");

    [Fact]
    public void The_tables_hold_together() => Assert.Empty(ContentCheck.Run(ShippedFolders.Content));

    [Theory]
    [MemberData(nameof(Areas))]
    public void Every_stage_can_be_walked(string path)
    {
        // Faults are gathered and asserted at the end, so that one run names all of them in the
        // area.
        List<string> faults = [];
        foreach (QuestObject stage in Read<QuestObject[]>(path))
        {
            string who = $"{path} {stage.id}: ";
            UnitSlot[] company = stage.allies ?? [];
            UnitSlot[] others = [.. stage.enemys ?? [], .. stage.units ?? []];
            foreach (UnitSlot slot in company.Concat(others).Where(slot => !Cells(slot).All(cell => IsOpen(stage, cell))))
                faults.Add($"{who}{slot.id} does not fit at {slot.x}, {slot.y}");
            // Slots with a turn of 1 or more are left out here and may share a cell with others.
            // They still have to fit the ground and be reachable.
            foreach (IGrouping<Point, Point> crowd in company.Concat(others).Where(static slot => slot.turn < 1).SelectMany(Cells)
                .GroupBy(static cell => cell).Where(static cell => cell.Count() > 1))
                faults.Add($"{who}{crowd.Count()} stand at {crowd.Key.X}, {crowd.Key.Y}");

            // A goal is the middle cell of a slot, whatever the size of its unit, and the walk
            // towards it is that of a unit of one cell.
            Point[] goals = [.. others.Select(static slot => new Point(slot.x, slot.y)), .. Spots(stage)];
            foreach (UnitSlot slot in company)
            {
                HashSet<Point> reached = Walk(stage, new Point(slot.x, slot.y));
                foreach (Point goal in goals.Where(goal => !reached.Contains(goal)))
                    faults.Add($"{who}no way leads from {slot.x}, {slot.y} to {goal.X}, {goal.Y}");
            }
        }
        Assert.Empty(faults);
    }

    /// <summary>Paths are planned over lower things, even from a step above them, and then nobody would break them.</summary>
    [Fact]
    public void Things_that_close_a_way_are_too_high_to_be_climbed() =>
        Assert.All(Read<UnitDataObject[]>("StaticData/Props.txt"), static thing => Assert.True(thing.Height > 1));

    /// <summary>Whoever has to hold out for some turns cannot be fast.</summary>
    [Theory]
    [MemberData(nameof(Areas))]
    public void Only_stages_that_can_be_won_sooner_reward_few_turns(string path) =>
        Assert.All(Read<QuestObject[]>(path), static stage => Assert.False(
            stage.conditionTypes?.Contains(QuestConditionType.SurviveTurns) == true
                && stage.turnBonusThres?.Any(static turns => turns > 0) == true));

    [Fact]
    public void The_story_grows_harder_step_by_step()
    {
        // Carried over from one area to the next, so the order of QuestInfo.txt matters. After a
        // stage of level 7 the next may have 7 to 10; 6 or 11 fails. The very first may have at
        // most 3.
        int before = 0;
        foreach (QuestGroupObject area in Read<QuestGroupObject[]>(Folder + "QuestInfo.txt"))
        {
            if (area.groupCategory != QuestCategory.main)
                continue;
            foreach (QuestObject stage in Read<QuestObject[]>($"{Folder}{area.groupId}.txt"))
            {
                string who = $"{area.groupId}-{stage.id}";
                int level = stage.levels![0];
                Assert.True(level >= before && level <= before + 3, $"{who} jumps from level {before} to {level}");
                // Neighbours are compared in pairs, so levels must rise strictly: 5, 9, 14 passes
                // and 5, 5 fails.
                Assert.True(stage.levels.Zip(stage.levels.Skip(1)).All(static pair => pair.First < pair.Second), $"{who}: difficulties");
                // Foes who are many, or who have somebody great with them, are weaker than the companies that the stage is made for.
                Assert.All(stage.enemys!, enemy => Assert.InRange(enemy.GetLevel(0, stage.levels), level - 5, level + 3));
                before = level;
            }
        }
    }

    /// <summary>The first lesson leads to the ridge, next to the foes, where both blows may miss.</summary>
    [Fact]
    public void Whoever_follows_the_first_lesson_keeps_a_third_of_their_health()
    {
        const int Trivet = 4000, Pell = 2008;
        QuestObject stage = World.Quest(0, 0);
        // Each seed gives the battle another table of random numbers, so the promise has to hold
        // for a hundred courses of luck and not just for one.
        for (int seed = 1; seed <= 100; seed++)
        {
            StageSettingData settings = StageSetUp.Make(World.Data, stage, new StageParty { randTableSeed = seed });
            StageBattle battle = StageBattle.Begin(World.Data, stage, settings, out _);
            // Copied first, so that orders given inside the loop cannot disturb the list being
            // walked.
            foreach (Unit unit in battle.Ready.ToArray())
            {
                // Only these two move, and the move has to come before the order that ends the
                // unit's activity.
                if (unit.UnitID is Trivet or Pell)
                    battle.Do(StageCommand.BakeMoveCommand(unit.initIdx, unit.UnitID == Trivet ? new Point(3, 5) : new Point(2, 6), 1));
                battle.Do(StageCommand.BakeActivatedCommand(unit.initIdx, 1));
            }
            AI foes = new(battle);
            // The computer is asked for orders until the turn count leaves 1, so health is
            // measured after the foes have answered the first turn.
            while (battle.gameState.TurnCount == 1)
            {
                foreach (StageCommand order in foes.DecideNext().ToArray())
                    battle.Do(order);
            }
            Assert.All(battle.Units.Where(static unit => unit.Side == GameState.Turn.Player),
                static unit => Assert.True(unit.HP > unit.MaxHP / 3, $"{unit.Row?.name}: {unit.HP}"));
            Assert.Empty(battle.DeadUnits);
        }
    }

    /// <summary>Cells that a condition names: to reach, or to defend.</summary>
    private static IEnumerable<Point> Spots(QuestObject stage) => (stage.conditionTypes ?? []).Zip(stage.conditions ?? [])
        .Where(static condition => condition.First is QuestConditionType.OccupySpot or QuestConditionType.DefendSpot)
        .SelectMany(static condition => condition.Second.list.Chunk(2).Select(static spot => new Point(spot[0], spot[1])));

    /// <summary>The cells that a unit covers; large units are centred on their own.</summary>
    private static IEnumerable<Point> Cells(UnitSlot slot)
    {
        // Half the size, rounded down, reaches to each side: size 1 gives 0 and a single cell,
        // size 3 gives 1 and nine cells. An id that is not in the table counts as size 1.
        int reach = (Units.GetValueOrDefault(slot.id)?.size ?? 1) / 2;
        for (int x = slot.x - reach; x <= slot.x + reach; x++)
        {
            for (int y = slot.y - reach; y <= slot.y + reach; y++)
                yield return new Point(x, y);
        }
    }

    /// <summary>
    /// The map is stored column by column: with a height of 10, the cell 3, 4 is at 4 + 3 * 10 =
    /// 34. Cells outside give 0, which IsOpen takes as closed.
    /// </summary>
    private static int Height(QuestObject stage, Point cell) =>
        cell.X >= 0 && cell.Y >= 0 && cell.X < stage.width && cell.Y < stage.height ? stage.map![cell.Y + cell.X * stage.height] : 0;

    /// <summary>
    /// The height is asked first on purpose: it is 0 outside the map, so map_element is not indexed
    /// there.
    /// </summary>
    private static bool IsOpen(QuestObject stage, Point cell) =>
        Height(stage, cell) > 0 && stage.map_element![cell.Y + cell.X * stage.height] < FirstClosing;

    /// <summary>The cells that a walking unit can reach: it climbs half a step at a time and drops any height.</summary>
    private static HashSet<Point> Walk(QuestObject stage, Point start)
    {
        // The start counts as reached without a test of its own; whether the unit fits there is
        // checked by the caller.
        HashSet<Point> reached = [start];
        Queue<Point> next = new([start]);
        while (next.TryDequeue(out Point cell))
        {
            foreach (Point way in new Point[] { new(1, 0), new(-1, 0), new(0, 1), new(0, -1) })
            {
                Point step = cell + way;
                // Add has to come last. A cell too high from here must stay unmarked, as a higher
                // neighbour may still lead to it: 4 cannot be entered from 2, but can from 3. Add
                // also refuses known cells, which ends the search.
                if (IsOpen(stage, step) && Height(stage, step) <= Height(stage, cell) + 1 && reached.Add(step))
                    next.Enqueue(step);
            }
        }
        return reached;
    }
}
