using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using Special = Vellmarch.Shared.Tables.Battle.PassiveSkill.Special;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using Type = Vellmarch.Shared.Tables.Battle.PassiveSkill.Type;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules.Trials;

/// <summary>Creates the situation in which an effect of a passive skill acts, with and without the effect, and compares.</summary>
internal sealed class PassiveTrial(PassiveSkill.Effect effect)
{
    private int Percent => (int)effect.propertyMultiplier;

    public void Run()
    {
        switch (effect.timing, effect.effectType, effect.effectRate)
        {
            case (TriggerTime.InBattle, Type.Special, _):
                RunSpecial((Special)effect.param![0]);
                break;
            case (TriggerTime.InBattle, Type.Property, _):
                ChangesProperties();
                break;
            case (TriggerTime.UsingSkill, Type.Property, _):
                FindsWeakSpots();
                break;
            case (TriggerTime.UsingSkill, Type.Damage, TypeEffect.Other):
                IsHurtByHeals();
                break;
            case (TriggerTime.UsingSkill, Type.Damage or Type.Element, _):
                ChangesDamage();
                break;
            case (TriggerTime.Attacked or TriggerTime.InBattle, Type.Element, TypeEffect.Immune):
                ShrugsOffAnElement();
                break;
            case (TriggerTime.Attacked, Type.Property, TypeEffect.Increase):
                WakesSkills();
                break;
            case (TriggerTime.UsingSkill, Type.UnitID, TypeEffect.Increase):
                KnowsAKind();
                break;
            case (TriggerTime.Attacked, Type.Morale, TypeEffect.Increase):
                ChangesMoraleWhenStruck();
                break;
            case (TriggerTime.Attacked, Type.Property, TypeEffect.Decrease):
                LowersTheAttacker();
                break;
            case (TriggerTime.Countering, Type.Damage, TypeEffect.Other):
                Assert.Equal(effect.param![0], Own().Rules.GetCounterSkill(Own().User, Dice.OnlyCertain)?.id);
                break;
            case (TriggerTime.UsingSkill, Type.Special, TypeEffect.Other):
                Assert.Equal(effect.param![0], Own().Rules.GetComboSkill(Own().User, isShooting: false, Dice.OnlyCertain)?.id);
                break;
            case (_, Type.EquipSkill, _):
                Assert.All(effect.skillTypeList!, type => Assert.True(Blow(type).CanBeLearnedBy(
                    new Vellmarch.Shared.Tables.UnitDataObject(), new Vellmarch.Shared.Tables.ClassObject { skill = [] },
                    new PassiveSkill { property = [effect] })));
                break;
            case (TriggerTime.UsingSkill, Type.Heal, _):
                ChangesHeals();
                break;
            case (TriggerTime.UsingSkill or TriggerTime.Attacked, Type.Cluster, _):
                KnowsACluster();
                break;
            case (TriggerTime.UsingSkill, Type.Race, TypeEffect.Increase):
                KnowsARace();
                break;
            case (TriggerTime.Attacked, Type.Terrain or Type.Classes, TypeEffect.Immune):
                DeniesAdvantage();
                break;
            case (TriggerTime.Attacked, Type.Buff, TypeEffect.Immune):
                KeepsBuffsOff();
                break;
            case (TriggerTime.Attacked, Type.Buff, TypeEffect.Giving):
                AnswersBlows();
                break;
            case (TriggerTime.KillingBlow, _, _):
                RewardsKills();
                break;
            case (TriggerTime.AllyDead, Type.Buff, TypeEffect.Giving):
                Mourns();
                break;
            case (TriggerTime.EnemyDead, Type.Buff, TypeEffect.Giving):
                CountsFallenFoes();
                break;
            case (TriggerTime.FatallyWounded, Type.Morale, TypeEffect.Increase):
                LeavesMorale();
                break;
            case (TriggerTime.Healed, Type.Buff, TypeEffect.Giving):
                EnjoysHeals();
                break;
            case (TriggerTime.UnitPresent, Type.Buff, TypeEffect.Giving):
                LikesCompany();
                break;
            case (TriggerTime.StartOfTurn, Type.Property, TypeEffect.Increase):
                Recovers();
                break;
            case (TriggerTime.Intermission, Type.Morale, TypeEffect.Increase):
                StartsWithMorale();
                break;
            case (TriggerTime.Intermission or TriggerTime.Existing, Type.Buff, TypeEffect.Giving):
                GivesToOthers();
                break;
            case (TriggerTime.IntermissionWhenBeDefender, Type.Buff, TypeEffect.Giving):
                HelpsFromBehind();
                break;
            case (TriggerTime.UseInLegionWar or TriggerTime.TriggerByServerOfTurn, _, _):
                CanBeUsedInWar();
                break;
            case (TriggerTime.SympathyReceiver, Type.Property, _):
                // Calculated from the account; a battle only asks for the sum.
                Assert.InRange(effect.power, 1, 1000);
                break;
            default:
                Assert.Fail($"Nobody has tried {effect.timing} {effect.effectType} {effect.effectRate}.");
                break;
        }
    }

