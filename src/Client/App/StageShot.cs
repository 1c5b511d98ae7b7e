using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.App;

/// <summary>
/// A screenshot of a full battle map with everything that the world can show at once. It shows first what the parts of the
/// engine look like together, and what they cost.
/// </summary>
public static class StageShot
{
    /// <summary>The heights of the map in rows; x runs down.</summary>
    private static readonly string[] Heights =
    [
        "4444333322221111",
        "4443333322111111",
        "4333322222111111",
        "3332222111111122",
        "2222221110100000",
        "2222111110100000",
        "1111111100111111",
        "1111111000111111",
        "1121100001111111",
        "1222100111111222",
        "1222001111112222",
        "1111111111112233",
        "1100011112222333",
        "0000111122223333",
        "0001111122223333",
        "0011111222333333",
    ];

    /// <summary>The things on the map: road, grass, flowers, planks, Tree, House, Milelamp, Fence, Rock.</summary>
    private static readonly string[] Things =
    [
        "T..H.r..T..g...T",
        "...H.r.....g.f..",
        "..g..r..f......T",
        "M....rrrrrr..g..",
        "..T.......p.....",
        "....g.....p.....",
        ".rrrrrrr..p....F",
        ".r..g.....rrr..F",
        ".r........f.r...",
        ".r....g.....r.T.",
        ".r.....T....r..g",
        ".rrrpprrrrrrr...",
        "..f..g....g..M..",
        "....T....T......",
        "......g......HR.",
        "...g.....f...HT.",
    ];

    private static readonly (int Id, int X, int Z, float Turn, string Clip, float Time)[] Company =
    [
        (2000, 7, 6, 0, "Atk_0", 0.42f), (2004, 7, 7, 180, "Wound", 0.12f), (2032, 9, 3, 60, "Cast", 0.5f), (2036, 6, 3, 30, "Cast", 0.6f),
        (2012, 11, 8, 0, "Idle", 0.2f), (2016, 3, 8, 20, "Atk_0", 0.4f), (2020, 12, 5, 300, "Idle", 0.6f), (2024, 8, 9, 200, "Idle", 1),
        (2028, 9, 11, 180, "Run", 0.2f), (2040, 5, 2, 90, "Idle", 0.4f), (2044, 6, 11, 180, "Block", 0.2f),
        (2008, 12, 9, 180, "Idle", 0.8f),
        (2002, 3, 3, 45, "Idle", 0), (2014, 11, 11, 200, "Idle", 0.3f), (2018, 4, 9, 180, "Idle", 0.9f), (2022, 14, 8, 300, "Idle", 0.1f),
        (2034, 8, 13, 200, "Idle", 0.5f), (2038, 2, 6, 60, "Idle", 0.7f), (2042, 13, 12, 250, "Idle", 0.2f),
        (2046, 6, 13, 180, "Dodge", 0.3f),
    ];

    private static readonly (string Name, int X, int Z, float Height, float Age)[] Effects =
    [
        ("FX/Hit/Slash", 7, 7, 0.6f, 0.12f), ("FX/Skill/Fire", 11, 8, 0, 0.75f), ("FX/Skill/Heal", 5, 2, 0, 0.5f),
        ("FX/Skill/Wind", 6, 13, 0, 0.75f),
    ];

    [AddsShots]
    public static void Register() => Shots.Add("stage", Pose);

