namespace Vellmarch.Art.World.Weapons;

/// <summary>Everything that hands hold in a fight. The first ones are made in five qualities, the others belong to one person.</summary>
public enum Weapon
{
    None,
    Sword, Lid, Spear, Door, Hammer, Axe, Darts, Dagger, Staff, Scimitar, Wraps, Katar, Bow, Arrow, Crossbow, Sling, Harp,

    Rapier, Shears, Anvils, OvenGloves, RangingPole, Halberd, GateShield, ReedSpear, Lance, PostSabre, Pennant, Bottles, OilCan, Fan,
        KeyDagger, UnlitLamp, Claw,
    LampPole, FireBasket, Candles, Spoon, Umbrella, Crook, Ladle, Accordion, HarpStaff, TinWhistle, Peel, IronPin, Mace, PotStand,
        LeafStick, MeasuringPole,
    LevelBow, Drum, Taper, TallBow, LeafBow, Boulder, CrossedSticks, Oar,
}