    /// <summary>A fight in which the owner attacks (Player) or is attacked (Enemy); without the effect for comparison.</summary>
    private Fight Meet(bool with = true, int roll = 0) => effect.faction == Faction.Enemy
        ? new Fight(roll, theirs: with ? effect : null)
        : new Fight(roll, passive: with ? effect : null);

    private Fight Own(int roll = 0) => new(roll, passive: effect);

    private static Skill Blow(Skill.Type type = Skill.Type.BattleTech, Element element = Element.None) =>
        Make.Blow(row => (row.type, row.element) = (type, element));

    /// <summary>Damaging skills of all types and elements.</summary>
    private static IEnumerable<Skill> AllBlows() =>
        from type in Enum.GetValues<Skill.Type>()
        where type is >= Skill.Type.Common and < Skill.Type.Summon and not Skill.Type.Song
        from element in new[] { Element.None, Element.Light, Element.Water }
        select Blow(type, element);

    private bool NamesType(Skill skill) => effect.skillTypeList?.Any(type => type == skill.skillType || type == Skill.Type.All
        || type == (skill.IsMagic || skill.skillType == Skill.Type.Alchemy ? Skill.Type.MagicDamage : Skill.Type.PhysicalDamage)) == true;

    private void ChangesProperties()
    {
        foreach (Property property in effect.propList!)
        {
            (int before, int after) = (new Fight().User.GetProperty(property), Own().User.GetProperty(property));
            Assert.Equal(before * effect.propertyMultiplier / 100 + effect.propertyAdder, after, 1f);
            Assert.True(after > before);
        }
    }

    private void FindsWeakSpots()
    {
        Assert.Equal([Property.Critical], effect.propList!);
        Assert.Equal((false, true), (IsCritical(new Fight(0)), IsCritical(Own(effect.propertyAdder - 1))));
        Assert.False(IsCritical(Own(effect.propertyAdder)));

        static bool IsCritical(Fight fight) => fight.Hit(Blow()).IsCriticalHit;
    }

    private void ChangesDamage()
    {
        int changed = 0;
        foreach (Skill skill in AllBlows())
        {
            (int before, int after) = (Meet(with: false).Hit(skill).Damage, Meet().Hit(skill).Damage);
            // The attacker is of Light, and so are its attacks without another element.
            Element element = skill.Element == Element.None && effect.effectType == Type.Element ? Element.Light : skill.Element;
            bool isMeant = NamesType(skill) || effect.elemList?.Contains(element) == true;
            changed += isMeant ? 1 : 0;
            Assert.Equal(isMeant ? before * Percent / 100f : before, after, 2f);
        }
        Assert.True(changed > 0 && Percent != 100);
    }

    private void IsHurtByHeals()
    {
        Fight fight = new(0, isFriend: true, theirs: effect);
        BattleInfo info = fight.Hit(
            Make.Blow(static row => (row.type, row.usage) = (Skill.Type.WhiteMagic, Skill.Usage.Teammate | Skill.Usage.Heal)));
        Assert.True(info is { isDealingDamage: true, Damage: > 0 });
    }

