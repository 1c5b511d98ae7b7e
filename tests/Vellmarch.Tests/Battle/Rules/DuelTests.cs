using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Whole battles on a hill, in which the computer leads both sides.</summary>
public class DuelTests
{
    /// <summary>The first letters are the places of one side, the last ones those of the other.</summary>
    private const string Map = "a.b...w .c.233. .d.344. .e.233. .....xy ......z";

    private static readonly string Folder = Path.Combine(Content.Root, "tests", "Vellmarch.Tests", "Battle", "Rules");

    /// <summary>All data of the duel, stored with the test, so that changes to the world do not change it.</summary>
    private sealed record Cast(
        UnitDataObject[] Units, ClassObject[] Classes, SkillDataObject[] Skills, PassiveSkill[] Passives, Buff[] Buffs);

    /// <summary>
    /// The log was written on one machine and must be the same on every other: resumed and shared battles rely on it. When the rules
    /// change on purpose, Duel.actual.txt beside the test program is the new log to check.
    /// </summary>
    [Fact]
    public void A_duel_goes_the_same_way_everywhere()
    {
        Cast cast = Json.Read<Cast>(File.ReadAllText(Path.Combine(Folder, "Duel.json")))!;
        BattleTables tables = new(cast.Skills, cast.Passives, cast.Buffs, []);
        int[] sides = [2000, 2008, 2016, 2032, 2036, 3000, 3009, 3013, 3015];
        string actual = Fight(tables, cast.Units, cast.Classes, 2026, sides, static kind => kind < 3000 ? 20 : 34);
        if (actual == File.ReadAllText(Path.Combine(Folder, "Duel.log")).Trim())
            return;
        string file = Path.Combine(AppContext.BaseDirectory, "Duel.actual.txt");
        File.WriteAllText(file, actual);
        Assert.Fail($"The duel goes another way. Compare {file} with Duel.log.");
    }

    /// <summary>Random teams of the world's current units, so that every unit meets many others.</summary>
    [Fact]
    public void Everybody_in_the_world_can_fight_everybody()
    {
        UnitDataObject[] units = Content.Read<UnitDataObject>("Unit");
        ClassObject[] classes = Content.Read<ClassObject>("Class");
        UnitDataObject[] small = Array.FindAll(units, static kind => kind.size <= 1);
        for (int seed = 0; seed < 100; seed++)
        {
            Random draw = new(seed);
            int level = draw.Next(1, 60);
            // There is room for one large unit.
            int[] sides = [.. draw.GetItems(units, 1).Concat(draw.GetItems(small, 8)).Select(static kind => kind.id)];
            Fight(Content.Tables, units, classes, seed, sides, _ => level);
        }
    }

    /// <summary>Fights until one side has won, and returns what has happened with the rolls for it.</summary>
    private static string Fight(
        BattleTables tables, UnitDataObject[] units, ClassObject[] classes, int seed, int[] sides, Func<int, int> levelOf)
    {
        DrawnMap map = new(Map);
        TestData data = new(tables)
        {
            Rates = new BattleRates(new Dictionary<string, int> { ["heightBonus"] = 120, ["heightPenalty"] = 90 }),
        };
        foreach (UnitDataObject kind in units)
            data.Units[kind.id] = kind;
        foreach (ClassObject row in classes)
            data.Classes[row.id] = row;
        StageSettingData settings = new() { randTableSeed = seed, playerData = [new MultiPlayUserData { UID = "me" }] };
        foreach (((char place, Point cell), int kind) in map.Letters.OrderBy(static one => one.Letter).Zip(sides))
        {
            GameState.Turn side = place < 'w' ? GameState.Turn.Player : GameState.Turn.Enemy;
            settings.units.Add(new UnitSaveData { ID = kind, Lv = levelOf(kind), gridPos = cell, team = (int)side });
        }
        StageBattle battle = StageBattle.Begin(data, map.Quest, settings, out _);
        AI computer = new(battle);
        List<Roll> rolls = battle.Rules.Dice.Record = [];
        List<string> log = [];
        while (!battle.IsOver)
        {
            Assert.True(battle.gameState.TurnCount < 90, $"Battle {seed} does not end.");
            int turn = battle.gameState.TurnCount;
            foreach (StageCommand order in computer.DecideNext().TakeWhile(order => battle.WhyNot(order) is null))
            {
                rolls.Clear();
                string told = string.Join(", ", battle.Do(order).Select(one => Tell(battle, one)).Where(static words => words != ""));
                string dice = rolls.Count == 0 ? "" : $"; rolls {string.Join(' ', rolls.Select(static roll => roll.Value))}";
                if (told != "")
                    log.Add($"{turn} {told}{dice}");
            }
        }
        return string.Join('\n', log);
    }

    private static string Tell(StageBattle battle, Happening one)
    {
        return one switch
        {
            Happening.Moved moved => $"{Name(moved.Unit)} walks to {moved.Way[^1]}",
            Happening.Acted acted => $"{Name(acted.Unit)}: {battle.Rules.Tables.GetSkill(acted.Skill)?.IDName}",
            Happening.Struck struck => $"{Name(struck.Unit)} {struck.Result} {struck.Damage}{(struck.IsCritical ? "!" : "")}",
            Happening.HealthChanged change => $"{Name(change.Unit)} {change.Amount}",
            Happening.GotBuff { IsNew: true } buff => $"{Name(buff.Unit)} {battle.Rules.Tables.GetBuff(buff.Buff)?.name}",
            Happening.Pushed pushed => $"{Name(pushed.Unit)} pushed to {pushed.Cell}",
            Happening.Fell fell => $"{Name(fell.Unit)} falls",
            Happening.Ended ended => ended.HasWon ? "won" : "lost",
            _ => "",
        };

        string Name(int unit) => battle.GetUnitFromUniqueBattleFeildID(unit, includeDead: true, includeSupporter: true)?.Row?.name ?? "";
    }
}
