using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules.Trials;

/// <summary>Gives a unit a buff and checks the effects that its row names, for as long as the buff lasts.</summary>
internal sealed class BuffTrial(Buff buff)
{
    public void Run()
    {
        Works();
        LastsAsLongAsItSays();
    }

    private static Skill SkillOf(int type, Element element = Element.None) =>
        Make.Blow(row => (row.type, row.element) = ((Skill.Type)type, element));

    private void Works()
    {
        switch (buff.type)
        {
            case Buff.Type.ModifyProperty when buff.affectedProperty == Property.CriRateFactor:
                KeepsCriticalHitsOff();
                break;
            case Buff.Type.ModifyProperty:
                ChangesItsProperty();
                break;
            case Buff.Type.AffectHPOverTime:
                ChangesHealth(turns: 1);
                break;
            case Buff.Type.Countdown:
                ChangesHealth(buff.GetDurationTurns());
                break;
            case Buff.Type.Disable:
                TakesTurnsAway();
                break;
            case Buff.Type.InvalidateSkillType:
                BansItsSkills();
                break;
            case Buff.Type.Taunt:
                Draws();
                break;
            case Buff.Type.SkillReduce or Buff.Type.SkillAbsorb or Buff.Type.SkillCounter:
                AnswersItsSkills();
                break;
            case Buff.Type.ElementNullify or Buff.Type.ElementReverse:
                ChangesTheElement();
                break;
            case Buff.Type.DefenderBuff:
                LetsThePartnerStrike();
                break;
            default:
                Assert.Equal(Buff.Type.Decorative, buff.type);
                break;
        }
    }

    private Fight Give(int roll = 500)
    {
        Fight fight = new(roll);
        fight.Rules.HandleBuff(fight.User, fight.Target, buff.id);
        return fight;
    }

    private void LastsAsLongAsItSays()
    {
        Fight fight = Give();
        for (int i = 0; i < buff.maxStackCount; i++)
            fight.Rules.HandleBuff(fight.User, fight.Target, buff.id);
        Assert.Equal(buff.maxStackCount, fight.Target.GetBuffStack(buff.id));

        for (int turn = 1; turn < buff.GetDurationTurns(); turn++)
            fight.PassTurn();
        Assert.Equal(buff.maxStackCount, fight.Target.GetBuffStack(buff.id));
        fight.PassTurn();
        Assert.Equal(0, fight.Target.GetBuffStack(buff.id));
    }

    private void ChangesItsProperty()
    {
        (int before, int after) = (new Fight().Target.GetProperty(buff.affectedProperty), Give().Target.GetProperty(buff.affectedProperty));
        Assert.Equal(before * buff.propertyMultiplier / 100 + buff.propertyAdder, after, 1f);
        Assert.Equal(buff.effectType == Buff.EffectType.buff, after > before);
    }

    private void KeepsCriticalHitsOff()
    {
        Assert.Equal((true, false), (IsCritical(new Fight(0)), IsCritical(Give(0))));

        static bool IsCritical(Fight fight)
        {
            fight.User.criticalHit = fight.Target.criticalHit = 500;
            return fight.Hit(Make.Blow()).IsCriticalHit;
        }
    }

    private void ChangesHealth(int turns)
    {
        Fight fight = Give();
        int before = fight.Target.HP;
        for (int turn = 1; turn < turns; turn++)
            fight.PassTurn();
        Assert.Equal(before, fight.Target.HP);
        fight.PassTurn();
        int change = buff.HPEffectValue * fight.Target.MaxHP / 1000;
        int most = Math.Max(fight.User.GetProperty(Property.SS_PAtk), fight.User.GetProperty(Property.SS_MagAtk));
        Assert.Equal(buff.effectType == Buff.EffectType.buff ? change : -Math.Min(change, most), fight.Target.HP - before);
    }

    private void TakesTurnsAway()
    {
        Fight fight = Give();
        fight.PassTurn();
        Assert.Equal((false, true), (fight.User.IsActived, fight.Target.IsActived));
    }

