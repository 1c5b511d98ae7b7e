using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Ui;

public class MessageTests : ClientTest
{
    /// <summary>The frames until a message that nobody has called can be answered.</summary>
    private const int Seen = 12;

    private readonly UIFrameManager router;
    private readonly List<string> answers = [];

    public MessageTests()
    {
        GameSkin.Register();
        router = Scenes.Active.Add(new UIFrameManager());
    }

    private void Say(string answer) => answers.Add(answer);

    private static void Click(Widget widget)
    {
        Pointer.Click(widget);
        Frames(2);
    }

    [Fact]
    public void A_question_is_answered_with_the_pointer_or_with_escape()
    {
        MessagePage page = router.Add(new MessagePage("/message/"));
        page.Setup("Leave?", "Really?", _ => Say("yes"), _ => Say("no"));
        Frames(Seen);
        Assert.False(page.OKButton.IsShown());
        Click(page.YesButton);
        Assert.False(page.IsShown());

        page.Setup("Leave?", "Really?", _ => Say("yes"), _ => Say("no"));
        Frames(Seen);
        SceneObject openedBelow = SceneObject.Spawn("page");
        EscKeyDownHandler.RegisterDoEscKeyDownGo(openedBelow);
        Keys.Tap(Keys.Back);
        Frames(3);
        openedBelow.Destroy();
        Keys.Tap(Keys.Back);
        Frames(3);
        Assert.Equal(["yes", "no"], answers);
        Assert.True(EscKeyDownHandler.IsEmptyStack);
    }

    [Fact]
    public void An_answer_may_lead_to_the_next_question_on_the_same_page()
    {
        MessagePage page = router.Add(new MessagePage("/message/"));
        page.Setup("First", "", _ => page.Setup("Second", "", _ => Say("done")), null);
        Frames(Seen);
        Click(page.YesButton);
        Assert.Equal(("Second", true), (page.Title.Text, page.IsShown()));
        Frames(Seen);
        Click(page.OKButton);
        Assert.Equal(["done"], answers);
        Assert.False(page.IsShown());
    }

