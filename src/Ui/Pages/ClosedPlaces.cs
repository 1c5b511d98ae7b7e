namespace Vellmarch.Ui.Pages;

/// <summary>
/// The places that the world keeps closed, for now or until the player has come far enough. All doors to a place ask here, by the name that
/// it has in the world's switches.
/// </summary>
public static class ClosedPlaces
{
    private const string Guild = "guild";

    /// <summary>Why a place is closed, in words; "" if it is open.</summary>
    public static string WhyNot(string place)
    {
        MasterDataSwitcher? world = ClientData.GetMasterData();
        if (world?.GetButtonSwitcher(place) is { active: false } closed)
            return Caption.GetOr(closed.infoTCKey, Caption.Get("NotYetOpen"));
        if (NeededFor(place) is not { } needed || IsReached(needed))
            return "";
        return needed.level > 0 ? Caption.Get("OpenTips_level", $"{needed.level}") : Caption.Get("NotYetOpen");
    }

    /// <summary>What opens a place; null if it is open from the start. The level for the guild stands among the guilds' settings.</summary>
    public static ButtonStateSwitcher? NeededFor(string place) => ClientData.GetMasterData()?.GetButtonState(place)
        ?? (place == Guild && ClientData.GetGuildSetting()?.Restricts is { } guilds ? new() { level = guilds.enableLevel } : null);

    /// <summary>Whether the player has won a stage, and their own figure has a level. Values below 1 require nothing.</summary>
    public static bool IsReached(ButtonStateSwitcher needed)
    {
        if (ClientData.instance.userData is not { } account)
            return true;
        UnitObject? figure = account.units?.Find(static unit => UnitDataObject.IsMyMainUnit(unit.id));
        return (needed.passedArea < 1 || needed.passedQuest < 1 || account.QuestPassed(needed.passedArea, needed.passedQuest, -1))
            && (needed.level < 1 || figure?.GetLv() >= needed.level);
    }
}
