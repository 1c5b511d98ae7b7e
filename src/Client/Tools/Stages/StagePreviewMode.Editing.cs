using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>What the keys and palettes of the editor do.</summary>
public sealed partial class StagePreviewMode
{
    private const int Modes = 3, UsualFoe = 3000, LongestAddress = 12;

    private Shortcut[] always = [], onGround = [], atEdges = [], toPut = [], onMap = [], withThings = [], atUnits = [];

    protected override IEnumerable<Shortcut> Shortcuts => [.. always, .. mode switch { 0 => onMap, 1 => withThings, _ => atEdges }];

    /// <summary>The unit or thing that was typed or pressed last.</summary>
    private int picked = -1;

    /// <summary>Whether a number is typed that nobody has, and nobody has been pressed below it.</summary>
    private bool SeeksNobody =>
        int.TryParse(personSearch.Value, NumberStyles.None, CultureInfo.InvariantCulture, out _) && !people.Records.Contains(picked);

    private void MakeShortcuts()
    {
        always =
        [
            new(Key.Up, "", "", () => Move(0, 1)), new(Key.Down, "", "", () => Move(0, -1)),
            new(Key.Right, "", "", () => Move(1, 0)), new(Key.Left, "", "", () => Move(-1, 0)),
            new(Key.LeftShift, "", "", () => modes.Choose((mode + 1) % Modes)),
            new(Key.O, "O", "Tools_seeThings", ShowOrHideThings), new(Key.T, "T", "Tools_turnView", TurnView),
            new(Key.Z, "Z", "Tools_undo", Undo, NeedsControl: true), new(Key.Y, "Y", "Tools_redo", Redo, NeedsControl: true),
            new(Key.S, "S", "Tools_save", Save, NeedsControl: true),
        ];
        atUnits =
        [
            new(Key.R, "R", "Tools_turn", () => Edit((x, z) => draft.TurnUnit(x, z))),
            new(Key.Enter, "Enter", "Tools_swap", ChangeUnit),
            new(Key.Q, "Q", "Tools_away", () => Edit((x, z) => draft.RemoveUnit(x, z))),
        ];
        onGround =
        [
            new(Key.U, "U", "Tools_raise", () => Edit((x, z) => draft.Raise(x, z, 1))),
            new(Key.D, "D", "Tools_lower", () => Edit((x, z) => draft.Raise(x, z, -1))),
            new(Key.V, "V", "Tools_road", () => Edit((x, z) => draft.SetElement(x, z, (int)Thing.Road))),
            new(Key.C, "C", "Tools_clear", () => Edit((x, z) => draft.SetElement(x, z, 0))),
            new(Key.X, "X", "Tools_close", () => Edit((x, z) => draft.SetElement(x, z, (int)Thing.Closed))),
            new(Key.P, "P", "Tools_tile", AddTile),
            new(Key.N, "N", "Tools_ownGround", () => Edit((x, z) => draft.RemoveTile(x, z))),
        ];
        atEdges =
        [
            new(Key.G, "G", "Tools_grow", () => Resize(grows: true)), new(Key.W, "W", "Tools_shrink", () => Resize(grows: false)),
        ];
        toPut =
        [
            new(Key.E, "E", "Tools_foe", () => PutUnit(Side.Foe)), new(Key.M, "M", "Tools_ours", () => PutUnit(Side.Ours)),
            new(Key.S, "S", "Tools_guest", () => PutUnit(Side.Guest)),
        ];
        onMap = [.. onGround, .. atEdges, .. atUnits, .. toPut];
        withThings =
        [
            new(Key.PadPlus, "+", "Tools_put", AddThing),
            new(Key.Enter, "Enter", "Tools_swap", () => UseThing((x, z, thing) => draft.ExchangeThing(x, z, thingPlace, thing))),
            new(Key.R, "R", "Tools_turn", () => Edit((x, z) => draft.TurnThing(x, z, thingPlace))),
            new(Key.Q, "Q", "Tools_away", () => Edit((x, z) => draft.RemoveThing(x, z, thingPlace))),
            new(Key.B, "B", "Tools_block", () => Edit((x, z) => draft.Block(x, z, closes: true))),
            new(Key.C, "C", "Tools_free", () => Edit((x, z) => draft.Block(x, z, closes: false))),
            new(Key.S, "S", "Tools_nextThing", NextThing), new(Key.Space, "Space", "Tools_allThings", ShowAllThings),
            new(Key.Equal, "", "", AddThing),
        ];
    }

