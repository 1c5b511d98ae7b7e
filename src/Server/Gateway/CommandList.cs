using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Gateway;

/// <summary>All commands by name, found among the classes of this project.</summary>
public static class CommandList
{
    /// <summary>The length limit of lists: more than anybody owns of one kind.</summary>
    private const int LongestList = 2000;

    /// <summary>Parameters are stricter than other records: a null where a value belongs is refused.</summary>
    private static readonly JsonSerializerOptions Strict = new(Json.Options) { RespectNullableAnnotations = true };

    private static readonly Dictionary<string, Entry> Entries = typeof(Command).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(Command)))
        .Select(static type => new Entry(type, RequestOf(type), type.GetConstructors()[0].GetParameters().Length > 0))
        .ToDictionary(static entry => Requests.Request.NameOf(entry.Request));

    /// <summary>The commands by their names in requests, each with the record of its parameters.</summary>
    public static IEnumerable<(string Name, Type Request)> All => Entries.Select(static pair => (pair.Key, pair.Value.Request));

    private sealed record Entry(Type Command, Type Request, bool TakesRequest)
    {
        public bool MayRunAgain { get; } = Requests.Request.MayRunAgain(Request);
    }

    /// <summary>Whether a command can run again when its request is repeated.</summary>
    public static bool MayRunAgain(string name) => Entries[name].MayRunAgain;

    /// <summary>The command with its parameters filled in.</summary>
    /// <exception cref="Refusal">There is no such command, or the parameters do not fit it.</exception>
    public static Command Make(string name, JsonElement parameters)
    {
        if (!Entries.TryGetValue(name, out Entry? entry))
            throw new Refusal("error_UnknownCommand");
        Refusal.Unless(IsSound(parameters));
        try
        {
            object request = parameters.Deserialize(entry.Request, Strict)!;
            return (Command)Activator.CreateInstance(entry.Command, entry.TakesRequest ? [request] : [])!;
        }
        catch (Exception problem) when (problem is JsonException or FormatException or InvalidOperationException)
        {
            throw new Refusal(Refusal.BadRequest);
        }
    }

    private static Type RequestOf(Type command) =>
        typeof(Requests.Request).Assembly.GetType($"{typeof(Requests.Request).Namespace}.{command.Name}")
        ?? throw new InvalidOperationException($"The command {command.Name} has no record in {typeof(Requests.Request).Namespace}.");

    /// <summary>Whether no list in the parameters is longer than any that clients send, and none holds a null.</summary>
    private static bool IsSound(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Array => value.GetArrayLength() <= LongestList
            && value.EnumerateArray().All(static item => item.ValueKind != JsonValueKind.Null && IsSound(item)),
        JsonValueKind.Object => value.EnumerateObject().All(static property => IsSound(property.Value)),
        _ => true,
    };
}
