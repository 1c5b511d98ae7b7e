using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Vellmarch.Shared;

/// <summary>
/// The only way in which records become JSON and back: public fields and properties by their exact names in the order of their declaration;
/// missing keys keep the constructor's value, unknown keys are ignored, enumerations are numbers.
/// </summary>
public static class Json
{
    public static readonly JsonSerializerOptions Options = Make(indented: false);

    /// <summary>For files that people read and edit.</summary>
    public static readonly JsonSerializerOptions Readable = Make(indented: true);

    public static string Write(object? value) => JsonSerializer.Serialize(value, value?.GetType() ?? typeof(object), Options);

    /// <exception cref="JsonException">The text does not fit the record.</exception>
    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options);

    /// <summary>Reads a record; false when the text is not valid.</summary>
    public static bool TryRead<T>(string? text, [NotNullWhen(true)] out T? value) => TryRead(text, out value, out _);

    /// <param name="problem">The error in the text, with its line.</param>
    public static bool TryRead<T>(string? text, [NotNullWhen(true)] out T? value, out string problem)
    {
        value = default;
        problem = "it is empty";
        if (string.IsNullOrWhiteSpace(text))
            return false;
        try
        {
            value = Read<T>(text);
            problem = value is null ? "it is null" : "";
            return value is not null;
        }
        catch (Exception error) when (IsFaultOfText(error))
        {
            problem = Tell(error);
            return false;
        }
    }

    /// <summary>Whether a text can be read as a record of this type.</summary>
    public static bool Fits(string text, Type type) => Fits(text, type, out _);

    /// <param name="problem">The error in the text, with its line.</param>
    public static bool Fits(string text, Type type, out string problem)
    {
        problem = "it is null";
        try
        {
            return JsonSerializer.Deserialize(text, type, Options) is not null;
        }
        catch (Exception error) when (IsFaultOfText(error))
        {
            problem = Tell(error);
            return false;
        }
    }

    /// <summary>What is wrong with a text. Editors count its lines from 1, the reader from 0.</summary>
    public static string Tell(Exception error) => error is JsonException { LineNumber: { } line }
        ? error.Message.Replace($"LineNumber: {line}", $"Line: {line + 1}") : error.Message;

    /// <summary>A deep copy.</summary>
    public static T Copy<T>(T value) where T : class => Read<T>(JsonSerializer.Serialize(value, Options))!;

    private static bool IsFaultOfText(Exception error) =>
        error is JsonException or InvalidOperationException or NotSupportedException or FormatException;

    private static JsonSerializerOptions Make(bool indented)
    {
        JsonSerializerOptions options = new()
        {
            IncludeFields = true,
            WriteIndented = indented,
            AllowTrailingCommas = true,
            ReadCommentHandling = JsonCommentHandling.Skip,
            NumberHandling = JsonNumberHandling.AllowReadingFromString,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { OrderAsDeclared } },
            Converters = { new AnyValueConverter(), new DateTimeTextConverter(), new EnumConverters() },
        };
        options.MakeReadOnly();
        return options;
    }

    /// <summary>
    /// Sorts members as declared: fields and properties come in separate lists, but the fields behind the properties know the true order.
    /// </summary>
    private static void OrderAsDeclared(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
            return;
        foreach (JsonPropertyInfo property in type.Properties)
        {
            if (property.AttributeProvider is not MemberInfo { DeclaringType: { } owner } member)
                continue;
            FieldInfo? field = member as FieldInfo
                ?? owner.GetField($"<{member.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);
            int depth = 0;
            for (Type? above = owner.BaseType; above != null; above = above.BaseType)
                depth++;
            property.Order = (depth << 24) + ((field?.MetadataToken ?? 0xffffff) & 0xffffff);
        }
    }

    /// <summary>Reads members of type object as plain values: texts, numbers, flags, lists and maps.</summary>
    private sealed class AnyValueConverter : JsonConverter<object>
    {
        public override object? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            switch (reader.TokenType)
            {
                case JsonTokenType.True:
                    return true;
                case JsonTokenType.False:
                    return false;
                case JsonTokenType.String:
                    return reader.GetString();
                case JsonTokenType.Number:
                    if (reader.TryGetInt32(out int small))
                        return small;
                    return reader.TryGetInt64(out long whole) ? whole : (object)reader.GetDouble();
                case JsonTokenType.StartArray:
                    return JsonSerializer.Deserialize<List<object?>>(ref reader, options);
                case JsonTokenType.StartObject:
                    return JsonSerializer.Deserialize<Dictionary<string, object?>>(ref reader, options);
                default:
                    return null;
            }
        }

        public override void Write(Utf8JsonWriter writer, object value, JsonSerializerOptions options)
        {
            if (value.GetType() == typeof(object))
            {
                writer.WriteStartObject();
                writer.WriteEndObject();
                return;
            }
            JsonSerializer.Serialize(writer, value, value.GetType(), options);
        }
    }

    /// <summary>
    /// Writes enumerations as plain numbers. The built-in converters also prepare their names, which takes a fifth of the time needed to
    /// read the master tables.
    /// </summary>
    private sealed class EnumConverters : JsonConverterFactory
    {
        public override bool CanConvert(Type typeToConvert) => typeToConvert.IsEnum && Enum.GetUnderlyingType(typeToConvert) == typeof(int);

        public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(NumberConverter<>).MakeGenericType(typeToConvert))!;

        private sealed class NumberConverter<T> : JsonConverter<T>
            where T : struct, Enum
        {
            public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
            {
                int number = reader.GetInt32();
                return Unsafe.As<int, T>(ref number);
            }

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
                writer.WriteNumberValue(Unsafe.As<T, int>(ref value));
        }
    }
}
