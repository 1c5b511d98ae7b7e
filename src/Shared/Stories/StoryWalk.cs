using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Stories;

/// <summary>
/// The way through a story, without anything of its show. Whoever tells one, previews one or looks for faults in one walks the
/// same way.
/// </summary>
public sealed class StoryWalk
{
    private readonly Action<string> complain;

    /// <param name="gender">That of the player's figure, for whom some stories go another way; null without one.</param>
    /// <param name="complain">Hears of links that lead nowhere.</param>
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

    /// <summary>The step that is being played; null when the story is over.</summary>
    public EventNode? Current { get; private set; }

    public void Begin() => Current = Nodes.Count > 0 ? Nodes[0] : null;

    /// <summary>The steps from here on: commands, and the line or the question on which the story waits for the player.</summary>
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

    /// <summary>The player has read the line.</summary>
    public void GoOn() => Current = Current?.next;

    /// <summary>The player has given an answer. One that leads nowhere ends the story.</summary>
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
