using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The map of a war, filling the window: the land, its roads, strongholds and buildings.</summary>
public sealed class MapIconController : Panel
{
    private const float Pitch = 40, Yaw = 340, Angle = 14, Glide = 6;

    /// <summary>Seconds for which the land is kept while nobody sees it. It takes much memory, and only a moment to lay anew.</summary>
    private const float LandKept = 60;

    /// <summary>Far from the scene behind the lobby, which lies at the origin.</summary>
    private static readonly Vector3 Country = new(0, 0, 2000);

    private readonly List<MapIcon> icons = [];
    private readonly List<MapRoad> roads = [];

    private SceneObject? room;
    private LandRenderer? land;
    private Routine? forgetting;
    private MapPlan plan = null!;
    private Camera camera = null!;
    private DrawnMap? shown;
    private int area;
    private Vector3 middle;
    private (float Distance, Vector2 Shift) view;
    private bool hasMarks, isPlaced;

    public MapIconController() => (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);

    public Action<MapIcon>? clickIconCallback { get; set; }

    public IReadOnlyList<MapIcon> Icons => icons;

    /// <summary>The place of the camera. In narrow windows it is farther away, so that the whole map stays in view.</summary>
    private Vector3 Goal
    {
        get
        {
            float far = Math.Max(1, Screen.LayoutWidth / (float)Screen.LayoutHeight * camera.Size.Y / camera.Size.X);
            SceneObject eye = camera.Object;
            return middle - (eye.Forward * view.Distance + eye.Right * view.Shift.X + eye.Up * view.Shift.Y) * far;
        }
    }

    /// <summary>Shows the land of a war. Another one that is shown already is replaced.</summary>
    /// <param name="area">The area of its stages; -1 for a land without a war.</param>
    public void Show(DrawnMap map, int area)
    {
        if (map == shown && area == this.area)
            return;
        if (map != shown)
            Open(map);
        this.area = area;
        MarkPlaces(map);
        ShowMarks(hasMarks);
        Look(view.Distance, view.Shift);
    }

    public MapIcon? GetMapIcon(int id) => icons.Find(icon => icon.id == id && !icon.IsFacility);

    /// <param name="distance">The distance from the middle of the land, in cells.</param>
    /// <param name="shift">Moves the land in the window, in cells to the right and upwards.</param>
    public void Look(float distance, Vector2 shift)
    {
        view = (distance, shift);
        if (room is null || isPlaced || distance <= 0)
            return;
        isPlaced = true;
        camera.Object.Position = Goal;
    }

    /// <summary>Highlights strongholds that are won and the roads from them.</summary>
    public void LitRoad(IReadOnlyCollection<int> cleared)
    {
        foreach (MapIcon icon in icons.Where(static icon => !icon.IsFacility))
            icon.CanPass = cleared.Contains(icon.id);
        foreach (MapRoad road in roads)
            road.CanPass = cleared.Contains(road.A) || cleared.Contains(road.B);
    }

    /// <summary>Shows or hides all signs and roads on the map.</summary>
    public void ShowMarks(bool isShown)
    {
        hasMarks = isShown;
        foreach (Widget mark in icons.Cast<Widget>().Concat(roads))
            mark.SetShown(isShown);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        forgetting?.Stop();
        if (shown is not null && land is null)
            Lay();
        room?.Show();
    }

    /// <summary>Hides the land as well, since no other page shows it.</summary>
    protected override void OnDisabled()
    {
        room?.Hide();
        if (land is not null)
            forgetting = CoroutineHub.GetInstance().StartRoutine(ForgetLand());
        base.OnDisabled();
    }

