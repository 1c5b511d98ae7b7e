using System.Diagnostics;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

/// <summary>Sends legions of every level to every place of the war.</summary>
internal static class Wars
{
    private const int MostLevel = 24, Soldier = 3101, Lancer = 3102, Rider = 3103, Archer = 3104;

    private static readonly (string Name, int[] Troops)[] Legions =
    [
        ("soldiers", [Soldier, Soldier, Soldier, Soldier, Soldier]),
        ("archers", [Soldier, Soldier, Lancer, Archer, Archer]),
        ("riders", [Rider, Lancer, Soldier, Rider, Archer]),
    ];

    /// <summary>The leader, the adviser, and the others who lend their strength.</summary>
    private static readonly (string Name, int[] Commanders)[] Staffs =
    [
        ("one", [2000]),
        ("four", [2000, 2036, 0, 2016]),
        ("eight", [2000, 2036, 0, 2016, 2008, 2012, 2020, 2032]),
    ];

    public static void Measure(World world, int area, int battles)
    {
        foreach (QuestObject quest in world.Data.ReadQuests(area))
        {
            int meant = quest.levels![0];
            double sum = 0;
            int health = quest.enemys!.Sum(foe => world.Data.GetUnitData(foe.id)!.ValueAt(foe.GetLevel(0, quest.levels), Property.MaxHP));
            Console.WriteLine($"{area}-{quest.id}, enemies with {health} health: won in % by the level of the troops");
            Console.WriteLine($"{"",-18}{string.Concat(Enumerable.Range(1, MostLevel).Select(static level => $"{level,4}"))}");
            foreach ((string name, int[] troops) in Legions)
            {
                foreach ((string staff, int[] commanders) in Staffs)
                {
                    double[] won = [.. Enumerable.Range(1, MostLevel).Select(level => 100 * Enumerable.Range(0, battles).AsParallel()
                        .Average(seed => Play(world.Data, quest, seed, troops, level, commanders).HasWon ? 1d : 0))];
                    Console.WriteLine($"{$"{name}, {staff}",-18}{string.Concat(won.Select(static one => $"{Math.Round(one),4}"))}");
                    sum += won[meant - 1];
                }
            }
            Console.WriteLine($"{Math.Round(sum / Legions.Length / Staffs.Length)} of 100 at level {meant}, which it is meant for");
            Console.WriteLine($"played again from its orders in {TimeOfReplay(world.Data, quest):0.0} ms, the slowest of {battles}\n");

            double TimeOfReplay(TableData data, QuestObject stage) => Enumerable.Range(0, battles).Max(seed =>
            {
                StageBattle battle = Play(data, stage, seed, Legions[1].Troops, meant, Staffs[^1].Commanders);
                long start = Stopwatch.GetTimestamp();
                BattleReplay.Play(data, stage, battle.Settings, battle.stageCommands, TimeSpan.MaxValue);
                return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            });
        }
    }

    /// <summary>
    /// The places before this one are won, and commanders are at its level. They call their skills whenever they can; a leader
    /// without an adviser never does.
    /// </summary>
    public static StageBattle Play(
        TableData data, QuestObject quest, int seed, int[] troops, int level, int[] commanders, int formation = 1)
    {
        CorpsOfLegionData legion = new() { corps = [.. troops], formation = formation };
        Dictionary<int, int> places = LegionTroops.Muster(
            legion, rested: true, troops.Length, ClusterOf, data.GetLegionFormationData(legion.formation));
        Backing backing = new() { Commanders = [.. commanders.Select(id => (id, (int?)quest.levels![0]))] };
        StageParty party = new()
        {
            mode = GameMode.Legion, randTableSeed = seed,
            account = new UserDataObject { UID = "U", questInhibitList = [.. quest.inhibitList ?? []] },
            corps = places.ToDictionary(static place => place.Key, place => new UnitSaveData { ID = troops[place.Value], Lv = level }),
            legion = new LegionSide
            {
                commanders = [.. commanders.Select(id => new UnitSaveData { ID = id, Lv = quest.levels![0] })],
                formation = legion.formation,
            },
            sides = [.. Enum.GetValues<GameState.Turn>().Select(side => SideBonuses.Of(data, side, quest, backing))],
        };
        StageBattle battle = StageBattle.Begin(data, quest, StageSetUp.Make(data, quest, party), out _);
        while (!battle.IsOver)
        {
            for (int i = 0; i < 2 && commanders.Length > 1; i++)
            {
                StageCommand call = StageCommand.BakeLegionSkillCommand(i, battle.gameState.TurnCount);
                if (battle.WhyNot(call) is null)
                    battle.Do(call);
            }
            battle.Do(new StageCommand { type = StageCommand.CommandType.Exchange });
        }
        return battle;

        int? ClusterOf(int soldier) => data.GetClassData(data.GetUnitData(soldier)!._class)?.cluster;
    }
}
