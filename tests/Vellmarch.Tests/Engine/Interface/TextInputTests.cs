namespace Vellmarch.Tests.Engine.Interface;

public class TextInputTests : EngineTest
{
    private readonly List<string> told = [];
    private readonly TextInput input = new() { Width = 300, Height = 40 };

    public TextInputTests()
    {
        input.Changed = text => told.Add(text);
        input.Submitted = text => told.Add("submitted " + text);
        input.FocusChanged = has => told.Add(has ? "focus" : "left");
        Scenes.Active.Add(input);
    }

    private static void Tap(params Key[] keys)
    {
        foreach (Key key in keys)
            Keys.Tap(key);
        Frames();
    }

    private static void With(Key held, Key key)
    {
        Keys.Press(held);
        Keys.Tap(key);
        Keys.Release(held);
        Frames();
    }

    [Fact]
    public void A_press_gives_the_focus_and_the_keys_go_to_the_input_before_the_game()
    {
        Keys.Type("lost");
        Frames();
        Pointer.Click(input);
        Keys.Type("lamp");
        Keys.Press(Key.L);
        Frames();
        Assert.Equal(("lamp", true, false), (input.Value, input.HasFocus, Keys.WentDown(Key.L)));

        Keys.Press(Key.Escape);
        Frames();
        Assert.Equal((false, false), (input.HasFocus, Keys.WentDown(Keys.Back)));
        Keys.Release(Key.Escape);
        Frames();
        Assert.False(Keys.WentUp(Keys.Back));
        Tap(Key.Escape);
        Assert.True(Keys.WentUp(Keys.Back));

        input.HasFocus = true;
        Tap(Key.Enter);
        Assert.Equal(["focus", "lamp", "left", "focus", "left", "submitted lamp"], told);
        input.HasFocus = true;
        input.Hide();
        Assert.Null(Keys.Focus);
    }

    /// <summary>Otherwise "5" would become "51", and that many would be bought.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void What_is_typed_after_quick_clicks_replaces_a_number(int clicks)
    {
        (input.SelectsAll, input.Value) = (true, "1");
        for (int i = 0; i < clicks; i++)
        {
            Pointer.Click(input);
            Loop.Step(0.2f);
        }
        Keys.Type("5");
        Frames();
        Assert.Equal("5", input.Value);
    }

    [Fact]
    public void Space_leads_into_a_number_field_and_leaves_the_number_to_the_digits()
    {
        (input.SelectsAll, input.Allows, input.Value) = (true, char.IsAsciiDigit, "1");
        Tap(Key.Down);
        Keys.Tap(Key.Space);
        Keys.Type(" ");
        Frames();
        Assert.Equal((true, "1"), (input.HasFocus, input.Value));
        Keys.Type("5");
        Frames();
        Assert.Equal("5", input.Value);
    }

    [Fact]
    public void Backspace_begins_the_field_that_the_arrows_have_chosen()
    {
        input.Value = "lamp";
        Tap(Key.Down, Key.Backspace);
        Assert.Equal((true, "lam"), (input.HasFocus, input.Value));
    }

    [Fact]
    public void A_press_elsewhere_ends_the_writing()
    {
        Button button = new() { Width = 100, Height = 40, Position = new(0, -100), Clicked = () => told.Add("clicked") };
        Scenes.Active.Add(button);
        Pointer.Click(input);
        Frames();
        Pointer.Click(button);
        Frames();
        Assert.Equal(["focus", "left", "clicked"], told);

        Pointer.Click(input);
        Frames();
        Pointer.MoveTo(500, 300);
        Pointer.Press();
        Pointer.Release();
        Frames();
        Assert.Null(Keys.Focus);
    }

    [Fact]
    public void What_opens_over_an_input_has_the_keys_until_it_is_gone()
    {
        input.HasFocus = true;
        Blocker shade = Scenes.Active.Add(new Blocker());
        Keys.Type("lost");
        Keys.Press(Key.Enter);
        Frames();
        Assert.True(Keys.WentDown(Key.Enter));
        Pointer.Click(shade);
        Frames();
        shade.Destroy();
        Frames();
        Keys.Type("lamp");
        Frames();
        Assert.Equal(["focus", "lamp"], told);
    }

