using System.Collections;
using System.Numerics;
using Vellmarch.Client.App;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Land.Props;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Models;

/// <summary>Pictures of the world: land, and who stands on it.</summary>
public static class ModelShots
{
    private const int First = 2000, Files = 9;

    public static void Register() => Shots.Add("parade", Parade);

    private static IEnumerator Parade()
    {
        MapPlan plan = new([.. Enumerable.Repeat("ggpggppgg", 10)], [.. Enumerable.Repeat("222221111", 10)]);
        Landscape land = Landscape.Make(plan, [new(Prop.Oak, 0.5f, 0.5f), new(Prop.House, 1.6f, 2f, 90), new(Prop.Blossom, 8.5f, 0.6f)]);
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
