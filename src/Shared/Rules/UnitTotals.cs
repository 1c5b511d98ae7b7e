using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Rules;

/// <summary>The values of a unit outside of battles: those of its kind, with the bonuses of weapon, devotion and tuning.</summary>
/// <param name="Weapon">The bonuses of the equipped weapon, by property number.</param>
/// <param name="Devotion">The talents learned from devotion to its kind.</param>
/// <param name="Tuned">The unit from its owner's account; null to leave tuning out.</param>
public sealed record UnitTotals(
    UnitDataObject Kind, int Level, IReadOnlyDictionary<int, int> Weapon, DevotionTree Devotion, UnitObject? Tuned)
{
    public int this[Property property] =>
        Kind.ValueAt(Level, property) + Weapon.GetValueOrDefault((int)property) + Devotion.AddedTo(property)
        + (NoteFor(property) is { } note ? Tuned?.GetTemperament(note) ?? 0 : 0);

    /// <summary>The notes that raise a value; null for one that cannot be tuned.</summary>
    private static TemperamentType? NoteFor(Property property) => property switch
    {
        Property.MaxHP => TemperamentType.HP,
        Property.Attack => TemperamentType.Atk,
        Property.Deffence => TemperamentType.Def,
        Property.MagicPower => TemperamentType.Mag,
        Property.HitRate => TemperamentType.Hit,
        Property.Dodge => TemperamentType.Dod,
        Property.Critical => TemperamentType.Crit,
        _ => null,
    };
}
