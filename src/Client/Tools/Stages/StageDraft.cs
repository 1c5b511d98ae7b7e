using System.Text.Json.Nodes;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>The side for which a unit stands on a map in the editor.</summary>
public enum Side
{
    Foe = 0,

    /// <summary>A place for the next unit of the player's team.</summary>
    Ours = 1,

    /// <summary>The place of a friend's unit.</summary>
    Guest = 2,
}

/// <summary>
/// A stage while it is edited: its ground, its units and its things, without any picture. All changes can be undone. Keys that the editor
/// does not know stay where they are.
/// </summary>
public sealed class StageDraft
{
    public const int Highest = 7;

    /// <summary>The direction in which new units and things look, on a keypad seen from above.</summary>
    private const int UsualDirection = 6, Directions = 9;

    /// <summary>The most cells in a row.</summary>
    private const int Widest = 40;

    private const string Heights = "map", Elements = "map_element", Foes = "enemys", Allies = "allies", Things = "map_decors",
        Tiles = "replace_tiles", Guests = "units", Turns = "MaxTurn";

    /// <summary>The kinds of goals that are numbers of turns, and those that are cells.</summary>
    private static readonly int[] InTurns = [(int)QuestConditionType.WipeEnemyInTurns, (int)QuestConditionType.SurviveTurns],
        AtCells = [(int)QuestConditionType.OccupySpot, (int)QuestConditionType.DefendSpot];

    private readonly History<Moment> history = new();
    private QuestObject? quest;

    /// <param name="title">The name that players read.</param>
    /// <param name="written">The stage as its files have it; "" for a new one.</param>
    public StageDraft(JsonObject stage, string title = "", string written = "") => (Stage, Title, Written) = (stage, title, written);

    /// <param name="Written">What the files said then, for steps that have taken over what they say; null for all others.</param>
    private sealed record Moment(JsonObject Stage, string Title, string? Written = null);

    public JsonObject Stage { get; private set; }

    /// <summary>The name that players read. It stands among the captions, not in the stage.</summary>
    public string Title { get; private set; }

    /// <summary>What the files said of the stage when it was opened or last saved.</summary>
    public string Written { get; private set; }

    /// <summary>The stage as the game reads it. Each change makes another one.</summary>
    public QuestObject Quest => quest ??= Json.Read<QuestObject>(Stage.ToJsonString(Json.Options))!;

    public int Width => Number("width");

    public int Depth => Number("height");

    public bool CanUndo => history.CanUndo;

    public bool CanRedo => history.CanRedo;

    /// <summary>Whether something has changed since the stage was opened or saved.</summary>
    public bool IsChanged { get; private set; }

    /// <summary>A new stage: even ground, with the values of a stage of its level.</summary>
    public static JsonObject New(int id, string name, string theme, int width, int depth, int level, int cost)
    {
        int[] levels = [level, level + 10, level + 22];
        return new JsonObject
        {
            ["id"] = id, ["name"] = name, ["cost"] = cost, ["theme"] = theme, ["BG"] = "", ["BGM"] = "", ["levels"] = List(levels),
            ["conditionTypes"] = List([0]), ["conditions"] = new JsonArray(new JsonObject { ["list"] = List([12]) }), [Turns] = 12,
            ["prevQuests"] = List([id - 1]),
            ["exps"] = List([.. levels.Select(static one => 50 + 14 * one)]),
            ["rewardGolds"] = List([.. levels.Select(static one => 80 + 12 * one)]),
            ["playerIntermission"] = 2, ["friendIntermission"] = 2, ["enemyIntermission"] = 2,
            ["width"] = width, ["height"] = depth, [Heights] = List([.. Enumerable.Repeat(1, width * depth)]),
            [Elements] = List(new int[width * depth]), [Allies] = new JsonArray(), [Foes] = new JsonArray(),
        };
    }

    public bool IsInside(int x, int z) => x >= 0 && z >= 0 && x < Width && z < Depth;

    public int HeightAt(int x, int z) => At(Heights, x, z);

    public int ElementAt(int x, int z) => At(Elements, x, z);

    /// <summary>The unit or place on a cell; null for none.</summary>
    public (JsonObject Slot, Side Side)? UnitAt(int x, int z)
    {
        if (SlotsAt(Foes, x, z).FirstOrDefault() is { } foe)
            return (foe, Side.Foe);
        if (SlotsAt(Guests, x, z).FirstOrDefault() is { } guest)
            return (guest, Side.Guest);
        return SlotsAt(Allies, x, z).FirstOrDefault() is { } ally
            ? (ally, (int?)ally["id"] == UnitSlot.Friend ? Side.Guest : Side.Ours)
            : null;
    }

