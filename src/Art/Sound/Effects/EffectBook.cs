namespace Vellmarch.Art.Sound.Effects;

/// <summary>All sound effects of the game.</summary>
public static class EffectBook
{
    public static IReadOnlyList<Effect> Effects { get; } =
    [
        .. InterfaceSounds.All, .. RewardSounds.All, .. StepSounds.All, .. WeaponSounds.All, .. MagicSounds.All, .. WorldSounds.All,
    ];

    /// <summary>Second names by which the game asks for the same sound.</summary>
    public static IReadOnlyDictionary<string, string> Aliases { get; } =
        new Dictionary<string, string> { ["tip"] = "System/tip" };
}
