using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

public enum Creature
{
    Slime, Mushroom, Bat, Spirit, Wolf, Whelp, Anatomy, Brute, Golem, Horse,
}

public static class CreatureMaker
{
    public static Figure Make(Creature creature) => creature switch
    {
        Creature.Slime => Blobs.Slime(),
        Creature.Mushroom => Blobs.Mushroom(),
        Creature.Spirit => Blobs.Spirit(),
        Creature.Bat => Fliers.Bat(),
        Creature.Whelp => Fliers.Whelp(),
        Creature.Wolf => Beasts.Wolf(),
        Creature.Anatomy => Fiends.Anatomy(),
        Creature.Brute => Fiends.Brute(),
        Creature.Golem => Fiends.Golem(),
        _ => Beasts.Horse(Color.Hex("a8643f"), Hue.Cream, Hue.Crimson),
    };

    /// <summary>Every creature knows the same clips by name as people do.</summary>
    public static IReadOnlyDictionary<string, Movement> Clips(Creature creature) => creature switch
    {
        Creature.Slime or Creature.Mushroom or Creature.Spirit => ByName(BlobClips.All),
        Creature.Bat or Creature.Whelp => ByName(WingClips.All),
        Creature.Wolf or Creature.Horse => ByName(BeastClips.All),
        Creature.Anatomy => MovementBook.For(Bearing.Sword),
        Creature.Brute => MovementBook.For(Bearing.Axe),
        _ => MovementBook.For(Bearing.Bare),
    };

    private static Dictionary<string, Movement> ByName(Movement[] clips) => clips.ToDictionary(clip => clip.Name);
}
