using Vellmarch.Art.Baking;
using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Files;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Places;
using Vellmarch.Art.Sound.Studio;
using Vellmarch.Art.Sound.Voices;

namespace Vellmarch.Art.Sound;

/// <summary>All sounds, under the paths by which the game asks for them.</summary>
public static class SoundJobs
{
    private static readonly string[] Band =
        [.. new[] { "Files", "Instruments", "Music/Piece.cs", "Notation", "Signal", "Studio" }.Select(Folder)];
    private static readonly SourceFolder Playing = SourceFolder.Of(Band), Foley = SourceFolder.Of([.. Band, Folder("Effects")]);
    private static readonly SourceFolder Outdoors = SourceFolder.Of([.. Band, Folder("Effects"), Folder("Places")]);
    private static readonly SourceFolder Talk = SourceFolder.Of([.. Band, Folder("Effects"), Folder("Voices")]);

    public static IEnumerable<BakeJob> All =>
    [
        .. MusicBook.Pieces.Select(Of), .. PlaceBook.Places.Select(Of),
        .. EffectBook.Effects.SelectMany(effect => Enumerable.Range(0, effect.Takes).Select(take => Of(effect, take))),
        .. VoiceBook.Calls.Select(OfVoice),
    ];

    private static BakeJob Of(Piece piece)
    {
        // What is heard while the game opens has to be there before anything is downloaded.
        string package = piece.Name == "op" ? "builtin" : "bgm";
        return new BakeJob(package, $"BGM/{piece.Name}.qoa", Playing, () => QoaWriter.Pack(Recording.Of(piece).Sound, piece.Loops))
        {
            IsLong = true, Recipe = $"{piece.Loops} {piece.Loudness} {piece.Room.Seconds} {piece.Text}",
        };
    }

    private static BakeJob Of(Place place) =>
        new("sfx", $"SFX/Place/{place.Name}.qoa", Outdoors, () => QoaWriter.Pack(place.Record(), loops: true, isSmall: true))
        {
            IsLong = true,
        };

    private static BakeJob Of(Effect effect, int take)
    {
        string name = effect.FileName(take);
        return new BakeJob("sfx", $"SFX/{name}.qoa", Foley, () => QoaWriter.Pack(effect.Record(take), loops: false))
        {
            Aliases = [.. EffectBook.Aliases.Where(alias => alias.Value == effect.Name)
                .Select(alias => $"SFX/{name.Replace(effect.Name, alias.Key)}.qoa")],
        };
    }

    /// <summary>A call of a voice, in the folder and the package of the voice's number.</summary>
    private static BakeJob OfVoice(Effect call)
    {
        int set = int.Parse(call.Name.Split('_')[0]);
        return new BakeJob($"cv/{set % 100}_batch", $"Unit/CV/{set}/{call.Name}.qoa", Talk,
            () => QoaWriter.Pack(call.Record(0).ToMono(), loops: false, isSmall: true));
    }

    private static string Folder(string name) => "Art/Sound/" + name;
}
