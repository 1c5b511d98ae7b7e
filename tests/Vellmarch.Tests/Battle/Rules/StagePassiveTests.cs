using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using IntermissionSwitch = Vellmarch.Shared.Tables.QuestObject.IntermissionSwitch;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Passive skills that act without a hit: at the start of a battle, by presence, and with each new turn.</summary>
public class StagePassiveTests
{
    private readonly TestBattle battle = new();

    /// <summary>The units: two of the player's, one lent by a friend, a neutral one and enemies; capital letters are leaders.</summary>
    [Theory]
    [InlineData(IntermissionSwitch.OnlyLeader, GameMode.MainQuest, "Ad")]
    [InlineData(IntermissionSwitch.OnlyLeader, GameMode.CoOp, "Abcd")]
    [InlineData(IntermissionSwitch.All, GameMode.MainQuest, "Abcdfe")]
    [InlineData(IntermissionSwitch.None, GameMode.MainQuest, "d")]
    public void The_quest_says_whose_passive_skills_begin(IntermissionSwitch who, GameMode mode, string expected)
    {
        const string Names = "Abcedfg";
        int[] teams = [0, 0, 1, 2, 3, 3, 3];
        battle.mode = mode;
        for (int i = 0; i < Names.Length; i++)
        {
            Unit unit = battle.Add(teams[i], passive: Make.Effect(Faction.Neutral, TriggerTime.Intermission, PassiveSkill.Type.Morale));
            (unit.nameOverride, unit.isLeader, unit.isBorrowed) = (Names[i..(i + 1)], char.IsUpper(Names[i]), Names[i] == 'c');
        }
        // The last enemy has the same skill as the one before it, and an enemy is made the leader.
        battle.Units[^1].passiveSkills = battle.Units[^2].passiveSkills;
        battle.Units[4].isLeader = true;
        QuestObject quest = new()
        {
            playerIntermission = who, friendIntermission = who, naturalIntermission = who, enemyIntermission = who,
        };
        if (who == IntermissionSwitch.None)
            quest.enemyIntermission = IntermissionSwitch.OnlyLeader;
        Assert.Equal(
            expected, string.Concat(battle.Rules.GetStartingUnits(quest, new StageSettingData()).Select(unit => unit.nameOverride)));
        Assert.DoesNotContain(battle.Rules.GetStartingUnits(quest, new StageSettingData { noEnemyPassive = true }), unit => unit.Team > 1);
        Assert.DoesNotContain(battle.Rules.GetStartingUnits(quest, new StageSettingData { isNotFirstWave = true }), unit => unit.Team < 2);
    }

    [Fact]
    public void Devotion_and_jewels_give_buffs_at_the_start()
    {
        Unit unit = battle.Add();
        battle.Data.DevotionBuffs = [4];
        battle.Data.Arms = new BattleWeapon { Jewels = [new JewelryDataObject { initBuffIDs = [1, 2, 3], initBuffProbs = [501, 500] }] };
        unit.weapon = new WeaponObject();
        battle.Rules.GiveStartBuffs();
        Assert.Equal([3, 1, 4], unit.buffs.Select(buff => buff.id));
    }

    /// <summary>The required allies, the class of the ally present, and whether the owner (of class 1 and Light) has its buff.</summary>
    [Theory]
    [InlineData(""" "factionClass":[1],"classAmountCondition":[2] """, 1, true)]
    [InlineData(""" "factionClass":[1],"classAmountCondition":[2] """, 2, false)]
    [InlineData(""" "factionClass":[1],"classAmountCondition":[1,1] """, 1, false)]
    [InlineData(""" "factionElement":[1],"elementAmountCondition":[2] """, 2, true)]
    [InlineData(""" "UnitId":[5002] """, 1, true)]
    [InlineData(""" "UnitId":[5002] """, 0, false)]
    public void Some_buffs_need_company(string company, int friendClass, bool expected)
    {
        PassiveSkill.Effect effect = Json.Read<PassiveSkill.Effect>($$"""{"faction":1,"timing":8,"effectType":3,"effectRate":3,"param":[1],{{company}}}""")!;
        Unit owner = battle.Add(passive: effect);
        battle.Add(team: 3);
        if (friendClass > 0)
            battle.Add(unitClass: friendClass);
        battle.Rules.HandleDebutPassive();
        battle.Rules.HandleDebutPassive();
        Assert.Equal(expected ? 1 : 0, owner.GetBuffStack(1));

        battle.Units.RemoveAll(unit => unit.UnitID == 5002);
        battle.Rules.HandleDebutPassive();
        Assert.Empty(owner.buffs);
    }

    [Fact]
    public void Illness_leaves_a_spark_of_life_but_a_fuse_does_not()
    {
        (Unit ill, Unit doomed, Unit contrary) = (battle.Add(), battle.Add(), battle.Add(passive: Make.Effect(
            Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Other,
                effect => effect.param = [(int)Skill.Usage.Heal])));
        ill.HP = doomed.HP = 5;
        battle.Rules.HandleBuff(null, ill, 18);
        battle.Rules.HandleBuff(null, doomed, 30);
        battle.Rules.HandleBuff(null, contrary, 8);
        battle.Rules.StageDamageRatio = 0.5f;
        foreach (int turn in new[] { 2, 3 })
        {
            battle.gameState.TurnCount = turn;
            Assert.Equal(
                turn == 2 ? [-30, -30] : [-30, -125, -30], battle.Rules.HandleBuffAndPassive().Select(change => change.Amount).ToArray());
        }
        Assert.Equal((1, 0, 940), (ill.HP, doomed.HP, contrary.HP));
    }
}
