using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>
/// The text of a file with the stages of an area. Changes replace only the values that differ: everything else stays as people have written
/// it, with all keys that the editor does not know.
/// </summary>
public static class StageFile
{
    private const string Margin = "    ", Deeper = Margin + "  ";

    /// <summary>The values that are written in rows, one for each x of the map.</summary>
    private static readonly string[] Grids = ["map", "map_element"];

    private static readonly JsonReaderOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>The stage with this id as it stands in the text; null when there is none.</summary>
    public static JsonObject? Find(string text, int id) => Read(text).FirstOrDefault(stage => IdOf(stage) == id);

    public static IEnumerable<JsonObject> Read(string text) => JsonNode.Parse(text, documentOptions: new()
    {
        AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip,
    })?.AsArray().OfType<JsonObject>() ?? [];

    /// <summary>The text with a changed or a new stage.</summary>
    public static string Write(string text, JsonObject stage)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        List<Entry> entries = Locate(bytes);
        int place = Read(text).ToList().FindIndex(known => IdOf(known) == IdOf(stage));
        if (place < 0)
            return Add(text, bytes, entries, stage);
        (Entry entry, JsonObject former) = (entries[place], Read(text).ElementAt(place));
        List<(int Start, int End, string Text)> edits = [];
        List<string> added = [];
        foreach ((string key, JsonNode? value) in stage)
        {
            if (JsonNode.DeepEquals(former[key], value) && former.ContainsKey(key))
                continue;
            string written = Format(key, value, stage);
            if (entry.Values.TryGetValue(key, out (int Start, int End) span))
                edits.Add((span.Start, span.End, written));
            else
                added.Add($"\"{key}\": {written}");
        }
        if (added.Count > 0)
            edits.Add((entry.LastEnd, entry.LastEnd, string.Concat(added.Select(static one => ",\n" + Margin + one))));
        return Replace(bytes, edits);
    }

    public static int IdOf(JsonObject stage) => (int?)stage["id"] ?? 0;

    private static string Replace(byte[] bytes, List<(int Start, int End, string Text)> edits)
    {
        StringBuilder changed = new();
        int done = 0;
        foreach ((int start, int end, string text) in edits.OrderBy(static edit => edit.Start))
        {
            changed.Append(Encoding.UTF8.GetString(bytes, done, start - done)).Append(text);
            done = end;
        }
        return changed.Append(Encoding.UTF8.GetString(bytes, done, bytes.Length - done)).ToString();
    }

    private static string Add(string text, byte[] bytes, List<Entry> entries, JsonObject stage)
    {
        string lines = string.Join(",\n", stage.Select(value => $"{Margin}\"{value.Key}\": {Format(value.Key, value.Value, stage)}"));
        string entry = $"  {{\n{lines}\n  }}";
        return entries is [.., var last] ? Replace(bytes, [(last.End, last.End, ",\n" + entry)]) : $"[\n{entry}\n]\n";
    }

    private static string Format(string key, JsonNode? value, JsonObject stage) => value switch
    {
        JsonArray { Count: > 0 } grid when Grids.Contains(key) => $"[\n{Deeper}" + string.Join(",\n" + Deeper,
            grid.Select(Line).Chunk(Math.Max(1, (int?)stage["height"] ?? grid.Count)).Select(static row => string.Join(", ", row))) + $"\n{Margin}]",
        JsonArray { Count: > 0 } list when list[0] is JsonObject => $"[\n{Deeper}" + string.Join(",\n" + Deeper, list.Select(Line)) + $"\n{Margin}]",
        _ => Line(value),
    };

    /// <summary>A value on one line, with a blank after each comma and colon.</summary>
    private static string Line(JsonNode? value) => value switch
    {
        JsonObject some => "{" + string.Join(", ", some.Select(static one => $"\"{one.Key}\": {Line(one.Value)}")) + "}",
        JsonArray list => "[" + string.Join(", ", list.Select(Line)) + "]",
        null => "null",
        _ => value.ToJsonString(Shared.Json.Options),
    };

    /// <summary>Where the stages and their values stand in the text.</summary>
    private static List<Entry> Locate(byte[] bytes)
    {
        List<Entry> entries = [];
        Utf8JsonReader reader = new(bytes, Lenient);
        while (reader.Read())
        {
            if (reader is not { TokenType: JsonTokenType.StartObject, CurrentDepth: 1 })
                continue;
            Dictionary<string, (int Start, int End)> values = [];
            int last = (int)reader.BytesConsumed;
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                string key = reader.GetString()!;
                reader.Read();
                int start = (int)reader.TokenStartIndex;
                reader.Skip();
                values[key] = (start, last = (int)reader.BytesConsumed);
            }
            entries.Add(new Entry(values, last, (int)reader.BytesConsumed));
        }
        return entries;
    }

    /// <param name="Values">The places of the values, by their keys.</param>
    /// <param name="LastEnd">The end of the last value.</param>
    /// <param name="End">The end of the whole stage.</param>
    private sealed record Entry(Dictionary<string, (int Start, int End)> Values, int LastEnd, int End);
}
