using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Models;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>A battle that stands still, for pictures of what lies over it.</summary>
internal sealed class SampleField
{
    private readonly Battlefield field;
    private readonly Panel signs = new() { Name = "signs", Width = Screen.LayoutWidth, Height = Screen.LayoutHeight };
    private readonly Dictionary<int, (SceneObject Body, float Head, UnitPanel Sign)> units = [];
    private readonly CellOverlay marks = new()
    {
        Styles = [new(Color.Hex("3C9CFF").WithAlpha(0.8f)), new(Color.Hex("FFB52E").WithAlpha(0.7f)), new(Color.Hex("FF5A4D").WithAlpha(0.9f), Running: true), new(Color.Hex("FF3A2E"))],
    };

    public SampleField(int area, int stage, float angle = 11, Vector3 shift = default)
    {
        QuestObject quest = QuestObject.GetQuestObject(stage, area)!;
        field = new Battlefield(quest);
        Landscape land = Landscape.Make(field.Plan);
        LandRenderer ground = Scenes.Active.Add(new LandRenderer
        {
            Ground = land.Firm.ToMesh(), Liquids = land.Liquid.ToMesh(),
            Shadowed = new Extent(Vector3.Zero, new Vector3(quest.width, 3, quest.height)),
        });
        ground.Object.Position = Landscape.Corner;
        Camera = Scenes.Active.Add(new Camera { Angle = angle, Light = field.Plan.Region.Light });
        Camera.Object.EulerAngles = new Vector3(35, 315, 0);
        Camera.Object.Position = new Vector3(quest.width / 2f - 0.5f, 1, quest.height / 2f - 0.5f) + shift - Camera.Object.Forward * 60;
        marks.Resize(field.Plan.Width, field.Plan.Depth);
        foreach (Point cell in field.Cells)
            marks.Heights[cell.X * field.Plan.Depth + cell.Y] = field.PlaceOf(cell).Y;
        Scenes.Active.Add(marks);
        Scenes.Active.Add(signs);
    }

    public Camera Camera { get; }

    public SceneObject this[int id] => units[id].Body;

    public UnitPanel SignOf(int id) => units[id].Sign;

    public float HeadOf(int id) => units[id].Head;

    public void Place(int id, int x, int y, float turn, GameState.Turn side, float health = 1, string clip = "Idle", float time = 0)
    {
        UnitDataObject row = ClientData.GetUnitData(id)!;
        if (FileManager.LoadAsset<Model>(row.GetModelPath(-1) ?? "") is not { } model)
            return;
        SceneObject body = model.BuildUnit().Spawn();
        ModelRoot.LoadClassAnimConfig(body, row._class, id, showWeapon: false);
        (body.Position, body.EulerAngles) = (field.PlaceOf(new Point(x, y)), new Vector3(0, turn, 0));
        if (body.Get<Animator>() is { } animator)
            animator.ShowStill(animator.Has(clip) ? clip : "Idle", time);
        GroundMark ring = new() { Size = Math.Max(1, row.size) - 0.14f, Color = side.Color() };
        ring.Object.Parent = body;
        UnitPanel sign = new() { Name = $"sign {id}", Owner = body, Head = model.Height + 0.16f, Side = side, Element = row.element, Health = health };
        signs.Children.Add(sign);
        units[id * 100 + units.Keys.Count(key => key / 100 == id)] = (body, model.Height, sign);
        units[id] = (body, model.Height, sign);
    }

    /// <summary>Everybody as they are seen, with their signs.</summary>
    public IReadOnlyList<Box> Seen => [.. units.Values.Select(unit =>
    {
        Vector2 feet = WorldAnchor.ToInterface(Camera, unit.Body.Position), head = WorldAnchor.ToInterface(Camera, unit.Body.Position + new Vector3(0, unit.Head, 0));
        return new Box(feet.X - 34, feet.Y - 12, 68, head.Y - feet.Y + 44);
    })];

    public void Mark(CellMark mark, params (int X, int Y)[] cells)
    {
        foreach ((int x, int y) in cells)
            marks[x, y] = (byte)mark;
    }

    public void Reach(int x, int y, int steps)
    {
        foreach (Point cell in field.Cells.Where(cell => cell.ManhattanDistance(new Point(x, y)) <= steps))
            marks[cell.X, cell.Y] = (byte)CellMark.Way;
    }
}
