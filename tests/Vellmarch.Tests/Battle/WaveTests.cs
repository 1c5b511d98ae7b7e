using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Tests.Battle;

/// <summary>Consecutive stages, between which units do not recover.</summary>
public class WaveTests
{
    private const int Area = 9, Lasting = 1, Short = 2, Endless = 3;

    private static readonly Buff[] Buffs =
    [
        new() { id = Lasting, durationTurns = 4, maxStackCount = 1 },
        new() { id = Short, durationTurns = 2, maxStackCount = 1 },
        new() { id = Endless, durationMultiplier = -1, maxStackCount = 1 },
    ];

    private readonly TestData data = new(Make.Tables(Buffs, [Skirmish.Attack(1)]));
    private readonly ContinuousQuestObject chain = new();
    private readonly UserDataObject account = new() { UID = "me", units = [] };

    public WaveTests()
    {
        foreach (int id in (int[])['A', 'B', 'C', 'D', 'e'])
        {
            data.Units[id] = new UnitDataObject { id = id, _class = 1, move = 3, size = 1, maxHP = 1000, fixedSkill = [1] };
            account.units.Add(new UnitObject { id = id, lv = 90, skill1 = -1, skill2 = -1, skill3 = -1 });
        }
        Assert.True(chain.initContinuousQuest(Area, 2, 1, [4, 5]));
    }

    [Fact]
    public void Whoever_won_a_wave_goes_into_the_next_as_he_is()
    {
        StageBattle first = Enter(4);
        Unit Find(StageBattle battle, char id) => battle.Units.Concat(battle.DeadUnits).First(unit => unit.UnitID == id);

        foreach (Buff buff in Buffs)
            first.Rules.HandleBuff(null, Find(first, 'A'), buff.id);
        Find(first, 'A').HP = 300;
        Find(first, 'A').chasePoint = 0;
        Find(first, 'B').Death();
        Find(first, 'C').Death();
        first.RespawnUnit(Find(first, 'C'));
        first.SetMorale((int)Turn.Player, 80);
        first.gameState.TurnCount = 2;
        int number = Find(first, 'A').UniqueBattleFieldID;

        chain.saveContinuousQuestData(first, 1, new Dictionary<int, string> { [number] = "Ann" });
        Assert.Equal(5, chain.getNextContinuousQuest(Area, 4));
        chain.updateContinuousQuest(Area, 4);

        // Between two stages the chain is saved to a file.
        StageBattle next = Enter(5, Json.Read<ContinuousQuestObject>(Json.Write(chain))!);
        Unit unit = Find(next, 'A');
        Assert.Equal((300, unit.maxChasePoint, new Point(2, 1)), (unit.HP, unit.chasePoint, unit.gridPos));
        Assert.Equal(number, unit.UniqueBattleFieldID);
        Assert.Equal([Lasting, Endless], unit.buffs.Select(static buff => buff.id).Order());
        Unit fallen = Assert.Single(next.DeadUnits);
        Assert.Equal(('B', fallen.gridPos), ((char)fallen.UnitID, fallen.lastGridPos));
        Assert.Equal('D', (char)Find(next, 'A').supporterUnit!.UnitID);
        // A revived unit still counts as a death.
        Assert.Equal((40, 2), (next.GetMorale((int)Turn.Player), next.numNonEnemyDeath));
        Assert.Equal(1000, Find(next, 'C').HP);
        Assert.Equal(next.Units.Count, next.Units.Select(static one => one.UniqueBattleFieldID).Distinct().Count());
        Assert.Equal("Ann", chain.findCasterName(number));
    }

    [Theory]
    [InlineData(true, true, Turn.Player)]
    [InlineData(false, true, Turn.Guest)]
    [InlineData(false, false, Turn.Guest)]
    public void A_borrowed_ally_goes_along_on_the_same_side(bool isFriend, bool hasArrived, Turn side)
    {
        data.Units['F'] = data.Units['A'];
        UserDataObject lender = new() { UID = "other", units = [new() { id = 'F', lv = 90, skill1 = -1, skill2 = -1, skill3 = -1 }] };
        StageParty party = new() { account = account, team = ['A'], ally = new(lender, null, ['F'], []), allyIsFriend = isFriend };
        StageBattle first = Enter(4, party with { wave = chain });
        if (hasArrived)
            Await(first).HP = 300;
        chain.saveContinuousQuestData(first, 1, new Dictionary<int, string>());
        chain.updateContinuousQuest(Area, 4);

        Unit ally = Await(Enter(5, party with { wave = chain }));
        Assert.Equal((side, hasArrived ? 300 : 1000, true), (ally.Side, ally.HP, ally.isBorrowed));

        static Unit Await(StageBattle battle)
        {
            while (!battle.Units.Exists(static unit => unit.UnitID == 'F'))
                battle.Do(StageCommand.BakeActivatedCommand(battle.Ready.First().initIdx, 1));
            return battle.Units.Find(static unit => unit.UnitID == 'F')!;
        }
    }

    [Fact]
    public void A_chain_knows_its_place()
    {
        Assert.False(chain.initContinuousQuest(Area, 2, 1, [7, 8]));
        Assert.Equal((-99, -99), (chain.getNextContinuousQuest(Area, 5), chain.getNextContinuousQuest(1, 4)));
        Assert.True(chain.isNeedConsumeAP() && !chain.isFinalWave() && chain.getWaveRate() == "1/2");
        chain.updateContinuousQuest(Area, 4);
        Assert.Equal(ContinuousQuestObject.CONTINUIUS_QUEST_END, chain.getNextContinuousQuest(Area, 5));
        Assert.True(!chain.isNeedConsumeAP() && chain.isFinalWave() && chain.isNotFirstWave());

        // The morale was never stored, is below the limit, or is above it.
        Assert.Equal(0, chain.GetMorale(Turn.Player, 50));
        (chain.MyTeamMorale, chain.FriendMorale) = (30, 80);
        Assert.Equal((30, 50), (chain.GetMorale(Turn.Player, 50), chain.GetMorale(Turn.Guest, 50)));
    }

    private StageBattle Enter(int stage, ContinuousQuestObject? wave = null) =>
        Enter(stage, new StageParty { account = account, team = ['A', 'B', 'C'], subTeam = ['D'], wave = wave ?? chain });

    private StageBattle Enter(int stage, StageParty party)
    {
        QuestObject quest = new DrawnMap("....... ....... .......").Quest;
        (quest.id, quest.continuous, quest.moraleInherit) = (stage, 1, 40);
        quest.enemys = [new UnitSlot { id = 'e', x = 6, y = 2 }];
        quest.allies =
        [
            .. Enumerable.Range(0, 3).Select(i => new UnitSlot { id = UnitSlot.TeamMember, x = stage - 3 + i, y = 1 }),
            new UnitSlot { id = UnitSlot.Friend },
        ];
        return StageBattle.Begin(data, quest, StageSetUp.Make(data, quest, party), out _);
    }
}
