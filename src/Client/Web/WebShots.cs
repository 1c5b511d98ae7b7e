using Vellmarch.Client.App;

namespace Vellmarch.Client.Web;

internal static class WebShots
{
    [AddsShots]
    public static void Add()
    {
        foreach (string page in new[]
        {
            "news", "news/welcome", "event/5001", "bell/1", "draws", "club", "guild/rules", "guild/ranking", "arena/ranking",
            "arena/rules", "arena/rewards", "legions/rules",
        })
            Shots.AddPage($"web-{page.Replace('/', '-')}", () => WebViewPage.OpenActivityDetail("web/" + page));
    }
}
