/*
 * Feeds the asset store with broken manifests and with files damaged at random, and expects
 * complaints instead of exceptions. The long test writes one intact manifest, then in each round
 * damages all files, mounts the package, lets Use put the assets to work and clears the store.
 * Damage depends only on the seed and the file, so a failing round can be repeated. Use must
 * remove what it spawned, as the scene is shared by all rounds.
 */
using System.Text;
using SkiaSharp;
using Vellmarch.Art.Sound.Files;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;
using Vellmarch.Tests.Engine.World;

namespace Vellmarch.Tests.Engine.Assets;

/// <summary>Files can be damaged by servers, old disks or curious players. None of them may end the game.</summary>
public sealed class DamagedFileTests : EngineTest
{
    private const int Tries = 150;

    private readonly string folder = Directory.CreateTempSubdirectory("damaged").FullName;

    public override void Dispose()
    {
        AssetStore.Clear();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    /// <summary>
    /// From a text cut short to a null among the aliases of an otherwise complete entry: one bad
    /// part is enough to leave out the whole package, with a complaint that names its folder.
    /// </summary>
    [Theory]
    [InlineData("{")]
    [InlineData("null")]
    [InlineData("""{ "assets": null }""")]
    [InlineData("""{ "assets": [null] }""")]
    [InlineData("""{ "assets": [{ "path": null, "file": "a" }] }""")]
    [InlineData("""{ "assets": [{ "path": "a.txt", "file": "a", "aliases": [null] }] }""")]
    public void A_package_with_a_broken_list_is_named_and_left_out(string manifest)
    {
        File.WriteAllText(Path.Combine(folder, AssetPackage.ManifestFile), manifest);
        Assert.Equal(0, AssetStore.MountAll(folder));
        Complaints.Take(folder);
    }

    [Fact]
    public void A_damaged_file_is_shown_as_something_or_left_out_and_the_game_goes_on()
    {
        using SKBitmap bitmap = new(8, 8);
        byte[] png = bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        float[] wave = new float[300];
        (string Name, byte[] Bytes)[] files =
        [
            ("hero.glb", SmallFigure.Model("left", ownAttributes: true)), ("wave.glb", SmallFigure.Clip()), ("sheet.png", png),
            ("sheet.atlas", Encoding.UTF8.GetBytes("""{ "picture": "sheet.png", "sprites": { "a": { "x": 0, "y": 0, "width": 8, "height": 8, "border": 2 } } }""")),
            ("song.qoa", QoaWriter.Pack(new Stereo(wave, wave), loops: false)),
            ("fire.json", Encoding.UTF8.GetBytes("""{ "length": 1, "loops": true, "emitters": [{ "count": 3, "rate": 9, "colors": ["FF8800"], "size": [[0, 1], [1, 0]] }] }""")),
        ];
        // Written once and never damaged, so the package opens in each round and only its assets
        // are bad.
        File.WriteAllText(Path.Combine(folder, AssetPackage.ManifestFile),
            $$"""{ "name": "damaged", "assets": [{{string.Join(", ", files.Select(file => $$"""{ "path": "{{file.Name}}", "file": "{{file.Name}}" }"""))}}] }""");
        for (int seed = 0; seed < Tries; seed++)
        {
            // Each file gets a new generator with the same seed, so its damage does not depend on
            // the files before it.
            foreach ((string name, byte[] bytes) in files)
                File.WriteAllBytes(Path.Combine(folder, name), Damage(bytes, new Random(seed)));
            AssetStore.Mount(AssetPackage.Open(folder)!);
            Use();
            // Without this the next round could be given assets loaded from the files of this one.
            AssetStore.Clear();
        }
        // The replacement for a damaged atlas has no sprites, which is reported as well.
        Assert.All(Complaints,
            static line => Assert.True(line.Contains("of package 'damaged' is broken") || line.Contains("no sprite 'a'"), line));
        Complaints.Clear();
    }

    private static byte[] Damage(byte[] file, Random random)
    {
        // One file in four is cut, possibly down to nothing. The others are copied, because the
        // good bytes are needed again in the next round.
        byte[] damaged = random.Next(4) == 0 ? file[..random.Next(file.Length)] : [.. file];
        // Overwrites one to five bytes. An empty file has no byte to hit, and indexing it would
        // throw. A byte may happen to get its old value, so some files stay as they were.
        for (int i = random.Next(1, 6); i > 0 && damaged.Length > 0; i--)
            damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
        return damaged;
    }

    /// <summary>Uses each asset as the game would.</summary>
    private void Use()
    {
        // No test for null: a damaged model has to be replaced by one that can be built and
        // spawned.
        SceneObject hero = AssetStore.Load<Model>("hero")!.Build().Spawn();
        // A clip may be missing, and the figure may have no animator; then the animation is
        // skipped.
        if (AssetStore.Load<Clip>("wave") is { } clip && hero.Get<Animator>() is { } animator)
        {
            animator.Add("wave", clip);
            animator.Play("wave");
            _ = hero.Get<Rig>()!.Places;
        }
        Effect? effect = AssetStore.Load<EffectData>("fire") is { } fire ? Scenes.Active.Add(new Effect { Data = fire }) : null;
        // Atlas and picture share the name "sheet" and are told apart by the type asked for. Both
        // must give an object however badly the files are damaged.
        Panel page = Scenes.Active.Add(new Panel
        {
            Children =
            {
                new Sprite { Atlas = AssetStore.Load<SpriteAtlas>("sheet")!, SpriteName = "a" },
                new Picture { Texture = AssetStore.Load<Texture>("sheet")! },
            },
        });
        // If the store accepts the song, the reader has to accept the same bytes; a null from Open
        // would throw here.
        if (AssetStore.Load<Sound>("song") != null)
            QoaReader.Open(File.ReadAllBytes(Path.Combine(folder, "song.qoa")))!.Read(new short[2000]);
        // Several frames are run, as some damage may show only once things move and are drawn.
        // Count walks through all the sparks.
        for (int i = 0; i < 3; i++)
        {
            Frames();
            Composition.Build();
            _ = effect?.Sparks().Count();
        }
        // Removed at once, so that nothing in the scene uses these assets when the store is
        // cleared.
        hero.DestroyNow();
        page.Object.DestroyNow();
        effect?.Object.DestroyNow();
    }
}
