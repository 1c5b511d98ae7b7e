/*
 * Checks that the pictures which the static tables and the client's pages name are really made by
 * the bake jobs. The tests share one form: they gather names, turn them into a job path or sprite
 * name, take away what exists and expect an empty rest, so a failure lists just the missing names.
 * Path checks only compare the paths of jobs and bake nothing, while icon checks run the job of an
 * atlas through SpritesOf and read its sprite names.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Pictures;
using Vellmarch.Art.Stories;
using Vellmarch.Art.World;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Server;
using Vellmarch.Skin.Scenery;

namespace Vellmarch.Tests.Art.Pictures;

public class PictureTests
{
    /// <summary>
    /// Story jobs are left out here, so a test whose pictures may come from a story has to add
    /// StoryJobs.All itself. SpritesOf looks for atlases in this list alone.
    /// </summary>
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
        // An atlas with a sheet in the Own folder is skipped as a whole, since its sprites don't
        // come from the jobs.
        bool IsOurs(string atlas) => !File.Exists(Path.Combine(own, atlas + SpriteSheet.Ending));
        // Grouping by atlas bakes each one once instead of once per icon.
        Assert.All(named.GroupBy(static icon => icon.Atlas).Where(atlas => IsOurs(atlas.Key)), atlas =>
            Assert.Equal([], atlas.Select(static icon => icon.Sprite).Except(SpritesOf(atlas.Key))));
    }

    /// <summary>
    /// The type is padded to two digits: type 3 needs the sprite bst03, type 12 needs bst12.
    /// </summary>
    [Fact]
    public void Skills_without_an_icon_show_their_type() =>
        Assert.Equal([], Table("Skill.txt").AsArray().Select(static skill => $"bst{(int)skill!["type"]!:00}")
            .Except(SpritesOf("extatlas0/DefaultIcon0")));

    /// <summary>
    /// Background 24 is required even if no row of the table names it.
    /// </summary>
    [Fact]
    public void Every_profile_has_its_background() =>
        Assert.Equal([], Table("UserProfileBackground.json").AsArray().Select(static row => $"UI/BG/{row!["bundleAsset"]}.webp")
            .Append("UI/BG/24.webp").Except(Jobs.Concat(StoryJobs.All).Select(static job => job.Path)));

    /// <summary>A wrong name would show a stand-in, or the same country behind all of them.</summary>
    [Fact]
    public void Every_section_is_seen_in_a_light_that_exists_before_a_place_that_is_painted()
    {
        Assert.Equal([], PlaceLight.All.Values.Select(static light => $"UI/BG/{light.Place}.webp")
            .Except(Jobs.Concat(StoryJobs.All).Select(static job => job.Path)));
        // Outlook isn't public, so it is found by its name as text: renaming the property breaks
        // this test only when it runs.
        PropertyInfo outlook = typeof(UIFramePage).GetProperty("Outlook", BindingFlags.Instance | BindingFlags.NonPublic)!;
        // The pages are created without running a constructor, so their fields are all at default
        // and an Outlook getter must not depend on them. Abstract and open generic types can't be
        // created at all and are filtered out. An empty name means there is no light to look up.
        string[] named = [.. typeof(HomePage).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(UIFramePage)) && type is { IsAbstract: false, ContainsGenericParameters: false })
            .Select(type => (string)outlook.GetValue(RuntimeHelpers.GetUninitializedObject(type))!).Where(static name => name != "")];
        // Without this, the next check would pass on an empty list if the search found no pages.
        Assert.NotEmpty(named);
        Assert.Equal([], named.Except(PlaceLight.All.Keys));
    }

    /// <summary>
    /// Banner paths in the table have no file ending, so the jobs' paths lose theirs before the two
    /// are compared. Rows whose banner doesn't start with UI/ are ignored.
    /// </summary>
    [Fact]
    public void Every_activity_with_a_picture_of_ours_has_it() =>
        Assert.Equal([], Table("ActivityInfo.txt").AsArray().Select(static row => $"{row!["bannerURL"]}")
            .Where(static path => path.StartsWith("UI/", StringComparison.Ordinal))
            .Except(Jobs.Concat(StoryJobs.All).Select(static job => Path.ChangeExtension(job.Path, null))));

    private static IEnumerable<string> SpritesOf(string atlas)
    {
        // Fails unless exactly one job makes the atlas, so a misspelt atlas name in a table shows
        // up here too.
        byte[] file = Assert.Single(Jobs, job => job.Path == atlas + SpriteSheet.Ending).Make();
        return JsonSerializer.Deserialize<SpriteSheet>(file, JsonSerializerOptions.Web)!.Sprites.Keys;
    }

    /// <summary>
    /// Tables ending in .txt hold JSON as well, so one parser reads them all.
    /// </summary>
    private static JsonNode Table(string name) =>
        JsonNode.Parse(File.ReadAllText(Path.Combine(ShippedFolders.Content, "StaticData", name)))!;
}
