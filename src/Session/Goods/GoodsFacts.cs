using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>What players see of goods, and how much of them the player owns.</summary>
public static class GoodsFacts
{
    extension(Goods goods)
    {
        /// <summary>The name that players see.</summary>
        public string Name => Caption.Get(goods.Caption);

        /// <summary>The rarity; 1 for goods without any.</summary>
        public int Stars => goods.Kind switch
        {
            GoodsKind.Item => ClientData.GetItemData(goods.Id)?.rare,
            GoodsKind.Skill => Skill.GetSkill(goods.Id)?.Rare,
            GoodsKind.Weapon => ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(goods.Id)?.rare,
            GoodsKind.Unit => ClientData.GetUnitData(goods.Id)?.rare,
            _ => null,
        } ?? 1;

        /// <summary>The amount that the player owns, with the weapons that companions carry.</summary>
        public int Held => (goods.Kind == GoodsKind.Weapon
            ? ClientData.instance.userData?.GetWeaponCount(goods.Id)
            : ClientData.instance.userData?.Count(goods.Kind, goods.Id)) ?? 0;

        /// <summary>How many more the player can take and use.</summary>
        public int Wanted => ClientData.instance.userData is { } account
            ? Math.Min(account.RoomFor(goods, ClientData.Tables.World), account.UseOf(goods, ClientData.Tables.World))
            : 0;

        /// <summary>Whether the player owns this amount.</summary>
        public bool IsHeld => goods.Held >= goods.Amount;
    }
}
