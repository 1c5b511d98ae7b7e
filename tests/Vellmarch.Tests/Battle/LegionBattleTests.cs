using Vellmarch.Battle;
using Vellmarch.Shared.Tables.Battle;
using AttackPattern = Vellmarch.Shared.Tables.Battle.Skill.AttackPattern;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;

namespace Vellmarch.Tests.Battle;

/// <summary>Exchanges of two legions. The player's stand above, so their front is the lower row.</summary>
public class LegionBattleTests
{
    private const int Sweep = 10;

    [Theory]
    // A blow hits the front row from the left, a shot the rear row.
    [InlineData("A... .... bc.. d...", AttackPattern.Circle, 1, 0, "b")]
    [InlineData("A... .... .bc. d...", AttackPattern.Circle, 3, 0, "d")]
    [InlineData("A... .... .bc. .d.. .e..", AttackPattern.LineAE, 2, 0, "bd")]
    [InlineData("A... .... .bc. d... ..e.", AttackPattern.ExtendAE, 1, 2, "bcd")]
    [InlineData("A... .... .bc. d... ..e.", AttackPattern.ExtendAE, 2, 2, "ed")]
    [InlineData("AG.. .... .bc. d...", AttackPattern.FlashAE, 1, 0, "dbc")]
    public void Skills_find_their_targets_in_the_lines(string map, AttackPattern pattern, int range, int effectedRange, string expected)
    {
        var war = War(map, pattern, range, effectedRange);
        var everybody = war.Battle.Units.ToDictionary(static unit => unit.UniqueBattleFieldID, static unit => (char)unit.UnitID);
        var struck = Exchange(war).OfType<Happening.Struck>().Where(blow => everybody[blow.By] == 'A');
        Assert.Equal(expected, string.Concat(struck.Select(blow => everybody[blow.Unit])));
    }

    [Fact]
    public void Equally_quick_units_fell_each_other_and_slow_ones_come_too_late()
    {
        var war = War("A... b...", AttackPattern.Circle, 1, 0);
        foreach (var unit in war.Settings.units)
            unit.HP = 1;
        Exchange(war);
        Assert.Empty(war.Battle.Units);

        war = War("A... b...", AttackPattern.Circle, 1, 0);
        foreach (var unit in war.Settings.units)
            unit.HP = 1;
        war.Kind('b').move = 1;
        Exchange(war);
        Assert.True(war.Battle.HasWon);
        Assert.Equal(1, war['A'].HP);
    }

    [Fact]
    public void Equal_legions_decide_every_war_of_the_world_before_its_last_exchange()
    {
        var wars = World.Stages.Where(static stage => stage.Quest.enemyLegionTeam.Length > 0).Select(static stage => stage.Quest).ToArray();
        Assert.NotEmpty(wars);
        foreach (var quest in wars)
        {
            Dictionary<int, UnitSaveData> corps = [];
            foreach (var slot in quest.enemys!)
                corps[corps.Count] = new UnitSaveData { ID = slot.id, Lv = slot.GetLevel(0, quest.levels) };
            StageParty party = new() { mode = GameMode.Legion, randTableSeed = 1, account = new() { UID = "me" }, corps = corps };
            var battle = StageBattle.Begin(World.Data, quest, StageSetUp.Make(World.Data, quest, party), out _);
            while (!battle.IsOver)
                battle.Do(new StageCommand { type = CommandType.Exchange });
            Assert.InRange(battle.gameState.TurnCount, 3, quest.MaxTurn);
        }
    }

    private static IReadOnlyList<Happening> Exchange(Skirmish war) => war.Battle.Do(new StageCommand { type = CommandType.Exchange });

    private static Skirmish War(string map, AttackPattern pattern, int range, int effectedRange)
    {
        var sweep = Skirmish.Attack(Sweep, row => (row.pattern, row.range, row.effectedRange) = (pattern, range, effectedRange));
        Skirmish war = new(map, sweep);
        war.Settings.mode = GameMode.Legion;
        war.Kind('A').fixedSkill = [Sweep];
        return war;
    }
}
