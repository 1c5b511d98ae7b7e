namespace Vellmarch.Art.Sound.Effects;

/// <summary>All sound effects of the game.</summary>
public static class EffectBook
{
    private const string Interface = "System/";

    public static IReadOnlyList<Effect> Effects { get; } =
    [
        .. InterfaceSounds.All, .. RewardSounds.All, .. StepSounds.All, .. WeaponSounds.All, .. CreatureSounds.All,
        .. MagicSounds.All, .. WorldSounds.All, .. StorySounds.All,
    ];

    /// <summary>
    /// Second names by which the game asks for the same sound. The plain sounds of the interface are also asked for without
    /// their folder.
    /// </summary>
    public static IReadOnlyDictionary<string, string> Aliases { get; } =
        InterfaceSounds.All.Where(effect => effect.Name.StartsWith(Interface, StringComparison.Ordinal))
            .ToDictionary(effect => effect.Name[Interface.Length..], effect => effect.Name)
            .Append(new("lamp_lit", "LampLit")).ToDictionary();
}
