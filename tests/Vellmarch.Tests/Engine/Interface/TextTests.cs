using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Tests.Engine.Interface;

public class TextTests : EngineTest
{
    private static readonly TextStyle Style = TextStyle.Plain;

    private static string[] LinesOf(string text, float width, int maxLines = 0, bool evenly = false)
    {
        TextLayout layout = TextSetter.Set(text, Style, width, maxLines, evenly: evenly);
        return [.. layout.Lines.Select(line => text[line.TextStart..line.TextEnd].TrimEnd())];
    }

    [Fact]
    public void Lines_break_between_words_and_between_ideographs_but_not_before_their_stops()
    {
        float word = TextSetter.Set("seven lamps", Style).Width + 1, sign = TextSetter.Set("確定取", Style).Width + 1;
        Assert.Equal(["seven lamps", "burn on the", "old road"], LinesOf("seven lamps burn on the old road", word));
        Assert.Equal(["a", "", "b"], LinesOf("a\n\nb", 500));
        Assert.Equal(["確定取", "消確", "定。"], LinesOf("確定取消確定。", sign).Take(1)
            .Concat(LinesOf("消確定。", TextSetter.Set("消確定", Style).Width + 1)).ToArray());
        // A word that is too long for any line is parted at its hyphen, or broken rather than lost.
        Assert.Equal(["Storm-", "Lamp"], LinesOf("Storm-Lamp", TextSetter.Set("Storm-L", Style).Width));
        Assert.Equal(["a", "Storm-Lamp"], LinesOf("a Storm-Lamp", TextSetter.Set("Storm-Lamp", Style).Width + 1));
        Assert.Equal("unbreakable", string.Concat(LinesOf("unbreakable", 40)));
    }

    [Fact]
    public void Even_lines_leave_no_word_alone_and_part_none()
    {
        const string Lamps = "seven lamps burn on the old road";
        float width = TextSetter.Set("seven lamps burn on the old", Style).Width + 1;
        Assert.Equal(["seven lamps burn", "on the old road", "and out"], LinesOf($"{Lamps}\nand out", width, evenly: true));
        float word = TextSetter.Set("unbreakable", Style).Width + 1;
        Assert.Equal(["an", "unbreakable", "a"], LinesOf("an unbreakable a", word, evenly: true));
        Assert.Equal(LinesOf("unbreakable", 40), LinesOf("unbreakable", 40, evenly: true));
        // What is cut off anyway uses all the room that there is.
        Assert.Equal(LinesOf(Lamps, word, 2), LinesOf(Lamps, word, 2, evenly: true));
    }

    [Theory]
    [InlineData("Lend יעל to Ada", "Lend לעי to Ada")]
    [InlineData("יעל, דן: 7", "ןד ,לעי: 7")]
    [InlineData("מחר ב-20:30 כאן", "ןאכ 20:30-ב רחמ")]
    [InlineData("محمد ١٢ علي", "يلع ١٢ دمحم")]
    public void Hebrew_and_Arabic_words_run_from_right_to_left(string text, string seen)
    {
        TextLayout layout = TextSetter.Set(text, Style);
        Assert.Equal(seen, string.Concat(layout.Glyphs.OrderBy(glyph => glyph.X).Select(glyph => text[glyph.Index])));
        string word = text[^3..];
        TextLayout written = TextSetter.Set(word, Style);
        int[] places = [0, 1, 2, 3];
        Assert.Equal(places, places.Select(place => written.IndexAt(0, written.CaretAt(place).X)));
    }

    [Fact]
    public void Marks_colour_strike_and_slant_and_stand_inside_each_other()
    {
        List<MarkedCharacter> read = [];
        Markup.Read("a[FF0000]b[0000FF]c[-]d[-][s]e[i]f[/i][/s] [x] [12", true, read);
        Assert.Equal("abcdef [x] [12", string.Concat(read.Select(letter => (char)letter.CodePoint)));
        Assert.Equal([null, "FF0000FF", "0000FFFF", "FF0000FF", null, null], read.Take(6).Select(letter => letter.Color?.ToString()));
        Assert.Equal([LetterMarks.Struck, LetterMarks.Struck | LetterMarks.Italic], read.Skip(4).Take(2).Select(letter => letter.Marks));
        Assert.Equal("[FF0000]b[-]", new Label { Text = "[FF0000]b[-]", ReadsMarks = false }.Text);
        Assert.True(new Label { Text = "[FF0000]b[-]", ReadsMarks = false }.Width > 3 * new Label { Text = "[FF0000]b[-]" }.Width);
    }

    [Fact]
    public void A_label_keeps_to_its_limits_in_the_way_it_was_told()
    {
        const string text = "Somebody has to light the lamps on the long road to the drowned mill";
        Label free = new() { Text = text };
        Assert.Equal(free.TextSize.X, free.Width);
        Label shrunk = new() { Text = text, Width = free.Width * 0.7f };
        Assert.InRange(shrunk.TextSize.X, shrunk.Width * 0.95f, shrunk.Width + 0.1f);
        Label cut = new() { Text = text, Width = 200, Fit = TextFit.Cut };
        Assert.True(cut is { IsCut: true, TextSize.X: <= 200 });
        Label grown = new() { Text = text, Width = 200, Wraps = true, Fit = TextFit.Grow };
        Assert.Equal(grown.TextSize.Y, grown.Height);
        Label fitted = new() { Text = text + text + text, Width = 200, Height = 60, Wraps = true };
        Assert.InRange(fitted.TextSize.Y, 40, 60.1f);
        Label two = new() { Text = text, Width = 200, Wraps = true, MaxLines = 2, Fit = TextFit.Cut };
        Assert.Equal((true, grown.FontSize * 2 * TextStyle.Plain.LineHeight), (two.IsCut, two.TextSize.Y));
    }

    [Fact]
    public void Captions_fill_labels_when_they_are_shown_and_leave_them_when_there_is_none()
    {
        string language = "Confirm";
        Label.FindCaption = key => key == "Confirm" ? language : null;
        Label label = Scenes.Active.Add(new Label { Caption = "Confirm" });
        Label unknown = Scenes.Active.Add(new Label { Text = "取消", Caption = "Cancel" });
        language = "All right";
        label.Hide();
        label.Show();
        Assert.Equal(("All right", "取消"), (label.Text, unknown.Text));
        label.Caption = null;
        label.Text = "Mine";
        label.Hide();
        label.Show();
        Assert.Equal("Mine", label.Text);
        Label.FindCaption = null;
    }

    [Fact]
    public void A_character_that_no_font_has_is_named_once_and_gets_a_stand_in()
    {
        float width = new Label { Text = "\uE0F1\uE0F1" }.Width;
        Assert.True(width > 10);
        Assert.Contains("U+E0F1", Assert.Single(Complaints));
    }
}
