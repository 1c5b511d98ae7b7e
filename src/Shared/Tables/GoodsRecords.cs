using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Shared.Tables;

/// <summary>The goods of all records that hold some. Each has fields of its own for the kind, the id and the amount.</summary>
public static class GoodsRecords
{
    extension(DropItem record)
    {
        public Goods Goods => Goods.Of(record.type, record.value, record.amount);
    }

    extension(GiftContent record)
    {
        public Goods Goods => Goods.Of(record.type, record.value, record.amount);
    }

    extension(GiftBoxItem record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(GoodsAmount record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(BootyData record)
    {
        public Goods Goods => Goods.Of(record.type, record.item, record.amount);
    }

    extension(HelpGuildBuildResource record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(UseGuildBuildResult record)
    {
        public Goods Goods => Goods.Of(record.type, record.value, record.amount);
    }

    extension(AlchemyRow.Product record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(JewelartLvUpCost record)
    {
        public Goods Goods => Goods.Of(record.type, record.value, record.amount);
    }

    extension(WeaponCostDesignTable.CostData record)
    {
        public Goods Goods => Goods.Of(record.type, record.itemID, record.amount);
    }

    extension(CorpsUpgradeCost record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(JewelryPay record)
    {
        public Goods Goods => Goods.Of(record.type, record.value, record.amount);
    }

    extension(LegionTrapCost record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(CorpsHireCost record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(CompletionReward record)
    {
        public Goods Goods => new((GoodsKind)record.type, record.value, record.amount);
    }

    extension(LoginRewardObject record)
    {
        public Goods Goods => new((GoodsKind)record.type, record.id, record.amount);
    }

    extension(LoginExtraRewardObj record)
    {
        public Goods Goods => Goods.Of(record.type, record.id, record.amount);
    }

    extension(WeaponDesignData record)
    {
        /// <summary>What the weapon can be sold for.</summary>
        public Goods Price => Goods.Of(record.price_type ?? nameof(GoodsKind.Gold), 0, record.price);
    }

    extension(LotteryListObject record)
    {
        /// <summary>The price of one draw.</summary>
        public Goods Price => record.CoinItem is { } item ? Goods.Item(item, record.coinNum)
            : record.onlyPayment ? new Goods(GoodsKind.PaidGem, Amount: record.coinNum)
            : Goods.Of(record.coinType ?? nameof(GoodsKind.Gem), 0, record.coinNum);
    }

    extension(ShopItem record)
    {
        public Goods Goods => new((GoodsKind)record.type, record.id);

        public Goods Price => record.priceType < 0
            ? Goods.Of(record.currency.ToString(), 0, record.price)
            : new Goods((GoodsKind)record.priceType, record.priceID, record.price);
    }

    extension(ActivityStoreContent record)
    {
        public Goods Goods => new((GoodsKind)record.shopType, record.id, Math.Max(1, record.num));

        public Goods Price => Goods.Of(record.currency ?? nameof(GoodsKind.Gold), Math.Max(0, record.currencyID), record.price);
    }
}
