using Material.Icons;
using static Material.Icons.MaterialIconKind;

namespace Vellmarch.Art.Pictures;

/// <summary>What is drawn on the icons of skills and effects, by their numbers. Every one has a sign of its own.</summary>
internal static class Signs
{
    public static readonly MaterialIconKind[] OfSkills =
    [
        CircleOutline, Sword, BoxingGlove, Spear, SwordCross, BowArrow, FlaskRoundBottom, Bird, KnifeMilitary, Candle,
        HandHeart, SilverwareSpoon, MusicNote, ArmFlex, ArrowExpandHorizontal, Numeric2Circle, Gate, HorseVariantFast, HomeRoof, Smoke,
        Feather, HandCoin, CoachLamp, PotSteam, Walk, Seat, HandOkay, ShoeFormal, Cookie, ContentCut,
        HandBackRight, WeatherPouring, Fireplace, Bathtub, HomeAlert, DoorClosed, CandelabraFire, BedKing, SwapHorizontalBold, Bandage,
        HeadLightbulb, Rug, BellRing, WeatherNight, AccountGroup, FlagVariant, Lamp, Waves, Campfire, Bee,
        LightbulbOn, ArrowDownBold, Handshake, VectorCombine, WeatherWindy, Stairs, Ghost, Landslide, StringLights, BowlMix,
        CardsPlaying, HandWave, ArrowProjectile, ClockTimeTwelve, FormatQuoteOpen, Ruler, Sheep, Bullseye, PartyPopper, Owl,
        DoorOpen, ImageFilterHdr, TimerSand, WaveArrowDown, Stove, Fencing, LightningBolt, ShieldLock, SignDirection, Hourglass,
        Tools, Bomb, Firework, WeatherPartlyCloudy, HeadQuestion, WeatherLightning, AccountMusic, Pin, Candelabra, HeadAlert,
        Water, WhiteBalanceSunny, HandClap, FootPrint, Crosshairs, Music, FlowerTulip, Grass, ExitRun, SpoonSugar,
        Anvil, BlurRadial, DiceMultiple, PotMix, WaterOff, FormatPaint, TshirtCrew, RulerSquare, VolumeHigh, Castle,
        HorseVariant, CalendarCheck, ClockAlert, WeatherHurricane, AccountSearch, WeatherTornado, PotSteamOutline, Violin, PinOutline,
        ScissorsCutting, Ambulance, LockOpenVariant, OilLevel, DoorSliding, Umbrella, Ladder, LightbulbOnOutline, BagPersonal,
        StringLightsOff,
        WeatherLightningRainy, KettleSteam, Sprout, MusicNotePlus, Percent, EmailOutline, EmailSeal,
    ];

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