    /// <summary>Moves the camera smoothly to its goal, so that the player keeps the map in sight.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (room is null)
            return;
        Vector3 goal = Goal, way = goal - camera.Object.Position;
        if (way != default)
            camera.Object.Position = way.Length() < 0.01f ? goal : camera.Object.Position + way * (1 - MathF.Exp(-Glide * Clock.RealDelta));
    }

    protected override void OnDestroyed()
    {
        Clear();
        base.OnDestroyed();
    }

    private void Open(DrawnMap map)
    {
        Clear();
        shown = map;
        plan = map.ToPlan();
        room = SceneObject.Spawn("war country");
        // The lobby stays while other scenes come and go, and so does its map.
        room.KeepAcrossScenes();
        room.Position = Country;
        Lay();
        camera = new Camera { Angle = Angle, Light = plan.Region.Light, Parent = room };
        camera.Object.EulerAngles = new Vector3(Pitch, Yaw, 0);
        middle = Country + new Vector3((plan.Width - 1) / 2f, 1, (plan.Depth - 1) / 2f);
    }

    /// <summary>Marks the stages and buildings of the war, and the roads from each stage to those that follow it.</summary>
    private void MarkPlaces(DrawnMap map)
    {
        ForgetMarks();
        QuestObject[] stages = QuestObject.GetQuestObjects(area) ?? [];
        DrawnMap.Place[] strongholds = [.. DrawnMap.Find(map.strongholds, stages.Select(static stage => stage.id))];
        foreach ((QuestObject stage, DrawnMap.Place place) in stages.Zip(strongholds))
        {
            foreach (DrawnMap.Place before in strongholds.Where(other => stage.prevQuests?.Contains(other.id) == true))
                roads.Add(new MapRoad(camera, [.. Way(before, place).Select(cell => Above(cell.X, cell.Z, 0.1f))])
                {
                    Name = $"road {before.id} {place.id}", A = before.id, B = place.id,
                });
            Mark(place, new MapIcon { Name = $"stronghold {place.id}", id = place.id }, 0.5f);
        }
        IEnumerable<LegionBuildingDataObject> works = area < 0 ? [] : ClientData.Tables.World.Rows<LegionBuildingDataObject>();
        foreach (DrawnMap.Place place in DrawnMap.Find(map.buildings, works.Select(static row => row.building_id).Distinct()))
            Mark(place, new MapIcon { Name = $"building {place.id}", id = place.id, IsFacility = true, Sign = place.icon }, 1.4f);
        Children.Add([.. roads]);
        Children.Add([.. icons]);

        void Mark(DrawnMap.Place place, MapIcon icon, float height)
        {
            icon.Clicked = () => clickIconCallback?.Invoke(icon);
            icon.Parts.Add(new WorldAnchor { Camera = camera, Place = Above(place.x, place.z, height) });
            icons.Add(icon);
        }

        Vector3 Above(int x, int z, float height) => Country + new Vector3(x, plan.Height(x, z) + height, z);
    }

    /// <summary>The cells from one stronghold to another.</summary>
    private static IEnumerable<(int X, int Z)> Way(DrawnMap.Place from, DrawnMap.Place to)
    {
        int steps = Math.Abs(to.x - from.x) + Math.Abs(to.z - from.z);
        (int x, int z) = (from.x, from.z);
        for (int i = 0; i <= steps; i++)
        {
            yield return (x, z);
            // Goes along the axis with the longer rest, so that the road runs as straight as cells allow.
            if (Math.Abs(to.x - x) >= Math.Abs(to.z - z))
                x += Math.Sign(to.x - x);
            else
                z += Math.Sign(to.z - z);
        }
    }

    private void Lay()
    {
        land = Landscape.Make(plan).Lay();
        land.Parent = room;
    }

    private IEnumerator ForgetLand()
    {
        yield return Wait.RealSeconds(LandKept);
        land?.Destroy();
        land = null;
    }

    private void Clear()
    {
        forgetting?.Stop();
        ForgetMarks();
        if (room is { IsAlive: true })
            room.Destroy();
        (room, land, shown, isPlaced) = (null, null, null, false);
    }

    private void ForgetMarks()
    {
        foreach (Widget mark in icons.Cast<Widget>().Concat(roads))
            mark.Destroy();
        icons.Clear();
        roads.Clear();
    }
}
