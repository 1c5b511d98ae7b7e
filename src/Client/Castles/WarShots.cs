using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Guilds;

namespace Vellmarch.Client.Castles;

/// <summary>Pictures of the way to a war between two guilds, and of its beginning.</summary>
public static class WarShots
{
    [AddsShots]
    public static void Register()
    {
        Shots.Add("guild-war", new Shot(static () => Open()) { IsSeasoned = true });
        Shots.Add("castles-real", new Shot(static () => Open("to the castles")) { IsSeasoned = true });
        Shots.Add("castles-choose", new Shot(static () => Open("to the castles", "attack")) { IsSeasoned = true });
    }

    private static IEnumerator Open(params string[] buttons)
    {
        yield return AppShots.VisitPage();
        yield return CellarShots.FoundGuild();
        UIFrameManager.GoURL(KnightsTabPage.Address + "castles");
        yield return Wait.Seconds(1);
        foreach (string button in buttons)
        {
            yield return AppShots.Press(button);
            yield return Wait.Seconds(2);
        }
    }
}
