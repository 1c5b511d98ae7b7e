using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Battle.Rules;

/// <summary>Factors of an attack from the relations of two units: elements, classes and heights.</summary>
public sealed partial class BattleLogic
{
    /// <summary>The relation of one element to another.</summary>
    public static Relation getElemBalanceEnum(Element attacking, Element defending) => (attacking, defending) switch
    {
        (Element.Light, Element.Darkness) or (Element.Darkness, Element.Light) => Relation.Overcome,
        (Element.Earth, Element.Water) or (Element.Water, Element.Fire) => Relation.Overcome,
        (Element.Fire, Element.Wind) or (Element.Wind, Element.Earth) => Relation.Overcome,
        (Element.Water, Element.Earth) or (Element.Fire, Element.Water) => Relation.Vulner,
        (Element.Wind, Element.Fire) or (Element.Earth, Element.Wind) => Relation.Vulner,
        _ => Relation.Balance,
    };

    public float getElementBalance(Element attacking, Element defending) => getElemBalanceEnum(attacking, defending) switch
    {
        Relation.Overcome => Data.Rates.ElementBonusRatio,
        Relation.Vulner => Data.Rates.ElementPenaltyRatio,
        _ => Data.Rates.NeutralRatio,
    };

    /// <summary>The element factor of an attack.</summary>
    public float getElementBonus(Unit A, Unit B, Skill skill, BattleInfo info, Dice dice)
    {
        if (dice.IsPreview ? isElementPossibleImmune(A.UnitElement, B, skill, info) : isElementImmune(A.UnitElement, B, skill, info, false))
        {
            info.ElementResult = Relation.Balance;
            return 0;
        }
        Element element = skill.Element == Element.None ? A.UnitElement : skill.Element;
        float balance = getElementBalance(element, B.UnitElement);
        // Whoever has lost its element keeps the drawbacks that it had.
        if (element == Element.None)
            balance = Math.Min(balance, getElementBalance(A.unitElement, B.UnitElement));
        if (B.UnitElement == Element.None)
            balance = Math.Max(balance, getElementBalance(element, B.unitElement));
        float factor = balance;
        if (isElementChange(B.passiveSkills, Faction.Enemy, element, dice, out float ratio))
        {
            info.BPassiveSkillId = B.passiveSkills.id;
            factor *= ratio;
        }
        if (isElementChange(A.passiveSkills, Faction.Player, element, dice, out ratio))
        {
            info.APassiveSkillId = A.passiveSkills.id;
            factor *= ratio;
        }
        info.ElementResult = RelationOf(balance);
        return factor > 1 ? factor + GetSide(A.Team).GetKnightGuildElementPowerBonus(element) / 1000f : factor;
    }

    /// <summary>The element factor of damage that a buff returns: the skill's own element counts, even none.</summary>
    public float getElementReduceBonus(Unit A, Unit B, Skill skill, BattleInfo info)
    {
        if (isElementImmune(A.UnitElement, B, skill, info, isInSkillCounter: true))
        {
            info.ElementResult = Relation.Balance;
            return 0;
        }
        float balance = getElementBalance(skill.Element, B.UnitElement);
        info.ElementResult = RelationOf(balance);
        if (!isElementChange(B.passiveSkills, Faction.Enemy, skill.Element, Dice, out float ratio))
            return balance;
        info.BPassiveSkillId = B.passiveSkills.id;
        return balance * ratio;
    }

    /// <summary>The height factor of an attack, from cells that the units of a preview may not have reached yet.</summary>
    public float getTerrainBonus(Point Apos, Unit B, Point Bpos, BattleInfo info, Dice dice)
    {
        float above = Battle.GetGridHeight(Apos) - Battle.GetGridHeight(Bpos);
        if (above != 0 && isAvoidBonus(B, PassiveSkill.Type.Terrain, dice))
        {
            info.BPassiveSkillId = B.passiveSkills.id;
            above = 0;
        }
        float factor = above > 0 ? Data.Rates.TerrainBonusRatio : above < 0 ? Data.Rates.TerrainPenaltyRatio : 1;
        info.TerrainResult = factor == 1 ? Relation.Balance : above > 0 ? Relation.Overcome : Relation.Vulner;
        return factor;
    }

    /// <summary>The factors against a class to which one's own is strong or weak. Legions have others.</summary>
    public (float Bonus, float Penalty) ClassRatios => Battle.IsLegion
        ? (Data.Rates.LegionClassesBonusRatio, Data.Rates.LegionClassesPenaltyRatio)
        : (Data.Rates.ClassesBonusRatio, Data.Rates.ClassesPenaltyRatio);

    /// <summary>The class factor, which the passive skill of B may avoid.</summary>
    public float getClassesBonus(Unit A, Unit B, BattleInfo info, Dice dice)
    {
        info.ClassesResult = Relation.Balance;
        if (isAvoidBonus(B, PassiveSkill.Type.Classes, dice))
        {
            info.BPassiveSkillId = B.passiveSkills.id;
            return 1;
        }
        (float factor, Relation relation) = (1f, Relation.Balance);
        if (PreysOn(A, B))
            (factor, relation) = (ClassRatios.Bonus, Relation.Overcome);
        else if (PreysOn(B, A))
            (factor, relation) = (ClassRatios.Penalty, Relation.Vulner);

        if (factor != 1)
            info.ClassesResult = relation;
        return factor;

        // The row of a class lists the classes that are strong against it.
        static bool PreysOn(Unit hunter, Unit prey) => prey.ClassRow?.predatorIDs.Holds(hunter.UnitClass) == true;
    }

    /// <summary>The factor for a skill of the user's own element, or of one that is strong against it.</summary>
    private float GetCastRatio(Unit A, Skill skill)
    {
        if (skill.Element != Element.None && A.UnitElement == skill.Element)
            return Data.Rates.CastBonusRatio;
        return getElemBalanceEnum(A.UnitElement, skill.Element) == Relation.Vulner
            ? Data.Rates.CastPenaltyRatio
            : Data.Rates.NeutralRatio;
    }

    private static Relation RelationOf(float factor) => factor switch
    {
        > 1 => Relation.Overcome,
        < 1 => Relation.Vulner,
        _ => Relation.Balance,
    };
}
