/*
 * Prints a table for each guild dungeon: the health that its boss loses on average, with a row for
 * each company and a column for each level. Average runs the seeds in parallel, and Play sets up
 * and fights one battle for each, with the computer deciding for whoever is next.
 */
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

/// <summary>Sends companies of several levels down to the bosses that a whole guild fights.</summary>
internal static class Cellars
{
    private static readonly int[] Levels = [20, 30, 40, 50, 60];

    public static void Measure(World world, (string Name, int[] Units)[] companies, int battles)
    {
        foreach (GuildDungeonDesignData zone in world.Zones)
        {
            Console.WriteLine($"{zone.PVE_quest_id}-{zone.PVE_stage_id}: loss of the boss, of {zone.Boss_hp}, by the company's level");
            Console.WriteLine($"{"",-10}{string.Concat(Levels.Select(static level => $"{level,8}"))}");
            foreach ((string name, int[] units) in companies)
                Console.WriteLine($"{name,-10}{string.Concat(Levels.Select(level => $"{Average(level, units),8:0}"))}");

            // Needs at least one battle, since the average of nothing throws.
            double Average(int level, int[] units) => Enumerable.Range(0, battles).AsParallel()
                .Average(seed => Play(world.Data, [.. world.Data.ReadQuests(zone.PVE_quest_id)], zone, seed, units, level));
        }
    }

    /// <returns>The health that the boss has lost.</returns>
    private static int Play(TableData data, List<QuestObject> stages, GuildDungeonDesignData zone, int seed, int[] company, int level)
    {
        QuestObject stage = DungeonBoss.Wound(Json.Copy(stages), zone, zone.Boss_hp);
        List<UnitObject> units = [.. company.Select(static id => new UnitObject { id = id, skill1 = -1, skill2 = -1, skill3 = -1 })];
        StageSettingData settings = StageSetUp.Make(data, stage, new StageParty
        {
            areaID = zone.PVE_quest_id, randTableSeed = seed, account = new UserDataObject { UID = "U", units = units }, team = company,
        });
        // Levels and weapons are set before the battle begins from these settings. The weapon has
        // two thirds of the level, rounded down: 20 gives 13, 50 gives 33. Max keeps it at 1 or
        // more.
        foreach (UnitSaveData unit in settings.units.Where(static unit => unit.team == (int)GameState.Turn.Player))
            (unit.Lv, unit.wo) = (level, new WeaponObject { id = data.GetUnitData(unit.ID)!.weapon, lv = Math.Max(1, level * 2 / 3) });
        StageBattle battle = StageBattle.Begin(data, stage, settings, out _);
        AI computer = new(battle);
        while (!battle.IsOver)
        {
            // TakeWhile is lazy, so each order is checked only after the one before it was carried
            // out. The first that is no longer allowed, or the end of the battle, drops the rest,
            // and the computer decides anew.
            foreach (StageCommand order in computer.DecideNext().TakeWhile(order => !battle.IsOver && battle.WhyNot(order) is null))
                battle.Do(order);
        }
        // A boss that is no longer among the units counts as having no health left, so the loss is
        // all of Boss_hp.
        return zone.Boss_hp - (battle.Units.Find(unit => unit.UnitID == zone.Boss_id)?.HP ?? 0);
    }
}
