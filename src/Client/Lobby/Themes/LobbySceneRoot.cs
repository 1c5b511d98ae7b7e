using Vellmarch.Engine.World;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>A theme of the lobby: landscape, light, camera, and spots for the team.</summary>
public sealed class LobbySceneRoot : Component
{
    private const string Folder = "Themes", Ending = ".json";
    private const float SwayPeriod = 40;

    private Vector3 from, to;
    private float sway;

    public required SceneObject[] unitSpots { get; init; }

    public required Camera sceneCam { get; init; }

    /// <summary>The signs of houses.</summary>
    public IReadOnlyList<Vector3> Signs { get; init; } = [];

    /// <summary>The area in which the player can move the view, on x and z.</summary>
    public (Vector2 Least, Vector2 Most) Reach { get; init; }

    /// <summary>The position of the camera. Changing it keeps the direction.</summary>
    public Vector3 View
    {
        get => from;
        set => (from, to) = (value, to + value - from);
    }

    /// <summary>Registers the themes of the content folder as templates, under the paths that the table uses.</summary>
    public static void Register(ContentFolder content)
    {
        foreach (string file in content.Below(Folder).Where(file => file.EndsWith(Ending, StringComparison.Ordinal)))
        {
            Lazy<(ThemeData Data, MapPlan Plan)> known = new(() =>
            {
                ThemeData data = ThemeData.Read(content, file);
                return (data, data.ToPlan());
            });
            Ground ground = new(() => known.Value.Data.ToLand(known.Value.Plan));
            string path = file[..^Ending.Length];
            Templates.Register(path, () =>
            {
                LobbySceneRoot place = Make(known.Value.Data, known.Value.Plan, ground.Get());
                place.Object.Add(new PlaceSound { Theme = known.Value.Plan.Region.Theme });
                return place;
            }, ground.Begin);
            Templates.Register(RenderTextureSceneManager.Folder + path, () => new RenderTextureSceneObject
            {
                RenderTextureWidth = known.Value.Data.picture[0], RenderTextureHeight = known.Value.Data.picture[1],
                Children = { Make(known.Value.Data, known.Value.Plan, ground.Get()) },
            });
        }
    }

    protected override void OnUpdate()
    {
        float aside = sway * MathF.Sin(Clock.FlowingTime * MathF.Tau / SwayPeriod);
        sceneCam.Object.LocalPosition = from + new Vector3(aside, 0, 0);
        sceneCam.Object.LookAt(Object.ToWorld(to));
    }

    private static LobbySceneRoot Make(ThemeData data, MapPlan plan, (MeshData Firm, MeshData Liquid) land)
    {
        Camera camera = new() { Name = "lobby camera", Angle = data.camera.angle, Light = plan.Region.Light, IsCalm = true };
        LobbySceneRoot root = new()
        {
            sceneCam = camera,
            unitSpots = [.. data.spots.Select((spot, i) => MakeSpot(spot, i, plan))],
            from = ThemeData.Place(data.camera.from), to = ThemeData.Place(data.camera.to), sway = data.camera.sway,
            Reach = data.camera.Reach, Signs = [.. data.SignsOn(plan)],
        };
        LandRenderer ground = new() { Name = "land", Ground = land.Firm, Liquids = land.Liquid, Grid = 0 };
        ground.Object.LocalPosition = Landscape.Corner;
        root.Children.Add(ground);
        root.Children.Add(camera);
        foreach (SceneObject spot in root.unitSpots)
            root.Children.Add(spot);
        camera.Object.LocalPosition = root.from;
        return root;
    }

    /// <summary>The landscape of a theme. It is large, so it is kept only while it is in use.</summary>
    private sealed class Ground(Func<Landscape> makeLand)
    {
        /// <summary>How long land is kept for somebody who may have another place by now.</summary>
        private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

        private readonly WeakReference<MeshData?> firm = new(null), liquid = new(null);
        private Task<(MeshData Firm, MeshData Liquid)>? making;

        /// <summary>Begins to make the land on another thread.</summary>
        public void Begin()
        {
            making = Task.Run(Make);
            _ = Task.Delay(Patience).ContinueWith(_ => making = null, TaskScheduler.Default);
        }

        public (MeshData Firm, MeshData Liquid) Get()
        {
            if (firm.TryGetTarget(out MeshData? keptFirm) && liquid.TryGetTarget(out MeshData? keptLiquid))
                return (keptFirm, keptLiquid);
            // Forgotten first: if it has failed, the next visit tries again.
            (Task<(MeshData, MeshData)>? begun, making) = (making, null);
            (MeshData Firm, MeshData Liquid) made = begun is null ? Make() : begun.GetAwaiter().GetResult();
            firm.SetTarget(made.Firm);
            liquid.SetTarget(made.Liquid);
            return made;
        }

        private (MeshData Firm, MeshData Liquid) Make()
        {
            Landscape land = makeLand();
            return (land.Firm.ToMesh(), land.Liquid.ToMesh());
        }
    }

    private static SceneObject MakeSpot(DrawnMap.Spot place, int number, MapPlan plan)
    {
        SceneObject spot = new($"spot {number}");
        spot.Add<BasePositionMark>();
        spot.LocalPosition = ThemeData.Foot(place.x, place.z, plan);
        spot.LocalEulerAngles = new Vector3(0, place.turn, 0);
        return spot;
    }
}
