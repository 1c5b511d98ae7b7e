/*
 * Writes small packages into a folder of its own, mounts them and checks what the store hands out.
 * WritePackage and WriteManifest build a package as it lies on disk: numbered files and a manifest
 * that maps asset paths to them. AssetStore is static and shared, so each test has to leave it
 * empty, which Dispose sees to. Reports about bad files arrive in Complaints, where a test either
 * takes the ones it expects or asserts that there are none.
 */
using System.IO.Compression;
using System.Text.Json;
using SkiaSharp;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Tests.Engine.Assets;

public sealed class AssetStoreTests : EngineTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("packages").FullName;

    public override void Dispose()
    {
        // The store is emptied before the folder goes, so that no package stays mounted whose
        // files are deleted.
        AssetStore.Clear();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    private string WritePackage(string name, params (string Path, byte[] Bytes)[] assets)
    {
        string place = Path.Combine(folder, name);
        Directory.CreateDirectory(place);
        // The files are called 0.bin, 1.bin and so on, so an asset can be found only through the
        // path in the manifest. A name with a slash makes nested folders.
        PackedAsset[] packed = [.. assets.Select((asset, i) => new PackedAsset
        {
            Path = asset.Path, File = $"{i}.bin", Size = asset.Bytes.Length,
        })];
        for (int i = 0; i < assets.Length; i++)
            File.WriteAllBytes(Path.Combine(place, packed[i].File), assets[i].Bytes);
        WriteManifest(place, new PackageManifest { Name = name, Assets = packed });
        return place;
    }

    private static void WriteManifest(string place, PackageManifest manifest) =>
        File.WriteAllText(Path.Combine(place, AssetPackage.ManifestFile), JsonSerializer.Serialize(manifest));

    private static byte[] Picture(int size)
    {
        using SKBitmap bitmap = new(size, size);
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    [Fact]
    public void Assets_are_found_whatever_the_case_of_their_path_and_missing_ones_are_nothing()
    {
        WritePackage("ui/icons", ("UI/Icons/Sword.png", Picture(3)), ("StaticData/Unit.txt", "rows"u8.ToArray()));
        // Nothing is mounted yet, so even a path that exists on disk gives null.
        Assert.Null(AssetStore.Load<Texture>("ui/icons/sword"));
        // One package is counted, although it lies two folders down.
        Assert.Equal(1, AssetStore.MountAll(folder));

        Texture sword = AssetStore.Load<Texture>("ui/icons/sword")!;
        Assert.Equal(3, sword.Width);
        // Another case and an added extension lead to the same object, not to a second copy.
        Assert.Same(sword, AssetStore.Load<Texture>("UI/ICONS/SWORD.PNG"));
        Assert.Equal("rows", AssetStore.Load<TextAsset>("StaticData/Unit")!.Text);
        // The path exists, but holds a picture: asking for the wrong type gives null and no
        // complaint.
        Assert.Null(AssetStore.Load<TextAsset>("UI/Icons/Sword"));
        Assert.Empty(Complaints);

        // The test still holds the sword, so after the release the same object must come back.
        AssetStore.ReleaseUnused();
        Assert.Same(sword, AssetStore.Load<Texture>("UI/Icons/Sword"));
    }

    [Fact]
    public void A_packed_package_is_the_same_as_its_folder_and_later_ones_win()
    {
        AssetStore.Mount(AssetPackage.Open(WritePackage("first", ("a.txt", "old"u8.ToArray()), ("b.txt", "kept"u8.ToArray())))!);
        string zip = Path.Combine(folder, "second.zip");
        // The folder of the second package stays unmounted; only its zip is opened, so "new" can
        // come from nowhere else.
        ZipFile.CreateFromDirectory(WritePackage("second", ("a.txt", "new"u8.ToArray())), zip);
        AssetStore.Mount(AssetPackage.Open(zip)!);
        // Eight loads of one asset overlap and must all end with the same object.
        AssetLoad<TextAsset>[] later = [.. Enumerable.Range(0, 8).Select(_ => AssetStore.LoadLater<TextAsset>("a"))];
        // The limit of five seconds turns a load that never ends into a failure instead of a
        // hanging test.
        Assert.True(SpinWait.SpinUntil(() => later.All(load => load.IsDone), 5000));
        Assert.All(later, load => Assert.Same(later[0].Asset, load.Asset));
        Assert.Equal(("new", "kept"), (later[0].Asset!.Text, AssetStore.Load<TextAsset>("b")!.Text));

        // Taking the later package away uncovers the older one, even though "new" was loaded
        // before.
        AssetStore.Unmount(AssetStore.FindPackage("second")!);
        Assert.Equal("old", AssetStore.Load<TextAsset>("a")!.Text);
    }

    [Fact]
    public void Broken_files_are_named_and_seen_and_paths_stay_in_their_package()
    {
        string place = WritePackage("bad", ("broken.png", "no picture"u8.ToArray()));
        File.WriteAllText(Path.Combine(folder, "secret.txt"), "secret");
        // Replaces the manifest just written. The package needs itself, which must not be
        // reported, and "good", which does not exist. The file behind out.txt does exist, so a
        // null for it shows that the path was refused and not merely empty.
        WriteManifest(place, new PackageManifest
        {
            Name = "bad", Needs = ["bad", "good"],
            Assets = [new() { Path = "broken.png", File = "0.bin" }, new() { Path = "out.txt", File = "../secret.txt" }],
        });
        AssetStore.MountAll(folder);
        // A broken picture is replaced by something that can be drawn, whereas the text above is
        // left out.
        Assert.NotNull(AssetStore.Load<Texture>("broken"));
        Assert.Null(AssetStore.Load<TextAsset>("out"));
        Complaints.Take("broken.png");
        Complaints.Take("out.txt");
        Assert.Contains("'good'", Assert.Single(Complaints, line => line.Contains("needs")));

        Assert.Null(AssetPackage.Open(Path.Combine(folder, "nowhere")));
        Complaints.Take("nowhere");
    }

    [Fact]
    public void An_atlas_is_packed_into_two_files_and_read_back_and_a_broken_one_is_named()
    {
        SKBitmap Plain(int width, int height, SKColor color)
        {
            SKBitmap bitmap = new(width, height);
            bitmap.Erase(color);
            return bitmap;
        }
        // The sheet leaves out the sprite's margins; they are added again when it is drawn.
        SKBitmap spot = Plain(20, 20, SKColors.Transparent);
        // Only the lower right quarter is red, from 10 to 19 each way; the rest is margin.
        spot.Erase(SKColors.Red, SKRectI.Create(10, 10, 10, 10));
        IReadOnlyDictionary<string, byte[]> files = SpriteSheet.Pack(
            "Items", [("sword", Plain(20, 30, SKColors.Red)), ("shield", Plain(40, 40, SKColors.Blue)), ("spot", spot)]);
        // Lost.atlas is the good atlas without its last nine bytes.
        WritePackage(
            "icons", [.. files.Select(file => ("Icons/" + file.Key, file.Value)), ("Icons/Lost.atlas", files["Items.atlas"][..^9])]);
        AssetStore.MountAll(folder);
        SpriteAtlas atlas = AssetStore.Load<SpriteAtlas>("icons/items")!;
        Assert.Equal((true, false), (atlas.Has("shield"), atlas.Has("spear")));
        Assert.Equal(new SKSize(20, 30), atlas.Find("sword")!.Size);

        using SKBitmap drawn = new(10, 15);
        using SKCanvas canvas = new(drawn);
        atlas.Find("sword")!.Paint(canvas, new SKSize(10, 15));
        Assert.All(drawn.Pixels, pixel => Assert.Equal(SKColors.Red, pixel));
        // Wipes the red sword first, or the margin tested below would still be red.
        drawn.Erase(SKColors.Transparent);
        atlas.Find("spot")!.Paint(canvas, new SKSize(10, 10));
        // Drawn at half size, the red begins at 5: the pixel 7, 7 lies in it, and 2, 7 lies in the
        // margin.
        Assert.Equal((SKColors.Red, (byte)0), (drawn.GetPixel(7, 7), drawn.GetPixel(2, 7).Alpha));
        Assert.Empty(Complaints);

        // A broken atlas still gives an object, but one without sprites.
        Assert.False(AssetStore.Load<SpriteAtlas>("Icons/Lost")!.Has("sword"));
        Complaints.Take("Lost.atlas");
    }
}
