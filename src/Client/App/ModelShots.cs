using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.App;

/// <summary>Screenshots of the world: land, and the units on it.</summary>
public static class ModelShots
{
    private const int First = 2000, Files = 12;

    private static readonly string[] Themes = ["Trivet", "Kettlefold", "NightMarket", "Rim"];

    [AddsShots]
    public static void Register()
    {
        Shots.Add("parade", Parade);
        foreach (string theme in Themes)
            Shots.Add(theme, () => Gather(theme));
    }

    /// <summary>Shows a place of the lobby, with some of the company in it.</summary>
    private static IEnumerator Gather(string theme)
    {
        LobbySceneRoot place = Templates.Find("Themes/" + theme)!.Copy<LobbySceneRoot>();
        place.Object.Spawn();
        for (int i = 0; i < place.unitSpots.Length; i++)
            UnitModels.Place(First + 11 * i, place.unitSpots[i].Position);
        yield return Wait.Seconds(0.5f);
    }

    private static IEnumerator Parade()
    {
        // Each row stands two steps above the one before it.
        const int Rows = 4, Wide = Files + 1, Deep = Rows * 2 + 1;
        MapPlan plan = new(Region.Of("Village"), Wide, Deep, [.. Enumerable.Range(0, Wide * Deep).Select(i => 1 + 3 * (i % Deep / 2))],
            new int[Wide * Deep]);
        Landscape land = Landscape.Make(plan);
        LandRenderer ground = Scenes.Active.Add(new LandRenderer());
        (ground.Ground, ground.Liquids) = (land.Firm.ToMesh(), land.Liquid.ToMesh());
        for (int i = 0; i < Files * Rows; i++)
            UnitModels.Place(First + i, plan.Middle(i % Files, i / Files * 2) + new Vector3(0.5f, 0, 0));
        Camera camera = Scenes.Active.Add(new Camera { Angle = 22 });
        camera.Object.Position = new Vector3(Wide / 2f, 8, -18);
        camera.Object.LookAt(new Vector3(Wide / 2f, 3, 4));
        yield return Wait.Seconds(0.5f);
    }
}
