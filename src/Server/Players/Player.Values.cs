using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>A value of a unit as the player sees it: with weapon, devotion and tuning.</summary>
    public int ValueOf(UnitObject unit, Property property)
    {
        if (tables.Unit(unit.id) is not { } kind)
            return 0;
        WeaponObject? weapon = Account.WeaponOf(unit);
        Talent? talent = Account.DevotionTo(kind);
        UnitTotals totals = new(
            kind, LevelOf(unit),
            weapon is null ? [] : WeaponAttributes.GetTotal(weapon, tables.Weapons.GetWeaponDesignData(weapon.id), JewelOf),
            new DevotionTree(talent?.talent is { Count: > 0 } ? tables.Rows<TalentNode>($"Talent/{kind.talent}.txt") : [], talent),
            unit);
        return totals[property == Property.HP ? Property.MaxHP : property];
    }

    private JewelryDataObject? JewelOf(int item) => tables.Find<JewelryDataObject>(item);
}
