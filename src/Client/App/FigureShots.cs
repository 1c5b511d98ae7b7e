using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.App;

/// <summary>Screenshots of weapons, of mounts, and of units as pages show them.</summary>
public static class FigureShots
{
    private const int FirstRider = 2012;

    [AddsShots]
    public static void Register()
    {
        Shots.Add("arms", ShowArms);
        Shots.Add("riders", ShowRiders);
        Shots.Add("swings", ShowSwings);
        Shots.Add("viewer", ShowViewers);
    }

    /// <summary>Shows the player's figure with a weapon of each type, at rest and at the moment of a blow.</summary>
    private static IEnumerator ShowArms()
    {
        ClientData.Tables.SetupMasterData();
        WeaponDesignData[] designs = [.. (ClientData.Tables.weaponDesignTable?.Rows ?? []).Where(static design => design.id % 10 == 3)];
        for (int i = 0; i < designs.Length * 2; i++)
        {
            WeaponDesignData design = designs[i / 2];
            SceneObject figure = AssetStore.Load<Model>("Unit/_builtin/AvatarUnit_Female")!.BuildUnit();
            CharactorGen.Dress(figure, new AvatarObject
            {
                faceID = 1 + i / 2 % 4, hairID = i / 2 % 12, hairColorID = i / 2 % 10, clothesID = i / 2 % 9,
            });
            foreach (WeaponSlot hand in figure.GetAllBelow<WeaponSlot>())
                hand.EquipWeapon(design.model_main, design.model_sub);
            figure.Spawn().Position = new Vector3(i / 2 % 6 * 2.2f + i % 2 * 0.95f, i / 12 * -1.9f, 0);
            figure.EulerAngles = new Vector3(0, 160, 0);
            Animator animator = figure.Get<Animator>()!;
            animator.AddClips(ModelRoot.ClipsOf(1, 0, (int)design.type));
            animator.ShowStill(i % 2 == 0 ? "Idle" : "Atk_0", i % 2 == 0 ? 0 : animator["Atk_0"]!.Clip.TimeOf("HitCallback"));
        }
        Watch(new Vector3(6, -1.3f, 0), 7.4f);
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Lets all units strike at the same moment, and shows the blow from before and behind.</summary>
    private static IEnumerator ShowSwings()
    {
        ClientData.Tables.SetupMasterData();
        Watch(new Vector3(2.6f, -0.7f, 0), 5);
        int[] fighters = [2000, 2002, 2010, 2034];
        float latest = 0;
        List<(Animator Animator, float Hit)> blows = [];
        for (int i = 0; i < fighters.Length * 2; i++)
        {
            int id = fighters[i % fighters.Length];
            if (UnitModels.Place(id, new Vector3(i % fighters.Length * 1.7f, i / fighters.Length * -2.1f, 0)) is not { } fighter)
                continue;
            fighter.EulerAngles = new Vector3(0, i < fighters.Length ? 130 : 315, 0);
            Animator animator = fighter.Get<Animator>()!;
            animator.AddClips(ModelRoot.ClipsOf(ClientData.GetUnitData(id)!._class, id));
            float hit = animator["Atk_0"]!.Clip.TimeOf("HitCallback");
            blows.Add((animator, hit));
            latest = MathF.Max(latest, hit);
        }
        double begin = Clock.Time;
        while (Clock.Time - begin < latest + 0.04f)
        {
            foreach ((Animator animator, _) in blows.Where(blow => latest - blow.Hit <= Clock.Time - begin))
                animator.Play("Atk_0");
            blows.RemoveAll(blow => latest - blow.Hit <= Clock.Time - begin);
            yield return null;
        }
        Clock.Scale = 0;
    }

    private static IEnumerator ShowRiders()
    {
        ClientData.Tables.SetupMasterData();
        string[] clips = ["Idle", "Run", "Atk_0", "Cast", "Idle", "Run"];
        for (int i = 0; i < clips.Length; i++)
        {
            int id = i < 4 ? FirstRider + i : i == 4 ? 2025 : FirstRider;
            if (UnitModels.Place(id, new Vector3(i % 3 * 2.3f, i / 3 * -2.3f, 0)) is not { } rider)
                continue;
            rider.EulerAngles = new Vector3(0, 130, 0);
            rider.Get<Animator>()!.AddClips(ModelRoot.ClipsOf(4, id));
            rider.Get<Animator>()!.Play(clips[i]);
        }
        Watch(new Vector3(2.3f, -0.3f, 0), 5);
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Shows a unit and a weapon, each in a frame of a page.</summary>
    private static IEnumerator ShowViewers()
    {
        ClientData.Tables.SetupMasterData();
        PaperPanel page = Scenes.Active.Add(new PaperPanel { Width = 1000, Height = 600 });
        foreach ((int id, bool isUnit, float x) in ((int, bool, float)[])[(2012, true, -240), (234, false, 240)])
        {
            Widget frame = new() { Width = 420, Height = 520, Position = new Vector2(x, 0) };
            page.Children.Add(frame);
            ModelViewer viewer = new();
            viewer.Object.Spawn();
            viewer.SetupCamera(frame);
            viewer.Setup(id, isUnit, showWeapon: true, cleanOld: true);
            viewer.SetVisibility(true);
        }
        yield return Wait.Seconds(1);
    }

    private static void Watch(Vector3 middle, float high)
    {
        Camera camera = Scenes.Active.Add(new Camera { Angle = 14 });
        camera.Object.Position = middle + new Vector3(0, 1.5f, -high / 2 / MathF.Tan(Angles.Radians(7)));
        camera.Object.LookAt(middle);
    }
}
