using System.Text.Json.Serialization;
using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Tables;

/// <summary>A step of a story, such as content/Event/s1_1a.json: a spoken line, or a command.</summary>
public class EventNode : StoryLink
{
    /// <summary>The command that offers <see cref="option"/>.</summary>
    public const string Switch = "switch";

    /// <summary>In place of a picture: takes the last one away.</summary>
    public const string NoPicture = "clear";

    /// <summary>In place of a background: nothing but the dark.</summary>
    public const string Darkness = "0";

    /// <summary>The face of the narrator, who has no picture.</summary>
    public const int Narrator = 4900;

    /// <summary>The faces of one person differ by multiples of this, one for each mood.</summary>
    public const int Moods = 10000;

    /// <summary>The speaker's name; empty for none.</summary>
    public string? name { get; set; }

    public string? message { get; set; }

    /// <summary>The speaker's picture: below 0 the current one, below 2000 the player, else a unit.</summary>
    public int faceID { get; set; } = -1;

    /// <summary>Empty for a spoken line.</summary>
    public string? command { get; set; }

    /// <summary>The parameter of a command. For a spoken line, the name of the button that it explains.</summary>
    public string param { get; set; } = "";

    public string? music { get; set; }
    public string? sound { get; set; }
    public string? background { get; set; }

    // Pictures, by their path such as "UI/BG/summit" or their address on the server: one to preload, one to show.
    public string? preloadCG { get; set; }
    public string? cg { get; set; }

    /// <summary>The name by which links find this step.</summary>
    public string? tag { get; set; }

    public List<EventNodeOption>? option { get; set; }

    /// <summary>
    /// Whether the story stops here until the player has read a line or given an answer; other commands continue at once.
    /// </summary>
    [JsonIgnore]
    public bool Waits => command is null or "" or Switch;
}

/// <summary>An answer that the player can give.</summary>
public sealed class EventNodeOption : StoryLink
{
    /// <summary>The speaker; empty for the player.</summary>
    public string? name { get; set; }

    public string? message { get; set; }
}

/// <summary>The next step of a story: one for all players, or separate ones for a female and a male figure.</summary>
public abstract class StoryLink
{
    public string? to
    {
        get;
        set => field = value == "" ? null : value;
    }

    public string? femaleTo { get; set; }
    public string? maleTo { get; set; }

    /// <summary>The step that follows, once the story has been linked for a player.</summary>
    [JsonIgnore]
    public EventNode? next { get; set; }

    public string? TagFor(int? gender) => gender switch
    {
        AvatarObject.Female when femaleTo is { Length: > 0 } => femaleTo,
        AvatarObject.Male when maleTo is { Length: > 0 } => maleTo,
        _ => null,
    };
}
