using System.Text;
using System.Text.Json.Nodes;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>The file with the stages of an area. Changes replace only the values that differ.</summary>
public static class StageFile
{
    private const string Margin = "    ", Deeper = Margin + "  ";

    /// <summary>The values that are written in rows, one for each x of the map.</summary>
    private static readonly string[] Grids = ["map", "map_element"];

    /// <summary>The stage with this id as it stands in the text; null when there is none.</summary>
    public static JsonObject? Find(string text, int id) => WorldText.Read(text).FirstOrDefault(stage => IdOf(stage) == id);

    /// <summary>The text with a changed or a new stage.</summary>
    public static string Write(string text, JsonObject stage)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        List<WorldText.Entry> entries = WorldText.Locate(bytes);
        List<JsonObject> stages = [.. WorldText.Read(text)];
        int place = stages.FindIndex(known => IdOf(known) == IdOf(stage));
        if (place < 0)
            return Add(bytes, entries, stage);
        List<(int Start, int End, string Text)> edits = [];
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

    private static string Add(byte[] bytes, List<WorldText.Entry> entries, JsonObject stage)
    {
        string lines = string.Join(",\n", stage.Select(value => $"{Margin}\"{value.Key}\": {Format(value.Key, value.Value, stage)}"));
        string entry = $"  {{\n{lines}\n  }}";
        return entries is [.., var last] ? WorldText.Replace(bytes, [(last.End, last.End, ",\n" + entry)]) : $"[\n{entry}\n]\n";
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
