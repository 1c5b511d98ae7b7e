using System.Numerics;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Shared.Tables;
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
    private const float Pitch = 41, Yaw = 315, Distance = 60, Rim = 0.5f, Air = 1.25f;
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
        ground.Object.Parent = room;
        marks.Object.Parent = room;
        ground.Object.LocalPosition = Landscape.Corner;
        camera = new Camera { Angle = 0, Far = 2 * Distance, Background = Color.Clear with { R = 0, G = 0, B = 0 }, Parent = room };
        camera.Object.EulerAngles = new Vector3(Pitch, Yaw, 0);
    }

    /// <summary>The size of the people's pictures; 0 leaves them out and shows only their cells.</summary>
    public float TokenSize { get; init; } = 30;

    public void Setup(QuestObject quest)
    {
        Object.DestroyChildren();
        MapPlan plan = new(Region.Of(quest.theme ?? ""), quest.width, quest.height, quest.map ?? [], quest.map_element ?? []);
        Landscape land = Landscape.Make(plan, alone: true);
        (ground.Ground, ground.Liquids, ground.Shadowed) = (land.Firm.ToMesh(), land.Liquid.ToMesh(), new Extent(Vector3.Zero, new Vector3(plan.Width, 3, plan.Depth)));
        marks.Resize(plan.Width, plan.Depth);
        for (int i = 0; i < marks.Heights.Length; i++)
            marks.Heights[i] = plan.Height(i / plan.Depth, i % plan.Depth);
        Look(plan);
        int own = 0;
        foreach (UnitSlot slot in quest.allies ?? [])
        {
            if (slot.id == UnitSlot.TeamMember)
                Mark(plan, slot, Own, new Label { Text = $"{++own}", Style = Lettering.Button.At(24).In(Palette.Paper).Outlined(2.4f) });
            else if (slot.id == UnitSlot.Friend)
                Mark(plan, slot, Friend, new Sprite { SpriteName = "icon." + GameState.Turn.Guest.Icon(), Width = 24, Height = 24 });
            else
                Mark(plan, slot, Guest, Token(slot));
        }
        foreach (UnitSlot slot in quest.enemys ?? [])
            Mark(plan, slot, Foe, Token(slot));
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (framesLeft > 0 && --framesLeft == 0)
            camera.Enabled = ground.Enabled = marks.Enabled = false;
    }

    protected override void OnDestroyed()
    {
        if (room.IsAlive)
            room.Destroy();
        base.OnDestroyed();
    }

    private static ZoneStyle Zone(GameState.Turn side) => new(((Color)side.Color()).WithAlpha(0.8f));

    /// <summary>Everything fits into the picture, whatever the shape of the map.</summary>
    private void Look(MapPlan plan)
    {
        Texture = camera.Target = new Texture("map", (int)Width * Fineness, (int)Height * Fineness);
        float across = (plan.Width + plan.Depth) * 0.7071f, sine = MathF.Sin(Pitch * MathF.PI / 180);
        camera.HalfHeight = Math.Max((across / 2 + Rim) * Height / Width, across * sine / 2 + Air);
        // The land runs out into the lacquer below it, not into a sky.
        camera.Light = plan.Region.Light with { Haze = Palette.Petrol, SkyLow = Palette.Petrol, SkyHigh = Palette.Petrol };
        camera.Object.Position = Table + new Vector3((plan.Width - 1) / 2f, 0.7f, (plan.Depth - 1) / 2f) - camera.Object.Forward * Distance;
        (camera.Enabled, ground.Enabled, marks.Enabled, framesLeft) = (true, true, true, FramesToDraw);
    }

    private Widget? Token(UnitSlot slot)
    {
        if (TokenSize <= 0)
            return null;
        GoodsFrame face = new() { Width = TokenSize, Height = TokenSize };
        face.ShowGoods("unit", slot.id);
        return face;
    }

    private void Mark(MapPlan plan, UnitSlot slot, byte zone, Widget? token)
    {
        marks[slot.x, slot.y] = zone;
        if (token is null || TokenSize <= 0)
            return;
        Vector3 seen = camera.Lens.ToPicture(Table + new Vector3(slot.x, plan.Height(slot.x, slot.y) + 0.1f, slot.y));
        token.Name = $"at {slot.x} {slot.y}";
        token.Position = new Vector2(Box.Left + seen.X * Width, Box.Bottom + seen.Y * Height + (token is GoodsFrame ? 6 : 0));
        Children.Add(token);
    }
}