    [Fact]
    public void An_Enter_that_is_held_from_before_does_not_answer_an_input()
    {
        Keys.Press(Key.Enter);
        Frames();
        input.HasFocus = true;
        Keys.Press(Key.Enter);
        Frames();
        Assert.Equal(["focus"], told);
        Keys.Release(Key.Enter);
        Tap(Key.Enter);
        Assert.Equal(["focus", "left", "submitted "], told);
    }

    [Fact]
    public void The_limit_counts_utf16_units_and_tears_no_character_apart()
    {
        input.CharacterLimit = 5;
        input.HasFocus = true;
        Keys.Type("a😀😀😀");
        Frames();
        Assert.Equal("a😀😀", input.Value);
        Tap(Key.Backspace);
        Assert.Equal("a😀", input.Value);
        input.Value = "abcd😀";
        Assert.Equal("abcd", input.Value);
        Tap(Key.Left, Key.Home, Key.Delete);
        Assert.Equal("bcd", input.Value);
    }

    [Fact]
    public void What_is_selected_is_replaced_copied_and_pasted()
    {
        input.Value = "light the lamps";
        input.HasFocus = true;
        input.Select(6, 9);
        Assert.Equal("the", input.Selection);
        With(Key.LeftControl, Key.X);
        Assert.Equal("light  lamps", input.Value);
        Tap(Key.Home);
        With(Key.LeftControl, Key.V);
        Assert.Equal("thelight  lamps", input.Value);
        With(Key.LeftShift, Key.End);
        Keys.Type("!");
        Frames();
        Assert.Equal("the!", input.Value);
        input.Allows = char.IsAsciiDigit;
        With(Key.LeftControl, Key.A);
        Keys.Type("4x2");
        Frames();
        Assert.Equal("42", input.Value);
    }

    [Fact]
    public void Control_leads_from_word_to_word_and_the_right_alt_key_writes()
    {
        input.Value = "light the old lamps";
        input.HasFocus = true;
        With(Key.LeftControl, Key.Left);
        With(Key.LeftControl, Key.Backspace);
        Assert.Equal(("light the lamps", 10), (input.Value, input.Caret));
        With(Key.LeftControl, Key.Right);
        Assert.Equal(15, input.Caret);
        With(Key.LeftControl, Key.S);
        Assert.False(Keys.WentDown(Key.S));

        Keys.Press(Key.LeftControl);
        Keys.Press(Key.RightAlt);
        Keys.Press(Key.A);
        Keys.Type("ą");
        Frames();
        Assert.Equal("light the lampsą", input.Value);
        Keys.Release(Key.LeftControl);
        Keys.Release(Key.RightAlt);

        Pointer.MoveTo(-150 + new Label { Text = "light t" }.Width, 0);
        for (int i = 0; i < 2; i++)
        {
            Pointer.Press();
            Pointer.Release();
        }
        Frames();
        Assert.Equal("the", input.Selection);
    }

    [Fact]
    public void Lines_are_read_from_the_first_one_and_a_press_goes_into_the_line_that_is_seen()
    {
        (input.HasLines, input.Height, input.Value) = (true, 60, "1\n2\n3\n4\n5\n6");
        Pointer.MoveTo(-150, 28);
        Frames();
        Pointer.Press();
        Pointer.Release();
        Frames();
        Assert.Equal(0, input.Caret);
    }

    [Fact]
    public void A_long_number_is_seen_whole()
    {
        (input.SelectsAll, input.Width, input.Value) = (true, 60, "1234567");
        input.HasFocus = true;
        input.Select(7, 7);
        Pointer.MoveTo(-28, 0);
        Frames();
        Pointer.Press();
        Pointer.Release();
        Frames();
        Assert.Equal(0, input.Caret);
    }

    [Fact]
    public void The_pointer_places_the_caret_and_drags_a_selection()
    {
        input.Value = "mmmmmmmmmm";
        float letter = new Label { Text = input.Value }.Width / 10;
        Pointer.MoveTo(-150 + letter * 3.1f, 0);
        Pointer.Press();
        Frames();
        Assert.Equal(3, input.Caret);
        Pointer.MoveTo(-150 + letter * 7.2f, 0);
        Pointer.Release();
        Frames();
        Assert.Equal((7, "mmmm"), (input.Caret, input.Selection));
    }
}
