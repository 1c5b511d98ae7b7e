using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine.World;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>Builds stages cell by cell: ground, units and things. "/stagepreview/1/3" opens the third stage of area 1.</summary>
public sealed partial class StagePreviewMode : ToolPage
{
    private const byte Chosen = 1, Foe = 2, Ours = 3, Guest = 4;

    /// <summary>Half a cell in units of the interface, since the view only knows the middle of each cell.</summary>
    private const float HalfCell = 40;

    private readonly CellOverlay marks = new()
    {
        Styles =
        [
            new(Color.Hex("FFB52E"), Running: true), new(Color.Hex("FF5A4D").WithAlpha(0.7f), Sign: CellSign.Cross),
            new(Color.Hex("3C9CFF").WithAlpha(0.8f)), new(Color.Hex("3FCF8E").WithAlpha(0.8f), Sign: CellSign.Plus),
        ],
    };

    private QuestObject quest = new();
    private Battlefield field = new(new QuestObject());

    public override string URL => "/stagepreview/";

    protected override string TitleCaption => "Tools_stage";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (param.Length > 3 && int.TryParse(param[2], out int area) && int.TryParse(param[3], out int stage)
            && QuestObject.GetQuestObject(stage, area) is { } found)
            Show(area, found);
    }

    /// <summary>Marks a cell, and lists the units and things on it.</summary>
    public void Choose(int x, int z)
    {
        MarkPeople();
        marks[x, z] = Chosen;
        cell.Text = Caption.Get("Tools_cell", Written(x), Written(z));
        height.Value = quest.map![x * quest.height + z];
        ShowUnit(SlotsOf(quest).Select(static entry => entry.Slot).FirstOrDefault(slot => (slot.x, slot.y) == (x, z)));
        things.Records =
        [
            .. new[] { field.Plan.ThingAt(x, z) }.Where(static thing => thing != Thing.None),
            .. (quest.map_decors ?? []).Where(thing => (thing.x, thing.y) == (x, z)).Select(static thing => (Thing)thing.id),
        ];
    }

    private static IEnumerable<(UnitSlot Slot, byte Side)> SlotsOf(QuestObject quest) =>
    [
        .. (quest.enemys ?? []).Select(static slot => (slot, Foe)),
        .. (quest.allies ?? []).Select(static slot => (slot, slot.id == UnitSlot.TeamMember ? Ours : Guest)),
    ];

    private static IEnumerable<Point> AllCells(int width, int depth) =>
        Enumerable.Range(0, width * depth).Select(i => new Point(i / depth, i % depth));

    private static string Written(int number) => number.ToString(CultureInfo.InvariantCulture);

    private void Show(int area, QuestObject stage)
    {
        (quest, field) = (stage, new Battlefield(stage) { Cells = [.. AllCells(stage.width, stage.height)] });
        land.Object.DestroyChildren();
        Landscape made = Landscape.Make(field.Plan, alone: true);
        LandRenderer ground = new() { Ground = made.Firm.ToMesh(), Liquids = made.Liquid.ToMesh(), Grid = 0.5f };
        ground.Shadowed = new Extent(Vector3.Zero, new Vector3(quest.width, 3, quest.height));
        ground.Object.Position = Landscape.Corner;
        AutoCamara eye = new(field) { Covered = () => Covers.Select(static cover => cover.WorldBox.Inset(-HalfCell)), Farthest = 40 };
        land.Children.Add(ground);
        land.Children.Add(eye);
        eye.ShowAll(imm: true);
        ruler.Measure(quest.width, quest.height);
        foreach ((UnitSlot slot, _) in SlotsOf(quest))
        {
            if (UnitModels.Place(slot.id, field.PlaceOf(new Point(slot.x, slot.y))) is not { } unit)
                continue;
            unit.Parent = land.Object;
            unit.EulerAngles = new Vector3(0, StageBattle.RotationFromDir(slot.dir), 0);
        }
        marks.Resize(quest.width, quest.height);
        for (int i = 0; i < marks.Heights.Length; i++)
            marks.Heights[i] = field.Plan.Height(i / quest.height, i % quest.height);
        MarkPeople();
        ShowSettings(area);
    }

    private void MarkPeople()
    {
        marks.Clear();
        foreach ((UnitSlot slot, byte side) in SlotsOf(quest))
            marks[slot.x, slot.y] = side;
    }

    private void ShowSettings(int area)
    {
        (stageName.Value, theme.Value, music.Value) = (Caption.Get(quest.name), field.Plan.Region.Theme, quest.BGM ?? "");
        Head.Note = string.Create(CultureInfo.InvariantCulture, $"{area}-{quest.id}  {stageName.Value}");
        (turns.Value, cost.Value, level.Value) = (quest.MaxTurn, quest.cost, quest.levels?.FirstOrDefault() ?? 1);
        size.Text = Caption.Get("Tools_size", Written(quest.width), Written(quest.height));
        people.Records = [.. (ClientData.GetUnitDataList() ?? Enumerable.Empty<UnitDataObject>())
            .Select(static row => row.id).Where(static id => id >= FirstFoe)];
        stock.Refresh();
    }

    private void ShowUnit(UnitSlot? slot)
    {
        who.SetShown(slot is not null);
        if (slot is null)
            return;
        string side = Caption.Get(slot.id == UnitSlot.TeamMember ? "Tools_ours" : slot.id == UnitSlot.Friend ? "Tools_guest" : "Tools_foe");
        if (slot.id < 0)
            who.Show(side, icon: "Account");
        else
            who.ShowGoods("unit", slot.id, side);
    }

    private void ShowMode(int mode)
    {
        for (int i = 0; i < palettes.Length; i++)
            palettes[i].SetShown(i == mode);
    }
}