    /// <summary>The things on a cell beyond the one that the grid names, in the order in which they were put there.</summary>
    public IReadOnlyList<JsonObject> ThingsAt(int x, int z) => SlotsAt(Things, x, z);

    /// <summary>Remembers that the stage was saved.</summary>
    /// <param name="written">What the files say of it now.</param>
    public void NoteSaved(string written)
    {
        (Written, IsChanged) = (written, false);
        history.EndStep();
    }

    /// <summary>
    /// Goes on with what somebody has written into the files. Whoever undoes that has a stage again that differs from them, and is asked
    /// before it replaces theirs.
    /// </summary>
    public void TakeOver(JsonObject stage, string title, string written)
    {
        history.Keep(Now with { Written = Written });
        (Stage, Title, Written, quest) = (stage, title, written, null);
    }

    public void Undo() => GoTo(history.Undo(Return));

    public void Redo() => GoTo(history.Redo(Return));

    private Moment Now => new(Stage.DeepClone().AsObject(), Title);

    /// <summary>The present moment, for the way back from another one.</summary>
    private Moment Return(Moment next) => Now with { Written = next.Written is null ? null : Written };

    // ---- The ground

    /// <summary>Raises or lowers a cell. At 0 it is a gap, in which nothing can stand.</summary>
    public void Raise(int x, int z, int by)
    {
        int height = HeightAt(x, z) + by;
        if (height is >= 0 and <= Highest)
            Change(() => Set(Heights, x, z, height));
    }

    /// <summary>Changes the ground of a cell. Things that stand there stay, unless the cell is cleared.</summary>
    /// <param name="element">0 for nothing, 1 for a road, 99 to close the cell, or a thing.</param>
    public void SetElement(int x, int z, int element)
    {
        if (ElementAt(x, z) == element && (element != 0 || ThingsAt(x, z).Count == 0))
            return;
        Change(() =>
        {
            if (element == 0)
                Empty(Things, x, z);
            else
                Loosen(x, z);
            Set(Elements, x, z, element);
        });
    }

    /// <summary>Puts a thing in the place of a cell's ground. A second one changes nothing.</summary>
    public void AddTile(int x, int z, int thing)
    {
        if (HeightAt(x, z) > 0 && SlotsAt(Tiles, x, z).Count == 0)
            Change(() => ListOf(Tiles).Add(new JsonObject { ["id"] = thing, ["x"] = x, ["y"] = z, ["dir"] = 4 }));
    }

    public void RemoveTile(int x, int z) => Remove(Tiles, x, z);

    /// <summary>Adds a row at the edge on which a cell lies, or removes that row. Cells inside the map change nothing.</summary>
    /// <returns>Whether the map has changed.</returns>
    public bool Resize(int x, int z, bool grows)
    {
        (int dx, int dz, bool isFirst) = x == 0 ? (1, 0, true) : x == Width - 1 ? (1, 0, false) : z == 0 ? (0, 1, true) : (0, 1, false);
        if (x != 0 && x != Width - 1 && z != 0 && z != Depth - 1)
            return false;
        int by = grows ? 1 : -1, width = Width + dx * by, depth = Depth + dz * by;
        if (width < 1 || depth < 1)
            return false;
        // Rows at the beginning of the map move all others.
        (int moveX, int moveZ) = isFirst ? (dx * by, dz * by) : (0, 0);
        Resize(width, depth, moveX, moveZ);
        return true;
    }

    /// <summary>Gives the map another size. Rows come and go at its far ends.</summary>
    public void Resize(int width, int depth) => Resize(Math.Clamp(width, 1, Widest), Math.Clamp(depth, 1, Widest), 0, 0);

    /// <summary>Whether somebody stands beyond a size.</summary>
    public bool IsUsedBeyond(int width, int depth) => People.Any(slot => (int?)slot["x"] >= width || (int?)slot["y"] >= depth);

    /// <summary>Whether somebody stands in the row that shrinking at a cell would remove.</summary>
    public bool IsRowUsed(int x, int z)
    {
        bool isColumn = x == 0 || x == Width - 1, isRow = z == 0 || z == Depth - 1;
        return People.Any(slot => isColumn ? (int?)slot["x"] == x : isRow && (int?)slot["y"] == z);
    }

    private IEnumerable<JsonObject> People => new[] { Foes, Allies, Guests }.SelectMany(SlotsOf);

