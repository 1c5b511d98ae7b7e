using System.Net;
using System.Text;
using Vellmarch.Shared.Web;

namespace Vellmarch.Tests.Server;

/// <summary>The pages of the server, as a browser or the game gets them.</summary>
public class WebTests : RealWorld
{
    private readonly string content = Directory.CreateTempSubdirectory("world").FullName;

    /// <summary>The real world with news of its own.</summary>
    protected override string ContentFolder => content;

    public override Task InitializeAsync()
    {
        WorldCopy.Make(content);
        return base.InitializeAsync();
    }

    [Fact]
    public async Task News_appear_and_change_without_a_restart_and_end_by_themselves()
    {
        using TestClient reader = Client();
        Write("goats", "title: Goats <loose>\nfrom: 2026-04-30\nto: 2026-05-03\nmusic: base2\n\nThe *gate*. [Help](stage:1-2)");
        Write("later", "title: Not yet\nfrom: 2026-06-01\n\nSoon.");
        string list = await Read(reader, "news");
        Assert.Contains("Goats &lt;loose&gt;", list);
        Assert.DoesNotContain("Not yet", list);
        string page = await Read(reader, "news/goats");
        Assert.Contains("<em>gate</em>", page);
        Assert.Contains(PageMessage.ToStage(1, 2), page);
        Assert.Contains("content=\"startBGM_base2\"", page);
        await Assert.ThrowsAsync<HttpRequestException>(() => Read(reader, "news/later"));

        Write("who", "title: Who did it\npicture: a goat.png\n\n<a href='stage:1-2'>Help</a>", ".html");
        File.WriteAllBytes(Path.Combine(content, "News", "a goat.png"), [1, 2, 3]);
        Time.Moment += TimeSpan.FromMinutes(1);
        Assert.Contains("src=\"/web/news/a%20goat.png\"", await Read(reader, "news"));
        Assert.Equal([1, 2, 3], await reader.Get("web/news/a%20goat.png"));
        Assert.Contains(PageMessage.ToStage(1, 2), await Read(reader, "news/who"));

        Write("goats", "title: All goats are home\n\nThanks.");
        string goats = Path.Combine(content, "News", "goats.md");
        File.SetLastWriteTimeUtc(goats, DateTime.UtcNow.AddMinutes(1));
        Time.Moment += TimeSpan.FromMinutes(1);
        Assert.Contains("All goats are home", await Read(reader, "news"));

        // While an editor holds the file, its last text stays.
        using (File.Open(goats, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            File.SetLastWriteTimeUtc(goats, DateTime.UtcNow.AddMinutes(2));
            Time.Moment += TimeSpan.FromMinutes(1);
            Assert.Contains("All goats are home", await Read(reader, "news"));
        }
    }

    [Fact]
    public async Task A_page_knows_its_reader_by_a_ticket_for_some_minutes_and_never_by_an_id()
    {
        using TestClient player = await Player();
        Assert.Contains("Open this page in the game", await Read(player, $"draws?uid={player.UID}"));
        await player.Call("Lottery", new { lotteryID = 1, combo = false, comboAmount = 1 });
        string ticket = WebUtility.UrlEncode((await player.Call("GetWebTicket")).Text);
        string own = await Read(player, "draws?ticket=" + ticket);
        Assert.DoesNotContain("Open this page in the game", own);
        Assert.Contains("<td><time datetime=\"2026-05-01T", own);
        // What others see is not what the last reader saw.
        Assert.Contains("Open this page in the game", await Read(player, "draws"));
        Assert.Contains("Open this page in the game", await Read(player, $"draws?ticket={ticket[..^4]}AAAA"));
        // Ell rings at the door only after a stage that this player has not won.
        Assert.Contains("Ell,", await Read(player, "bell/1"));
        Assert.DoesNotContain("Ell,", await Read(player, "bell/1?ticket=" + ticket));
        Time.Moment += TimeSpan.FromMinutes(11);
        Assert.Contains("Open this page in the game", await Read(player, "draws?ticket=" + ticket));
    }

    [Fact]
    public async Task Every_page_can_be_read_and_names_of_players_are_only_text()
    {
        using TestClient player = await Player();
        Server.Parts.Database.Do(work => work.Get<AvatarObject>(player.UID).name = "<b>x");
        await player.Call("GetArenaDataAndList");
        Server.Parts.Database.Do(work => work.Get<Vellmarch.Server.Arena.PvPStanding>(player.UID).score = 9999);
        string ticket = WebUtility.UrlEncode((await player.Call("GetWebTicket")).Text);
        foreach (string page in new[]
        {
            "news", "event/5001", "bell/1", "draws", "club", "guild/rules", "guild/ranking", "arena/ranking", "arena/rules",
            "arena/rewards", "legions/rules",
        })
        {
            string text = await Read(player, $"{page}?ticket={ticket}");
            Assert.DoesNotContain("<b>x", text);
            Assert.DoesNotContain("Web_", text);
        }
        Assert.Contains("&lt;b&gt;x", await Read(player, "arena/ranking"));
        // A guild reaches its second level where the first one ends.
        Assert.Contains("<td class=\"number\">2</td><td class=\"number\">1,000</td>", await Read(player, "guild/rules"));
        foreach (string wrong in new[] { "", "none", "news/../../Server/GiftCodes", "news/%2e%2e%2fServer%2fShop.json", "bell/x" })
            await Assert.ThrowsAsync<HttpRequestException>(() => Read(player, wrong));
    }

    private void Write(string name, string text, string ending = ".md")
    {
        Directory.CreateDirectory(Path.Combine(content, "News"));
        File.WriteAllText(Path.Combine(content, "News", name + ending), text);
    }

    private static async Task<string> Read(TestClient reader, string page) => Encoding.UTF8.GetString(await reader.Get("web/" + page));
}
