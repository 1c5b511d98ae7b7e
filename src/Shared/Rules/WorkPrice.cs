using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The price of working on an item, from a row of the weapon costs.</summary>
/// <param name="Goods">The full price. The player's own goods are taken as far as they go.</param>
/// <param name="Gems">The gems taken in place of missing goods.</param>
public sealed record WorkPrice(List<WeaponCostDesignTable.CostData> Goods, int Gems)
{
    /// <param name="held">Returns how much of some goods the player has.</param>
    public static WorkPrice Of(WeaponCostDesignTable costs, int row, int times, Func<WeaponCostDesignTable.CostData, int> held)
    {
        List<WeaponCostDesignTable.CostData> goods = costs.GetMainCostData(row), gems = costs.GetSubCostData(row);
        foreach (WeaponCostDesignTable.CostData part in goods.Concat(gems))
            part.amount = checked(part.amount * times);
        return new WorkPrice(goods, WeaponCostDesignTable.GetHandledSubCostData(goods, gems, held).Sum(static part => part.amount));
    }
}
