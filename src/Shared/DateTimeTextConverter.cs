using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellmarch.Shared;

/// <summary>Dates as tables and servers write them: "2026-05-01 12:00:00", "2026/5/1 12:00" or the standard form.</summary>
public sealed class DateTimeTextConverter : JsonConverter<DateTime>
{
    /// <summary>Parses a date independently of the machine's language; false for a text without a date.</summary>
    public static bool TryParse(string? text, out DateTime date) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AllowWhiteSpaces, out date);

    /// <summary>A date as servers write it.</summary>
    public static string ToText(DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    public override DateTime Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        string? text = reader.GetString();
        if (string.IsNullOrEmpty(text))
            return default;
        return TryParse(text, out DateTime date) ? date : throw new JsonException($"'{text}' is not a date.");
    }

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}
