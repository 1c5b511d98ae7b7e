using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Stories;

/// <summary>The path through a story, without any display. The game, previews and checks of stories all use it.</summary>
public sealed class StoryWalk
{
    private readonly Action<string> complain;

    /// <param name="gender">The gender of the player's figure, on which some stories depend; null without one.</param>
    /// <param name="complain">Receives messages about links without a target.</param>
    public StoryWalk(IReadOnlyList<EventNode> nodes, int? gender, Action<string>? complain = null)
    {
        Nodes = nodes;
        this.complain = complain ?? (static _ => { });
        for (int i = 0; i < nodes.Count; i++)
        {
            EventNode node = nodes[i];
            node.next = Find(node.TagFor(gender) ?? node.to) ?? nodes.ElementAtOrDefault(i + 1);
            foreach (EventNodeOption answer in node.option ?? [])
                answer.next = Find(answer.TagFor(gender)) ?? Find(answer.to ?? "");
        }
        Begin();
    }

    public IReadOnlyList<EventNode> Nodes { get; }

    /// <summary>The current step; null when the story is over.</summary>
    public EventNode? Current { get; private set; }

    public void Begin() => Current = Nodes.Count > 0 ? Nodes[0] : null;

    /// <summary>The steps from here on: commands, up to the line or the question at which the story waits for the player.</summary>
    public IEnumerable<EventNode> Read()
    {
        for (int commands = 0; Current is { } node; Current = node.next)
        {
            yield return node;
            if (node.Waits)
                yield break;
            if (++commands <= Nodes.Count)
                continue;
            complain("The story's commands lead in a circle.");
            Current = null;
            yield break;
        }
    }

    /// <summary>Continues after the player has read the line.</summary>
    public void GoOn() => Current = Current?.next;

    /// <summary>Continues with the player's answer. One without a next step ends the story.</summary>
    public void Answer(int index)
    {
        EventNodeOption? answer = Current?.option?.ElementAtOrDefault(index);
        if (answer is null)
            complain($"unknown index:{index}");
        Current = answer?.next;
    }

    private EventNode? Find(string? tag)
    {
        if (tag is null)
            return null;
        EventNode? found = null;
        foreach (EventNode node in Nodes)
        {
            if (node.tag is not { Length: > 0 } || node.tag != tag)
                continue;
            if (found != null)
            {
                complain($"Tag:{tag} has 2 or more.(use first)");
                return found;
            }
            found = node;
        }
        if (found is null)
            complain($"Tag:{tag} is not exist.");
        return found;
    }
}
