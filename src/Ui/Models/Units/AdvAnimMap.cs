namespace Vellmarch.Ui.Models.Units;

/// <summary>Replaces clips of a class for some units with some weapons.</summary>
public static class AdvAnimMap
{
    /// <summary>The clips of a unit by the names of its states. The class's own map stays as it is.</summary>
    /// <param name="wID">The type of its weapon; -1 without one.</param>
    public static Dictionary<string, string>? OverrideMapping(
        WeaponAnim[]? animMapping, int uID, int wID, Dictionary<string, string>? baseMap)
    {
        // Later groups take precedence, even if they have nothing for the unit.
        WeaponAnim? group = animMapping?.LastOrDefault(group => group?.weaponIDs?.Contains(wID) == true);
        if (baseMap is null || group?.GetSetting(uID)?.anims is not { } anims)
            return baseMap;
        Dictionary<string, string> clips = new(baseMap);
        foreach ((string state, string clip) in anims)
            clips[state] = clip;
        return clips;
    }

    /// <summary>The settings of a group for a unit's number, else those for all units.</summary>
    public static WeaponAnim.AnimSetting? GetSetting(this WeaponAnim group, int uID) =>
        group.settings?.LastOrDefault(setting => setting?.ids?.Contains(uID) == true)
            ?? group.settings?.FirstOrDefault(static setting => setting is { ids: null });
}
