using Vellmarch.Craft.Shapes;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;

namespace Vellmarch.Art.World.Creatures;

public enum Creature
{
    Slime, Mushroom, Bat, Spirit, Wolf, Whelp, Skeleton, Brute, Golem, Horse,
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
        Creature.Skeleton => Fiends.Skeleton(),
        Creature.Brute => Fiends.Brute(),
        Creature.Golem => Fiends.Golem(),
        _ => Beasts.Horse(Rgb.Hex("a8643f"), Palette.Cream, Palette.Crimson),
    };

    /// <summary>Every creature knows the same clips by name as people do.</summary>
    public static IReadOnlyDictionary<string, Clip> Clips(Creature creature) => creature switch
    {
        Creature.Slime or Creature.Mushroom or Creature.Spirit => ByName(BlobClips.All),
        Creature.Bat or Creature.Whelp => ByName(WingClips.All),
        Creature.Wolf or Creature.Horse => ByName(BeastClips.All),
        Creature.Skeleton => ClipBook.For(Bearing.Sword),
        Creature.Brute => ClipBook.For(Bearing.Axe),
        _ => ClipBook.For(Bearing.Bare),
    };

    private static Dictionary<string, Clip> ByName(Clip[] clips) => clips.ToDictionary(clip => clip.Name);
}
