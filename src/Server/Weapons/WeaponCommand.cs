using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;
using CostData = Vellmarch.Shared.Tables.WeaponCostDesignTable.CostData;

namespace Vellmarch.Server.Weapons;

/// <summary>Commands about weapons. A refusal is a failed call with one of the numbers of <see cref="WeaponErrorCode"/>.</summary>
public abstract class WeaponCommand : Command
{
    /// <summary>The unit id that stands for the store.</summary>
    protected const int Store = -1;

    protected static Refusal Refuse(int code) => new(code.ToString(CultureInfo.InvariantCulture));

    protected static void Unless([DoesNotReturnIf(false)] bool condition, int code)
    {
        if (!condition)
            throw Refuse(code);
    }

    /// <summary>A weapon in the store, or one that a unit carries.</summary>
    protected static WeaponObject Find(Call call, string uuid, int unitID)
    {
        UserDataObject account = call.Player.Account;
        List<WeaponObject>? place = unitID == Store ? account.weapons : account.GetEquipments(unitID);
        return place?.Find(weapon => weapon.uuid == uuid) ?? throw Refuse(WeaponErrorCode.UuidDontHaveWeapon);
    }

    /// <summary>A weapon in the store or with any unit.</summary>
    protected static WeaponObject FindAnywhere(Call call, string uuid) =>
        (call.Player.Account.weapons ?? []).Concat((call.Player.Account.equipments ?? []).Values.SelectMany(static carried => carried))
            .FirstOrDefault(weapon => weapon.uuid == uuid) ?? throw new Refusal("error_WeaponGone");

    protected static WeaponDesignData Design(Call call, WeaponObject weapon) =>
        call.Tables.Weapons.GetWeaponDesignData(weapon.id) ?? throw Refuse(WeaponErrorCode.WeaponDesignIsNull);

    /// <summary>Takes the price in a row of the cost table.</summary>
    /// <returns>The remaining amounts of the goods that were taken, for the client to store.</returns>
    protected static Dictionary<string, object> Pay(Call call, int row, int times = 1)
    {
        List<CostData> paid = call.Player.PayCost(row, times, Refuse(WeaponErrorCode.CostNotEnough).Word);
        Dictionary<string, object> left = [];
        foreach (IGrouping<GoodsKind, Goods> kind in paid.Select(static part => part.Goods).GroupBy(static part => part.Kind))
        {
            left[kind.First().Word] = kind.Key is GoodsKind.Item or GoodsKind.Skill
                ? kind.Select(part => new ObjectContainer { id = part.Id, num = call.Player.Count(part.Kind, part.Id) })
                : call.Player.Count(kind.Key);
        }
        return left;
    }
}
