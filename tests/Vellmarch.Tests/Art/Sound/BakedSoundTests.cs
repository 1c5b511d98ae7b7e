/*
 * Opens the shipped asset packages and checks the sounds in them: music, effects and places by
 * measuring the unpacked samples, and the rest by name. All tests go through the Files map, which
 * leads from a path with its ending to a function that reads the bytes; Hear adds the ending and
 * unpacks them. One test collects the sound names in the client's source and the content folder
 * and looks each up in the map, and another compares our decoder with that of Raylib.
 */
using System.Text.RegularExpressions;
using Raylib_cs;
using Vellmarch.Art.Sound.Ears;
using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Files;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Places;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Art.Sound.Studio;
using Vellmarch.Engine.Assets;
using Vellmarch.Server;

namespace Vellmarch.Tests.Art.Sound;

/// <summary>Checks the baked sound files as players get them.</summary>
public partial class BakedSoundTests
{
    /// <summary>
    /// Aliases lead to the same asset as its own path. Only manifests are opened here; an asset is
    /// read when its function is called. Two entries whose paths differ at most in case make
    /// ToDictionary throw, and then every test of this class fails.
    /// </summary>
    private static readonly Dictionary<string, Func<byte[]>> Files = Directory
        .EnumerateFiles(ShippedFolders.Assets, AssetPackage.ManifestFile, SearchOption.AllDirectories)
        .Select(manifest => AssetPackage.Open(Path.GetDirectoryName(manifest)!)!)
        .SelectMany(package => package.Manifest.Assets.SelectMany(asset =>
            asset.Aliases.Append(asset.Path).Select(path => KeyValuePair.Create(path, () => package.Read(asset)))))
        .ToDictionary(StringComparer.OrdinalIgnoreCase);

    private static Stereo Hear(string path) => QoaFile.Unpack(Files[path + ".qoa"]());

    /// <summary>
    /// The query yields one line per fault, so a failure names all faulty pieces at once, in no
    /// fixed order because they are checked in parallel.
    /// </summary>
    [Fact]
    public void Music_is_sound_on_paper_and_in_the_air() => Assert.Empty(
        from piece in MusicBook.Pieces.AsParallel()
        from fault in MusicCheck.Read(piece.Score).Concat(MusicCheck.Listen(piece, Hear("BGM/" + piece.Name)))
        select $"{piece.Name}: {fault}");

    [Fact]
    public void Effects_have_the_loudness_of_their_family_and_end_in_silence() => Assert.Empty(
        from effect in EffectBook.Effects.AsParallel()
        from take in Enumerable.Range(0, effect.Takes)
        from fault in EffectCheck.Listen(effect, Hear("SFX/" + effect.FileName(take)))
        select $"{effect.FileName(take)}: {fault}");

    [Fact]
    public void Places_go_round_without_a_click_far_below_the_music() => Assert.All(PlaceBook.Places, place =>
    {
        Stereo sound = Hear("SFX/Place/" + place.Name);
        Assert.InRange(MusicCheck.Seam(sound), 0, 1);
        Assert.InRange(Loudness.Of(sound), -45, -30);
    });

    [Fact]
    public void Every_sound_that_the_game_names_is_there()
    {
        // Kept as an array because three searches go over the same texts. The client's source must
        // lie beside the content folder, in src/Client.
        string[] texts = [.. ReadAll(Path.Combine(ShippedFolders.Content, "..", "src", "Client"), "*.cs"),
            .. ReadAll(ShippedFolders.Content, "*")];
        IEnumerable<string> paths = texts.SelectMany(static text => SoundPath().Matches(text))
            .Select(static match => match.Groups[1].Value);
        // A bare name gets its folder from its key: "sound": "tip" becomes SFX/tip, "music":
        // "base" becomes BGM/base. A name with a slash is already a path and stays as it is.
        IEnumerable<string> names = texts.SelectMany(static text => SoundName().Matches(text))
            .Select(static match => (Folder: match.Groups[1].Value == "sound" ? "SFX/" : "BGM/", Name: match.Groups[2].Value))
            .Select(static named => named.Name.Contains('/') ? named.Name : named.Folder + named.Name);
        // "CV": 2001 asks for Unit/CV/2001/2001_stage_0; further stages aren't looked for.
        IEnumerable<string> voices = texts.SelectMany(static text => Voice().Matches(text))
            .Select(static match => $"Unit/CV/{match.Groups[1].Value}/{match.Groups[1].Value}_stage_0");
        string[] builtIn =
        [
            "SFX/tip", "SFX/cancel", "SFX/Whoop", "SFX/Hit", "SFX/Block", "SFX/CriHit", "SFX/Trun", "SFX/title_01", "SFX/title_02",
            "SFX/title_03", "BGM/op", "BGM/base", "BGM/ally", "BGM/enemy", "BGM/Boss", "BGM/revolutionary", "BGM/victory", "BGM/gameover",
        ];
        // The map ignores case, so a name that differs from its file only in case still counts as
        // found.
        Assert.DoesNotContain(builtIn.Concat(paths).Concat(names).Concat(voices).Distinct(), path => !Files.ContainsKey(path + ".qoa"));
    }

    [Theory]
    [InlineData("SFX/Hit")]
    [InlineData("SFX/Place/Fen")]
    [InlineData("Unit/CV/2001/2001_stage_0")]
    public unsafe void The_sound_device_reads_them_as_we_do(string path)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Wave wave = Raylib.LoadWaveFromMemory(".qoa", Files[path + ".qoa"]());
        Stereo sound = Hear(path);
        // Our samples are at Audio.Rate, while the wave keeps the rate of its file. At half the
        // rate step is 2, and frame 10 of the wave is compared with our sample 20. This needs
        // Audio.Rate to be a whole multiple of the file's rate.
        int step = (int)(Audio.Rate / wave.SampleRate), channels = (int)wave.Channels;
        Assert.Equal(sound.Length, (int)wave.SampleCount * step);
        // Compares the left channel at every 97th frame. The wave's samples are 16-bit and
        // interleaved, so frame i begins at i * channels. The tolerance is about three steps of a
        // 16-bit sample.
        for (int i = 0; i < wave.SampleCount; i += 97)
            Assert.Equal(sound.Left[i * step], ((short*)wave.Data)[i * channels] / 32767f, 0.0001f);
        // The samples lie in native memory, which the garbage collector doesn't free; wave.Data
        // must not be read after this.
        Raylib.UnloadWave(wave);
    }

    /// <summary>
    /// The last character must be a letter, digit or underscore, so a literal such as "SFX/Place/",
    /// to which code adds a name, isn't taken for a whole path.
    /// </summary>
    [GeneratedRegex("\"((?:SFX|BGM)/[\\w/]*\\w)\"")]
    private static partial Regex SoundPath();

    /// <summary>
    /// The value needs at least one character, so an empty entry asks for no sound.
    /// </summary>
    [GeneratedRegex("\"(BGM|bgmPath|songBGM|music|sound)\": *\"([^\"]+)\"")]
    private static partial Regex SoundName();

    [GeneratedRegex("\"CV\": *([0-9]+)")]
    private static partial Regex Voice();

    private static IEnumerable<string> ReadAll(string folder, string pattern) =>
        Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Select(File.ReadAllText);
}
