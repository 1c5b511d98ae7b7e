using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Widgets;

/// <summary>Goods and prices in sentences. Names of things have no plural.</summary>
public static class GoodsWords
{
    extension(Goods goods)
    {
        /// <summary>The name, with the amount if it is more than one: "Plain Ink", "Plain Ink x3" or "300 Gold".</summary>
        public string InWords => goods.Amount == 1 ? goods.Name : goods.AsPrice;

        /// <summary>The same with the amount in any case: "1 Bell Token".</summary>
        public string AsPrice => goods.Amount > 1 && goods.Kind is GoodsKind.Item or GoodsKind.Skill or GoodsKind.Unit or GoodsKind.Weapon
            ? Caption.Get("Shop_many", goods.Name, Written(goods.Amount)) : $"{Written(goods.Amount)} {goods.Name}";
    }
}
