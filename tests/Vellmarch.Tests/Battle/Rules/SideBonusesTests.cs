using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Bonuses that a side gets from the buildings of its guild and legion.</summary>
public class SideBonusesTests
{
    private static readonly GuildBuilding[] GuildRows =
    [
        new() { id = 1, lv = 1, type = BuildingType.Skills, target1 = (int)Skill.Type.Archery, parameter1 = 25 },
        new() { id = 1, lv = 2, type = BuildingType.Skills, target1 = (int)Skill.Type.Archery, parameter1 = 40 },
        new() { id = 2, lv = 1, type = BuildingType.Skills, target1 = (int)Skill.Type.Archery, parameter1 = 90 },
        new() { id = 3, lv = 1, type = BuildingType.Element, target1 = (int)Element.Fire, parameter1 = 200 },
    ];

    private readonly SideBonuses side = new();

    [Theory]
    [InlineData(100, 25, 200)]
    [InlineData(50, 12, 100)]
    public void The_first_guild_building_that_helps_counts(float percent, int archery, int fire)
    {
        side.AddGuild([new() { id = 1, lv = 1 }, new() { id = 2, lv = 1 }, new() { id = 3, lv = 1 }], GuildRows, percent);
        Assert.Equal(archery, side.GetKnightGuildSkillPowerBonus(Make.Blow(row => row.type = Skill.Type.Archery)));
        Assert.Equal(0, side.GetKnightGuildSkillPowerBonus(Make.Blow()));
        Assert.Equal((fire, 0), (side.GetKnightGuildElementPowerBonus(Element.Fire), side.GetKnightGuildElementPowerBonus(Element.Wind)));
    }

    [Theory]
    [InlineData(GameState.Turn.Player, 25, 107)]
    [InlineData(GameState.Turn.Guest, 25, 0)]
    [InlineData(GameState.Turn.Neutral, 0, 0)]
    [InlineData(GameState.Turn.Enemy, 40, 7)]
    public void Each_side_has_only_what_stands_behind_it(GameState.Turn turn, int archery, int troops)
    {
        TestData data = new(new BattleTables([], [], [], []))
        {
            GuildBuildings = GuildRows, Units = { [50] = new() { _class = 1, rare = 1 } }, ConstValue = id => id switch
            {
                ConstDesignTable.ConstID.CorpsBuffByLevel30 => 100,
                _ => 0,
            },
        };
        (data.Classes[1].supportCorpsClusters, data.Classes[1].supportCorpsValues) = ([2], [7]);
        QuestObject quest = new() { enemyGuildBuildings = [new() { id = 1, lv = 2 }], enemyLegionTeam = [50] };
        Backing player = new() { Guild = [new() { id = 1, lv = 1 }], Commanders = [(50, 30)] };
        SideBonuses behind = SideBonuses.Of(data, turn, quest, player);
        Assert.Equal((archery, troops), (behind.skillPower.GetValueOrDefault((int)Skill.Type.Archery), behind.GetCorpsBuff(2)));
        Assert.Empty(behind.elementPower);
    }

    [Fact]
    public void They_strengthen_skills_and_an_element_that_has_the_upper_hand()
    {
        TestBattle battle = new();
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        (a.attack, a.unitElement) = (100, Element.Water);
        side.AddGuild([new() { id = 1, lv = 1 }, new() { id = 3, lv = 1 }], GuildRows, 100);
        battle.Rules.SetSide(GameState.Turn.Player, side);
        Skill arrow = Make.Blow(row => (row.type, row.element) = (Skill.Type.Archery, Element.Fire));
        Assert.Equal(125, battle.Rules.GetResult(a, b, 1, arrow).Damage);

        // 125 x (1.5 + 0.2)
        b.unitElement = Element.Wind;
        Assert.Equal(212, battle.Rules.GetResult(a, b, 1, arrow).Damage);
    }

    [Fact]
    public void All_buildings_of_a_legion_count_and_only_in_its_wars()
    {
        LegionBuildingDataObject Hall(int id, Property property, int perMille) =>
            new() { building_id = id, lv = 1, type = BuildingType.Troops, target1 = 1, parameter1 = (int)property, parameter2 = perMille };
        side.AddLegion(
            [new() { building_id = 1, lv = 1 }, new() { building_id = 2, lv = 1 }, new() { building_id = 3, lv = 1 }],
            [Hall(1, Property.Attack, 60), Hall(2, Property.Attack, 40), Hall(3, Property.Deffence, 500)],
            100);

        TestBattle battle = new();
        (Unit ours, Unit theirs) = (battle.Add(), battle.Add(team: 3));
        battle.Rules.SetSide(GameState.Turn.Player, side);
        ours.attack = theirs.attack = 250;
        Assert.Equal(250, ours.Attack);
        battle.IsLegion = true;
        Assert.Equal((275, 250), (ours.Attack, theirs.Attack));

        ours.IsLegionStop = true;
        Assert.Equal((0, 2), (ours.MOV, theirs.MOV));
    }
}
