using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>A value of a unit as its player sees it: with the weapon in its hands, devotion and tuning.</summary>
    public int ValueOf(UnitObject unit, Property property)
    {
        if (tables.Unit(unit.id) is not { } kind)
            return 0;
        (int final, int curve, TemperamentType? note) = property switch
        {
            Property.HP or Property.MaxHP => (kind.maxHP, kind.curveHP, TemperamentType.HP),
            Property.Attack => (kind.maxAtk, kind.curveAtk, TemperamentType.Atk),
            Property.Deffence => (kind.maxDef, kind.curveDef, TemperamentType.Def),
            Property.MagicPower => (kind.maxMag, kind.curveMag, TemperamentType.Mag),
            Property.HitRate => (kind.maxHit, kind.curveHit, TemperamentType.Hit),
            Property.Dodge => (kind.maxDod, kind.curveDod, TemperamentType.Dod),
            Property.Critical => (kind.maxCri, kind.curveCri, TemperamentType.Crit),
            _ => (0, 0, (TemperamentType?)null),
        };
        int value = property == Property.MOV ? kind.move : note is null ? 0 : UnitNumericalData.GetValue(final, curve, LevelOf(unit));
        Property added = property == Property.HP ? Property.MaxHP : property;
        if (Account.GetEquipments(unit.id)?.Find(weapon => weapon.uuid == unit.weapon) is { } weapon)
            value += WeaponAttributes.GetTotal(weapon, tables.Weapons.GetWeaponDesignData(weapon.id), JewelOf).GetValueOrDefault((int)added);
        if (Account.talentList?.Find(talent => talent.unitName == kind.name)?.talent is { Count: > 0 } learned)
            value += tables.Rows<TalentNode>($"Talent/{kind.talent}.txt")
                .Where(node => node.abilityType == added && learned.Exists(info => info.id == node.id && info.abilityType == node.abilityType))
                .Sum(static node => node.abilityAdd);
        return value + (note is { } kindOfNote ? unit.GetTemperament(kindOfNote) : 0);
    }

    private JewelryDataObject? JewelOf(int item) => tables.Rows<JewelryDataObject>("Jewelry.txt").Find(row => row.itemID == item);
}
