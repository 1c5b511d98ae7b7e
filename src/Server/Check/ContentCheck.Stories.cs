using System.Globalization;
using Vellmarch.Shared.Stories;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>Checks the story scripts: every path must end, speakers need a portrait, and referenced stories must exist.</summary>
public sealed partial class ContentCheck
{
    private const string Stories = "Event", Ending = ".json";

    /// <summary>Folders with scripts: story scenes, tutorials, and the letters and tales of companions.</summary>
    private static readonly string[] Scripts = [Stories, "Tut", "Gacha"];

    private void NeedsStory(string who, string story)
    {
        if (story != Event.AllyArrives && !content.Has((story.Contains('/') ? story : $"{Stories}/{story}") + Ending))
            faults.Add($"{who}: there is no story '{story}'");
    }

    /// <summary>Checks the units' dialogs: one file for each unit, with the number in its row.</summary>
    private void CheckDialogs()
    {
        HashSet<string> speakers = [.. units.Rows.Select(static unit => unit.CV_Dialog.ToString(CultureInfo.InvariantCulture))];
        foreach (string folder in new[] { "BaseDialog", "BattleDialog", "GreetingDialog", "StoryDialog" })
        {
            foreach (string path in content.Below(folder))
            {
                if (!speakers.Contains(Path.GetFileNameWithoutExtension(path).Replace("gt_", "", StringComparison.Ordinal)))
                    faults.Add($"{path}: nobody says this");
                _ = folder switch
                {
                    "GreetingDialog" => (object?)Read<Greeting[]>(path),
                    "StoryDialog" => Read<Dictionary<string, string>>(path),
                    _ => Read<Dictionary<string, string[]>>(path),
                };
            }
        }
        foreach (string path in content.Below("StaticData/TipsDialog"))
            _ = Read<Dictionary<string, string[]>>(path);
    }

    private sealed record Greeting(string[] message, string dateBegin, string dateEnd);

    private void CheckStories()
    {
        foreach (string path in Scripts.SelectMany(content.Below))
        {
            EventNode[] nodes = Read<EventNode[]>(path) ?? [];
            HashSet<string> tags = [];
            foreach (string tag in nodes.Select(static node => node.tag).OfType<string>().Where(tag => !tags.Add(tag)))
                faults.Add($"{path}: the tag '{tag}' stands there twice");
            foreach (EventNode node in nodes)
            {
                if ((node.command == EventNode.Switch) != node.option is { Count: > 0 })
                    faults.Add($"{path}: answers and the command '{EventNode.Switch}' belong together");
                foreach (EventNodeOption answer in node.option ?? [])
                {
                    if (string.IsNullOrEmpty(answer.to))
                        faults.Add($"{path}: nothing follows the answer '{answer.message}'");
                    NeedTags([answer.to, answer.femaleTo, answer.maleTo]);
                }
                NeedTags([node.to, node.femaleTo, node.maleTo]);
                if (!string.IsNullOrEmpty(node.name) && !HasPortrait(node.faceID))
                    faults.Add($"{path}: {node.name} has no portrait at '{node.message}'");
                // Full addresses are those of pictures from a server.
                foreach (string picture in new[] { node.cg, node.preloadCG }.OfType<string>())
                {
                    if (picture is not ("" or EventNode.NoPicture) && !picture.Contains("://") && !assets.Has(picture))
                        faults.Add($"{path}: there is no picture '{picture}'");
                }
            }
            CheckWays(path, nodes);

            void NeedTags(string?[] links)
            {
                foreach (string link in links.OfType<string>().Where(link => link != "" && !tags.Contains(link)))
                    faults.Add($"{path}: nothing has the tag '{link}'");
            }
        }
        foreach (PlotReviewDataInfo row in Read<PlotReviewDataInfo[]>("StaticData/PlotReview.txt") ?? [])
        {
            string who = $"PlotReview.txt {row.storyName}";
            foreach (string caption in new[] { row.classify, row.activityName, row.storyName }.OfType<string>())
                NeedsCaption(who, caption);
            foreach (string story in row.fileName ?? [])
                NeedsStory(who, story);
        }
    }

    private bool HasPortrait(int face) => UnitDataObject.IsMyMainUnit(face)
        || face >= 0 && face != EventNode.Narrator && assets.Has(string.Create(CultureInfo.InvariantCulture, $"Unit/Image/{face}"));

    /// <summary>Follows every path through a story, as a woman and as a man: each must end, and each line must be reachable.</summary>
    private void CheckWays(string path, EventNode[] nodes)
    {
        HashSet<EventNode> told = [];
        foreach (int gender in (int[])[0, 1])
        {
            StoryWalk walk = new(nodes, gender);
            HashSet<EventNode> reached = [], ending = [];
            Queue<EventNode?> ahead = new([walk.Current]);
            while (ahead.TryDequeue(out EventNode? node))
            {
                if (node is null || !reached.Add(node))
                    continue;
                foreach (EventNode? next in WaysFrom(node))
                    ahead.Enqueue(next);
            }
            for (int before = -1; before != ending.Count;)
            {
                before = ending.Count;
                ending.UnionWith(reached.Where(node => WaysFrom(node).Any(next => next is null || ending.Contains(next))).ToArray());
            }
            if (reached.FirstOrDefault(node => !ending.Contains(node)) is { } lost)
                faults.Add($"{path}: the story never ends after '{lost.message ?? lost.command}'");
            told.UnionWith(reached);
        }
        foreach (EventNode node in nodes.Except(told))
            faults.Add($"{path}: '{node.message ?? node.command}' is never told");

        static IEnumerable<EventNode?> WaysFrom(EventNode node) =>
            node.option is { Count: > 0 } answers ? answers.Select(static answer => answer.next) : [node.next];
    }
}
