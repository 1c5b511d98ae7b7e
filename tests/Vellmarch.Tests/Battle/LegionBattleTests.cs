using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Legions;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;
using AttackPattern = Vellmarch.Shared.Tables.Battle.Skill.AttackPattern;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;

namespace Vellmarch.Tests.Battle;

/// <summary>Exchanges of two legions. The player's legion stands above, so its front is the lower row.</summary>
public class LegionBattleTests
{
    private const int Sweep = 10, Kettle = 11, Leader = 200, Formation = 2, Weak = 1;

    [Theory]
    // A melee attack hits the front row from the left, a ranged one the rear row.
    [InlineData("A... .... bc.. d...", AttackPattern.Circle, 1, 0, "b")]
    [InlineData("A... .... .bc. d...", AttackPattern.Circle, 3, 0, "d")]
    [InlineData("A... .... .bc. .d.. .e..", AttackPattern.LineAE, 2, 0, "bd")]
    [InlineData("A... .... .bc. d... ..e.", AttackPattern.ExtendAE, 1, 2, "bcd")]
    [InlineData("A... .... .bc. d... ..e.", AttackPattern.ExtendAE, 2, 2, "ed")]
    [InlineData("AG.. .... .bc. d...", AttackPattern.FlashAE, 1, 0, "dbc")]
    public void Skills_find_their_targets_in_the_lines(string map, AttackPattern pattern, int range, int effectedRange, string expected)
    {
        Skirmish war = War(map, pattern, range, effectedRange);
        Dictionary<int, char> everybody = war.Battle.Units.ToDictionary(
            static unit => unit.UniqueBattleFieldID, static unit => (char)unit.UnitID);
        IEnumerable<Happening.Struck> struck = Exchange(war).OfType<Happening.Struck>().Where(blow => everybody[blow.By] == 'A');
        Assert.Equal(expected, string.Concat(struck.Select(blow => everybody[blow.Unit])));
    }

    [Fact]
    public void Equally_quick_units_fell_each_other_and_slow_ones_come_too_late()
    {
        Skirmish war = War("A... b...", AttackPattern.Circle, 1, 0);
        foreach (UnitSaveData unit in war.Settings.units)
            unit.HP = 1;
        Exchange(war);
        Assert.Empty(war.Battle.Units);
        Assert.Equal(1, war.Battle.numNonEnemyDeath);

        war = War("A... b...", AttackPattern.Circle, 1, 0);
        foreach (UnitSaveData unit in war.Settings.units)
            unit.HP = 1;
        war.Kind('b').move = 1;
        Exchange(war);
        Assert.True(war.Battle.HasWon);
        Assert.Equal(1, war['A'].HP);
    }

    [Fact]
    public void Buffs_are_told_after_the_attacks_that_bring_them()
    {
        SkillDataObject curse = Skirmish.Attack(Skirmish.Blow, static row => row.buffIDs = [Weak]);
        Skirmish war = new("A... b...", Make.Tables([new Buff { id = 0 }, new Buff { id = Weak, durationTurns = 9 }], skills: [curse]));
        war.Settings.mode = GameMode.Legion;
        IEnumerable<Happening> news = Exchange(war).Where(static one => one is Happening.Struck or Happening.GotBuff);
        Assert.Equal(["Struck", "Struck", "GotBuff", "GotBuff"], news.Select(static one => one.GetType().Name));
    }

    [Fact]
    public void Equal_legions_decide_every_war_of_the_world_before_its_last_exchange()
    {
        QuestObject[] wars = World.Stages.Where(static stage => stage.Quest.enemyLegionTeam.Length > 0)
            .Select(static stage => stage.Quest).ToArray();
        Assert.NotEmpty(wars);
        foreach (QuestObject quest in wars)
        {
            Dictionary<int, UnitSaveData> corps = [];
            foreach (UnitSlot slot in quest.enemys!)
                corps[corps.Count] = new UnitSaveData { ID = slot.id, Lv = slot.GetLevel(0, quest.levels) };
            StageParty party = new() { mode = GameMode.Legion, randTableSeed = 1, account = new() { UID = "me" }, corps = corps };
            StageBattle battle = StageBattle.Begin(World.Data, quest, StageSetUp.Make(World.Data, quest, party), out _);
            while (!battle.IsOver)
                battle.Do(new StageCommand { type = CommandType.Exchange });
            int exchanges = battle.gameState.TurnCount;
            Assert.True(
                exchanges >= 3 && exchanges <= quest.MaxTurn,
                $"{quest.name}: equal legions need {exchanges} exchanges, and should need 3 to {quest.MaxTurn}. What troops do to each other "
                    + "follows from their rows in Unit.txt and Skill.txt, and from BattleRate.txt.");
        }
    }

