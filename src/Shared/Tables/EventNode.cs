using System.Text.Json.Serialization;

namespace Vellmarch.Shared.Tables;

/// <summary>One step of a story script, such as content/Event/s1_1a.json: a spoken line, a command or a choice.</summary>
public sealed class EventNode
{
    /// <summary>The command that offers <see cref="option"/>.</summary>
    public const string Switch = "switch";

    /// <summary>Who speaks; nobody, when it is empty.</summary>
    public string? name { get; set; }

    public string? message { get; set; }

    /// <summary>Below 0 the last portrait stays; below 2000 it is the player's own; else a picture of a unit.</summary>
    public int faceID { get; set; } = -1;

    /// <summary>Empty for a spoken line.</summary>
    public string? command { get; set; }

    public string param { get; set; } = "";
    public string? music { get; set; }
    public string? sound { get; set; }
    public string? background { get; set; }

    // Pictures from an address: one to fetch early, and one to show.
    public string? preloadCG { get; set; }
    public string? cg { get; set; }

    /// <summary>The name by which links find this step.</summary>
    public string? tag { get; set; }

    public EventNodeOption[]? option { get; set; }

    // The tag of the step that follows; without one, it is the next in the file.
    public string? to { get; set; }
    public string? femaleTo { get; set; }
    public string? maleTo { get; set; }

    /// <summary>The step that follows, once a player has linked them.</summary>
    [JsonIgnore]
    public EventNode? next { get; set; }
}

/// <summary>An answer that the player can choose.</summary>
public sealed class EventNodeOption
{
    /// <summary>Who says it; the player, when it is empty.</summary>
    public string? name { get; set; }

    public string? message { get; set; }
    public string? to { get; set; }
    public string? femaleTo { get; set; }
    public string? maleTo { get; set; }

    [JsonIgnore]
    public EventNode? next { get; set; }
}
