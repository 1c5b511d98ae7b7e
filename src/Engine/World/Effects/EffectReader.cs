using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellmarch.Engine.World;

/// <summary>
/// Reads effects from JSON. A value that varies from spark to spark is a number or a pair, one that changes with time a number,
/// a pair for start and end, or a list of [time, value]; colours are "RRGGBB". Names that do not exist are errors.
/// </summary>
public static class EffectReader
{
    private const int MostSparks = 2000;

    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        Converters =
        {
            new JsonStringEnumConverter(),
            new Reader<Spread>(static json =>
                json.ValueKind == JsonValueKind.Array ? new Spread(json[0].GetSingle(), json[1].GetSingle()) : json.GetSingle()),
            new Reader<Course>(ReadCourse),
            new Reader<Color>(static json => Color.Hex(json.GetString()!)),
            new Reader<Vector3>(static json => new(json[0].GetSingle(), json[1].GetSingle(), json[2].GetSingle())),
            new Reader<ClipMark>(static json => new(json[0].GetSingle(), json[1].GetString()!)),
        },
    };

    /// <exception cref="Exception">The text is broken; its message says where.</exception>
    public static EffectData? Read(string json)
    {
        EffectData? data = JsonSerializer.Deserialize<EffectData>(json, Options);
        foreach (Emitter? emitter in data?.Emitters ?? [])
        {
            if (emitter is null || emitter.Colors is not { Count: > 0 })
                throw new InvalidDataException("an emitter has no colours");
            if (!(Math.Max(emitter.Count, emitter.Rate) <= MostSparks))
                throw new InvalidDataException($"an emitter gives more than {MostSparks} sparks");
        }
        return data;
    }

    private static Course ReadCourse(JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.Array)
            return json.GetSingle();
        return json[0].ValueKind == JsonValueKind.Array
            ? new Course([.. json.EnumerateArray().Select(key => (key[0].GetSingle(), key[1].GetSingle()))])
            : new Course((0, json[0].GetSingle()), (1, json[1].GetSingle()));
    }

    private sealed class Reader<T>(Func<JsonElement, T> read) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            using JsonDocument json = JsonDocument.ParseValue(ref reader);
            return read(json.RootElement);
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