    [Fact]
    public void Whoever_clicks_or_presses_enter_twice_answers_one_question()
    {
        MessagePage page = router.Add(new MessagePage("/message/"));
        Message.AskLoss("First", "", () => Message.AskLoss("Second", "", () => Say("lost")));
        Frames(30);
        Click(page.YesButton);
        Click(page.YesButton);
        Assert.Equal("Second", page.Title.Text);
        Assert.Empty(answers);
        Frames(30);
        Keys.Tap(Key.Enter);
        Frames(2);
        Assert.False(page.IsShown());
        Assert.Empty(answers);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Enter_pays_only_where_a_click_has_called_the_question(bool isClicked)
    {
        router.Add(new MessagePage("/message/"));
        Pointer.Press();
        Pointer.Release();
        Frames(2);
        if (!isClicked)
            Keys.Tap(Key.Enter);
        Frames(2);
        Message.AskPrice("Buy", "", () => Say("paid"));
        // The first press comes too early to count.
        Frames(2);
        Keys.Tap(Key.Enter);
        Frames(30);
        Keys.Tap(Key.Enter);
        Frames(2);
        Assert.Equal(isClicked ? ["paid"] : [], answers);
        Assert.Equal(!isClicked, KeyFocus.IsUsed);
    }

    [Fact]
    public void Escape_gives_the_only_answer_and_a_message_waits_for_the_open_question()
    {
        MessagePage page = router.Add(new MessagePage("/message/"));
        Message.Ask("Question", "", () => Say("yes"));
        Message.Tell("News", "", () => Say("read"));
        Frames(30);
        Assert.Equal("Question", page.Title.Text);
        Click(page.YesButton);
        Assert.Equal("News", page.Title.Text);
        Frames(30);
        Keys.Tap(Keys.Back);
        Frames(3);
        Assert.Equal(["yes", "read"], answers);
        Assert.False(page.IsShown());
    }

    [Fact]
    public void An_amount_is_chosen_by_taps_by_holding_and_by_typing()
    {
        MessagePage page = router.Add(new MessagePage("/nummessage/", MessageParts.Amount));
        List<int> told = [];
        page.Setup("Use", "", _ => Say("used"), null, 5, (_, amount) => told.Add(amount));
        Frames(Seen);
        Widget plus = page.Object.FindBelow("PlusThick")!.Get<Widget>()!, minus = page.Object.FindBelow("Minus")!.Get<Widget>()!;
        Click(plus);
        Assert.Equal(2, page.useCount);
        Pointer.MoveTo(plus);
        Pointer.Press();
        Frames(20);
        Pointer.Release();
        Frames(2);
        Assert.Equal((5, 5), (page.useCount, told[^1]));
        Click(minus);
        Assert.Equal(4, page.useCount);

        Click(page.useItemNumInput!);
        page.useItemNumInput!.Value = "0";
        Frames(2);
        Click(page.YesButton);
        Assert.True(page.IsShown());
        page.useItemNumInput.Value = "99";
        Frames(2);
        Click(page.YesButton);
        Assert.Equal((5, false), (page.useCount, page.IsShown()));

        page.Setup("Use", "", null, null, 0, null);
        Assert.False(page.YesButton.Enabled);
    }

    [Fact]
    public void Amounts_have_no_end_and_one_escape_leaves_a_text()
    {
        MessagePage amounts = router.Add(new MessagePage("/nummessage/", MessageParts.Amount));
        amounts.Setup("Use", "", null, null, 2_000_000, null);
        Frames(Seen);
        Click(amounts.useItemNumInput!);
        amounts.useItemNumInput!.Value = "999999";
        Frames(2);
        amounts.AmountUp();
        Assert.Equal((1_000_000, "1000000"), (amounts.useCount, amounts.useItemNumInput.Value));

        MessagePage text = router.Add(new MessagePage("/inputmessage/", MessageParts.Input));
        text.Setup("Name", "", null, _ => Say("no"), "", showInputTip: false, 12);
        Frames(Seen);
        Keys.Tap(Keys.Back);
        Frames(Seen);
        Assert.False(text.IsShown());
        Assert.Equal(["no"], answers);
        Assert.True(amounts.IsShown());
    }

    private sealed class Survey : MessagePage
    {
        public Survey() : base("/survey/")
        {
        }

        protected override Widget BuildBody() => new Label { Name = "body", Text = "Own", Height = 200 };

        public void Open(Action done) => Ask("Survey", "", yes: new("Done", done));
    }

    [Fact]
    public void A_message_can_have_a_body_and_answers_of_its_own()
    {
        Survey page = router.Add(new Survey());
        page.Open(() => Say("done"));
        Frames(Seen);
        Assert.False(page.NoButton.IsShown());
        Assert.True(page.Object.FindBelow("message")!.Get<Widget>()!.Height > 400);
        Click(page.YesButton);
        Assert.Equal(["done"], answers);
    }

    [Fact]
    public void Holding_a_button_takes_larger_and_larger_steps()
    {
        List<int> steps = [];
        Button plus = Scenes.Active.Add(new Button
        {
            Parts =
            {
                new HoldToRepeat
                {
                    Step = size =>
                    {
                        steps.Add(size);
                        return steps.Count < 32;
                    },
                },
            },
        });
        Pointer.MoveTo(plus);
        Pointer.Press();
        Frames(1000, 0.01f);
        Pointer.Release();
        Assert.Equal([.. Enumerable.Repeat(1, 10), .. Enumerable.Repeat(10, 10), .. Enumerable.Repeat(100, 10), 1000, 1000], steps);
    }

    [Fact]
    public void After_an_answer_that_failed_the_question_can_be_answered_again()
    {
        int tries = 0;
        void Fail()
        {
            if (++tries == 1)
                throw new InvalidOperationException("The callback fails.");
            Say("done");
        }
        MessagePage page = router.Add(new MessagePage("/message/"));
        page.Setup("Leave?", "", _ => Fail(), null);
        Frames(Seen);
        Click(page.YesButton);
        Assert.True(page.IsShown());
        Click(page.YesButton);
        Assert.False(page.IsShown());

        tries = 0;
        MessageBox box = MessageBox.AddTo(Scenes.Active);
        box.Show("Leave?", "", Fail, null);
        Frames(Seen);
        Click(box.Object.FindBelow("yes")!.Get<Widget>()!);
        Assert.True(box.showing);
        Click(box.Object.FindBelow("yes")!.Get<Widget>()!);
        Assert.False(box.showing);
        Complaints.Take("'yes' failed");
        Assert.Equal(["done", "done"], answers);
    }

    [Fact]
    public void A_battle_waits_until_the_last_message_over_it_is_closed()
    {
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        MessagePage page = router.Add(new MessagePage("/message/"));
        MessageBox box = MessageBox.AddTo(Scenes.Active);
        page.Setup("", "", null);
        box.Show("", "", null, isCancel: true);
        page.OnOkCallback();
        Assert.True(StageHold.IsHeld);
        box.OnOkCallback();
        Assert.False(StageHold.IsHeld);
        // The battle has begun before the answer that the lobby wanted to tell.
        router.Hide();
        page.Setup("", "", null);
        Assert.False(StageHold.IsHeld);
        GlobalStates.currentMode = GlobalStates.Mode.InitMode;
    }
}
