using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>
/// A stage as a model on the table: its real land, seen from above, with everybody who waits there. The picture is taken once;
/// it costs nothing while it is looked at.
/// </summary>
public sealed class QuestMapPreview : Picture
{
    private const float Pitch = 41, Yaw = 315, Distance = 60, Air = 0.15f;

    /// <summary>The cliffs below this are only hinted at.</summary>
    private const float Foot = -0.5f;

    /// <summary>Units of this size and more cover nine cells.</summary>
    private const int Broad = 3;

    private const int FramesToDraw = 3, Fineness = 2;
    private const byte Own = 1, Friend = 2, Foe = 3, Guest = 4;

    private static readonly Vector3 Table = new(0, -1400, 0);

    private readonly Camera camera;
    private readonly LandRenderer ground = new();
    private readonly CellOverlay marks = new()
    {
        Styles = [Zone(GameState.Turn.Player), Zone(GameState.Turn.Guest), Zone(GameState.Turn.Enemy), Zone(GameState.Turn.Neutral)],
    };

    private readonly SceneObject room;
    private int framesLeft;

    public QuestMapPreview()
    {
        room = SceneObject.Spawn("map on the table");
        room.Position = Table;
        // The lobby and its pages outlast the battles in between.
        room.KeepAcrossScenes();
        ground.Object.Parent = room;
        marks.Object.Parent = room;
        ground.Object.LocalPosition = Landscape.Corner;
        camera = new Camera { Angle = 0, Far = 2 * Distance, Background = Color.Clear with { R = 0, G = 0, B = 0 }, Parent = room };
        camera.Object.EulerAngles = new Vector3(Pitch, Yaw, 0);
        // Until there is a map to draw, the camera would look into the window, over whatever is there.
        camera.Enabled = ground.Enabled = marks.Enabled = false;
    }

    /// <summary>The size of the people's pictures; 0 leaves them out and shows only their cells.</summary>
    public float TokenSize { get; init; } = 30;

