namespace Vellmarch.Client.Lobby.Home;

/// <summary>
/// The places that have little for a newcomer yet. Their doors are open from the start, but stay small and pale until the story has come so
/// far that the place is of use.
/// </summary>
internal static class LaterPlaces
{
    /// <param name="place">The name of its buttons.</param>
    public static bool IsQuiet(string place) => ClientData.GetMasterData()?.GetButtonSwitcher(place) is { usefulArea: > 0 } button
        && ClientData.instance.userData?.IsQuestPass(button.usefulArea, button.usefulQuest) != true;
}
