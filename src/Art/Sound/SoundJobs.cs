using Vellmarch.Art.Baking;
using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Files;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound;

/// <summary>Everything that is heard, where the game looks for it: effects under SFX, music under BGM.</summary>
public static class SoundJobs
{
    private static readonly SourceFolder Source = SourceFolder.Here();

    public static IEnumerable<BakeJob> All =>
    [
        .. MusicBook.Pieces.Select(piece => new BakeJob("bgm", $"BGM/{piece.Name}.qoa", Source, () => QoaWriter.Pack(Recording.Of(piece).Sound, piece.Loops)) { IsLong = true }),
        .. EffectBook.Effects.SelectMany(effect => Enumerable.Range(0, effect.Takes).Select(take =>
            new BakeJob("sfx", $"SFX/{effect.FileName(take)}.wav", Source, () => WavFile.Pack(effect.Record(take)))
            {
                Aliases = [.. EffectBook.Aliases.Where(alias => alias.Value == effect.FileName(take)).Select(alias => $"SFX/{alias.Key}.wav")],
            })),
    ];
}
