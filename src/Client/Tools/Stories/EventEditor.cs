using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Tools.Stories;

/// <summary>An editor for stories, line by line, beside a small stage that plays them. "/eventeditor/s1_1a" opens that story.</summary>
/// <param name="workshop">Saves the stories; null for pictures, where nothing can be saved.</param>
public sealed partial class EventEditor(Workshop? workshop) : ToolPage
{
    private const int LeastSearched = 2, LongestName = 40;
    private const string Ending = ".json";

    /// <summary>The folders with stories: scenes, explanations, and the tales of companions.</summary>
    private static readonly string[] Folders = ["Event", "Tut", "Gacha"];

    private StoryDraft draft = new("");
    private string open = "";
    private int chosen;
    private bool isFilling;

    public EventEditor()
        : this(null)
    {
    }

    public override string URL => "/eventeditor/";

    protected override string TitleCaption => "Tools_story";

    protected override bool IsChanged => workshop is not null && draft.IsChanged;

    public IReadOnlyList<EventNode> Lines => dialogPanel.Records;

    protected override IEnumerable<Shortcut> Shortcuts => keys;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (param.Length > 2 && param[2] != "")
            Load(param[2]);
    }

    /// <param name="files">The stories that match the search.</param>
    public void ShowFiles(string search, IReadOnlyList<string> files) => (InputSearch.Value, fileList.Records) = (search, files);

    public void Choose(EventNode line) => Choose(dialogPanel.Records.ToList().IndexOf(line));

    private void Choose(int place)
    {
        if (place < 0 || place >= Lines.Count)
            return;
        if (place != chosen && draft.Tidy(chosen))
            Renew();
        chosen = place;
        EventNode line = Lines[place];
        isFilling = true;
        em.Show(Lines, place);
        dialogPanel.Refresh();
        dialogPanel.ScrollTo(place);
        (nameList.Value, newName.Value, tag.Value) = (line.name ?? "", line.name ?? "", line.tag ?? "");
        (faceid.Value, cg.Value) = ($"{line.faceID}", line.cg ?? "");
        faces.Records = line.faceID < 0 ? []
            : [.. Enumerable.Range(0, Moods).Select(mood => line.faceID % EventNode.Moods + mood * EventNode.Moods)
                .Where(static face => UnitPhoto.Of(face) is not null)];
        (background.Value, musicList.Value, next.Value) = (line.background ?? "", line.music ?? "", line.to ?? "");
        (commandList.Value, sound.Value) = (line.command ?? "", line.sound ?? "");
        isFilling = false;
    }

    private void Load(string name)
    {
        string text = Folders.Select(folder => workshop?.Read($"{folder}/{name}{Ending}") ?? "").FirstOrDefault(static found => found != "")
            ?? FileManager.LoadTextAsset(name)?.Text ?? "";
        StoryDraft opened;
        try
        {
            opened = new StoryDraft(text);
        }
        catch (JsonException problem)
        {
            Message.Tell(Caption.Get("Error"), $"{name}{Ending}: {problem.Message}");
            return;
        }
        MusicManager.stop(0);
        (open, FileName.Value, draft, chosen) = (name, name, opened, 0);
        if (draft.Lines.Count == 0)
            draft.Add(0, NewLine());
        ShowAll(0);
    }

    /// <summary>Lists all lines anew, and chooses one of them.</summary>
    private void ShowAll(int place)
    {
        Head.Note = open + (draft.IsChanged ? " *" : "");
        dialogPanel.Records = [.. draft.Lines.Select(StoryDraft.Read)];
        nameList.Items =
        [
            "", .. Lines.Select(static line => line.name ?? "").Concat(People.Select(static row => Caption.GetUnitName(row.id)))
                .Where(static name => name != "").Distinct(),
        ];
        fileList.Refresh();
        Choose(Math.Clamp(place, 0, Math.Max(0, Lines.Count - 1)));
    }

    private static JsonObject NewLine() => new() { ["faceID"] = EventNode.Narrator, ["message"] = "..." };

    // ---- Keys and fields

    private void Add()
    {
        draft.Add(chosen + 1, NewLine());
        ShowAll(chosen + 1);
    }

    private void TakeOut()
    {
        if (draft.Lines.Count == 0)
            return;
        // Even an empty story has a line to begin with.
        if (draft.Lines.Count == 1)
            draft.Add(1, NewLine());
        draft.Remove(chosen);
        ShowAll(chosen);
    }

    private void Move(int by) => ShowAll(draft.Move(chosen, by));

    private void Step(int place)
    {
        if (place >= 0)
            ShowAll(place);
    }

    private void Set(string key, JsonNode? value)
    {
        if (isFilling || draft.Lines.Count == 0)
            return;
        draft.Set(chosen, key, value);
        Renew();
    }

    /// <summary>Shows the changed line in the list, and leaves the field alone in which it is being written.</summary>
    private void Renew()
    {
        Head.Note = open + (draft.IsChanged ? " *" : "");
        List<EventNode> lines = [.. Lines];
        lines[chosen] = StoryDraft.Read(draft.Lines[chosen]);
        isFilling = true;
        dialogPanel.Records = lines;
        dialogPanel.ScrollTo(chosen);
        isFilling = false;
    }

    /// <summary>Gives the line to somebody: with their name comes their face, as they have it in this story.</summary>
    private void SetSpeaker(string name)
    {
        if (isFilling)
            return;
        if (name != "" && Lines.FirstOrDefault(line => line.name == name) is { faceID: >= 0 } former)
            Set("faceID", former.faceID);
        else if (People.Find(row => Caption.GetUnitName(row.id) == name) is { } person)
            Set("faceID", person.id);
        else if (name == "")
            Set("faceID", EventNode.Narrator);
        Set("name", name);
        Choose(chosen);
    }

    private void SetFace(string number)
    {
        if (!isFilling && int.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int face))
            Set("faceID", face);
    }

    private void SetFace(int face)
    {
        Set("faceID", face);
        Choose(chosen);
    }

    /// <summary>Sets what the small stage shows.</summary>
    private void SetSeen(string key, string value)
    {
        if (isFilling)
            return;
        Set(key, value);
        Choose(chosen);
    }

    private void SetAnswer(int answer, string key, string words)
    {
        if (isFilling)
            return;
        draft.SetAnswer(chosen, answer, key, words);
        Renew();
    }

    private void Search()
    {
        string wanted = InputSearch.Value;
        if (isFilling || workshop is null || wanted.Length < LeastSearched)
            return;
        fileList.Records = [.. Folders.Select(folder => Path.Combine(workshop.Content, folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.GetFiles(folder, "*" + Ending))
                .Select(static path => Path.GetFileNameWithoutExtension(path))
            .Where(name => name.StartsWith(wanted, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.Ordinal)];
    }

    // ---- The whole story

    private void AskForName() => Message.AskText(
        Caption.Get("Tools_new"), Caption.Get("Tools_askStory"), "", LongestName, name =>
        {
            if (IsName(name))
                LeaveFor(() => Load(name));
        });

    private static bool IsName(string text) =>
        text != "" && text.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '_');

    /// <summary>Writes the story to the name that stands in the field, which may be another one than it was opened by.</summary>
    private void Save()
    {
        string name = FileName.Value;
        if (workshop is null || open == "")
            return;
        if (!IsName(name))
        {
            Notice.Show(Caption.Get("Tools_askStory"));
            return;
        }
        if (draft.Tidy(chosen))
            ShowAll(chosen);
        // A new tale of a companion is known by its name, such as "2060_g1".
        string folder = Folders.FirstOrDefault(known => workshop.Read($"{known}/{name}{Ending}") != "")
            ?? (name.Split("_g") is [var teller, _] && int.TryParse(teller, out _) ? "Gacha" : "Event");
        string path = $"{folder}/{name}{Ending}", written = workshop.Read(path);
        if (written == "" || name == open && written == draft.File)
            Store(path);
        else if (name != open)
            Message.AskLoss(Caption.Get("Tools_save"), Caption.Get("Tools_askOther", name), () => Store(path));
        // Somebody has written into the file meanwhile.
        else if (draft.IsChanged)
            Message.AskLoss(Caption.Get("Tools_save"), Caption.Get("Tools_askReplace", open + Ending), () => Store(path));
        else
            Load(open);
    }

    private void Store(string path)
    {
        try
        {
            workshop!.Save(path, draft.Write());
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Message.Tell(Caption.Get("Error"), problem.Message);
            return;
        }
        draft.NoteSaved();
        ButtonSFX.Ok();
        Head.Note = open = Path.GetFileNameWithoutExtension(path);
        fileList.Refresh();
        StartRoutine("check", workshop.Check(open + Ending, faults =>
            Notice.Show(faults.Count == 0
                ? Caption.GetOr("Tools_saved", Caption.BuiltIn("儲存成功", "Saved")) : string.Join('\n', faults))));
    }

    /// <summary>Tells the story from the chosen line on, as players will see it.</summary>
    private void Play()
    {
        EventNode[] lines = [.. draft.Lines.Select(StoryDraft.Read)];
        if (lines.Length == 0)
            return;
        // Place, picture and music are those that earlier lines have left. Stories open with those of the first line that is read.
        EventNode first = Array.Find(lines[chosen..], static line => line.Waits) ?? lines[chosen];
        EventNode[] told = lines[..Array.IndexOf(lines, first)];
        MusicManager.stop(0);
        first.background ??= EventMode2.PlaceIn(told);
        first.music ??= told.LastOrDefault(static line => line is { music.Length: > 0 } or { command: "mute" })?.music;
        Scenes.Active.Add(new EventMode(isLesson: false)).ShowCustomEvent(
            [new EventNode { command = "cg", cg = EventMode2.PictureIn(lines[..chosen]) }, .. lines[chosen..]]);
    }

    private void ShowLine(ToolRow row, EventNode line)
    {
        bool isSpoken = string.IsNullOrEmpty(line.command), isChosen = Lines.ElementAtOrDefault(chosen) == line;
        int person = line.faceID % EventNode.Moods;
        if (isSpoken && ClientData.GetUnitDataList()?.Find(person) is not null)
        {
            row.ShowGoods("unit", person, "", isChosen);
            row.Say(line.message ?? "");
        }
        else
        {
            row.Show(isSpoken ? line.message ?? "" : line.command!, "", isChosen, isSpoken ? "FormatText" : "Cog");
        }
    }

    private void ShowFace(GoodsFrame frame, int face) =>
        (frame.Picture, frame.IsChosen) = (UnitPhoto.Of(face), face == Lines.ElementAtOrDefault(chosen)?.faceID);
}
