using System.Collections;
using System.Numerics;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Skin.Land;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Models;

/// <summary>Pictures of the world: land, and who stands on it.</summary>
public static class ModelShots
{
    private const int First = 2000, Files = 9;

    private static readonly string[] Themes = ["Trivet", "Kettlefold", "NightMarket", "Rim"];

    public static void Register()
    {
        Shots.Add("parade", Parade);
        foreach (string theme in Themes)
            Shots.Add(theme, () => Gather(theme));
    }

    /// <summary>A place of the lobby, with some of the company in it.</summary>
    private static IEnumerator Gather(string theme)
    {
        LobbySceneRoot place = Templates.Find("Themes/" + theme)!.Copy<LobbySceneRoot>();
        place.Object.Spawn();
        for (int i = 0; i < place.unitSpots.Length; i++)
            Place(First + 11 * i, place.unitSpots[i].Position);
        yield return Wait.Seconds(0.5f);
    }

    private static IEnumerator Parade()
    {
        MapPlan plan = new(Region.Of("Village"), 9, 9, [.. Enumerable.Range(0, 81).Select(i => i % 9 < 5 ? 2 : 1)],
            [.. Enumerable.Range(0, 81).Select(i => (int)(i % 9 == 5 ? Thing.Road : i == 8 ? Thing.Tree : Thing.None))]);
        Landscape land = Landscape.Make(plan);
        LandRenderer ground = Scenes.Active.Add(new LandRenderer());
        (ground.Ground, ground.Liquids) = (land.Firm.ToMesh(), land.Liquid.ToMesh());
        for (int i = 0; i < Files * 5; i++)
            Place(First + i, plan.Middle(i % Files, i / Files + 2));
        Camera camera = Scenes.Active.Add(new Camera { Angle = 15 });
        camera.Object.Position = new Vector3(4.5f, 11, -18);
        camera.Object.LookAt(new Vector3(4.5f, 1, 5));
        yield return Wait.Seconds(0.5f);
    }

    private static void Place(int id, Vector3 place)
    {
        if (AssetStore.Load<Model>($"Unit/{id}") is not { } model)
            return;
        SceneObject unit = model.Build().Spawn();
        unit.Position = place;
        unit.EulerAngles = new Vector3(0, 180, 0);
        if (unit.Get<Animator>() is { } animator && AssetStore.Load<Clip>("Unit/Animation/Sword/Idle") is { } idle)
        {
            animator.Add("Idle", idle);
            animator.Play("Idle");
        }
    }
}