    private static IEnumerator Pose()
    {
        MapPlan plan = new(Region.Of("Village"), 16, 16, [.. Heights.SelectMany(row => row.Select(digit => digit - '0'))],
            [.. Things.SelectMany(row => row.Select(letter => (int)ThingOf(letter)))]);
        Landscape land = Landscape.Make(plan);
        LandRenderer ground = Scenes.Active.Add(new LandRenderer { Ground = land.Firm.ToMesh(), Liquids = land.Liquid.ToMesh() });
        ground.Object.Position = Landscape.Corner;
        ground.Shadowed = new Extent(Vector3.Zero, new Vector3(plan.Width, 3, plan.Depth));

        Camera camera = Scenes.Active.Add(new Camera { Angle = 13, Light = plan.Region.Light });
        camera.Object.EulerAngles = new Vector3(35, 315, 0);
        camera.Object.Position = new Vector3(7.5f, 1, 7.5f) - camera.Object.Forward * 50;

        LightUp(plan);
        List<Animator> still = [];
        foreach ((int id, int x, int z, float turn, string clip, float time) in Company)
        {
            if (Place(id, Cell(plan, x, z), turn) is { } animator)
            {
                animator.ShowStill(animator.Has(clip) ? clip : "Idle", time);
                still.Add(animator);
            }
        }
        List<(Effect Effect, float Age)> effects = [];
        foreach ((string name, int x, int z, float height, float age) in Effects)
        {
            if (FileManager.LoadFX(name)?.Copy() is not { } made || made.Get<Effect>() is not { } effect)
                continue;
            effect.Remains = true;
            made.Spawn().Position = Cell(plan, x, z) + new Vector3(0, height, 0);
            effects.Add((effect, age));
        }
        while (effects.Exists(each => each.Effect.Age < each.Age))
        {
            yield return null;
            foreach ((Effect effect, float age) in effects)
                effect.Speed = effect.Age < age ? 1 : 0;
        }
    }

    private static Vector3 Cell(MapPlan plan, int x, int z) => new(x, plan.Height(x, z), z);

    private static Thing ThingOf(char letter) => letter switch
    {
        'r' => Thing.Road,
        'g' => Thing.TallGrass,
        'f' => Thing.Flowers,
        'p' => Thing.Planks,
        'T' => Thing.Tree,
        'H' => Thing.House,
        'M' => Thing.Milelamp,
        'F' => Thing.Fence,
        'R' => Thing.Rock,
        _ => Thing.None,
    };

    private static Animator? Place(int id, Vector3 place, float turn)
    {
        if (AssetStore.Load<Model>($"Unit/{id}") is not { } model)
            return null;
        SceneObject unit = model.Build().Spawn();
        (unit.Position, unit.EulerAngles) = (place, new Vector3(0, turn, 0));
        GroundMark ring = new() { Color = Color.Hex(turn is > 100 and < 280 ? "FF5D5D" : "45B1FF") };
        ring.Object.Parent = unit;
        Animator? animator = unit.Get<Animator>();
        foreach (string path in AssetStore.PathsBelow($"Unit/Animation/{model.Clips}/"))
        {
            if (AssetStore.Load<Clip>(path) is { } clip)
                animator?.Add(Path.GetFileNameWithoutExtension(path), clip);
        }
        return animator;
    }

    private static void LightUp(MapPlan plan)
    {
        CellOverlay overlay = Scenes.Active.Add(new CellOverlay
        {
            Styles = [new(Color.Hex("3C9CFF").WithAlpha(0.85f)), new(Color.Hex("FF5A4D").WithAlpha(0.85f)), new(
                Color.Hex("FFB52E").WithAlpha(0.85f), Running: true)],
        });
        overlay.Resize(plan.Width, plan.Depth);
        for (int x = 0; x < plan.Width; x++)
        {
            for (int z = 0; z < plan.Depth; z++)
            {
                overlay.Heights[x * plan.Depth + z] = plan.Height(x, z);
                int far = Math.Abs(x - 9) + Math.Abs(z - 3);
                if (plan.IsFirm(x, z) && plan.ThingAt(x, z) < Thing.Tree && far <= 4)
                    overlay[x, z] = (byte)(far <= 3 ? 1 : 2);
            }
        }
        foreach ((int x, int z) in ((int, int)[])[(11, 8), (10, 8), (12, 8), (11, 7), (11, 9)])
            overlay[x, z] = 3;
        (int X, int Z)[] way = [(9, 3), (9, 2), (8, 2), (7, 2), (6, 2)];
        Scenes.Active.Add(new PathArrow { Points = [.. way.Select(cell => Cell(plan, cell.X, cell.Z))] });
    }
}
