using Material.Icons;
using static Material.Icons.MaterialIconKind;

namespace Vellmarch.Art.Pictures;

/// <summary>What is drawn on the icons of kinds of skills, and of effects by their numbers. Skills name their own in their table.</summary>
internal static class Signs
{
    /// <summary>By the types of skills, for those without an icon of their own.</summary>
    public static readonly MaterialIconKind[] OfSkillTypes =
    [
        StarFourPoints, Sword, Spear, BowArrow, MagicStaff, HandHeart, MusicNote, FlagVariant, Incognito, ImageFilterHdr, FlaskRoundBottom,
        BoxingGlove, Fencing, Ghost, Waves,
    ];

    public static readonly (MaterialIconKind Sign, bool Helps)[] OfBuffs =
    [
        (CircleMedium, true), (SwordCross, true), (MagicStaff, true), (Shield, true), (RunFast, true), (Eye, true), (Feather, true),
        (Clover, true), (PotSteam, true), (ShieldCheck, true), (ArmFlex, true), (CoachLamp, true), (MusicOff, false), (Sword, false),
        (LightbulbOff, false), (ShieldOff, false), (Snail, false), (EyeOff, false), (FruitCitrus, false), (Fire, false), (Sleep, false),
        (ChatRemove, false), (HeadQuestion, false), (Bullhorn, false), (Umbrella, true), (Wall, true), (Mirror, true), (Water, true),
        (InvertColorsOff, false), (RotateLeft, false), (Bomb, false), (Thermometer, true), (HeadCheck, true), (LinkVariant, true),
        (Walk, true), (EmailAlert, false),
    ];
}
