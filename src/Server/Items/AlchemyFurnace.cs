using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Items;

public sealed class AlchemyFurnace(Requests.AlchemyFurnace asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.materials.Count > 0 && asked.materials.Count <= call.Tables.Constant(ConstID.AlchemyInputMax));
        long points = asked.materials.Sum(material => (long)Melt(call, material) * material.amount);
        AlchemyRow row = AlchemyRow.For(points, call.Tables.Rows<AlchemyRow>()) ?? throw new Refusal("error_PotTooThin");
        AlchemyRow.Product product = Chance.Pick(row.products, static one => one.share);
        call.Player.Give(product.Goods);
        return new Requests.AlchemyFurnace.Answer("", product);
    }

    /// <returns>The furnace points of one piece.</returns>
    private static int Melt(Call call, Requests.AlchemyFurnace.Material material)
    {
        Refusal.Unless(material.amount > 0);
        int points = 0;
        switch (Goods.KindOf(material.type))
        {
            case GoodsKind.Item:
                int held = call.Player.Count(GoodsKind.Item, material.id);
                bool canGo = material.amount <= call.Player.Account.CanSpare(Goods.Item(material.id), call.Tables.World);
                Refusal.Unless(canGo || material.amount > held, "error_LookStays");
                points = call.Tables.Item(material.id)?.alchemyPoint ?? 0;
                call.Player.Take(Goods.Item(material.id, material.amount));
                break;
            case GoodsKind.Skill:
                points = call.Tables.SkillRow(material.id)?.alchemyPoint ?? 0;
                call.Player.Take(Goods.Skill(material.id, material.amount));
                break;
            case GoodsKind.Weapon:
                WeaponObject? weapon = call.Player.Account.weapons?.Find(weapon => weapon.uuid == material.uuid);
                Refusal.Unless(weapon is { locked: false } && material.amount == 1, "error_WeaponGone");
                points = call.Tables.Weapons.GetWeaponDesignData(weapon.id)?.alchemyPoint ?? 0;
                call.Player.RemoveWeapon(weapon);
                break;
        }
        Refusal.Unless(points > 0, "error_ItemNotUsable");
        return points;
    }
}
