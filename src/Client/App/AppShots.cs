using System.Collections;
using Vellmarch.Engine;

namespace Vellmarch.Client.App;

/// <summary>Pictures of the road from the logo to the lobby.</summary>
public static class AppShots
{
    public static void Register()
    {
        Shots.Add("logo", () => Visit("Logo", 2));
        Shots.Add("launch", () => Visit("Title", 1));
        Shots.Add("title", () => Visit("Title", 12));
    }

    private static IEnumerator Visit(string scene, float seconds)
    {
        yield return Scenes.Load(scene);
        yield return Wait.Seconds(seconds);
    }
}