    /// <param name="moveX">How far everything moves, since rows came or went before the first one.</param>
    private void Resize(int width, int depth, int moveX, int moveZ) => Change(() =>
    {
        int[] heights = [.. Enumerable.Repeat(1, width * depth)], elements = new int[width * depth];
        for (int i = 0; i < Width * Depth; i++)
        {
            (int toX, int toZ) = (i / Depth + moveX, i % Depth + moveZ);
            if (toX < 0 || toZ < 0 || toX >= width || toZ >= depth)
                continue;
            (heights[toX * depth + toZ], elements[toX * depth + toZ]) =
                (HeightAt(i / Depth, i % Depth), ElementAt(i / Depth, i % Depth));
        }
        foreach (string list in (string[])[Foes, Allies, Guests, Things, Tiles, "props", "map_buffs"])
        {
            foreach (JsonObject slot in SlotsOf(list).ToArray())
            {
                (int toX, int toZ) = ((int)slot["x"]! + moveX, (int)slot["y"]! + moveZ);
                if (toX < 0 || toZ < 0 || toX >= width || toZ >= depth)
                    ListOf(list).Remove(slot);
                else
                    (slot["x"], slot["y"]) = (toX, toZ);
            }
        }
        foreach (JsonArray cells in GoalsOf(AtCells))
        {
            // A place to hold whose row has gone is the one beside it.
            for (int i = 0; i + 1 < cells.Count; i += 2)
            {
                (cells[i], cells[i + 1]) = (
                    Math.Clamp((int)cells[i]! + moveX, 0, width - 1), Math.Clamp((int)cells[i + 1]! + moveZ, 0, depth - 1));
            }
        }
        (Stage["width"], Stage["height"], Stage[Heights], Stage[Elements]) = (width, depth, List(heights), List(elements));
    });

    // ---- Units

    /// <summary>Puts a unit on a cell. One of the same side is taken away instead, one of another side replaced.</summary>
    /// <param name="id">The kind of enemy; places of the player and the guest have none.</param>
    public void PutUnit(int x, int z, Side side, int id)
    {
        if (HeightAt(x, z) < 1)
            return;
        bool isSame = UnitAt(x, z)?.Side == side;
        Change(() =>
        {
            Clear(x, z);
            if (!isSame)
                ListOf(side == Side.Foe ? Foes : Allies).Add(new JsonObject
                {
                    ["id"] = side switch { Side.Foe => id, Side.Ours => PlaceOfOurs, _ => UnitSlot.Friend }, ["x"] = x, ["y"] = z,
                    ["dir"] = UsualDirection,
                });
        });
    }

    /// <summary>What stands at the player's places: troops where there are some already, or else members of the team.</summary>
    private int PlaceOfOurs =>
        SlotsOf(Allies).Any(static slot => (int?)slot["id"] == UnitSlot.Troops) ? UnitSlot.Troops : UnitSlot.TeamMember;

    /// <summary>Changes the kind of unit on a cell. Everything else about it stays.</summary>
    public void ChangeUnit(int x, int z, int id)
    {
        if (UnitAt(x, z) is { } found)
            Change(() => found.Slot["id"] = id);
    }

    public void RemoveUnit(int x, int z)
    {
        if (UnitAt(x, z) is not null)
            Change(() => Clear(x, z));
    }

    public void TurnUnit(int x, int z)
    {
        if (UnitAt(x, z) is { } found)
            Change(() => Turn(found.Slot));
    }

    // ---- Things

    /// <summary>Adds a thing to a cell. The first one is part of the ground's grid, as long as it is not turned.</summary>
    public void AddThing(int x, int z, int thing)
    {
        if (HeightAt(x, z) < 1)
            return;
        if (ElementAt(x, z) == 0 && ThingsAt(x, z).Count == 0)
            SetElement(x, z, thing);
        else
            Change(() => ListOf(Things).Add(Decoration(x, z, thing)));
    }

    /// <param name="place">The thing's place among those on the cell, the one of the grid first.</param>
    public void RemoveThing(int x, int z, int place) => ChangeThing(x, z, place, slot => ListOf(Things).Remove(slot));

    public void TurnThing(int x, int z, int place) => ChangeThing(x, z, place, Turn);

    /// <summary>Puts another thing in its place. A cell that was opened or closed for units stays so.</summary>
    public void ExchangeThing(int x, int z, int place, int thing) => ChangeThing(x, z, place, slot =>
    {
        if (((int?)slot["block"] ?? 0) == BlocksAs((int)slot["id"]!))
            slot["block"] = BlocksAs(thing);
        slot["id"] = thing;
    });

    /// <summary>Closes a cell for units, or opens it, whatever stands there.</summary>
    public void Block(int x, int z, bool closes)
    {
        if (ThingsAt(x, z).Count + (HasGridThing(x, z) ? 1 : 0) == 0)
            return;
        Change(() =>
        {
            Loosen(x, z);
            foreach (JsonObject slot in ThingsAt(x, z))
                slot["block"] = closes ? 1 : 0;
        });
    }

