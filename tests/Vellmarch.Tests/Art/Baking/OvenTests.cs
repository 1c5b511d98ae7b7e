using System.Text.RegularExpressions;
using Vellmarch.Art.Areas;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Crates;
using Vellmarch.Art.Pictures;
using Vellmarch.Art.Sound;
using Vellmarch.Art.Stories;
using Vellmarch.Art.World;
using Vellmarch.Engine.Assets;

namespace Vellmarch.Tests.Art.Baking;

public sealed class OvenTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("oven").FullName;
    private int made;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private BakeJob Bread(string name, string recipe = "flour") => new("bread", $"Shelf/{name}.txt", SourceFolder.Of("Art/Baking"), () =>
    {
        Interlocked.Increment(ref made);
        return recipe == "sand" ? throw new InvalidOperationException("nobody eats that") : [1, 2, 3];
    })
    {
        Recipe = recipe, Aliases = [$"Counter/{name}.txt"],
    };

    private int Made(params string[] names)
    {
        made = 0;
        Assert.Empty(new Oven(folder).Bake([Bread("roll"), Bread("loaf"), Bread("bun")], names));
        return made;
    }

    [Fact]
    public void Only_what_has_changed_is_made_again()
    {
        Assert.Equal(3, Made());
        Assert.Equal(0, Made());
        File.Delete(Path.Combine(folder, "bread", "Shelf", "bun.txt"));
        Assert.Equal(1, Made());
        Assert.Equal(1, Made("LOAF"));

        made = 0;
        new Oven(folder).Bake([Bread("roll", "rye"), Bread("loaf")]);
        Assert.Equal(1, made);
        Assert.False(File.Exists(Path.Combine(folder, "bread", "Shelf", "bun.txt")));

        AssetPackage package = AssetPackage.Open(Path.Combine(folder, "bread"))!;
        Assert.Equal(["Shelf/loaf.txt", "Shelf/roll.txt"], package.Manifest.Assets.Select(asset => asset.Path));
        Assert.Equal([1, 2, 3], package.Read(package.Manifest.Assets[0]));
    }

    [Fact]
    public void A_fault_is_told_and_tried_again_and_spoils_nothing_else()
    {
        for (int attempt = 0; attempt < 2; attempt++)
        {
            Assert.Contains("nobody eats that", Assert.Single(new Oven(folder).Bake([Bread("roll"), Bread("brick", "sand")])));
            Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(Path.Combine(folder, "baked.json")));
        }
        Assert.Equal(3, made);
    }

    [Fact]
    public void A_baking_that_finds_no_room_ends_and_goes_on_from_there()
    {
        Oven oven = new(folder) { BetweenNotes = TimeSpan.Zero };
        string blocked = Path.Combine(folder, "cakes");
        File.WriteAllText(blocked, "");
        BakeJob cake = Bread("cake") with
        {
            Package = "cakes", Make = () =>
            {
                SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, "baked.json")), TimeSpan.FromSeconds(30));
                return [4];
            },
        };
        Assert.ThrowsAny<IOException>(() => oven.Bake([Bread("roll"), cake]));

        File.Delete(blocked);
        made = 0;
        Assert.Empty(oven.Bake([Bread("roll"), cake]));
        Assert.Equal((0, true), (made, File.Exists(Path.Combine(blocked, cake.Path))));
    }

    /// <summary>Namespaces are folders, so what a source file uses tells which folders its assets have to name.</summary>
    [Fact]
    public void Assets_name_everything_that_they_are_made_of()
    {
        IEnumerable<BakeJob> jobs =
            [.. SoundJobs.All, .. WorldJobs.All, .. CrateJobs.All, .. StoryJobs.All, .. AreaJobs.All, .. PictureJobs.All];
        Assert.Empty(
            from source in jobs.Select(static job => job.Source).Distinct()
            let named = source.Files.ToArray()
            from file in named
            from Match used in Regex.Matches(SourceFolder.Read(file), @"^using Vellmarch\.((Art|Skin)\b[\w.]*);", RegexOptions.Multiline)
            let folder = used.Groups[1].Value.Replace('.', '/') + "/"
            // A list of assets names all of them, each asset only what it is made of.
            where !Path.GetFileName(file).Contains("Jobs", StringComparison.Ordinal) && folder != "Art/Baking/"
                && !Array.Exists(named, other => other.StartsWith(folder, StringComparison.Ordinal))
            select $"{file} uses {folder}");
    }

    /// <summary>A build takes as long as what it has to make again.</summary>
    [Theory]
    [InlineData("Unit/2000.glb", "Cast/Wayblades.cs People/Tailor.Headgear.cs Weapons/Smith.cs", "Cast/Menders.cs Motion/AttackClips.cs")]
    [InlineData("Unit/Image/2000.webp", "Cast/Wayblades.cs Studio/Portraits.cs", "Cast/Menders.cs Things/Chest.cs Creatures/Beasts.cs")]
    [InlineData("Unit/3006.glb", "Creatures/Beasts.cs", "Cast/Wayblades.cs Motion/MovementBook.cs")]
    [InlineData("BuiltIn/Unit/Animation/Sword/Atk_0.glb", "Motion/AttackClips.cs People/Build.cs", "People/Tailor.cs Weapons/Smith.cs")]
    [InlineData("Weapon/111.glb", "Weapons/Smith.Kinds.cs", "Cast/Wayblades.cs Things/Chest.cs Motion/AttackClips.cs")]
    public void An_asset_is_made_of_what_it_shows(string path, string with, string without)
    {
        IReadOnlyList<string> files = WorldJobs.All.First(job => job.Path == path).Source.Files;
        Assert.All(with.Split(' '), file => Assert.Contains($"Art/World/{file}", files));
        Assert.All(without.Split(' '), file => Assert.DoesNotContain($"Art/World/{file}", files));
    }
}
