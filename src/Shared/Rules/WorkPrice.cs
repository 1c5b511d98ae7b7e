using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>What working on something costs a player, by a row of the weapon costs.</summary>
/// <param name="Goods">All of the price. Whatever the player has of it is taken.</param>
/// <param name="Gems">What is taken in place of missing goods.</param>
public sealed record WorkPrice(List<WeaponCostDesignTable.CostData> Goods, int Gems)
{
    /// <param name="held">How much of something the player has.</param>
    public static WorkPrice Of(WeaponCostDesignTable costs, int row, int times, Func<WeaponCostDesignTable.CostData, int> held)
    {
        List<WeaponCostDesignTable.CostData> goods = costs.GetMainCostData(row), gems = costs.GetSubCostData(row);
        foreach (WeaponCostDesignTable.CostData part in goods.Concat(gems))
            part.amount = checked(part.amount * times);
        return new WorkPrice(goods, WeaponCostDesignTable.GetHandledSubCostData(goods, gems, held).Sum(static part => part.amount));
    }
}
