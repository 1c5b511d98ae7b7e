using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Battle;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine.World;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>Builds stages cell by cell: ground, units and things. "/stagepreview/1/3" opens the third stage of area 1.</summary>
/// <param name="workshop">Saves the stages; null for pictures, where nothing can be saved.</param>
public sealed partial class StagePreviewMode(Workshop? workshop) : ToolPage
{
    private const int MostStages = 20;

    private const byte Chosen = 1, Foe = 2, Ours = 3, Guest = 4, Blocked = 5;

    /// <summary>Half a cell in units of the interface, since the view only knows the middle of each cell.</summary>
    private const float HalfCell = 40;

    private readonly CellOverlay marks = new()
    {
        Styles =
        [
            new(Color.Hex("FFB52E"), Running: true), new(Color.Hex("FF5A4D").WithAlpha(0.7f), Sign: CellSign.Cross),
            new(Color.Hex("3C9CFF").WithAlpha(0.8f)), new(Color.Hex("3FCF8E").WithAlpha(0.8f), Sign: CellSign.Plus),
            new(Color.Hex("000000").WithAlpha(0.45f), Sign: CellSign.Cross),
        ],
    };

    private StageDraft draft = new(StageDraft.New(1, "", "Village", 8, 8, 1, 5));
    private Battlefield field = new(new QuestObject());
    private AutoCamara? eye;
    private int area;
    private Point? target;
    private int mode, thingPlace;
    private bool isFilling, hidesThings;

    /// <summary>Whether only one of the things on the chosen cell is shown.</summary>
    private bool showsOneThing;

    public StagePreviewMode()
        : this(null)
    {
    }

    public override string URL => "/stagepreview/";

    protected override string TitleCaption => "Tools_stage";

    protected override bool IsChanged => workshop is not null && draft.IsChanged;