    /// <summary>One effect acts in blows, another tells it before: a row needs both.</summary>
    private void ShrugsOffAnElement()
    {
        foreach (Element element in new[] { effect.elemList![0], Element.Light })
        {
            Fight fight = new(0, theirs: effect);
            Skill skill = Blow(element: element);
            int damage = effect.timing == TriggerTime.Attacked
                ? fight.Hit(skill).Damage
                : fight.Rules.ProbeResultValue(
                    fight.User, fight.User.gridPos, fight.Target, fight.Target.gridPos, 1, skill, false, new BattleInfo());
            Assert.Equal(element == effect.elemList[0], damage <= 1);
        }
    }

    private void ChangesMoraleWhenStruck()
    {
        Fight fight = new(0, theirs: effect);
        fight.Battle.SetMorale(0, 50);
        fight.Battle.SetMorale(3, 50);
        fight.Hit(Blow());
        int change = effect.faction == Faction.Enemy ? fight.Battle.GetMorale(0) - 50 : fight.Battle.GetMorale(3) - 50;
        Assert.Equal(effect.propertyAdder, change);
    }

    private void WakesSkills()
    {
        Fight fight = new(0, theirs: effect);
        Skill slow = Make.Blow(row => (row.type, row.CDTime) = (effect.skillTypeList![0], 5));
        fight.Target.Skills.Add(new EquipSkill(slow));
        fight.Target.SetSkillCDTime(slow.id, slow.CDTime, force: true);
        fight.Hit(Blow());
        Assert.Equal(slow.CDTime + effect.cdTime, fight.Target.GetSkillCDTime(slow.id));
    }

    private void KnowsAKind()
    {
        Assert.Equal(Against(effect.UnitId![0], with: false) * (100 + Percent) / 100f, Against(effect.UnitId[0], with: true), 2f);
        Assert.Equal(Against(1, with: false), Against(1, with: true));

        int Against(int kind, bool with)
        {
            Fight fight = Meet(with);
            fight.Target.UnitID = kind;
            return fight.Hit(Blow()).Damage;
        }
    }

    private void LowersTheAttacker()
    {
        foreach (Property property in effect.propList!)
        {
            Fight fight = new(0, theirs: effect);
            int value = fight.Rules.getReduceBonus(null, fight.User, fight.Target, 1000, true, property, fight.Rules.Dice);
            Assert.Equal(10 * Percent, value);
        }
    }

    private void ChangesHeals()
    {
        Skill heal = Make.Blow(row => (row.type, row.usage) = (Skill.Type.WhiteMagic, Skill.Usage.Teammate | Skill.Usage.Heal));
        (int before, int after) =
            (new Fight(0, isFriend: true).Hit(heal).Damage, new Fight(0, isFriend: true, passive: effect).Hit(heal).Damage);
        Assert.Equal(before * (100 + Percent) / 100f, after, 2f);
    }

    private void KnowsACluster()
    {
        int sign = effect.effectRate == TypeEffect.Increase ? 1 : -1;
        foreach (int cluster in new[] { effect.factionCluster![0], 99 })
        {
            (int before, int after) = (Against(cluster, with: false), Against(cluster, with: true));
            Assert.Equal(cluster == 99 ? before : before * (100 + sign * Percent) / 100f, after, 2f);
        }

        int Against(int cluster, bool with)
        {
            Fight fight = Meet(with);
            fight.Battle.Data.Classes[50] = new ClassObject { id = 50, cluster = cluster };
            (effect.faction == Faction.Enemy ? fight.User : fight.Target).Row!._class = 50;
            return fight.Hit(Blow()).Damage;
        }
    }

    private void KnowsARace()
    {
        int race = effect.factionRace![0];
        Assert.Equal(Against(race, with: false) * (100 + Percent) / 100f, Against(race, with: true), 2f);
        Assert.Equal(Against(race + 1, with: false), Against(race + 1, with: true));

        int Against(int theirs, bool with)
        {
            Fight fight = Meet(with);
            fight.Target.Races = [theirs];
            return fight.Hit(Blow()).Damage;
        }
    }

