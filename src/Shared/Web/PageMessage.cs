using System.Text.RegularExpressions;

namespace Vellmarch.Shared.Web;

/// <summary>
/// What a page of the server can tell the game that shows it: a keyword, and for some of them a text behind it. Pages send messages with
/// links that begin with <see cref="Scheme"/>, and one as soon as they are shown with a "meta" named <see cref="Opening"/>. Browsers
/// ignore both.
/// </summary>
public static partial class PageMessage
{
    public const string Scheme = "game:", Opening = "game";

    public const string UpdateUserData = "updateUserData", BackToHomePage = "backToHomePage", StartBGM = "startBGM_",
        StartQuest = "startQuest_";

    /// <summary>The stage that a page starts; -1 for an area or stage that it doesn't name.</summary>
    public sealed class WebQuest
    {
        public int aid { get; set; } = -1;
        public int sid { get; set; } = -1;
    }

    /// <summary>The address of a link that leads to a stage.</summary>
    public static string ToStage(int area, int stage) =>
        Scheme + Uri.EscapeDataString(StartQuest + Json.Write(new WebQuest { aid = area, sid = stage }));

    /// <summary>The address of a link as people write it: "stage:1-3" leads to a stage, all others are what they are.</summary>
    public static string Expand(string link) =>
        StageLink().Match(link) is { Success: true } stage
            && int.TryParse(stage.Groups[1].ValueSpan, out int area) && int.TryParse(stage.Groups[2].ValueSpan, out int number)
            ? ToStage(area, number) : link;

    /// <summary>The same for all links of a page that people have written as HTML.</summary>
    public static string ExpandAll(string html) => StageLinks().Replace(html, static link => Expand(link.Value));

    [GeneratedRegex("""(?<=\bhref\s*=\s*["']?)stage:\d+-\d+""", RegexOptions.IgnoreCase)]
    private static partial Regex StageLinks();

    [GeneratedRegex(@"^stage:(\d+)-(\d+)$")]
    private static partial Regex StageLink();
}