    private void Move(int x, int z)
    {
        if (target is not { } now)
            Choose(0, 0);
        else
            Choose(Math.Clamp(now.X + x, 0, draft.Width - 1), Math.Clamp(now.Y + z, 0, draft.Depth - 1));
    }

    /// <summary>Changes the chosen cell, and shows the result.</summary>
    private void Edit(Action<int, int> change)
    {
        if (target is not { } at)
        {
            Notice.Show(Caption.Get("Tools_noCell"));
            return;
        }
        QuestObject before = Quest;
        change(at.X, at.Y);
        if (before == Quest)
            return;
        ButtonSFX.Select();
        ShowLand(isNew: false);
    }

    private void PutUnit(Side side) => Edit((x, z) =>
    {
        TellOfGap(x, z);
        // The same key takes a foe away again, whatever has been typed.
        if (side == Side.Foe && SeeksNobody && draft.UnitAt(x, z)?.Side != side)
            TellOfNobody();
        else
            draft.PutUnit(x, z, side, ClientData.GetUnitData(picked) is null ? UsualFoe : picked);
    });

    private static void TellOfNobody() =>
        Notice.Show(Caption.GetOr("Tools_badID", Caption.BuiltIn("無效的ID", "There is nobody with that number.")));

    private void TellOfGap(int x, int z)
    {
        if (draft.HeightAt(x, z) < 1)
            Notice.Show(Caption.Get("Tools_inGap"));
    }

    private void ChangeUnit()
    {
        if (SeeksNobody || ClientData.GetUnitData(picked) is null)
            TellOfNobody();
        else
            Edit((x, z) => draft.ChangeUnit(x, z, picked));
    }

    private void AddTile() => UseThing((x, z, thing) =>
    {
        TellOfGap(x, z);
        draft.AddTile(x, z, thing);
    });

    private void AddThing() => UseThing((x, z, thing) =>
    {
        TellOfGap(x, z);
        showsOneThing = false;
        draft.AddThing(x, z, thing);
    });

    /// <summary>Changes the chosen cell by the picked thing.</summary>
    private void UseThing(Action<int, int, int> change)
    {
        if (!Enum.IsDefined((Thing)picked) || stock.Records.Count == 0)
            Notice.Show(Caption.GetOr("Tools_noThing", Caption.BuiltIn("物件名稱不得空白", "Choose a thing first.")));
        else
            Edit((x, z) => change(x, z, picked));
    }

    /// <summary>Marks the next thing on the cell, and hides the others there, which may lie around it.</summary>
    private void NextThing()
    {
        if (things.Records.Count == 0)
            return;
        thingPlace = (thingPlace + 1) % things.Records.Count;
        (hidesThings, showsOneThing) = (false, true);
        ShowLand(isNew: false);
        things.ScrollTo(thingPlace);
    }

    private void ShowAllThings()
    {
        if (!showsOneThing)
            return;
        showsOneThing = false;
        ShowLand(isNew: false);
    }

    private void Resize(bool grows)
    {
        if (target is not { } at)
            return;
        if (!grows && draft.IsRowUsed(at.X, at.Y))
            Message.AskLoss(Caption.Get("Tools_shrink"), Caption.Get("Tools_askShrink"), Go);
        else
            Go();

        void Go()
        {
            if (draft.Resize(at.X, at.Y, grows))
                ShowAnew();
            else
                Notice.Show(Caption.Get("Tools_noEdge"));
        }
    }

