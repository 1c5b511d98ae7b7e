namespace Vellmarch.Art.World.Creatures;

/// <summary>How a creature gets about. Its clips lie in a folder of this name.</summary>
public enum Habit
{
    /// <summary>On four legs.</summary>
    Beast,

    /// <summary>On four legs, with a rider.</summary>
    Horse,

    /// <summary>On two legs, with a rider.</summary>
    Bird,

    /// <summary>Without legs worth the name.</summary>
    Hopper,

    /// <summary>On wings.</summary>
    Flapper,

    /// <summary>Without touching the ground; sleeves do what arms would.</summary>
    Drifter,

    /// <summary>On three stiff legs.</summary>
    Tripod,

    /// <summary>On wheels or rollers.</summary>
    Cart,

    Well, Hill, Evening,
}
