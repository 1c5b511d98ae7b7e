using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The bonus that a supporter gives to the unit in front.</summary>
public sealed record Support(UnitObject Front, UnitObject Behind)
{
    /// <summary>The supported values with their gains. Values that are only computed in battle gain 0 here.</summary>
    public IEnumerable<(Property Value, int Gain)> Lent => (Behind.Kind?.DefenderProperty ?? [])
        .Select(id => ((Property)id, Math.Max(0, UnitValues.GetDefenderPropertyValue((Property)id, Front, Behind))));

    /// <summary>The share of the supporter's own values that is given, in percent.</summary>
    public int Share => Percent(UnitValues.GetDefenderPropertyRate(Front, Behind));

    /// <summary>Whether the share is higher, since the units have something in common.</summary>
    public bool IsClose => Share > Percent(ClientData.instance.GetUnitClassData(Behind.id)?.supportPropertyRate ?? 0);

    /// <summary>The gain of one value.</summary>
    public int GainOf(Property value) => Lent.Where(entry => entry.Value == value).Sum(static entry => entry.Gain);

    /// <summary>A value that affects attacks, with everything that is lent. Nobody lends health.</summary>
    public int InFight(Property value) =>
        UnitValues.InFight(Front, value, plain => Front.GetProperty(plain) + (plain == Property.MaxHP ? 0 : GainOf(plain))) + GainOf(value);

    /// <summary>Truncates to whole percent; the small addend compensates for inexact floating-point shares.</summary>
    private static int Percent(float share) => (int)(share * 100 + 0.001f);
}
