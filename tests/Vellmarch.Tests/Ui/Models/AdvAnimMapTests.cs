/*
 * Checks how clips tied to a weapon, and optionally to certain units, replace the Idle clip of a
 * plain mapping. Group builds one weapon's entry, in which null units stand for everybody. The
 * test sends pairs of unit and weapon through AdvAnimMap.OverrideMapping and compares the results
 * in the same order.
 */
namespace Vellmarch.Tests.Ui.Models;

public class AdvAnimMapTests
{
    private static WeaponAnim Group(int weapon, params (int[]? Units, string Clip)[] settings) => new()
    {
        weaponIDs = [weapon],
        settings = [.. settings.Select(static setting => new WeaponAnim.AnimSetting
        {
            ids = setting.Units, anims = new() { ["Idle"] = setting.Clip },
        })],
    };

    [Fact]
    public void The_unit_s_own_clips_come_before_everybody_s_and_the_last_group_decides()
    {
        // Both groups of weapon 3 fit unit 10, but the later one decides. The last group of weapon
        // 5 names only unit 99, so unit 10 falls back to "plain" and not to the earlier "never".
        WeaponAnim[] groups =
            [Group(3, (null, "never")), Group(3, (null, "all"), ([10, 11], "own")), Group(4, ([10], "own")), Group(5, (null, "never")),
            Group(5, ([99], "other")), Group(-1, (null, "bare"))];
        Dictionary<string, string> plain = new() { ["Idle"] = "plain", ["Run"] = "run" };
        (int Unit, int Weapon)[] pairs = [(10, 3), (12, 3), (10, 4), (12, 4), (10, 5), (10, -1), (10, 7)];
        Assert.Equal(["own", "all", "own", "plain", "plain", "bare", "plain"],
            pairs.Select(pair => AdvAnimMap.OverrideMapping(groups, pair.Unit, pair.Weapon, plain)!["Idle"]));
        // The mapping passed in must stay as it was, and Run, which no group names, must be
        // carried over.
        Assert.Equal(("plain", "run"), (plain["Idle"], AdvAnimMap.OverrideMapping(groups, 10, 3, plain)!["Run"]));
        Assert.Same(plain, AdvAnimMap.OverrideMapping(null, 10, 3, plain));
        Assert.Null(AdvAnimMap.OverrideMapping(groups, 10, 3, null));
    }
}
