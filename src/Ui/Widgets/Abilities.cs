using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Ui.Widgets;

/// <summary>The values of a unit in the order in which pages list them, each with its sign.</summary>
public static class Abilities
{
    public static readonly (Property Value, string Icon)[] Basic =
    [
        (Property.MaxHP, "Heart"), (Property.Attack, "Sword"), (Property.Deffence, "Shield"), (Property.MagicPower, "AutoFix"),
        (Property.HitRate, "Crosshairs"), (Property.Dodge, "Feather"), (Property.Critical, "Creation"), (Property.MOV, "ShoePrint"),
    ];

    /// <summary>The values of a unit in battle, with everything that it carries and has learned.</summary>
    public static readonly (Property Value, string Icon)[] InBattle =
    [
        (Property.SS_PAtk, "SwordCross"), (Property.SS_PDef, "ShieldSword"), (Property.SS_MagAtk, "MagicStaff"),
        (Property.SS_MagDef, "ShieldStar"),
        (Property.SS_Heal, "HandHeart"), (Property.SS_Recover, "HeartPlus"), (Property.SS_HitRate, "Crosshairs"),
        (Property.SS_DodgeRate, "Feather"), (Property.SS_CriRate, "Creation"),
    ];

    /// <summary>The sign of any value, by its number.</summary>
    public static string SignOf(int property) =>
        Array.Find([.. Basic, .. InBattle], entry => (int)entry.Value == property).Icon ?? (Property)property switch
        {
            Property.HP => "Heart",
            Property.Counter => "Reply",
            Property.Block => "ShieldHalfFull",
            _ => "RhombusMedium",
        };
}
