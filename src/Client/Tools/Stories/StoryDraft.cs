using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Shared;

namespace Vellmarch.Client.Tools.Stories;

/// <summary>A story while it is written. Lines that do not change keep the text that they have in the file.</summary>
public sealed class StoryDraft
{
    private const string Options = "option";

    private readonly Dictionary<JsonObject, string> written = [];
    private readonly History<Moment> history = new();

    /// <exception cref="JsonException">The game could not read this story.</exception>
    public StoryDraft(string text)
    {
        File = text;
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        Lines = [.. WorldText.Read(text)];
        Lines.ForEach(static line => Read(line));
        foreach ((JsonObject line, WorldText.Entry entry) in Lines.Zip(WorldText.Locate(bytes)))
            written[line] = Encoding.UTF8.GetString(bytes, entry.Start, entry.End - entry.Start);
    }

    /// <summary>The text of the file as it was read or last saved.</summary>
    public string File { get; private set; }

    /// <param name="Place">The place of the line that changed.</param>
    private sealed record Moment(List<JsonObject> Lines, int Place);

    public List<JsonObject> Lines { get; private set; }

    public bool IsChanged { get; private set; }

    /// <summary>The line as the game reads it.</summary>
    public static EventNode Read(JsonObject line) => Json.Read<EventNode>(line.ToJsonString(Json.Options))!;

    /// <summary>The text of the file with all changes.</summary>
    public string Write() => !IsChanged ? File : Lines.Count == 0
        ? "[\n]\n" : $"[\n{string.Join(",\n", Lines.Select(line => "  " + TextOf(line)))}\n]\n";

    /// <summary>Remembers that the text was saved.</summary>
    public void NoteSaved() => (File, IsChanged) = (Write(), false);

    /// <summary>Adds a line below another one.</summary>
    /// <param name="place">The place of the new line.</param>
    public void Add(int place, JsonObject line) => Change(place, lines => lines.Insert(Math.Clamp(place, 0, lines.Count), line));

    public void Remove(int place) => Change(place, lines => lines.RemoveAt(place));

    /// <returns>The place where the line stands now.</returns>
    public int Move(int place, int by)
    {
        int to = place + by;
        if (to < 0 || to >= Lines.Count)
            return place;
        Change(place, lines => (lines[place], lines[to]) = (lines[to], lines[place]));
        return to;
    }

    /// <summary>Changes a value of a line. Null or an empty text takes it out.</summary>
    public void Set(int place, string key, JsonNode? value) => Set(place, key, value, key);

    private void Set(int place, string key, JsonNode? value, string what)
    {
        bool isEmpty = value is null || value is JsonValue text && text.TryGetValue(out string? words) && words == "";
        if (isEmpty ? !Lines[place].ContainsKey(key) : JsonNode.DeepEquals(Lines[place][key], value))
            return;
        Change(place, lines =>
        {
            JsonObject changed = lines[place].DeepClone().AsObject();
            if (isEmpty)
                changed.Remove(key);
            else
                changed[key] = value;
            lines[place] = changed;
        }, what);
    }

    /// <summary>Changes an answer, or adds one at the end. One that is emptied stays until <see cref="Tidy"/>.</summary>
    public void SetAnswer(int place, int answer, string key, string words)
    {
        JsonArray options = Lines[place][Options]?.DeepClone().AsArray() ?? [];
        while (answer >= options.Count)
            options.Add(new JsonObject());
        JsonObject changed = options[answer]!.AsObject();
        if (words == "")
            changed.Remove(key);
        else
            changed[key] = words;
        Set(place, Options, options, $"{Options} {answer} {key}");
    }

    /// <summary>Takes out the answers that a line has been left with, but that have neither words nor a way on.</summary>
    /// <returns>Whether there were any.</returns>
    public bool Tidy(int place)
    {
        history.EndStep();
        if (place >= Lines.Count || Lines[place][Options] is not JsonArray options)
            return false;
        JsonNode?[] left = [.. options.Where(static one => one is JsonObject { Count: > 0 }).Select(static one => one!.DeepClone())];
        if (left.Length == options.Count)
            return false;
        JsonObject tidied = Lines[place].DeepClone().AsObject();
        if (left.Length == 0)
            tidied.Remove(Options);
        else
            tidied[Options] = new JsonArray(left);
        Lines[place] = tidied;
        return true;
    }

    /// <returns>The place of the line that has changed; -1 when there is nothing to undo.</returns>
    public int Undo() => GoTo(history.Undo(Now));

    public int Redo() => GoTo(history.Redo(Now));

    private string TextOf(JsonObject line)
    {
        if (written.TryGetValue(line, out string? known))
            return known;
        if (line[Options] is not JsonArray { Count: > 0 } options)
            return WorldText.Line(line);
        IEnumerable<string> values = line.Where(static one => one.Key != Options)
            .Select(static one => $"\"{one.Key}\": {WorldText.Line(one.Value)}")
            .Append($"\"{Options}\": [\n    {string.Join(",\n    ", options.Select(WorldText.Line))}\n  ]");
        return $"{{{string.Join(", ", values)}}}";
    }

    /// <param name="what">The value that changes; null for whole lines.</param>
    private void Change(int place, Action<List<JsonObject>> change, string? what = null)
    {
        // All letters of a value are one step.
        history.Keep(new Moment([.. Lines], place), what is null ? null : (place, what));
        change(Lines);
        IsChanged = true;
    }

    private Moment Now(Moment former) => new(Lines, former.Place);

    private int GoTo(Moment? moment)
    {
        if (moment is null)
            return -1;
        (Lines, IsChanged) = (moment.Lines, true);
        return Math.Clamp(moment.Place, 0, Math.Max(0, Lines.Count - 1));
    }
}
