using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vellmarch.Shared;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>The file with the stages of an area. Changes replace only the values that differ.</summary>
public static class StageFile
{
    private const string Margin = "    ", Deeper = Margin + "  ";

    /// <summary>The values that are written in rows, one for each x of the map.</summary>
    private static readonly string[] Grids = ["map", "map_element"];

    /// <summary>The stage with this id as it stands in the text; null when there is none.</summary>
    public static JsonObject? Find(string text, int id) => WorldText.Read(text).FirstOrDefault(stage => IdOf(stage) == id);

    /// <summary>Finds a stage that is to be edited.</summary>
    /// <exception cref="JsonException">The game could not read it.</exception>
    public static JsonObject? Open(string text, int id)
    {
        JsonObject? found = Find(text, id);
        if (found is not null)
            Json.Read<QuestObject>(found.ToJsonString(Json.Options));
        return found;
    }

    /// <summary>The text with a changed or a new stage.</summary>
    public static string Write(string text, JsonObject stage)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        List<WorldText.Entry> entries = WorldText.Locate(bytes);
        List<JsonObject> stages = [.. WorldText.Read(text)];
        int place = stages.FindIndex(known => IdOf(known) == IdOf(stage));
        if (place < 0)
            return Add(bytes, entries, stage);
        // A stage without its first value begins anew; a later one, as when a change is undone, goes with the comma before it.
        if (!stage.ContainsKey(stages[place].First().Key))
            return WorldText.Replace(bytes, [(entries[place].Start, entries[place].End, Entry(stage))]);
        List<(int Start, int End, string Text)> edits = [];
        int end = 0;
        foreach ((string key, (int Start, int End) span) in entries[place].Values.OrderBy(static value => value.Value.Start))
        {
            if (!stage.ContainsKey(key))
                edits.Add((end, span.End, ""));
            end = span.End;
        }
        StringBuilder added = new();
        foreach ((string key, JsonNode? value) in stage)
        {
            if (stages[place].ContainsKey(key) && JsonNode.DeepEquals(stages[place][key], value))
                continue;
            string written = Format(key, value, stage);
            if (entries[place].Values.TryGetValue(key, out (int Start, int End) span))
                edits.Add((span.Start, span.End, written));
            else
                added.Append($",\n{Margin}\"{key}\": {written}");
        }
        return WorldText.Replace(bytes, [.. edits, (entries[place].LastEnd, entries[place].LastEnd, added.ToString())]);
    }

    public static int IdOf(JsonObject stage) => (int?)stage["id"] ?? 0;

    private static string Add(byte[] bytes, List<WorldText.Entry> entries, JsonObject stage) => entries is [.., var last]
        ? WorldText.Replace(bytes, [(last.End, last.End, ",\n  " + Entry(stage))])
        : $"[\n  {Entry(stage)}\n]\n";

    private static string Entry(JsonObject stage)
    {
        string lines = string.Join(",\n", stage.Select(value => $"{Margin}\"{value.Key}\": {Format(value.Key, value.Value, stage)}"));
        return $"{{\n{lines}\n  }}";
    }

    private static string Format(string key, JsonNode? value, JsonObject stage) => value switch
    {
        JsonArray { Count: > 0 } grid when Grids.Contains(key) => InRows(
            grid.Select(WorldText.Line).Chunk(Math.Max(1, (int?)stage["height"] ?? grid.Count))
                .Select(static row => string.Join(", ", row))),
        JsonArray { Count: > 0 } list when list[0] is JsonObject => InRows(list.Select(WorldText.Line)),
        _ => WorldText.Line(value),
    };

    private static string InRows(IEnumerable<string> rows) => $"[\n{Deeper}{string.Join(",\n" + Deeper, rows)}\n{Margin}]";
}
