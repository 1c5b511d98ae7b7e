using System.Reflection;
using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Gateway;

/// <summary>All commands by name, as the classes of this project tell.</summary>
public static class CommandList
{
    /// <summary>Parameters are stricter than other records: a null where a value belongs is refused.</summary>
    private static readonly JsonSerializerOptions Strict = new(Json.Options) { RespectNullableAnnotations = true };

    private static readonly Dictionary<string, Type> Types = typeof(Command).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Command)))
        .ToDictionary(type => type.GetCustomAttribute<CommandNameAttribute>()?.Name ?? type.Name);

    /// <summary>The command with its parameters filled in.</summary>
    /// <exception cref="Refusal">There is no such command, or the parameters do not fit it.</exception>
    public static Command Make(string name, JsonElement parameters)
    {
        if (!Types.TryGetValue(name, out Type? type))
            throw new Refusal("error_UnknownCommand");
        Refusal.Unless(!HasGaps(parameters));
        try
        {
            return (Command)parameters.Deserialize(type, Strict)!;
        }
        catch (Exception problem) when (problem is JsonException or FormatException or InvalidOperationException)
        {
            throw new Refusal(Refusal.BadRequest);
        }
    }

    /// <summary>Whether a list somewhere in the parameters holds a null.</summary>
    private static bool HasGaps(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Array => value.EnumerateArray().Any(static item => item.ValueKind == JsonValueKind.Null || HasGaps(item)),
        JsonValueKind.Object => value.EnumerateObject().Any(static property => HasGaps(property.Value)),
        _ => false,
    };
}
