using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Pictures;
using Vellmarch.Art.Stories;
using Vellmarch.Art.World;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Server;

namespace Vellmarch.Tests.Art.Pictures;

public class PictureTests
{
    private static readonly BakeJob[] Jobs = [.. WorldJobs.All, .. PictureJobs.All];

    [Fact]
    public void Every_icon_that_the_tables_name_is_on_its_atlas()
    {
        (string Atlas, string Sprite)[] named =
        [
            .. Table("ExtIcons.txt").AsObject().SelectMany(static kind => kind.Value!.AsArray())
                .Select(static icon => ($"{icon!["atlasPath"]}", $"{icon["sprite"]}")),
            .. Table("Skill.txt").AsArray().Where(static skill => skill!["sign"] is not null)
                .Select(static skill => ("extatlas0/SkillIcon0", $"{skill!["id"]}")),
            .. Table("Weapon_C.json").AsArray().Select(static weapon => ($"{weapon!["icon_atlas"]}", $"{weapon["icon"]}")),
        ];
        // Whoever makes a world can add atlases of their own.
        string own = Path.Combine(ShippedFolders.Content, "Own");
        bool IsOurs(string atlas) => !File.Exists(Path.Combine(own, atlas + SpriteSheet.Ending));
        Assert.All(named.GroupBy(static icon => icon.Atlas).Where(atlas => IsOurs(atlas.Key)), atlas =>
            Assert.Equal([], atlas.Select(static icon => icon.Sprite).Except(SpritesOf(atlas.Key))));
    }

    [Fact]
    public void Skills_without_an_icon_show_their_type() =>
        Assert.Equal([], Table("Skill.txt").AsArray().Select(static skill => $"bst{(int)skill!["type"]!:00}")
            .Except(SpritesOf("extatlas0/DefaultIcon0")));

    [Fact]
    public void Every_profile_has_its_background() =>
        Assert.Equal([], Table("UserProfileBackground.json").AsArray().Select(static row => $"UI/BG/{row!["bundleAsset"]}.webp")
            .Append("UI/BG/24.webp").Except(Jobs.Concat(StoryJobs.All).Select(static job => job.Path)));

    [Fact]
    public void Every_activity_with_a_picture_of_ours_has_it() =>
        Assert.Equal([], Table("ActivityInfo.txt").AsArray().Select(static row => $"{row!["bannerURL"]}")
            .Where(static path => path.StartsWith("UI/", StringComparison.Ordinal))
            .Except(Jobs.Concat(StoryJobs.All).Select(static job => Path.ChangeExtension(job.Path, null))));

    private static IEnumerable<string> SpritesOf(string atlas)
    {
        byte[] file = Assert.Single(Jobs, job => job.Path == atlas + SpriteSheet.Ending).Make();
        return JsonSerializer.Deserialize<SpriteSheet>(file, JsonSerializerOptions.Web)!.Sprites.Keys;
    }

    private static JsonNode Table(string name) =>
        JsonNode.Parse(File.ReadAllText(Path.Combine(ShippedFolders.Content, "StaticData", name)))!;
}
