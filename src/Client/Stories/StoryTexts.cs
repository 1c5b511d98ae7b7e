using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Stories;

/// <summary>Fits a story to the player who is told it.</summary>
public static class StoryTexts
{
    extension(EventNode)
    {
        /// <summary>Finds out what follows what, for the player's own figure.</summary>
        public static void Link(IReadOnlyList<EventNode> nodes)
        {
            int? gender = ClientData.instance.AvatarData?.gender;
            for (int i = 0; i < nodes.Count; i++)
            {
                EventNode node = nodes[i];
                node.next = Find(nodes, node.TagFor(gender) ?? node.to) ?? nodes.ElementAtOrDefault(i + 1);
                foreach (EventNodeOption choice in node.option ?? [])
                    choice.next = Find(nodes, choice.TagFor(gender)) ?? Find(nodes, choice.to ?? "");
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
