using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Art.World.Things;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

public static class Bestiary
{
    public static IReadOnlyList<Creature> All { get; } =
    [
        new("Hushling", 3000, Habit.Hopper, Hushlings.Hushling),
        new("Stray Lamp", 3001, Habit.Tripod, Engines.StrayLamp),
        new("Lost Coat", 3002, Habit.Drifter, Coats.LostCoat),
        new("Unpaid Bill", 3004, Habit.Flapper, Hushlings.UnpaidBill, Raised: 0.35f),
        new("Old Well", 3005, Habit.Well, OldWell.Make, 3),
        new("Ditch Boar", 3006, Habit.Beast, Beasts.DitchBoar),
        new("Toll Toad", 3007, Habit.Hopper, Garden.TollToad),
        new("Snapturnip", 3008, Habit.Hopper, Garden.Snapturnip),
        new("Thornback", 3009, Habit.Beast, Beasts.Thornback),
        new("Lampmoth", 3010, Habit.Flapper, Garden.Lampmoth),
        new("Hedgewolf", 3011, Habit.Beast, Beasts.Hedgewolf),
        new("Kiln Beetle", 3012, Habit.Beast, Beasts.KilnBeetle, Raised: 0.2f),
        new("Mudmother", 3013, Habit.Hopper, Garden.Mudmother),
        new("Pin Engine", 3014, Habit.Cart, Engines.PinEngine),
        new("Sighting Engine", 3015, Habit.Tripod, Engines.SightingEngine),
        new("Lampling", 4101, Habit.Tripod, Engines.Lampling),
        new("The Long Evening", 4200, Habit.Evening, Coats.LongEvening, 3),
        new("Shoulder", 4214, Habit.Hill, Shoulder.Make, 3),
        new("The Lamp Cart", 4999, Habit.Cart, LampCart.Make),
    ];

    /// <summary>Creatures that only appear in stories.</summary>
    public static IReadOnlyList<Creature> Talkers { get; } =
    [
        new("The letter", 4904, Habit.Hopper, () => Still(Goods.OpenLetter().Move(0, 0.4f, 0)), Raised: 0.16f),
        new("The frogs", 4909, Habit.Hopper, () => Still(Garden.Frogs()), Raised: 0.2f),
    ];

    private static Figure Still(Solid thing) => new(thing.Tie(Bone.Root), new Anatomy());
}
