using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Account;

/// <summary>The classes of companions that add to one value of the Wayleader, and the amounts.</summary>
/// <param name="perLimit">The amount for each limit break, by rarity from 1 on.</param>
/// <param name="fullDevotion">The amount for a companion with full devotion.</param>
public sealed record SympathyRule(Property property, int[] classes, int[] perLimit, int fullDevotion)
{
    private const int FullDevotion = 100;

    public SympathyStatus Of(IEnumerable<UnitObject> company, Func<int, UnitDataObject?> kindOf, IReadOnlyCollection<Talent> talents)
    {
        List<SympathyProvider> providers = [];
        foreach (UnitObject unit in company)
        {
            if (kindOf(unit.id) is not { } kind || !classes.Contains(kind._class) || UnitDataObject.IsMyMainUnit(unit.id))
                continue;
            int devotion = talents.FirstOrDefault(talent => talent.unitName == kind.name)?.devotionPoint ?? 0;
            int value = perLimit.ElementAtOrDefault(kind.rare - 1) * unit.limit + fullDevotion * devotion / FullDevotion;
            if (value > 0)
                providers.Add(new SympathyProvider { unitID = unit.id, value = value });
        }
        return new SympathyStatus { property = property, value = providers.Sum(static one => one.value), providerList = providers };
    }
}
