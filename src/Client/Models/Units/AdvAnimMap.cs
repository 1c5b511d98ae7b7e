using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Models;

/// <summary>Some units move differently with some weapons than their class does.</summary>
public static class AdvAnimMap
{
    /// <summary>The clips of a unit by the names of its states. The class's own map stays as it is.</summary>
    /// <param name="wID">The type of its weapon; -1 without one.</param>
    public static Dictionary<string, string>? OverrideMapping(
        WeaponAnim[]? animMapping, int uID, int wID, Dictionary<string, string>? baseMap)
    {
        // Later groups count more, even if they have nothing for the unit.
        WeaponAnim? group = animMapping?.LastOrDefault(group => group?.weaponIDs?.Contains(wID) == true);
        if (baseMap is null || group?.GetSetting(uID)?.anims is not { } anims)
            return baseMap;
        Dictionary<string, string> clips = new(baseMap);
        foreach ((string state, string clip) in anims)
            clips[state] = clip;
        return clips;
    }

    /// <summary>What a group says about a unit by its number, else what it says about everybody.</summary>
    public static WeaponAnim.AnimSetting? GetSetting(this WeaponAnim group, int uID) =>
        group.settings?.LastOrDefault(setting => setting?.ids?.Contains(uID) == true)
            ?? group.settings?.FirstOrDefault(static setting => setting is { ids: null });
}