    [Fact]
    public void A_commander_is_called_for_the_next_exchange_and_then_rests()
    {
        Skirmish war = WithCommanders("A... b...");
        war.Settings.Morales.Add(new StageSettingData.Morale { force = 0, morale = 29 });
        Assert.NotNull(war.Battle.WhyNot(Call(0)));
        war.Battle.SetMorale(0, 40);
        war.Battle.Do(Call(0));
        Assert.NotNull(war.Battle.WhyNot(Call(1)));
        Assert.Equal((40, Skirmish.Health), (war.Battle.GetMorale(0), war['b'].HP));

        // A second call cancels the first.
        war.Battle.Do(Call(0));
        Assert.DoesNotContain(Exchange(war), static one => one is Happening.CutIn);
        war.Battle.SetMorale(0, 40);
        war.Battle.Do(Call(0));
        IReadOnlyList<Happening> news = Exchange(war);
        Happening.Struck struck = Assert.IsType<Happening.Struck>(news[news.ToList().FindIndex(static one => one is Happening.Volley) + 1]);
        Assert.Equal((0, war['b'].UniqueBattleFieldID, Kettle), (struck.By, struck.Unit, struck.Skill));
        Assert.True(struck.Damage > 0);
        Assert.Contains(news, static one => one is Happening.CutIn { Kind: Leader });
        Assert.Equal(0, war.Battle.GetMorale(0));

        // A cool-down of 2 counts the exchange in which the skill was used.
        war.Battle.SetMorale(0, 40);
        Assert.NotNull(war.Battle.WhyNot(Call(0)));
        Exchange(war);
        war.Battle.SetMorale(0, 40);
        Assert.Null(war.Battle.WhyNot(Call(0)));
    }

    [Fact]
    public void A_war_opens_with_the_trap_the_commanders_and_the_formations()
    {
        Skirmish war = WithCommanders("A... bc..");
        PassiveSkill.Effect hurt = Make.Effect(Faction.Enemy, TriggerTime.Intermission, PassiveSkill.Type.Property, with: static effect =>
            (effect.propList, effect.propertyMultiplier) = ([Property.HP], -20));
        war.Data.Traps[1] = new LegionTrapDataObject { id = 1, effectList = [hurt] };
        war.Data.Formations[1] = new LegionFormationDataObject { id = 1, passiveID = Formation };
        (war.Quest.legionTrapList, war.Quest.legionTrapRatio) = ([1], [50]);
        (war.Settings.legions[0].trap, war.Settings.legions[1].formation) = (1, 1);
        war.Setting('c').HP = 30;

        // A trap at half strength kills no unit. The enemy's formation weakens the player's units.
        Assert.Equal((Skirmish.Health * 9 / 10, 1, Skirmish.Health), (war['b'].HP, war['c'].HP, war['A'].HP));
        Assert.Equal([Weak], war['A'].buffs.Select(static buff => buff.id));
        Assert.Empty(war['b'].buffs);
        Assert.Equal((10, 0), (war.Battle.GetMorale(0), war.Battle.GetMorale(3)));
    }

    [Fact]
    public void A_war_goes_on_with_calls_and_cool_downs()
    {
        StageBattle straight = BeginWar();
        straight.Do(Call(0));
        Exchange(straight);
        straight.Do(Call(1));
        StageBattle resumed = StageBattle.Resume(World.Data, straight.quest, Json.Read<StageSaveData>(Json.Write(straight.Save()))!);
        Assert.NotNull(resumed.WhyNot(Call(0)));
        foreach (StageBattle battle in (StageBattle[])[straight, resumed])
        {
            while (!battle.IsOver)
                Exchange(battle);
        }
        Assert.Equal(Json.Write(straight.Save()), Json.Write(resumed.Save()));
        Assert.Contains(straight.stageCommands, static order => order.type == CommandType.LegionSkill);
    }

    [Theory]
    [InlineData(1, 40, 5)]
    [InlineData(1, 98, 2)]
    // Without Spirit in the world it is only said.
    [InlineData(-1, 40, 0)]
    public void A_cheer_raises_the_Spirit_of_its_side_by_what_it_tells(int spirit, int before, int gain)
    {
        Skirmish war = WithCheers(odds: 1000);
        war.Data.ConstValue = _ => spirit;
        foreach (int side in (int[])[0, 3])
            war.Settings.Morales.Add(new StageSettingData.Morale { force = side, morale = before });
        IReadOnlyList<Happening> news = Exchange(war);
        Assert.Equal([(0, gain), (3, gain)], news.OfType<Happening.Cheered>().Select(static one => ((int)one.Side, one.Morale)));
        Happening next = news.SkipWhile(static one => one is not Happening.Cheered).ElementAt(1);
        Assert.Equal(gain > 0, next is Happening.MoraleChanged { Side: GameState.Turn.Player } now && now.Morale == before + gain);
    }