    private QuestObject Quest => draft.Quest;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (int.TryParse(param.ElementAtOrDefault(2), NumberStyles.None, CultureInfo.InvariantCulture, out int wantedArea))
        {
            if (!int.TryParse(param.ElementAtOrDefault(3), NumberStyles.None, CultureInfo.InvariantCulture, out int stage))
                stage = 1;
            // The stage that was just played goes on as it was left.
            if (workshop?.Draft is { } played)
                Begin(wantedArea, played);
            else
                Open(wantedArea, stage);
        }
    }

    /// <summary>Opens a stage. Offers to make one that does not exist; until then, the former one stays.</summary>
    private void Open(int wantedArea, int stage)
    {
        string stages = ReadFile(wantedArea);
        JsonObject? found;
        try
        {
            found = StageFile.Open(stages, stage);
        }
        // The last one is a word in the place of a number.
        catch (Exception problem) when (problem is JsonException or InvalidOperationException)
        {
            Message.Tell(Caption.Get("Error"), $"{FileOf(wantedArea)}: {Json.Tell(problem)}");
            return;
        }
        if (found is not null)
            Begin(wantedArea, new StageDraft(found.DeepClone().AsObject(), NameOf(found), TextOf(found)));
        else if (stages == "" && workshop is not null)
            Message.AskAmount(
                Caption.Get("Tools_new"), Caption.Get("Tools_askArea", $"{wantedArea}"), MostStages,
                count => MakeArea(wantedArea, count, stage), first: stage);
        else
        {
            // The stages of an area are numbered without a gap.
            int next = 1;
            while (StageFile.Find(stages, next) is not null)
                next++;
            Message.Ask(
                Caption.Get("Tools_new"), Caption.Get("Tools_askNew", $"{wantedArea}-{stage}", $"{wantedArea}-{next}"),
                () =>
                {
                    JsonObject made = Make(stages, wantedArea, next);
                    Begin(wantedArea, new StageDraft(made, NameOf(made)));
                });
        }
    }

    private void Begin(int wantedArea, StageDraft opened)
    {
        (area, draft) = (wantedArea, opened);
        workshop?.Draft = draft;
        workshop?.Address = $"{URL}{area}/{StageFile.IdOf(draft.Stage)}";
        (target, showsOneThing) = (null, false);
        ShowLand(isNew: true);
        ShowSettings();
        if (workshop is not null)
            Notice.Show(Caption.Get("Tools_later"));
    }

    /// <summary>A new stage with the ground and the level of the one before it.</summary>
    /// <param name="stages">The file of its area.</param>
    private static JsonObject Make(string stages, int area, int stage)
    {
        JsonObject? last = WorldText.Read(stages).LastOrDefault();
        return StageDraft.New(
            stage, $"Quest_{area}_{stage}", (string?)last?["theme"] ?? "Village", 8, 8,
            (int?)last?["levels"]?[0] ?? 1, (int?)last?["cost"] ?? 5);
    }

    /// <summary>The name that players read, as it stands in the files now.</summary>
    private string NameOf(JsonObject stage)
    {
        string key = (string?)stage["name"] ?? "";
        return workshop is null || key == "" ? Caption.Get(key) : CaptionFile.Read(workshop, key);
    }

    /// <summary>All that the files say of a stage now; "" when they don't have it.</summary>
    private string TextOf(JsonObject? stage) => stage is null ? "" : stage.ToJsonString(Json.Options) + NameOf(stage);

    /// <summary>Makes the file of a new area with stages to begin with, and opens one of them.</summary>
    private void MakeArea(int wantedArea, int count, int stage)
    {
        string stages = "";
        for (int i = 1; i <= count; i++)
            stages = StageFile.Write(stages, Make(stages, wantedArea, i));
        if (Succeeds(world => world.Save(FileOf(wantedArea), stages)))
            Open(wantedArea, Math.Min(stage, count));
    }

    private static string FileOf(int area) => "StaticData/" + QuestObject.FileOf(area);

    private string ReadFile(int area) => workshop?.Read(FileOf(area)) ?? Session.Storage.FileManager.LoadText(FileOf(area));

    /// <summary>Marks a cell, and lists the units and things on it.</summary>
    public void Choose(int x, int z)
    {
        if (!draft.IsInside(x, z))
            return;
        if (target != new Point(x, z))
        {
            (target, thingPlace) = (new Point(x, z), 0);
            ShowAllThings();
        }
        ShowCell();
    }

    private static IEnumerable<(UnitSlot Slot, byte Side)> SlotsOf(QuestObject quest) =>
    [
        .. (quest.enemys ?? []).Select(static slot => (slot, Foe)),
        .. (quest.allies ?? []).Select(static slot => (slot, slot.id == UnitSlot.Friend ? Guest : Ours)),
        .. (quest.units ?? []).Select(static slot => (slot, Guest)),
    ];

    private static IEnumerable<Point> AllCells(int width, int depth) =>
        Enumerable.Range(0, width * depth).Select(i => new Point(i / depth, i % depth));

    private static string Written(int number) => $"{number}";

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (eye is { WasClicked: true, CellUnderPointer: { } cellBelow })
            Choose(cellBelow.X, cellBelow.Y);
    }

    /// <summary>Makes the model of the map anew.</summary>
    /// <param name="isNew">Whether the view has to find its place, since the map is another one or has another size.</param>
    private void ShowLand(bool isNew)
    {
        QuestObject quest = Quest;
        field = new Battlefield(WithSeenThings(quest)) { Cells = [.. AllCells(quest.width, quest.height)] };
        land.Object.DestroyChildren();
        Landscape made = Landscape.Make(field.Plan, alone: true);
        LandRenderer ground = new() { Ground = made.Firm.ToMesh(), Liquids = made.Liquid.ToMesh(), Grid = 0.5f };
        ground.Shadowed = new Extent(Vector3.Zero, new Vector3(quest.width, 3, quest.height));
        ground.Object.Position = Landscape.Corner;
        land.Children.Add(ground);
        if (isNew || eye is null)
        {
            eye?.Object.Destroy();
            Children.Add(eye = new AutoCamara(field)
            {
                Covered = () => Covers.Select(static cover => cover.WorldBox.Inset(-HalfCell)), Farthest = 40, UsesKeys = false,
            });
            eye.ShowAll(imm: true);
            ruler.Measure(quest.width, quest.height);
        }
        else
        {
            eye.GoOnOver(field);
        }
        if (!hidesThings)
            ShowPeople(quest);
        marks.Resize(quest.width, quest.height);
        for (int i = 0; i < marks.Heights.Length; i++)
            marks.Heights[i] = field.Plan.Height(i / quest.height, i % quest.height);
        ShowCell();
    }

    /// <summary>The stage without the things that are hidden.</summary>
    private QuestObject WithSeenThings(QuestObject quest)
    {
        if (!hidesThings && !showsOneThing)
            return quest;
        QuestObject seen = Json.Copy(quest);
        if (hidesThings)
            (seen.map_element, seen.map_decors) = ([], []);
        else if (target is { } at && draft.IsInside(at.X, at.Y))
        {
            PropSlot[] here = [.. (seen.map_decors ?? []).Where(thing => (thing.x, thing.y) == (at.X, at.Y))];
            int first = draft.HasGridThing(at.X, at.Y) ? 1 : 0, shown = Math.Min(thingPlace, here.Length + first - 1) - first;
            if (first == 1 && shown >= 0)
                seen.map_element![at.X * quest.height + at.Y] = 0;
            seen.map_decors = [.. (seen.map_decors ?? []).Except(here.Where((_, place) => place != shown))];
        }
        return seen;
    }

    private void ShowPeople(QuestObject quest)
    {
        foreach ((UnitSlot slot, _) in SlotsOf(quest))
        {
            if (UnitModels.Place(slot.id, field.PlaceOf(new Point(slot.x, slot.y))) is not { } unit)
                continue;
            unit.Parent = land.Object;
            unit.EulerAngles = new Vector3(0, StageBattle.RotationFromDir(slot.dir), 0);
        }
        foreach (UnitSlot slot in quest.props ?? [])
        {
            if (UnitFigure.MakeProp(new SeenUnit { ID = -1, UnitID = slot.id, IsProp = true }, field) is not var (thing, _))
                continue;
            thing.Parent = land.Object;
            thing.Position = field.PlaceOf(new Point(slot.x, slot.y));
        }
    }

    private void ShowCell()
    {
        marks.Clear();
        foreach (Point one in AllCells(Quest.width, Quest.height).Where(one => draft.ElementAt(one.X, one.Y) == (int)Thing.Closed
            || draft.ThingsAt(one.X, one.Y).Any(static thing => (int?)thing["block"] == 1)))
            marks[one.X, one.Y] = Blocked;
        // Whoever was written into the file may stand outside of the map. The check names them.
        foreach ((UnitSlot slot, byte side) in SlotsOf(Quest).Where(unit => draft.IsInside(unit.Slot.x, unit.Slot.y)))
            marks[slot.x, slot.y] = side;
        if (target is not { } at || !draft.IsInside(at.X, at.Y))
        {
            (target, cell.Text, things.Records) = (null, Caption.Get("Tools_noCell"), []);
            who.Hide();
            return;
        }
        marks[at.X, at.Y] = Chosen;
        cell.Text = Caption.Get("Tools_cell", Written(at.X), Written(at.Y));
        isFilling = true;
        height.Value = draft.HeightAt(at.X, at.Y);
        isFilling = false;
        ShowUnit(SlotsOf(Quest).FirstOrDefault(entry => (entry.Slot.x, entry.Slot.y) == (at.X, at.Y)));
        Thing[] here =
        [
            .. new[] { (Thing)draft.ElementAt(at.X, at.Y) }.Where(static thing => thing is not (Thing.None or Thing.Road or Thing.Closed)),
            .. draft.ThingsAt(at.X, at.Y).Select(static thing => (Thing)(int)thing["id"]!),
        ];
        thingPlace = Math.Clamp(thingPlace, 0, Math.Max(0, here.Length - 1));
        things.Records = [.. here.Select(static (thing, place) => (place, thing))];
    }

    private void ShowSettings()
    {
        isFilling = true;
        QuestObject quest = Quest;
        (stageName.Value, theme.Value, music.Value) = (draft.Title, field.Plan.Region.Theme, quest.BGM ?? "");
        ShowName();
        (turns.Value, cost.Value, level.Value) = (quest.MaxTurn, quest.cost, quest.levels?.FirstOrDefault() ?? 1);
        (wide.Value, deep.Value) = (Written(quest.width), Written(quest.height));
        isFilling = false;
        ListPeople();
        stock.Refresh();
    }

    private void ShowName() => Head.Note = $"{area}-{Quest.id}  {draft.Title}";

    private void ShowUnit((UnitSlot? Slot, byte Side) unit)
    {
        who.SetShown(unit.Slot is not null);
        if (unit.Slot is not { } slot)
            return;
        string side = Caption.Get(unit.Side == Ours ? "Tools_ours" : unit.Side == Guest ? "Tools_guest" : "Tools_foe");
        if (slot.id < 0)
            who.Show(side, icon: "Account");
        else
            who.ShowGoods("unit", slot.id, side);
    }

    private void ShowMode(int shown)
    {
        mode = shown;
        for (int i = 0; i < palettes.Length; i++)
            palettes[i].SetShown(i == mode);
    }
}
