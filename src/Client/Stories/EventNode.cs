using Vellmarch.Client.Data;
using Vellmarch.Engine;

namespace Vellmarch.Client.Stories;

/// <summary>A step of a story: a spoken line, or a command.</summary>
public sealed class EventNode : StoryLink
{
    public string? name { get; set; }
    public string? message { get; set; }

    /// <summary>The picture of the speaker: below 0 the one that is shown, below 2000 the player, else a unit.</summary>
    public int faceID { get; set; } = -1;

    /// <summary>Empty for a spoken line.</summary>
    public string? command { get; set; }

    public string param { get; set; } = "";
    public string? music { get; set; }
    public string? sound { get; set; }
    public string? background { get; set; }

    // Addresses of pictures on a server: one to have ready, one to show.
    public string? preloadCG { get; set; }
    public string? cg { get; set; }

    public string? tag { get; set; }
    public List<EventNodeOption>? option { get; set; }

    /// <summary>Finds out what follows what, for the player's own figure.</summary>
    public static void Link(IReadOnlyList<EventNode> nodes)
    {
        for (int i = 0; i < nodes.Count; i++)
        {
            EventNode node = nodes[i];
            node.next = Find(nodes, node.TagFor(ClientData.instance.AvatarData?.gender) ?? node.to) ?? nodes.ElementAtOrDefault(i + 1);
            foreach (EventNodeOption choice in node.option ?? [])
                choice.next = Find(nodes, choice.TagFor(ClientData.instance.AvatarData?.gender)) ?? Find(nodes, choice.to ?? "");
        }
    }

    /// <summary>Puts the player's name and title into a text.</summary>
    public static string Fill(string? text)
    {
        if (text is null || ClientData.instance.AvatarData is not { } avatar)
            return text ?? "";
        return text.Replace("<title>", Caption.Get(avatar.gender == 0 ? "TitleFemale" : "TitleMale"), StringComparison.Ordinal)
            .Replace("<name>", avatar.name, StringComparison.Ordinal);
    }

    private static EventNode? Find(IReadOnlyList<EventNode> nodes, string? tag)
    {
        if (tag is null)
            return null;
        List<EventNode> found = [.. nodes.Where(node => node.tag is { Length: > 0 } && node.tag == tag)];
        if (found.Count == 0)
            Log.Error($"Tag:{tag} is not exist.");
        else if (found.Count > 1)
            Log.Error($"Tag:{tag} has 2 or more.(use first)");
        return found.FirstOrDefault();
    }
}

/// <summary>An answer that the player can give.</summary>
public sealed class EventNodeOption : StoryLink
{
    /// <summary>Who says it; empty for the player.</summary>
    public string? name { get; set; }

    public string? message { get; set; }
}

/// <summary>Where a story goes on: for everybody, or for a woman and a man each.</summary>
public abstract class StoryLink
{
    private const int Female = 0, Male = 1;

    public string? to
    {
        get;
        set => field = value == "" ? null : value;
    }

    public string? femaleTo { get; set; }
    public string? maleTo { get; set; }

    internal EventNode? next { get; set; }

    internal string? TagFor(int? gender) => gender switch
    {
        Female when femaleTo is { Length: > 0 } => femaleTo,
        Male when maleTo is { Length: > 0 } => maleTo,
        _ => null,
    };
}