    /// <summary>The attacker stands higher, or has a class with an advantage over the owner's.</summary>
    private void DeniesAdvantage()
    {
        Assert.Equal((BattleInfo.Relation.Overcome, BattleInfo.Relation.Balance), (Strike(with: false, 0), Strike(with: true, 0)));
        if (effect.isProb)
            Assert.Equal(BattleInfo.Relation.Overcome, Strike(with: true, effect.occurrence));

        BattleInfo.Relation Strike(bool with, int roll)
        {
            Fight fight = Meet(with, roll);
            if (effect.effectType == Type.Classes)
                fight.User.Row!._class = 2;
            else
                fight.Battle.SetHeight(fight.User.gridPos.X, fight.User.gridPos.Y, 1);
            BattleInfo info = fight.Hit(Blow());
            return effect.effectType == Type.Classes ? info.ClassesResult : info.TerrainResult;
        }
    }

    private void KeepsBuffsOff()
    {
        Unit unit = Meet().Target;
        foreach (int buff in effect.param!.Append(13))
            unit.Rules.HandleBuff(null, unit, buff);
        Assert.Equal([13], unit.buffs.Select(buff => buff.id));
    }

    private void AnswersBlows()
    {
        foreach (Skill skill in AllBlows())
            Assert.Equal(NamesType(skill) ? effect.param! : [], Strike(skill, 0));
        Skill named = AllBlows().First(NamesType);
        Assert.Equal(effect.isProb ? [] : effect.param!, Strike(named, Math.Min(effect.occurrence, 999)));

        // The owner is the target, whichever unit gets the buffs.
        IEnumerable<int> Strike(Skill skill, int roll)
        {
            Fight fight = new(roll, theirs: effect);
            fight.Hit(skill);
            return (effect.faction == Faction.Player ? fight.Target : fight.User).buffs.Select(buff => buff.id);
        }
    }

    private void RewardsKills()
    {
        Fight fight = Own();
        (Unit owner, Unit foe) = (fight.User, fight.Target);
        foreach (Skill skill in Content.Tables.Skills.Where(skill => skill.CDTime > 0))
        {
            owner.Skills.Add(new EquipSkill(skill));
            owner.SetSkillCDTime(skill.id, skill.CDTime, force: true);
        }
        Assert.False(fight.Rules.CheckKillingBlowPassive(owner, foe));
        foe.HP = 0;
        Assert.True(fight.Rules.CheckKillingBlowPassive(owner, foe));
        if (effect.effectType == Type.Buff)
            Assert.Equal(effect.param!, owner.buffs.Select(buff => buff.id));
        else
            Assert.All(owner.Skills, own => Assert.Equal(Wait(own.skill), owner.GetSkillCDTime(own.skill.id)));

        int Wait(Skill skill) => Math.Max(0, skill.CDTime + (NamesType(skill) ? effect.cdTime : 0));
    }

    private void Mourns()
    {
        Fight fight = Own();
        fight.Target.Death();
        Assert.Empty(fight.User.buffs);
        fight.Add(0, new Point(0, 0)).Death();
        Assert.Equal(effect.param!, fight.User.buffs.Select(buff => buff.id));
    }

    /// <summary>It does not matter who fells them.</summary>
    private void CountsFallenFoes()
    {
        Fight fight = Own();
        fight.Add(0, new Point(0, 0)).Death();
        Assert.Empty(fight.User.buffs);
        fight.Target.Death();
        Assert.Equal(effect.param!, fight.User.buffs.Select(buff => buff.id));
    }

    private void LeavesMorale()
    {
        Fight fight = Own();
        fight.Target.Death();
        Assert.Equal(0, fight.Battle.GetMorale(0));
        fight.User.Death();
        Assert.Equal((effect.propertyAdder, 0), (fight.Battle.GetMorale(0), fight.Battle.GetMorale(3)));
    }

    private void EnjoysHeals()
    {
        Fight fight = new(0, isFriend: true, theirs: effect);
        fight.Hit(Make.Blow(row => (row.type, row.usage) = (Skill.Type.WhiteMagic, Skill.Usage.Teammate | Skill.Usage.Heal)));
        Assert.Equal(effect.param!, fight.Target.buffs.Select(buff => buff.id));
        Assert.Empty(fight.User.buffs);
    }

