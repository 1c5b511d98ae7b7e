using Vellmarch.Tests.Client;
using Vellmarch.Ui.Web;

namespace Vellmarch.Tests.Ui.Web;

public class WebDocumentTests : ClientTest
{
    private static readonly Uri Here = new("http://127.0.0.1:12321/web/news/goats");

    [Fact]
    public void A_page_becomes_titles_texts_lists_links_tables_and_pictures()
    {
        WebDocument page = WebDocument.Read("""
            <html><head><title>Goats</title><meta name="game" content="startBGM_base2"><style>p { color: red }</style></head>
            <body><h1>Goats</h1><p>The <b>gate</b>
              is   <i>open</i>.<script>alert(1)</script></p><ol><li>One</li><li>See <a href="who">who</a></li></ol>
            <img src="/files/pictures/UI/BG/goat_gate"><table><tr><th>Place</th></tr><tr class="own"><td class="number">1</td></tr></table>
            <p><a class="key" href="game:startQuest_x">Go</a></p>
            """, Here);

        Assert.Equal(("Goats", "startBGM_base2"), (page.Title, page.Opening));
        WebText[] texts = [.. page.Parts.OfType<WebText>()];
        Assert.Equal(["", "1.", "2."], texts.Select(static text => text.Mark));
        Assert.Matches(@"^The \[\w{6}\]gate\[-\] is \[i\]open\[/i\]\.$", texts[0].Words);
        WebLink link = Assert.Single(texts[2].Links);
        Assert.Equal(("who", "http://127.0.0.1:12321/web/news/who"), (texts[2].Words[link.Start..link.End], link.Address));
        Assert.Equal("http://127.0.0.1:12321/files/pictures/UI/BG/goat_gate", Assert.Single(page.Parts.OfType<WebPicture>()).Address);
        WebTable table = Assert.Single(page.Parts.OfType<WebTable>());
        Assert.Equal([(true, false), (false, true)], table.Rows.Select(static row => (row.IsHead, row.IsOwn)));
        Assert.Equal(new WebKey("Go", "game:startQuest_x"), Assert.Single(page.Parts.OfType<WebKey>()));
    }

    /// <summary>Names of players can contain what looks like the marks of the game's own texts.</summary>
    [Theory, InlineData("[s]Tom[/s]"), InlineData("[FF0000]Tom"), InlineData("[-]Tom"), InlineData("[i]")]
    public void Marks_in_a_page_are_only_text(string name)
    {
        WebText text = Assert.IsType<WebText>(Assert.Single(WebDocument.Read($"<p><b>{name}</b>, hello</p>", Here).Parts));
        List<Vellmarch.Engine.Interface.Text.MarkedCharacter> seen = [];
        Vellmarch.Engine.Interface.Text.Markup.Read(text.Words, marks: true, seen);
        Assert.Equal(name + ", hello", string.Concat(seen.Select(static letter => (char)letter.CodePoint)));
    }

    [Theory, InlineData(300, "MMM d, HH:mm"), InlineData(400, "MMM d, yyyy")]
    public void Moments_follow_the_clock_of_the_player(int daysAgo, string form)
    {
        LanguageLoader.GetInstance().UpdateEntries("""{"Date_moment":"MMM d, HH:mm","Date_lastYear":"MMM d, yyyy"}""");
        DateTimeOffset moment = Clock.Now.AddDays(-daysAgo).ToOffset(TimeSpan.FromHours(8));
        WebTable table = Assert.IsType<WebTable>(Assert.Single(WebDocument.Read(
            $"<table><tr><td><time datetime='{moment:yyyy-MM-ddTHH:mm:sszzz}'>2026-12-25 00:40</time></td></tr></table>", Here).Parts));
        Assert.Equal(moment.LocalDateTime.ToString(form), Assert.Single(Assert.Single(table.Rows).Cells).Words);
    }

    [Theory, InlineData("<p>Soup"), InlineData("</div><table><tr><td>Soup"), InlineData("Soup<"), InlineData("<a href='::'>Soup</a>")]
    public void Broken_markup_still_shows_its_text(string html) => Assert.NotEmpty(WebDocument.Read(html, Here).Parts);
}
