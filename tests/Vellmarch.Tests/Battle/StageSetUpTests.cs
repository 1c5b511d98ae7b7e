using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Tests.Battle;

/// <summary>The units at the start of a stage: their cells, skills and other equipment.</summary>
public class StageSetUpTests
{
    private const int A = 2001, B = 2002, C = 2003, F = 2004, Nobody = 2005, Foe = 3001, Partner = 3002, Late = 3003;

    private readonly TestData data = new(Make.Tables(skills: [Skirmish.Attack(1), Skirmish.Attack(2), Skirmish.Attack(3)]));
    private readonly QuestObject quest = new DrawnMap("........ ........ ........").Quest;
    private readonly UserDataObject friend = new() { UID = "friend", units = [], skillObjs = [new() { id = 3, lv = 6 }] };
    private readonly UserDataObject account = new()
    {
        UID = "me", units = [], skills = [new() { id = 2, num = 7 }], skillObjs = [new() { id = 2, lv = 4 }],
    };

    public StageSetUpTests()
    {
        foreach (int id in (int[])[A, B, C, F, Foe, Partner, Late])
            data.Units[id] = new UnitDataObject { id = id, _class = 1, move = 3, size = 1, maxHP = 1000, fixedSkill = [1] };
        foreach (int id in (int[])[A, B, C])
            account.units!.Add(new UnitObject { id = id, lv = 20, skill1 = 2, skill2 = -1, skill3 = -1 });
        friend.units!.Add(new UnitObject { id = F, lv = 50, skill1 = 3, skill2 = -1, skill3 = -1 });
        quest.levels = [5, 15];
        quest.enemys = [new UnitSlot { id = Foe, x = 7 }];
    }

    [Fact]
    public void A_place_in_the_quest_describes_its_unit_for_each_difficulty()
    {
        quest.enemys =
        [
            new UnitSlot
            {
                id = Foe, x = 6, y = 1, dir = 4, aiType = (int)AIType.Passive, name = "Captain", isLeader = true,
                hp = [100, 200], skill1 = [2, 3, 1, 3, 9, 8], ud = [new UnitOverride(), new UnitOverride { maxHP = 300, mov = 1 }],
                wo = new WeaponObject { id = 5 }, defender = new UnitSlot { id = Partner },
            },
            new UnitSlot { id = Late, x = 7, levels = [30], turn = 2 },
        ];
        StageBattle battle = Begin(new StageParty { difficulty = 1, account = account, team = [A] });
        Unit captain = Find(battle, Foe);
        Assert.Equal((15, 200, 300, 1), (captain.Lv, captain.HP, captain.MaxHP, captain.MOV));
        Assert.Equal(("Captain", true, AIType.Passive), (captain.nameOverride, captain.isLeader, captain.aiType));
        Assert.Equal([(3, 9, 8)], captain.Skills.Select(static one => (one.skill.id, one.Num, one.Lv)));
        Assert.Equal((Partner, 5), (captain.supporterUnit!.UnitID, captain.weapon!.id));
        Assert.DoesNotContain(battle.Units, static unit => unit.UnitID == Late);
    }

    [Fact]
    public void The_team_takes_the_open_places_and_nobody_stands_beside_himself()
    {
        IEnumerable<UnitSlot> open = Enumerable.Range(1, 4).Select(static x => new UnitSlot { id = UnitSlot.TeamMember, x = x });
        quest.allies = [new UnitSlot { id = B, x = 0, team = (int)Turn.Guest }, .. open];
        StageBattle battle = Begin(new StageParty { account = account, team = [A, B, C, Nobody], subTeam = [-1, -1, B] });
        IEnumerable<Unit> side = battle.Units.Where(static unit => unit.Team < (int)Turn.Neutral);
        Assert.Equal([(B, 1), (A, 0), (C, 0)], side.Select(static unit => (unit.UnitID, unit.Team)));
        Assert.Equal((true, false), (Find(battle, A).isLeader, Find(battle, C).isLeader));

        // The fixed skill never runs out; the other one comes from the player's stock, at the player's level.
        IEnumerable<(int id, int Num, int Lv)> skills = Find(battle, A).Skills.Select(static one => (one.skill.id, one.Num, one.Lv));
        Assert.Equal([(1, EquipSkill.Unlimited, EquipSkill.Unlearned), (2, 7, 4)], skills);
    }

    [Theory]
    [InlineData(true, 1, Turn.Player, 6)]
    [InlineData(false, 2, Turn.Guest, EquipSkill.Unlearned)]
    public void Allies_are_no_stronger_than_the_team_and_only_friends_are_there_at_once(bool isFriend, int turn, Turn side, int level)
    {
        quest.allies = [new UnitSlot { id = UnitSlot.TeamMember }, new UnitSlot { id = UnitSlot.Friend, x = 1 }];
        StageParty.Other lent = new(friend, null, [F], []);
        StageBattle battle = Begin(new StageParty { account = account, team = [A], ally = lent, allyIsFriend = isFriend });
        while (!battle.Units.Exists(static unit => unit.UnitID == F))
            battle.Do(StageCommand.BakeActivatedCommand(battle.Ready.First().initIdx, 1));
        Unit ally = Find(battle, F);
        Assert.Equal((turn, Turn.Player), (battle.gameState.TurnCount, battle.gameState.CurrentTurn));
        Assert.Equal(((int)side, 20, true), (ally.Team, ally.Lv, ally.isBorrowed));
        Assert.Equal([(1, EquipSkill.Unlimited), (3, 10)], ally.Skills.Select(static one => (one.skill.id, one.Num)));
        Assert.Equal(level, ally.Skills[1].Lv);

        quest.levelBonusThres = [3];
        StageSettingData low = StageSetUp.Make(data, quest, new StageParty
        {
            account = account, team = [A], ally = lent, allyIsFriend = isFriend, wantDegradateLevel = true,
        });
        Assert.All(low.units.Where(static unit => unit.ID is A or F), static unit => Assert.Equal(3, unit.Lv));
    }