    /// <summary>Gives the map the size that has been written, and asks before somebody would be lost.</summary>
    private void SetSize()
    {
        (int width, int depth) = (NumberIn(wide), NumberIn(deep));
        if ((width, depth) == (draft.Width, draft.Depth))
            return;
        if (width < 1 || depth < 1)
            ShowSettings();
        else if (draft.IsUsedBeyond(width, depth))
            Message.AskLoss(Caption.Get("Tools_shrink"), Caption.Get("Tools_askShrink"), Go, ShowSettings);
        else
            Go();

        void Go()
        {
            draft.Resize(width, depth);
            ShowAnew();
        }
    }

    private static int NumberIn(InputField field) => int.TryParse(field.Value, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>Shows a map that has become another one, or has another size.</summary>
    private void ShowAnew()
    {
        ShowLand(isNew: true);
        ShowSettings();
    }

    private void ShowOrHideThings()
    {
        hidesThings = !hidesThings;
        ShowLand(isNew: false);
    }

    private void TurnView() => eye?.Tumble(1);

    private void Undo() => Step(draft.CanUndo, draft.Undo);

    private void Redo() => Step(draft.CanRedo, draft.Redo);

    private void Step(bool isPossible, Action step)
    {
        if (!isPossible)
            return;
        QuestObject before = Quest;
        step();
        ShowLand(isNew: (before.width, before.height) != (draft.Width, draft.Depth));
        ShowSettings();
    }

    // ---- Palettes

    /// <summary>Picks a unit, and puts it onto the chosen cell.</summary>
    private void PickPerson(int id)
    {
        picked = id;
        people.Refresh();
        if (target is not { } at)
            return;
        if (draft.UnitAt(at.X, at.Y) is { Side: Side.Foe })
            ChangeUnit();
        else
            PutUnit(Side.Foe);
    }

    private void PickThing(Thing thing)
    {
        picked = (int)thing;
        stock.Refresh();
        AddThing();
    }

    /// <summary>Lists the units whose name or number has been typed.</summary>
    private void ListPeople()
    {
        string wanted = personSearch.Value;
        if (int.TryParse(wanted, NumberStyles.None, CultureInfo.InvariantCulture, out int id) && ClientData.GetUnitData(id) is not null)
            picked = id;
        people.Records = [.. (ClientData.GetUnitDataList() ?? Enumerable.Empty<UnitDataObject>()).Select(static row => row.id)
            .Where(one => wanted == "" ? one >= FirstFoe
                : Written(one).StartsWith(wanted, StringComparison.Ordinal)
                    || Caption.GetUnitName(one).Contains(wanted, StringComparison.OrdinalIgnoreCase))];
    }

    private void ListStock()
    {
        string wanted = thingSearch.Value;
        stock.Records = [.. AllThings.Where(
            thing => wanted == "" || Written((int)thing) == wanted || $"{thing}".Contains(wanted, StringComparison.OrdinalIgnoreCase))];
        if (stock.Records is [var only])
            picked = (int)only;
    }

    private void Set(string key, JsonNode value)
    {
        if (isFilling)
            return;
        draft.Set(key, value);
        if (key == "theme")
            ShowLand(isNew: false);
    }

    private void SetHeight(int wanted)
    {
        if (!isFilling && target is { } at)
            Edit((x, z) => draft.Raise(x, z, wanted - draft.HeightAt(at.X, at.Y)));
    }

    private void SetTurns(int wanted)
    {
        if (!isFilling && wanted != Quest.MaxTurn)
            draft.SetTurns(wanted);
    }

    private void Rename(string name)
    {
        if (isFilling)
            return;
        draft.Rename(name);
        ShowName();
    }

    /// <summary>Sets the level of the first difficulty; the others keep their distance.</summary>
    private void SetLevel(int wanted)
    {
        int[] now = Quest.levels ?? [1];
        Set("levels", new JsonArray([.. now.Select(one => (JsonNode)Math.Max(1, one + wanted - now[0]))]));
    }

    // ---- The whole stage

    private void AskForStage() => Message.AskText(
        Caption.Get("Tools_open"), Caption.Get("Tools_askWhich"), $"{area}-{StageFile.IdOf(draft.Stage)}", LongestAddress, entry =>
        {
            if (entry.Split('-') is [var first, var second]
                && int.TryParse(first, out int wantedArea) && int.TryParse(second, out int stage))
                LeaveFor(() => Open(wantedArea, stage));
            else
                Notice.Show(Caption.Get("Tools_askWhich"));
        });

    private void AskToReset() => Message.AskLoss(Caption.Get("Tools_reset"), Caption.GetOr(
        "Tools_askReset", Caption.BuiltIn("將會全部清空 你確定?", "Map, goals, scenes and rewards will be gone. Start over?")), () =>
    {
        draft.Reset(StageDraft.New(
            StageFile.IdOf(draft.Stage), (string?)draft.Stage["name"] ?? "", theme.Value, draft.Width, draft.Depth,
                level.Value, cost.Value));
        ShowAnew();
    });

    private void Save()
    {
        // Before a stage is open, there is only an empty map.
        if (workshop?.Draft is null)
        {
            Notice.Show(Caption.Get("Tools_askWhich"));
            return;
        }
        JsonObject? found = null;
        string written = "";
        if (!Succeeds(_ => written = TextOf(found = Find())))
            return;
        if (written == draft.Written)
        {
            Store();
        }
        // Somebody has written into the files meanwhile.
        else if (draft.IsChanged || found is null)
        {
            Message.AskLoss(
                Caption.Get("Tools_save"), Caption.Get("Tools_askReplace", $"{area}-{StageFile.IdOf(draft.Stage)}"), Store);
        }
        else
        {
            draft.TakeOver(found.DeepClone().AsObject(), NameOf(found), written);
            ShowAnew();
        }
    }

    /// <summary>The open stage as its file has it now; null when it is not there.</summary>
    private JsonObject? Find() => StageFile.Open(ReadFile(area), StageFile.IdOf(draft.Stage));

    private void Store()
    {
        string name = (string?)draft.Stage["name"] ?? "";
        bool isWritten = Succeeds(world =>
        {
            world.Save(FileOf(area), StageFile.Write(ReadFile(area), draft.Stage));
            if (name != "" && draft.Title != "")
                CaptionFile.Write(world, name, draft.Title, "quests.json");
        });
        if (!isWritten)
            return;
        draft.NoteSaved(TextOf(Find()));
        ButtonSFX.Ok();
        Notice.Show(Caption.GetOr("Tools_saved", Caption.BuiltIn("儲存成功", "Saved")));
        // Nothing is said until the check has looked.
        (findings.Records, findings.Empty.Text) = ([], "");
        StartRoutine("check", workshop!.Check(
            QuestObject.FileOf(area), faults => (findings.Records, findings.Empty.Text) = (faults, Caption.Get("Tools_fine"))));
    }

    /// <summary>Reads or writes files of the world, and tells if that is impossible.</summary>
    private bool Succeeds(Action<Workshop> work)
    {
        try
        {
            work(workshop!);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Message.Tell(Caption.Get("Error"), problem.Message);
        }
        // The last one is a word in the place of a number.
        catch (Exception problem) when (problem is JsonException or InvalidOperationException)
        {
            Message.Tell(Caption.Get("Error"), $"{FileOf(area)}: {Json.Tell(problem)}");
        }
        return false;
    }

    /// <summary>Plays the stage as it is now.</summary>
    private void Try()
    {
        if ((Quest.allies ?? []).All(static place => place.id == UnitSlot.Friend))
        {
            Notice.Show(Caption.Get("Tools_nobodyFights"));
            return;
        }
        QuestObject[] others = [.. (QuestObject.GetQuestObjects(area) ?? []).Where(stage => stage.id != Quest.id)];
        QuestObjectDatabase.Add(area, [.. others, Quest]);
        LanguageLoader.GetInstance().UpdateEntries(Json.Write(new Dictionary<string, string> { [Quest.name ?? ""] = draft.Title }));
        StageRoad.Enter(new StageVisit(new StageTrial(), area, Quest.id));
    }
}
