using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Vellmarch.Shared.Requests;

/// <summary>
/// A request to the server: one record for each command, named like the command, with its parameters as public fields in the order in which
/// they are sent. A field that is <c>required</c> must be sent; one that is null is left out.
/// </summary>
public abstract record Request
{
    /// <summary>The word with which the server answers when it was not able to carry out a command. Nothing was changed then.</summary>
    public const string ServerFault = "error_Server";

    /// <summary>The word for a player whom the server does not know, as after its restart.</summary>
    public const string LoginFirst = "error_LoginFirst";

    /// <summary>The word for whoever has other keys than the server, since its owner has changed them.</summary>
    public const string OldInvitation = "error_OldInvitation";

    /// <summary>The word for an order by tables that the server no longer has: its price may be another one now.</summary>
    public const string NewTables = "Rules_newTables";

    /// <summary>The word for a way that costs more action points than the player has agreed to.</summary>
    public const string CostsMore = "Deploy_costsMore";

    /// <summary>The word for an order by an older view than that of another device. The client then has to look again.</summary>
    public const string OtherDevice = "error_OtherDevice";

    /// <summary>The name under which a command is sent.</summary>
    public static string NameOf(Type request) => request.GetCustomAttribute<CommandNameAttribute>()?.Name ?? request.Name;

    /// <summary>Whether a command may run again when its request is repeated.</summary>
    public static bool MayRunAgain(Type request) => request.IsDefined(typeof(MayRunAgainAttribute), inherit: false);

    /// <summary>Whether a command only brings something to read.</summary>
    public static bool OnlyReads(Type request) => request.GetCustomAttribute<MayRunAgainAttribute>() is { TakesPart: false };

    /// <summary>The parameters to send, by name. A null is only sent with <see cref="SentAsNullAttribute"/>.</summary>
    public Dictionary<string, object?> Parameters()
    {
        Dictionary<string, object?> sent = [];
        foreach (JsonPropertyInfo field in Json.Options.GetTypeInfo(GetType()).Properties.OrderBy(static field => field.Order))
        {
            object? value = field.Get?.Invoke(this);
            if (field.IsExtensionData)
            {
                foreach ((string name, JsonElement other) in (Dictionary<string, JsonElement>?)value ?? [])
                    sent[name] = other;
            }
            else if (value != null || field.AttributeProvider?.IsDefined(typeof(SentAsNullAttribute), false) == true)
            {
                sent[field.Name] = value;
            }
        }
        return sent;
    }
}

/// <typeparam name="TReply">The type of the reply; a string is taken unchanged.</typeparam>
public abstract record Request<TReply> : Request
    where TReply : class;

/// <summary>Gives a command another name than its record.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CommandNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// Marks a command that can run again when its request is repeated. All others run once, and the repeated request gets the first answer,
/// which the server stores until then.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MayRunAgainAttribute : Attribute
{
    /// <summary>Whether it is a step of something that several players do together, and not only brings something to read.</summary>
    public bool TakesPart { get; init; }
}

/// <summary>Marks a parameter that is sent even when it is null.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SentAsNullAttribute : Attribute;
