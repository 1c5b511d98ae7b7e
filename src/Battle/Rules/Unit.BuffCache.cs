using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// The sums of a unit's buffs. Values are read all the time and buffs change rarely, so the sums are cached until a buff that affects them
/// is added or removed.
/// </summary>
public sealed partial class Unit
{
    private Dictionary<Property, (float Multiplier, float Adder)> buffPropertyDic = [];
    private Dictionary<int, Buff?> buffSkillBanDic = [];
    private float? criticalRateFactor;
    private bool elementNeedCalculate = true;
    private Element cachedUnitElement;
    private Element ownElement;

    /// <summary>The unit's element without buffs.</summary>
    public Element unitElement
    {
        get => ownElement;
        set
        {
            ownElement = value;
            elementNeedCalculate = true;
        }
    }

    /// <summary>The unit's element now.</summary>
    public Element UnitElement
    {
        get
        {
            if (elementNeedCalculate)
            {
                cachedUnitElement = WorkOutElement();
                elementNeedCalculate = false;
            }
            return cachedUnitElement;
        }
    }

    /// <summary>How much of the unit's own critical rate protects it from critical hits.</summary>
    public float CalcCriticalRateFactor() => criticalRateFactor ??= WorkOutCriticalRateFactor();

    public void AllBuffCachedValueNeedUpdate()
    {
        buffPropertyDic.Clear();
        buffSkillBanDic.Clear();
        criticalRateFactor = null;
        elementNeedCalculate = true;
    }

    private void CheckBuffCachedValueNeedUpdate(EquippedBuff buff)
    {
        switch (buff.type)
        {
            case Buff.Type.ModifyProperty when buff.Row.affectedProperty == Property.CriRateFactor:
                criticalRateFactor = null;
                buffPropertyDic.Remove(Property.CriRateFactor);
                break;
            case Buff.Type.ModifyProperty:
                buffPropertyDic.Remove(buff.Row.affectedProperty);
                break;
            case Buff.Type.ElementNullify or Buff.Type.ElementReverse:
                elementNeedCalculate = true;
                break;
            case Buff.Type.InvalidateSkillType:
                buffSkillBanDic.Clear();
                break;
        }
    }

    /// <summary>The factor and the addition from the unit's buffs for a property.</summary>
    private (float Multiplier, float Adder) GetBuffSums(Property property)
    {
        if (buffPropertyDic.TryGetValue(property, out (float Multiplier, float Adder) sums))
            return sums;
        sums = (1, 0);
        foreach (EquippedBuff buff in buffs)
        {
            if (buff.type != Buff.Type.ModifyProperty || buff.Row.affectedProperty != property)
                continue;
            sums.Multiplier += buff.propertyMultiplier - 1;
            sums.Adder += buff.propertyAdder;
        }
        buffPropertyDic[property] = sums;
        return sums;
    }

    private float WorkOutCriticalRateFactor()
    {
        float multiplier = 1f;
        float adder = 0f;
        foreach (EquippedBuff buff in buffs)
        {
            if (buff.type != Buff.Type.ModifyProperty || buff.Row.affectedProperty != Property.CriRateFactor)
                continue;
            // A buff that sets the factor decides alone.
            if (buff.Row.paramList is [var percent, ..])
                return percent / 100f;
            multiplier += buff.propertyMultiplier - 1;
            adder += buff.propertyAdder;
        }
        return adder / 100 + Rules.Data.Rates.CriticalReduceFactor * multiplier;
    }

    private Element WorkOutElement()
    {
        Element element = ownElement;
        foreach (EquippedBuff buff in buffs)
        {
            if (buff.type == Buff.Type.ElementNullify)
                return Element.None;
            if (buff.type == Buff.Type.ElementReverse)
                element = Reverse(ownElement);
        }
        return element;
    }

    private static Element Reverse(Element element) => element switch
    {
        Element.Earth => Element.Fire,
        Element.Fire => Element.Earth,
        Element.Water => Element.Wind,
        Element.Wind => Element.Water,
        _ => element,
    };
}
