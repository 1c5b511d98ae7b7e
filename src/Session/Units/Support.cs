using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The bonus that a supporter gives to the unit in front.</summary>
public sealed record Support(UnitObject Front, UnitObject Behind)
{
    private readonly Unit? alone = UnitValues.Muster(Front, null), together = UnitValues.Muster(Front, Behind);

    /// <summary>The supported values with their gains.</summary>
    public IEnumerable<(Property Value, int Gain)> Lent =>
        (Behind.Kind?.DefenderProperty ?? []).Select(id => ((Property)id, GainOf((Property)id)));

    /// <summary>The share of the supporter's own values that is given, in percent.</summary>
    public int Share => Percent(UnitValues.ShareOf(together));

    /// <summary>Whether the share is higher, since the units have something in common.</summary>
    public bool IsClose => Share > Percent(ClientData.instance.GetUnitClassData(Behind.id)?.supportPropertyRate ?? 0);

    /// <summary>How much higher a value is in battle with the supporter.</summary>
    public int GainOf(Property value) => InBattle(value) - (alone?.GetProperty(value) ?? 0);

    /// <summary>A value with which the unit in front begins battles.</summary>
    public int InBattle(Property value) => together?.GetProperty(value) ?? 0;

    /// <summary>Truncates to whole percent; the small addend compensates for inexact floating-point shares.</summary>
    private static int Percent(float share) => (int)(share * 100 + 0.001f);
}
