namespace Vellmarch.Art.World.Weapons;

/// <summary>A kind of weapon that can be bought, found and forged.</summary>
/// <param name="Type">The number of the kind in the game's tables; with the quality behind it, it is the weapon's own number.</param>
public sealed record WeaponKind(int Type, Weapon Right, Weapon Left = Weapon.None)
{
    public bool IsPair => Right != Weapon.None && Left != Weapon.None;
}

public static class Armoury
{
    public static readonly WeaponKind[] All =
    [
        new(11, Weapon.Sword, Weapon.Lid), new(12, Weapon.Spear, Weapon.Door), new(21, Weapon.Sword), new(22, Weapon.Hammer),
        new(23, Weapon.Spear), new(24, Weapon.Axe), new(25, Weapon.Darts),
        new(26, Weapon.Dagger, Weapon.Dagger), new(27, Weapon.Staff), new(31, Weapon.Sword, Weapon.Sword),
        new(32, Weapon.Scimitar, Weapon.Scimitar), new(33, Weapon.Wraps, Weapon.Wraps),
        new(34, Weapon.Katar, Weapon.Katar), new(41, Weapon.Arrow, Weapon.Bow), new(42, Weapon.Crossbow), new(43, Weapon.Sling),
        new(91, Weapon.None, Weapon.Harp),
    ];
}