    /// <summary>The buffs come with the last of the units that the effect wants, and go when one of them falls.</summary>
    private void LikesCompany()
    {
        Fight fight = Own();
        fight.User.Races = effect.factionRace ?? [];
        fight.Rules.HandleDebutPassive();
        Assert.Empty(fight.User.buffs);
        Unit wanted = fight.Add(effect.faction == Faction.Player ? 3 : 0, new Point(0, 0));
        (wanted.Races, wanted.UnitID) = (effect.factionRace ?? [], effect.UnitId?[0] ?? wanted.UnitID);
        fight.Rules.HandleDebutPassive();
        Assert.Equal(effect.param!, fight.User.buffs.Select(buff => buff.id));
        wanted.Death();
        Assert.Empty(fight.User.buffs);
    }

    private void Recovers()
    {
        Assert.Equal([Property.HP], effect.propList!);
        Fight fight = Own();
        int before = fight.User.HP;
        fight.PassTurn();
        Assert.Equal(fight.User.MaxHP * Percent / 100, fight.User.HP - before);
    }

    private void StartsWithMorale()
    {
        Fight fight = Own();
        Start(fight);
        Assert.Equal((effect.propertyAdder, 0), (fight.Battle.GetMorale(0), fight.Battle.GetMorale(3)));
    }

    private static void Start(Fight fight)
    {
        QuestObject quest = new() { playerIntermission = QuestObject.IntermissionSwitch.All };
        Assert.Equal([fight.User], fight.Rules.GetStartingUnits(quest, new StageSettingData()));
        fight.Rules.TriggerPSkill(fight.User);
    }

    /// <summary>Allies that the effect names get its buffs, at the start or while the owner is alive; no other unit does.</summary>
    private void HelpsFromBehind()
    {
        Fight fight = Own();
        Unit front = fight.Add(0, new Point(0, 0));
        Assert.False(fight.Rules.TriggerDefenderPSkill(front));
        front.supporterUnit = fight.User;
        Assert.True(fight.Rules.TriggerDefenderPSkill(front));
        Assert.Equal(effect.param!, front.buffs.Select(static buff => buff.id));
    }

    private void GivesToOthers()
    {
        Fight fight = Own();
        (Unit friend, Unit other, Unit foe) = (fight.Add(0, new Point(0, 0)), fight.Add(0, new Point(0, 1)), fight.Target);
        Element named = effect.factionElement![0];
        foreach (Unit unit in new[] { friend, foe })
            unit.unitElement = named == Element.All ? Element.Fire : named;
        other.unitElement = Element.None;

        if (effect.timing == TriggerTime.Intermission)
            Start(fight);
        else
            fight.Rules.HandleDebutPassive();
        Assert.Equal(effect.param!, friend.buffs.Select(buff => buff.id));
        Assert.Equal(named == Element.All ? effect.param! : [], other.buffs.Select(buff => buff.id));
        Assert.Empty(foe.buffs);
        if (effect.timing == TriggerTime.Intermission)
            return;

        fight.Rules.HandleDebutPassive();
        Assert.Equal(effect.param!.Length, friend.buffs.Count);
        fight.User.Death();
        Assert.Empty(friend.buffs);
    }

    /// <summary>Legion wars use these effects themselves, so only the data for them is checked.</summary>
    private void CanBeUsedInWar()
    {
        PassiveSkill skill = new() { property = [effect] };
        Assert.Equal([effect], skill.GetLegionEffects(effect.timing));
        Assert.Equal(effect.timing == TriggerTime.UseInLegionWar, skill.HasActiveLegionSkill());
        if (skill.HasActiveLegionSkill())
            Assert.Equal((effect.cdTime, effect.moraleCost), (skill.GetLegionSkillCDTime(), skill.GetLegionSkillMoraleCost()));
    }

