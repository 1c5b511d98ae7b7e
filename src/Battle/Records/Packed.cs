using System.Text;
using System.Text.Json;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Battle;

/// <summary>Settings and orders as short texts, to send them between clients and servers.</summary>
public static class Packed
{
    /// <summary>The size limit; the longest battles take half of it.</summary>
    private const int MostBytes = 1 << 20;

    public static string Write<T>(T value) =>
        Convert.ToBase64String(DeEncode.Compress(JsonSerializer.SerializeToUtf8Bytes(value, Json.Options)));

    /// <exception cref="FormatException">The text is no such record, or far too long.</exception>
    public static T Read<T>(string text) where T : class => Read(text, Json.Read<T>);

    /// <summary>Reads a list. One that is too long is refused before any of its entries is made.</summary>
    /// <exception cref="FormatException">The text is no such list, or too long.</exception>
    public static List<T> ReadList<T>(string text, int most) => Read(text, json =>
        Json.Read<JsonElement>(json) is { ValueKind: JsonValueKind.Array } list && list.GetArrayLength() <= most
            ? list.Deserialize<List<T>>(Json.Options)
            : null);

    private static T Read<T>(string text, Func<string, T?> read) where T : class
    {
        try
        {
            string json = Encoding.UTF8.GetString(DeEncode.Decompress(Convert.FromBase64String(text), MostBytes));
            return read(json) ?? throw new FormatException("There is nothing in it that can be used.");
        }
        catch (Exception problem) when (problem is InvalidDataException or JsonException)
        {
            throw new FormatException(problem.Message, problem);
        }
    }
}
