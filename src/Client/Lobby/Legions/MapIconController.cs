using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The map of a war, filling the window: the land, its roads, strongholds and buildings.</summary>
public sealed class MapIconController : Panel
{
    private const float Pitch = 40, Yaw = 340, Angle = 14, Glide = 6;

    /// <summary>Far from the scene behind the lobby, which lies at the origin.</summary>
    private static readonly Vector3 Country = new(0, 0, 2000);

    private readonly SceneObject room;
    private readonly Camera camera;
    private readonly Vector3 middle;
    private Vector3 goal;
    private readonly List<MapIcon> icons = [];
    private readonly List<MapRoad> roads = [];

    public MapIconController(WarMap map)
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        MapPlan plan = map.Plan();
        room = SceneObject.Spawn("war country");
        room.Position = Country;
        Landscape.Make(plan).Lay().Parent = room;
        camera = new Camera { Angle = Angle, Light = plan.Region.Light, Parent = room };
        camera.Object.EulerAngles = new Vector3(Pitch, Yaw, 0);
        middle = Country + new Vector3((plan.Width - 1) / 2f, 1, (plan.Depth - 1) / 2f);
        foreach ((int a, int b) in map.Roads)
            roads.Add(new MapRoad(camera, [.. map.Way(a, b).Select(cell => Above(cell.X, cell.Z, 0.1f))])
            {
                Name = $"road {a} {b}", A = a, B = b,
            });
        foreach (WarPlace place in map.Places)
        {
            MapIcon icon = new()
            {
                Name = $"{(place.IsFacility ? "building" : "stronghold")} {place.ID}", id = place.ID, IsFacility = place.IsFacility,
            };
            icon.Clicked = () => clickIconCallback?.Invoke(icon);
            icon.Parts.Add(new WorldAnchor { Camera = camera, Place = Above(place.X, place.Z, place.IsFacility ? 1.4f : 0.5f) });
            icons.Add(icon);
        }
        Children.Add([.. roads]);
        Children.Add([.. icons]);

        Vector3 Above(int x, int z, float height) => Country + new Vector3(x, plan.Height(x, z) + height, z);
    }

    public Action<MapIcon>? clickIconCallback { get; set; }

    public IReadOnlyList<MapIcon> Icons => icons;

    public MapIcon? GetMapIcon(int id, bool isFacility = false) => icons.Find(icon => icon.id == id && icon.IsFacility == isFacility);

    /// <param name="distance">The distance from the middle of the land, in cells.</param>
    /// <param name="shift">Moves the land in the window, in cells to the right and upwards.</param>
    public void Look(float distance, Vector2 shift)
    {
        bool isFirst = goal == default;
        // In narrow windows the camera is farther away, so that the whole map stays in view.
        float far = Math.Max(1, Screen.LayoutWidth / (float)Screen.LayoutHeight * camera.Size.Y / camera.Size.X);
        goal = middle - (camera.Object.Forward * distance + camera.Object.Right * shift.X + camera.Object.Up * shift.Y) * far;
        if (isFirst)
            camera.Object.Position = goal;
    }

    /// <summary>Highlights strongholds that are won and the roads from them, and marks those that can be attacked.</summary>
    public void LitRoad(IReadOnlyCollection<int> cleared)
    {
        foreach (MapIcon icon in icons.Where(static icon => !icon.IsFacility))
            (icon.CanPass, icon.IsInBattle) = (cleared.Contains(icon.id), false);
        foreach (MapRoad road in roads)
        {
            (bool a, bool b) = (cleared.Contains(road.A), cleared.Contains(road.B));
            road.CanPass = a || b;
            if (a != b)
                GetMapIcon(a ? road.B : road.A)?.IsInBattle = true;
        }
    }

    /// <summary>Shows or hides all signs and roads on the map.</summary>
    public void ShowMarks(bool isShown)
    {
        foreach (Widget mark in icons.Cast<Widget>().Concat(roads))
            mark.SetShown(isShown);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        room.Show();
    }

    /// <summary>Hides the land as well, since no other page shows it.</summary>
    protected override void OnDisabled()
    {
        room.Hide();
        base.OnDisabled();
    }

    /// <summary>Moves the camera smoothly to its goal, so that the player keeps the map in sight.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        Vector3 way = goal - camera.Object.Position;
        if (way != default)
            camera.Object.Position = way.Length() < 0.01f ? goal : camera.Object.Position + way * (1 - MathF.Exp(-Glide * Clock.RealDelta));
    }

    protected override void OnDestroyed()
    {
        if (room.IsAlive)
            room.Destroy();
        base.OnDestroyed();
    }
}