    /// <summary>Whether the grid names a thing on the cell, and not just a road or that it is closed.</summary>
    public bool HasGridThing(int x, int z) => ElementAt(x, z) is not (0 or (int)Thing.Road or (int)Thing.Closed);

    // ---- Settings

    public void Set(string key, JsonNode value)
    {
        if (!JsonNode.DeepEquals(Stage[key], value))
            Change(() => Stage[key] = value, key);
    }

    public void Rename(string title)
    {
        if (Title != title)
            Change(() => Title = title, nameof(Title));
    }

    /// <summary>
    /// Sets how long the battle may take, or has to: the limit and the goals that name it. Goals with a number of their own keep it, such
    /// as to hold out for a part of the battle.
    /// </summary>
    public void SetTurns(int turns) => Change(() =>
    {
        int former = Number(Turns);
        Stage[Turns] = turns;
        foreach (JsonArray goal in GoalsOf(InTurns).Where(goal => (int?)goal[0] == former))
            goal[0] = turns;
    }, Turns);

    /// <summary>The numbers of the goals of some kinds.</summary>
    private IEnumerable<JsonArray> GoalsOf(int[] kinds) =>
        (Stage["conditionTypes"] as JsonArray ?? []).Zip(Stage["conditions"] as JsonArray ?? [])
            .Where(goal => kinds.Contains((int)goal.First!)).Select(static goal => goal.Second?["list"]).OfType<JsonArray>()
            .Where(static list => list.Count > 0);

    /// <summary>Replaces the whole stage by an empty one of the same name and place.</summary>
    public void Reset(JsonObject empty) => Change(() => Stage = empty);

    private static JsonObject Decoration(int x, int z, int thing) =>
        new() { ["id"] = thing, ["x"] = x, ["y"] = z, ["dir"] = UsualDirection, ["block"] = BlocksAs(thing) };

    private static int BlocksAs(int thing) => thing >= (int)Thing.Tree ? 1 : 0;

    private static void Turn(JsonObject slot) => slot["dir"] = ((int?)slot["dir"] + 1 ?? 0) % Directions;

    private static JsonArray List(int[] numbers) => [.. numbers.Select(static number => (JsonNode)number)];

    private void ChangeThing(int x, int z, int place, Action<JsonObject> change)
    {
        int all = ThingsAt(x, z).Count + (HasGridThing(x, z) ? 1 : 0);
        if (place < 0 || place >= all)
            return;
        Change(() =>
        {
            Loosen(x, z);
            change(ThingsAt(x, z)[place]);
        });
    }

    /// <summary>Makes the thing of the grid one that can be turned and opened like all others.</summary>
    private void Loosen(int x, int z)
    {
        if (!HasGridThing(x, z))
            return;
        ListOf(Things).Insert(0, Decoration(x, z, ElementAt(x, z)));
        Set(Elements, x, z, 0);
    }

    private void Clear(int x, int z)
    {
        foreach (string list in (string[])[Foes, Allies, Guests])
            Empty(list, x, z);
    }

    private void Remove(string list, int x, int z)
    {
        if (SlotsAt(list, x, z).Count > 0)
            Change(() => Empty(list, x, z));
    }

    private void Empty(string list, int x, int z) => SlotsAt(list, x, z).ForEach(slot => ListOf(list).Remove(slot));

    private int Number(string key) => (int?)Stage[key] ?? 0;

    private int At(string grid, int x, int z) =>
        Stage[grid] is JsonArray numbers && x * Depth + z < numbers.Count ? (int)numbers[x * Depth + z]! : 0;

    private void Set(string grid, int x, int z, int value)
    {
        JsonArray numbers = ListOf(grid);
        while (numbers.Count < Width * Depth)
            numbers.Add(0);
        numbers[x * Depth + z] = value;
    }

    private JsonArray ListOf(string key)
    {
        if (Stage[key] is not JsonArray list)
            Stage[key] = list = [];
        return list;
    }

    private IEnumerable<JsonObject> SlotsOf(string key) => (Stage[key] as JsonArray)?.OfType<JsonObject>() ?? [];

    private List<JsonObject> SlotsAt(string key, int x, int z) =>
        [.. SlotsOf(key).Where(slot => (int?)slot["x"] == x && (int?)slot["y"] == z)];

    /// <param name="what">The value that is being set; null for a step of its own.</param>
    private void Change(Action change, string? what = null)
    {
        history.Keep(Now, what);
        change();
        (quest, IsChanged) = (null, true);
    }

    private void GoTo(Moment? moment)
    {
        if (moment is not null)
            (Stage, Title, Written, quest, IsChanged) = (moment.Stage, moment.Title, moment.Written ?? Written, null, true);
    }
}
