using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session.Data;

/// <summary>What a companion lends to the one they stand behind.</summary>
public sealed record Support(UnitObject Front, UnitObject Behind)
{
    /// <summary>The values, each with what it gains. Those that are only worked out in a fight gain 0 here.</summary>
    public IEnumerable<(Property Value, int Gain)> Lent => (Behind.Kind?.DefenderProperty ?? [])
        .Select(id => ((Property)id, Math.Max(0, UnitValues.GetDefenderPropertyValue((Property)id, Front, Behind))));

    /// <summary>The share of their own value that they lend, in percent.</summary>
    public int Share => Percent(UnitValues.GetDefenderPropertyRate(Front, Behind));

    /// <summary>More than usual, since the two have something in common.</summary>
    public bool IsClose => Share > Percent(ClientData.instance.GetUnitClassData(Behind.id)?.supportPropertyRate ?? 0);

    /// <summary>What one value gains.</summary>
    public int GainOf(Property value) => Lent.Where(entry => entry.Value == value).Sum(static entry => entry.Gain);

    /// <summary>Cut, not rounded; the little more is for shares that have no exact number.</summary>
    private static int Percent(float share) => (int)(share * 100 + 0.001f);
}