    /// <param name="party">Who stands at the places of the company, in their order; places beyond them show their numbers.</param>
    /// <param name="friend">Who comes along at the friend's place; null for nobody yet.</param>
    public void Setup(QuestObject quest, IReadOnlyList<int>? party = null, int? friend = null)
    {
        Object.DestroyChildren();
        MapPlan plan = new(Region.Of(quest.theme ?? ""), quest.width, quest.height, quest.map ?? [], quest.map_element ?? []);
        Landscape land = Landscape.Make(plan, alone: true);
        (ground.Ground, ground.Liquids) = (land.Firm.ToMesh(), land.Liquid.ToMesh());
        ground.Shadowed = new Extent(Vector3.Zero, new Vector3(plan.Width, 3, plan.Depth));
        marks.Resize(plan.Width, plan.Depth);
        for (int i = 0; i < marks.Heights.Length; i++)
            marks.Heights[i] = plan.Height(i / plan.Depth, i % plan.Depth);
        Look(plan, land);
        int own = 0;
        foreach (UnitSlot slot in quest.allies ?? [])
        {
            if (slot.id == UnitSlot.TeamMember)
                Mark(plan, slot, Own, own++ < party?.Count ? Token(party[own - 1]) : Number(own));
            else if (slot.id == UnitSlot.Friend)
                Mark(plan, slot, Friend, friend is { } unit ? Token(unit) : FriendSign());
            else if (slot.id >= 0)
                Mark(plan, slot, Guest, Token(slot.id));
        }
        foreach (UnitSlot slot in quest.enemys ?? [])
            Mark(plan, slot, Foe, Token(slot.id));
        foreach (var goal in QuestCondition.Of(quest).Conditions.Where(static one => one.Type is QuestConditionType.OccupySpot or QuestConditionType.DefendSpot))
        {
            for (int i = 0; i + 1 < goal.Values.Length; i += 2)
                Put(plan, goal.Values[i], goal.Values[i + 1], GoalSign(goal.Type));
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (framesLeft == 0 || --framesLeft > 0)
            return;
        camera.Enabled = ground.Enabled = marks.Enabled = false;
        // The picture stays, the land is large.
        ground.Ground = ground.Liquids = MeshData.Empty;
    }

    protected override void OnDestroyed()
    {
        if (room.IsAlive)
            room.Destroy();
        base.OnDestroyed();
    }

    private static ZoneStyle Zone(GameState.Turn side) => new(((Color)side.Color()).WithAlpha(0.8f));

    /// <summary>Everything fits into the picture, whatever the shape and the heights of the map.</summary>
    private void Look(MapPlan plan, Landscape land)
    {
        Texture = camera.Target = new Texture("map", (int)Width * Fineness, (int)Height * Fineness);
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (MeshVertex vertex in land.Firm.Vertices)
        {
            Vector3 point = vertex.Position with { Y = Math.Max(Foot, vertex.Position.Y) };
            Vector2 seen = new(Vector3.Dot(point, camera.Object.Right), Vector3.Dot(point, camera.Object.Up));
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        Vector2 size = high - low, middle = (high + low) / 2;
        camera.HalfHeight = Math.Max(size.X * Height / Width, size.Y) / 2 + Air;
        // The land runs out into the lacquer below it, not into a sky.
        camera.Light = plan.Region.Light with { Haze = Palette.Petrol, SkyLow = Palette.Petrol, SkyHigh = Palette.Petrol };
        Vector3 seenMiddle = Table + Landscape.Corner + camera.Object.Right * middle.X + camera.Object.Up * middle.Y;
        camera.Object.Position = seenMiddle - camera.Object.Forward * Distance;
        (camera.Enabled, ground.Enabled, marks.Enabled, framesLeft) = (true, true, true, FramesToDraw);
    }

    private GoodsFrame? Token(int unit)
    {
        if (TokenSize <= 0)
            return null;
        float size = IsBroad(unit) ? TokenSize * 1.5f : TokenSize;
        GoodsFrame face = new()
        {
            Width = size, Height = size,
            Parts = { new Explains(() => new GoodsDetails(Caption.GetUnitName(unit), "", Caption.GetUnitTitle(unit))) },
        };
        face.ShowGoods("unit", unit);
        return face;
    }

    private static Label Number(int place) => new() { Text = $"{place}", Style = Lettering.Button.At(24).In(Palette.Paper).Outlined(2.4f) };

    private static Sprite FriendSign() => new() { SpriteName = "icon." + GameState.Turn.Guest.Icon(), Width = 24, Height = 24 };

    /// <summary>The golden arrow that stands over a cell in battle, too, or a shield where nobody may get to.</summary>
    private static Widget GoalSign(QuestConditionType type)
    {
        string sign = type == QuestConditionType.OccupySpot ? "icon.ArrowDownBold" : "icon.Shield";
        return new Widget
        {
            Size = Vector2.Zero,
            Children =
            {
                new Sprite { SpriteName = sign, Width = 64, Height = 64, Color = Palette.Night, Position = new Vector2(0, 18) },
                new Sprite { SpriteName = sign, Width = 48, Height = 48, Color = Palette.Marigold, Position = new Vector2(0, 18) },
            },
        };
    }

    private static bool IsBroad(int unit) => unit >= 0 && ClientData.GetUnitData(unit)?.size >= Broad;

    private void Mark(MapPlan plan, UnitSlot slot, byte zone, Widget? token)
    {
        int reach = IsBroad(slot.id) ? 1 : 0;
        for (int x = Math.Max(0, slot.x - reach); x <= Math.Min(plan.Width - 1, slot.x + reach); x++)
        {
            for (int y = Math.Max(0, slot.y - reach); y <= Math.Min(plan.Depth - 1, slot.y + reach); y++)
                marks[x, y] = zone;
        }
        Put(plan, slot.x, slot.y, token);
    }

    private void Put(MapPlan plan, int x, int y, Widget? token)
    {
        if (token is null || TokenSize <= 0)
            return;
        Vector3 seen = camera.Lens.ToPicture(Table + new Vector3(x, plan.Height(x, y) + 0.1f, y));
        token.Name = $"at {x} {y}";
        token.Position = new Vector2(Box.Left + seen.X * Width, Box.Bottom + seen.Y * Height + (token is GoodsFrame ? 6 : 0));
        Children.Add(token);
    }
}
