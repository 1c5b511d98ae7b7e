using System.Globalization;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>The scripts of the story: links that lead somewhere, and stories that exist for everybody who names them.</summary>
public sealed partial class ContentCheck
{
    private const string Stories = "Event", Lessons = "Tut", Ending = ".json";

    /// <summary>Not a script: with it a borrowed unit comes.</summary>
    private const string AllyArrives = "reinforcementHasArrived";

    private void NeedsStory(string who, string story)
    {
        if (story != AllyArrives && content.Read($"{Stories}/{story}{Ending}") is null)
            faults.Add($"{who}: there is no story '{story}'");
    }

    /// <summary>What people say lies in one file for each of them, with the number that their row names.</summary>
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
    }

    private sealed record Greeting(string[] message, string dateBegin, string dateEnd);

    private void CheckStories()
    {
        foreach (string path in content.Below(Stories).Concat(content.Below(Lessons)))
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
            }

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
}
