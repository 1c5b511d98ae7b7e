using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vellmarch.Client.Tools;

/// <summary>
/// Reads and writes the files of the world as text, so that whatever a tool does not change stays as people have written it.
/// </summary>
public static class WorldText
{
    private static readonly JsonReaderOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>The records of a file with a list.</summary>
    /// <exception cref="JsonException">Somebody has broken the file, or it holds no list.</exception>
    public static IEnumerable<JsonObject> Read(string text) => text == "" ? [] : JsonNode.Parse(text, documentOptions: new()
    {
        AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip, AllowDuplicateProperties = false,
    }) is JsonArray list ? list.OfType<JsonObject>() : throw new JsonException("There is no list in this file.");

    /// <summary>A value on one line, with a blank after each comma and colon.</summary>
    public static string Line(JsonNode? value) => value switch
    {
        JsonObject some => "{" + string.Join(", ", some.Select(static one => $"\"{one.Key}\": {Line(one.Value)}")) + "}",
        JsonArray list => "[" + string.Join(", ", list.Select(Line)) + "]",
        null => "null",
        _ => value.ToJsonString(Shared.Json.Options),
    };

    /// <summary>Where the records of a list and their values stand in the text.</summary>
    public static List<Entry> Locate(byte[] bytes)
    {
        List<Entry> entries = [];
        Utf8JsonReader reader = new(bytes, Lenient);
        while (bytes.Length > 0 && reader.Read())
        {
            if (reader is not { TokenType: JsonTokenType.StartObject, CurrentDepth: 1 })
                continue;
            Dictionary<string, (int Start, int End)> values = [];
            (int begin, int last) = ((int)reader.TokenStartIndex, (int)reader.BytesConsumed);
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                string key = reader.GetString()!;
                reader.Read();
                int start = (int)reader.TokenStartIndex;
                reader.Skip();
                values[key] = (start, last = (int)reader.BytesConsumed);
            }
            entries.Add(new Entry(values, begin, last, (int)reader.BytesConsumed));
        }
        return entries;
    }

    /// <summary>Replaces parts of a text, which must not overlap.</summary>
    public static string Replace(byte[] bytes, IEnumerable<(int Start, int End, string Text)> edits)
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

    /// <param name="Values">The places of the values, by their keys.</param>
    /// <param name="LastEnd">The end of the last value.</param>
    /// <param name="End">The end of the whole record.</param>
    public sealed record Entry(Dictionary<string, (int Start, int End)> Values, int Start, int LastEnd, int End);
}