    [Fact]
    public void The_story_of_a_war_marks_the_exchanges_in_which_commanders_were_called()
    {
        StageBattle war = BeginWar();
        Exchange(war);
        foreach (int commander in (int[])[0, 1])
        {
            Assert.Null(war.WhyNot(Call(commander)));
            war.Do(Call(commander));
        }
        Exchange(war);
        Exchange(war);
        Assert.Equal([2], WarStory.Of((LegionBattle)war).Calls);
    }

    [Fact]
    public void The_story_of_a_war_ends_where_its_orders_no_longer_fit()
    {
        StageBattle war = BeginWar();
        Exchange(war);
        Exchange(war);
        war.Settings.units.ForEach(static unit => unit.HP = 1);
        Assert.Equal(1, WarStory.Of((LegionBattle)war).Exchanges);
    }

    /// <summary>Begins a war at the first stronghold, with soldiers and two commanders who can be called.</summary>
    private static StageBattle BeginWar()
    {
        QuestObject quest = World.Quest(6201, 1);
        StageParty party = new()
        {
            mode = GameMode.Legion, randTableSeed = 3, account = new() { UID = "me" }, morale = 80,
            corps = Enumerable.Range(0, 5).ToDictionary(static place => place, static _ => new UnitSaveData { ID = 3101, Lv = 6 }),
            legion = new LegionSide
            {
                commanders = [new UnitSaveData { ID = 2000, Lv = 9 }, new UnitSaveData { ID = 2032, Lv = 9 }], formation = 2,
            },
        };
        return StageBattle.Begin(World.Data, quest, StageSetUp.Make(World.Data, quest, party), out _);
    }

    private static StageCommand Call(int commander) => StageCommand.BakeLegionSkillCommand(commander, 1);

    private static IReadOnlyList<Happening> Exchange(StageBattle war) => war.Do(new StageCommand { type = CommandType.Exchange });

    private static IReadOnlyList<Happening> Exchange(Skirmish war) => war.Battle.Do(new StageCommand { type = CommandType.Exchange });

    /// <summary>The player's leader attacks the first enemy in line; there is no adviser.</summary>
    private static Skirmish WithCommanders(string map)
    {
        SkillDataObject kettle = Skirmish.Attack(Kettle, static row =>
        {
            (row.power, row.propertyAddType) = (100, Skill.PropertyAdditionType.Self);
            (row.refProperty, row.propertyRatio) = ([Property.MagicPower], [1000]);
        });
        PassiveSkill thrower = new()
        {
            id = 1, property =
            [
                Make.Effect(
                    Faction.Enemy, TriggerTime.UseInLegionWar, PassiveSkill.Type.UseSkillInLegion, PassiveSkill.TypeEffect.Other,
                    static effect => (effect.param, effect.moraleCost) = ([Kettle], 40)),
                Make.Effect(
                    Faction.Neutral, TriggerTime.UseInLegionWar, PassiveSkill.Type.Morale, with: static effect => effect.cdTime = 2),
                Make.Effect(
                    Faction.Neutral, TriggerTime.Intermission, PassiveSkill.Type.Morale, with: static effect => effect.propertyAdder = 10),
            ],
        };
        PassiveSkill.Effect weaken = Make.Effect(
            Faction.Enemy, TriggerTime.Intermission, PassiveSkill.Type.Buff, PassiveSkill.TypeEffect.Giving,
            static effect => (effect.param, effect.factionElement) = ([Weak], [Element.All]));
        PassiveSkill formation = new() { id = Formation, property = [weaken] };
        SkillDataObject still = Skirmish.Attack(Skirmish.Blow, static row => row.MoraleAdd = 0);
        Buff[] buffs = [new Buff { id = 0 }, new Buff { id = Weak, durationTurns = 9, maxStackCount = 1 }];
        Skirmish war = new(map, Make.Tables(buffs, skills: [still, kettle], passives: [thrower, formation]));
        war.Settings.mode = GameMode.Legion;
        war.Settings.legions = [new LegionSide { commanders = [new UnitSaveData { ID = Leader, Lv = 90 }] }, new LegionSide()];
        war.Kind(Leader).legionSkill = 1;
        return war;
    }

    /// <summary>Two units that face each other, and are cheered on.</summary>
    /// <param name="odds">How often, in per mille.</param>
    private static Skirmish WithCheers(int odds)
    {
        Skirmish war = War("A... b...", AttackPattern.Circle, 1, 0);
        war.Data.Rates = new BattleRates(new Dictionary<string, int> { ["LegionCorpsAttackCutSceneProbability"] = odds });
        return war;
    }

    private static Skirmish War(string map, AttackPattern pattern, int range, int effectedRange)
    {
        SkillDataObject sweep = Skirmish.Attack(
            Sweep, row => (row.pattern, row.range, row.effectedRange) = (pattern, range, effectedRange));
        Skirmish war = new(map, sweep);
        war.Settings.mode = GameMode.Legion;
        war.Kind('A').fixedSkill = [Sweep];
        return war;
    }
}