    private void RunSpecial(Special kind)
    {
        switch (kind)
        {
            case Special.Sente or Special.Reflexo:
                StrikesBack(kind);
                break;
            case Special.TheWall or Special.ChildOfDestiny:
                SurvivesBlows(kind);
                break;
            case Special.NoKnockBack:
                Skill push = Make.Blow(row => row.targetMove = 1);
                Assert.Equal((true, false), (new Fight().Hit(push).isKnockback, new Fight(theirs: effect).Hit(push).isKnockback));
                break;
            case Special.Analysis:
                Assert.Equal((1, 0), (Joining(new Fight()), Joining(new Fight(theirs: effect))));
                break;
            case Special.Calm:
                Assert.Equal(effect.propertyAdder, TurnsOf(new Fight()) - TurnsOf(new Fight(theirs: effect)));
                break;
            case Special.GodOfWar:
                ActsAgain();
                break;
            case Special.TimeBackTrack:
                int atWorst = ActionsOf(Own(Math.Min(effect.occurrence, 999)));
                Assert.Equal((effect.power, effect.isProb ? 1 : effect.power), (ActionsOf(Own()), atWorst));
                break;
            case Special.Temptation:
                Assert.Equal((true, false), (IsStruckAsUsual(1 - effect.factionGender), IsStruckAsUsual(effect.factionGender)));
                break;
            case Special.PropertyLowerBound:
                Unit unit = Own().User;
                unit.hitRate = unit.dodge = 1;
                Assert.All(effect.propList!, property => Assert.Equal(effect.propertyAdder, unit.GetProperty(property)));
                break;
            default:
                Assert.Fail($"Nobody has tried {kind}.");
                break;
        }

        bool IsStruckAsUsual(int gender)
        {
            Fight fight = Own();
            fight.Battle.Data.Units[fight.Target.UnitID].gender = gender;
            return fight.Hit(Blow()).Damage == new Fight().Hit(Blow()).Damage;
        }

        static int Joining(Fight fight)
        {
            fight.Add(0, new Point(6, 8)).Skills.Add(new EquipSkill(Blow()));
            return fight.Rules.GetComboAttackers(fight.User, fight.Target).Count;
        }

        static int ActionsOf(Fight fight)
        {
            fight.User.Rest();
            fight.User.GetReady();
            return fight.User.activeTimes;
        }

        static int TurnsOf(Fight fight)
        {
            fight.Rules.HandleBuff(null, fight.Target, 13);
            return fight.Rules.GetDuration(fight.Target, fight.Target.buffs[0], fight.Rules.Dice);
        }
    }

    private void StrikesBack(Special kind)
    {
        if (kind == Special.Reflexo)
        {
            Assert.Equal(new Fight().Hit(Blow(), HitFlags.Counter).Damage * Percent / 100f, Own().Hit(Blow(), HitFlags.Counter).Damage, 2f);
            return;
        }
        Assert.Equal(
            (BattleResult.Counter, BattleResult.SpecialCounter), (Answer(0, with: false), Answer(effect.occurrence - 1, with: true)));
        Assert.Equal(BattleResult.Counter, Answer(effect.occurrence, with: true));

        BattleResult Answer(int roll, bool with)
        {
            Fight fight = new(roll, theirs: with ? effect : null);
            fight.Target.counterAtk = 1000;
            fight.Target.Skills.Add(new EquipSkill(Blow()));
            return fight.Hit(Blow()).Result;
        }
    }

    private void SurvivesBlows(Special kind)
    {
        int left = kind == Special.TheWall ? 1000 - 1000 * Percent / 100 : 1;
        Assert.Equal(left, Strike(0), 1.0);
        if (effect.isProb)
            Assert.True(Strike(effect.occurrence) <= 0);

        int Strike(int roll)
        {
            Fight fight = new(roll, theirs: effect);
            (fight.User.attack, fight.Target.HP, fight.Target.MaxHP) = (9999, 1000, 1000);
            return fight.Target.HP - fight.Hit(Blow()).Damage;
        }
    }

    private void ActsAgain()
    {
        Fight fight = Own();
        Unit owner = fight.User;
        fight.Rules.UpdatePassive();
        for (int kill = 0; kill <= effect.power; kill++)
        {
            fight.Target.HP = 1;
            Assert.False(fight.Rules.CheckGodOfWar(owner, fight.Target));
            fight.Target.HP = 0;
            Assert.Equal(kill < effect.power, fight.Rules.CheckGodOfWar(owner, fight.Target));
            owner.FinishAction();
            Assert.Equal(kill == effect.power, owner.IsActived);
        }
    }
}
