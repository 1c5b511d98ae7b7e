using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>What passive skills do when a unit is hit, is healed or dies.</summary>
public class ReactionTests
{
    private const int Brisk = 1, Bright = 2, Braced = 3, Lightfoot = 4, Dulled = 13, Dimmed = 14;

    private readonly TestBattle battle = new();

    [Fact]
    public void A_unit_can_buff_itself_curse_its_attacker_and_gain_morale()
    {
        Unit attacker = battle.Add();
        Unit target = battle.Add(team: 3, x: 1, passive:
        [
            On(Faction.Player, PassiveSkill.Type.Buff, TypeEffect.Giving, e =>
                (e.param, e.skillTypeList) = ([Brisk, -Bright], [Skill.Type.All])),
            On(Faction.Enemy, PassiveSkill.Type.Buff, TypeEffect.Giving, e => (e.param, e.factionClass) = ([Dulled], [1])),
            On(Faction.Enemy, PassiveSkill.Type.Buff, TypeEffect.Giving, e => (e.param, e.factionClass) = ([Dimmed], [9])),
            On(Faction.Neutral, PassiveSkill.Type.Morale, TypeEffect.Increase, e => e.propertyAdder = 10),
            On(Faction.Enemy, PassiveSkill.Type.Morale, TypeEffect.Increase, e => e.propertyAdder = 4),
        ]);
        target.ApplyBuff(target, Bright, 0, Unit.AddBuffType.Normal);

        battle.Rules.GetResult(attacker, target, 1, Make.Blow());
        Assert.Equal([Brisk], target.buffs.Select(buff => buff.id));
        Assert.Equal([Dulled], attacker.buffs.Select(buff => buff.id));
        Assert.Equal((4, 10), (battle.GetMorale(0), battle.GetMorale(3)));
        Assert.Contains($"passive {target.passiveSkills.id}", battle.Told);
    }

    [Fact]
    public void An_effect_that_names_no_buff_ends_the_whole_reaction()
    {
        (Unit attacker, Unit target) = (battle.Add(), battle.Add(team: 3, x: 1, passive:
        [
            On(Faction.Player, PassiveSkill.Type.Buff, TypeEffect.Giving, e => e.skillTypeList = [Skill.Type.All]),
            On(Faction.Neutral, PassiveSkill.Type.Morale, TypeEffect.Increase, e => e.propertyAdder = 10),
        ]));
        Assert.False(battle.Rules.HandleAttackedPassiveBuff(attacker, target, Make.Blow(), true));
        Assert.Equal(0, battle.GetMorale(3));
    }

    [Fact]
    public void A_hit_can_shorten_the_wait_for_some_skills()
    {
        PassiveSkill.Effect hurry = On(Faction.Player, PassiveSkill.Type.Property, TypeEffect.Increase, e =>
            (e.skillTypeList, e.factionElement, e.cdTime) = ([Skill.Type.Archery], [Element.All], -1));
        (Unit attacker, Unit target) = (battle.Add(), battle.Add(team: 3, x: 1, passive: hurry));
        Assert.False(battle.Rules.HandleAttackedPassiveBuff(attacker, target, Make.Blow(), true));

        foreach (int id in new[] { 5, 1 })
        {
            target.Skills.Add(new EquipSkill(Content.Tables.GetSkill(id)!));
            target.SetSkillCDTime(id, 3, true);
        }
        Assert.True(battle.Rules.HandleAttackedPassiveBuff(attacker, target, Make.Blow(), true));
        Assert.Equal((2, 3), (target.GetSkillCDTime(5), target.GetSkillCDTime(1)));
    }

    [Fact]
    public void Friends_and_foes_react_to_a_death()
    {
        Unit fallen = battle.Add(passive: Make.Effect(
            Faction.Neutral, TriggerTime.FatallyWounded, PassiveSkill.Type.Morale, with: e => e.propertyAdder = 10));
        Unit friend = battle.Add(passive: Make.Effect(
            Faction.Player, TriggerTime.AllyDead, PassiveSkill.Type.Buff, TypeEffect.Giving, e => e.param = [Braced, -Lightfoot]));
        Unit foe = battle.Add(team: 3, passive: Make.Effect(
            Faction.Enemy, TriggerTime.EnemyDead, PassiveSkill.Type.Buff, TypeEffect.Giving, e => e.param = [Dulled]));
        friend.ApplyBuff(friend, Lightfoot, 0, Unit.AddBuffType.Normal);
        friend.ApplyBuff(fallen, Brisk, 0, Unit.AddBuffType.Normal, 0, fallen.passiveSkills.id, 0);
        fallen.ApplyBuff(null, Bright, 0, Unit.AddBuffType.Normal);

        fallen.Death();
        Assert.Equal([Dulled, Braced], friend.buffs.Select(buff => buff.id));
        Assert.Empty(fallen.buffs.Concat(foe.buffs));
        Assert.Equal((10, 1, true), (battle.GetMorale(0), battle.numNonEnemyDeath, fallen.isDead));
        Assert.Equal([fallen], battle.CurrentTurnDeadUnits);
        Assert.DoesNotContain(fallen, battle.Units);

        fallen.Death();
        Assert.Equal(10, battle.GetMorale(0));
    }

    [Fact]
    public void A_unit_can_thank_its_healer_but_morale_does_not_grow()
    {
        (Unit healer, Unit target) = (battle.Add(), battle.Add(passive:
        [
            Make.Effect(Faction.Enemy, TriggerTime.Healed, PassiveSkill.Type.Buff, TypeEffect.Giving, e =>
                (e.param, e.skillTypeList) = ([Braced], [Skill.Type.All])),
            Make.Effect(Faction.Neutral, TriggerTime.Healed, PassiveSkill.Type.Morale, with: e => e.propertyAdder = 10),
        ]));
        battle.Rules.GetResult(healer, target, 1, Make.Blow(row => row.usage = Skill.Usage.Teammate | Skill.Usage.Heal));
        Assert.Equal((1, 0, 0), (healer.GetBuffStack(Braced), target.buffs.Count, battle.GetMorale(0)));
    }

    [Fact]
    public void A_reaction_without_a_buff_ends_the_mourning()
    {
        Unit fallen = battle.Add();
        battle.Add(passive: Make.Effect(Faction.Player, TriggerTime.AllyDead, PassiveSkill.Type.Buff, TypeEffect.Giving));
        fallen.Death();
        Assert.False(fallen.isDead);
        Assert.DoesNotContain("auras", battle.Told);
    }

    [Fact]
    public void A_unit_taken_away_is_counted_and_nobody_reacts()
    {
        (Unit gone, Unit foe) = (battle.Add(), battle.Add(team: 3, passive: Make.Effect(
            Faction.Player, TriggerTime.EnemyDead, PassiveSkill.Type.Buff, TypeEffect.Giving, e => e.param = [Braced])));
        gone.ApplyBuff(null, Brisk, 0, Unit.AddBuffType.Normal);
        gone.DeathNoAnim();
        Assert.Equal((1, false, 0, 0), (battle.numNonEnemyDeath, gone.isDead, gone.buffs.Count, foe.buffs.Count));
        Assert.Equal([foe], battle.Units);

        // An object has no allies: when it breaks, every unit counts as its enemy.
        Unit barrel = battle.Add(team: 3);
        barrel.isProp = true;
        barrel.Death();
        Assert.Equal(1, foe.GetBuffStack(Braced));
    }

    private static PassiveSkill.Effect On(Faction faction, PassiveSkill.Type type, TypeEffect rate, Action<PassiveSkill.Effect> with) =>
        Make.Effect(faction, TriggerTime.Attacked, type, rate, with);
}