    private void BansItsSkills()
    {
        Unit unit = Give().Target;
        foreach (Skill skill in Content.Tables.Skills)
            Assert.Equal(buff.invalidSkillType.Holds((int)skill.skillType), unit.SkillIsBanned(skill));
    }

    private void Draws()
    {
        Fight fight = Give();
        (Unit loud, Unit taunted, Unit other) = (fight.User, fight.Target, fight.Add(0, new Point(6, 8)));
        (int atLoud, int atOther) = (Strike(loud), Strike(other));
        Assert.Equal(atLoud * buff.propertyAdder / 1000, atOther, 1.0);
        Assert.Equal(new Fight().Hit(Make.Blow()).Damage, atLoud);

        loud.HP = 0;
        fight.Rules.UpdateBuff();
        Assert.Empty(taunted.buffs);

        int Strike(Unit unit) => fight.Rules.GetResult(taunted, unit, 1, Make.Blow()).Damage;
    }

    /// <summary>Hits the unit with skills of every type and element: the buff must react only to those that it names.</summary>
    private void AnswersItsSkills()
    {
        const int ByElement = 5;
        int answered = 0;
        foreach (Skill.Type type in Enum.GetValues<Skill.Type>()
            .Where(type => type is >= Skill.Type.Common and < Skill.Type.Summon and not Skill.Type.Song))
        {
            foreach (Element element in Enum.GetValues<Element>().Where(one => one >= Element.None))
            {
                Skill skill = SkillOf((int)type, element);
                (BattleInfo plain, BattleInfo info) = (new Fight().Hit(skill), Give().Hit(skill));
                bool isMeant = buff.invalidSkillType.Holds(buff.HPEffectElement == ByElement ? (int)element : (int)type);
                answered += isMeant ? 1 : 0;
                float thrownBack = buff.type == Buff.Type.SkillCounter ? buff.propertyMultiplier : 0;
                float share = buff.type == Buff.Type.SkillCounter ? buff.propertyAdder : buff.propertyMultiplier;
                Assert.Equal(isMeant ? plain.Damage * share / 1000 : plain.Damage, info.Damage, 1f);
                Assert.Equal(isMeant ? plain.Damage * thrownBack / 1000 : 0, info.skillCounterValue, 1f);
                Assert.Equal(isMeant && buff.type == Buff.Type.SkillAbsorb, info.Result == BattleInfo.BattleResult.Heal);
            }
        }
        Assert.True(answered > 0);
        Fight worn = Give();
        for (int hit = 0; hit < buff.GetActivationTimes(); hit++)
        {
            Assert.Equal(1, worn.Target.GetBuffStack(buff.id));
            worn.Hit(SkillOf(buff.invalidSkillType![0]));
        }
        Assert.Equal(buff.GetActivationTimes() > 0 ? 0 : 1, worn.Target.GetBuffStack(buff.id));
    }

    private void ChangesTheElement()
    {
        Unit unit = Give().Target;
        (Element Own, Element Other)[] turned =
            [(Element.Fire, Element.Earth), (Element.Earth, Element.Fire), (Element.Water, Element.Wind), (Element.Wind, Element.Water)];
        foreach ((Element own, Element other) in turned)
        {
            unit.unitElement = own;
            Assert.Equal(buff.type == Buff.Type.ElementNullify ? Element.None : other, unit.UnitElement);
        }
    }

    private void LetsThePartnerStrike()
    {
        Fight fight = new();
        Unit partner = fight.User.supporterUnit = fight.Add(0, new Point(0, 0));
        fight.Rules.HandleBuff(partner, fight.User, buff.id);
        int damage = fight.Hit(Make.Blow()).Damage;
        (Unit struck, BattleInfo info) = Assert.Single(fight.Rules.DefenderBuffAct(fight.User, Make.Blow()));
        Assert.Equal((fight.Target, partner.UniqueBattleFieldID), (struck, info.SubjectUnitUniqueID));
        Assert.Equal(damage * buff.propertyMultiplier / 100, info.Damage, 1.0);
        Assert.Empty(fight.User.buffs);
    }
}