    [Fact]
    public void What_a_lent_companion_does_for_items_is_paid_by_whoever_it_helps()
    {
        const int Thread = 18;
        data.Units[F].change = new UnitChangeData { unitID = B, itemID = Thread, itemNum = 1 };
        account.items = [new() { id = Thread, num = 2 }];
        quest.allies = [new UnitSlot { id = UnitSlot.TeamMember }, new UnitSlot { id = UnitSlot.Friend, x = 1 }];
        StageBattle battle = Begin(new StageParty
        {
            account = account, team = [A], ally = new(friend, null, [F], []), allyIsFriend = true,
        });
        battle.Do(new StageCommand { type = StageCommand.CommandType.UnitChange, subUnitIdx = Find(battle, F).initIdx });
        Assert.Equal((1, 1), (Assert.Single(battle.GetReport("me").itemLog).num, battle.CountUsedItems(Find(battle, B), Thread)));
    }

    [Fact]
    public void Other_players_bring_a_unit_and_a_stock_of_their_own_even_of_the_same_kind()
    {
        friend.units!.Add(new UnitObject { id = A, lv = 30, skill1 = 2, skill2 = -1, skill3 = -1 });
        (friend.skills, friend.skillObjs) = ([new() { id = 2, num = 3 }], [new() { id = 2, lv = 6 }]);
        quest.allies = [.. Enumerable.Range(0, 4).Select(static x => new UnitSlot { id = UnitSlot.TeamMember, x = x })];
        StageBattle battle = Begin(new StageParty
        {
            mode = GameMode.CoOp, account = account, team = [A], fellows = [new(friend, null, [A], [])],
        });
        Assert.Equal([("me", 7, 4), ("friend", 3, 6)], battle.Units.Where(static unit => unit.Side == Turn.Player)
            .Select(static unit => (unit.ownerUID, unit.Skills[1].Num, unit.Skills[1].Lv)));

        battle.ConsumeSkill(battle.Units.First(static unit => unit.ownerUID == "friend"), 2);
        Assert.Equal((7, 2), (battle.GetReport("me").skillLog[0].num, battle.GetReport("friend").skillLog[0].num));
    }

    [Fact]
    public void Another_form_does_as_well_what_only_it_can_do()
    {
        (data.Units[A].fixedSkill, data.Units[F].fixedSkill) = ([1, 2], [1, 3]);
        data.Units[A].change = new UnitChangeData { unitID = F };
        quest.allies = [new UnitSlot { id = UnitSlot.TeamMember }];
        StageBattle battle = Begin(new StageParty { account = account, team = [A] });
        battle.Do(new StageCommand { type = StageCommand.CommandType.UnitChange, subUnitIdx = Find(battle, A).initIdx });
        Assert.Equal([(1, EquipSkill.Unlearned), (3, 4)], Find(battle, F).Skills.Select(static one => (one.skill.id, one.Lv)));
    }

    [Fact]
    public void Chests_lie_where_the_company_can_walk_and_nobody_and_nothing_stands()
    {
        // The company can jump down from its hill, but climb no other. Among the cells are a goal, a giant and a crate.
        DrawnMap map = new("3.........# ..###.....# ..#.#.....5 ..###.....5");
        QuestObject stage = map.Quest;
        data.Units[Foe].size = 3;
        stage.allies = [new UnitSlot { id = UnitSlot.TeamMember }];
        stage.enemys = [new UnitSlot { id = Foe, x = 6, y = 1 }];
        stage.props = [new UnitSlot { id = Partner, x = 8, y = 3 }];
        (stage.conditionTypes, stage.conditions) = ([QuestConditionType.OccupySpot], [new QuestConditionContent { list = [9, 0] }]);
        List<Point> chests = StageSetUp.Make(data, stage, new StageParty { account = account, team = [A], chests = 99 }).Chests;
        Assert.Equal("3xxxx...x.# xx###...xx# xx#.#...xx5 xx###xxx.x5", map.With(cell => chests.Contains(cell) ? 'x' : null));
    }

    [Fact]
    public void Nobody_can_foretell_the_dice() =>
        Assert.NotEqual(new StageParty().randTableSeed, new StageParty().randTableSeed);

    private StageBattle Begin(StageParty party) => StageBattle.Begin(data, quest, StageSetUp.Make(data, quest, party), out _);

    private static Unit Find(StageBattle battle, int id) => battle.Units.First(unit => unit.UnitID == id);
}
