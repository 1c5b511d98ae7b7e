namespace Vellmarch.Ui.Messages;

/// <summary>An answer that a message offers.</summary>
public sealed record Answer(string Word, Action? Chosen = null);

/// <summary>
/// The sheet of a message, in the lobby as well as outside of it: its words, and its answers in a row at the foot. It is as high as they
/// need. Escape always means one of the answers.
/// </summary>
public sealed class MessageSheet : PaperPanel
{
    private const float SheetWidth = 620, TextWidth = 520, TitleRoom = 84, NoTitleRoom = 34, ButtonRoom = 108, LeastText = 72;
    private const float ButtonWidth = 176, ButtonGap = 14;

    private readonly Rule rule;
    private readonly Widget? body;
    private Answer? ok, yes, no;
    private int asked;
    private bool isAnswering;

    /// <param name="body">A part between the text and the answers. It can change its height while the message is closed.</param>
    public MessageSheet(Widget? body = null)
    {
        (Name, Width) = ("message", SheetWidth);
        Children.Add(Title = new Label { Name = "title", Style = Lettering.Heading, Width = TextWidth });
        Children.Add(rule = new Rule { Width = 360 });
        Children.Add(Message = new Label
        {
            Name = "text", Style = Lettering.Body, Width = TextWidth, Wraps = true, Fit = TextFit.Grow, Align = new Vector2(0.5f, 0.5f),
        });
        if (body is not null)
            Children.Add(this.body = body);
        Children.Add(OKButton = new TealButton { Name = "ok", Width = ButtonWidth, Clicked = GiveOk });
        Children.Add(NoButton = new PaperButton { Name = "no", Width = ButtonWidth, Clicked = GiveNo });
        Children.Add(YesButton = new GoldButton { Name = "yes", Width = ButtonWidth, Clicked = GiveYes });
    }

    /// <summary>How the keys answer a question about a price. Whoever has just clicked on it doesn't press Enter on and on.</summary>
    public static Answering AnsweringPrice => Pointer.WasLast ? Answering.ByEnter : Answering.AfterArrow;

    public Label Title { get; }

    public Label Message { get; }

    public EnamelButton OKButton { get; }

    public EnamelButton YesButton { get; }

    public EnamelButton NoButton { get; }

    /// <summary>Whether the message has not been answered yet.</summary>
    public bool IsAsking { get; private set; }

    /// <summary>Whether the player still has to answer; not while an answer is carried out.</summary>
    public bool IsWaiting => IsAsking && !isAnswering;

    /// <summary>Whether the message waits for an answer, and this one is its "no".</summary>
    public bool Offers(Answer answer) => IsAsking && no == answer;

    /// <summary>Called when an answer has been given, unless that has set up the next message.</summary>
    public required Action Answered { get; init; }

    /// <summary>Sets up a message. It offers the given answers only.</summary>
    /// <param name="isLoss">Whether "yes" loses something for good. Then it is neither highlighted nor what Enter presses.</param>
    public void Ask(string title, string text, Answer? ok = null, Answer? yes = null, Answer? no = null, bool isLoss = false)
    {
        asked++;
        IsAsking = true;
        (this.ok, this.yes, this.no) = (ok, yes, no);
        (Title.Text, Message.Text) = (title, text);
        (YesButton.Enamel, NoButton.Enamel) = isLoss ? (Enamel.Coral, Enamel.Gold) : (Enamel.Gold, Enamel.Paper);
        // The only answer is what one shall press.
        OKButton.Enamel = yes is null && no is null ? Enamel.Gold : Enamel.Teal;
        foreach ((EnamelButton button, Answer? answer) in new[] { (OKButton, ok), (NoButton, no), (YesButton, yes) })
        {
            button.SetShown(answer is not null);
            button.Enabled = true;
            button.Text = answer?.Word ?? "";
        }
        Arrange();
        ButtonSFX.Tip();
        // The answers may stand where those of the former question stood.
        KeyFocus.Renew(Object);
        if (isLoss)
            Pointer.Rest(Pointer.Glance);
        else
            Pointer.Rest();
    }

    /// <summary>Changes the text of the open message.</summary>
    public void Write(string text)
    {
        Message.Text = text;
        Arrange();
    }

    public void GiveOk() => Give(ok, ButtonSFX.Ok);

    public void GiveYes() => Give(yes, ButtonSFX.Ok);

    public void GiveNo() => Give(no, ButtonSFX.Cancel);

    /// <summary>Answers an open question with "no". A notice, which offers nothing to refuse, stays.</summary>
    public void Decline()
    {
        if (no is not null)
            GiveNo();
    }

    /// <summary>Gives the answer that Escape stands for: "no", or else the only one.</summary>
    /// <param name="atOnce">Whether it may follow at once, since a key has called the message.</param>
    public void StepBack(bool atOnce = false)
    {
        if (Pointer.IsResting && !atOnce)
            return;
        if (no is not null)
            GiveNo();
        else if (ok is not null)
            GiveOk();
        else
            GiveYes();
    }

    /// <summary>Takes no further answer, as when the message is closed without one.</summary>
    public void Forget() => IsAsking = isAnswering = false;

    private void Give(Answer? answer, Action sound)
    {
        if (!IsWaiting)
            return;
        int question = asked;
        isAnswering = true;
        sound();
        try
        {
            answer?.Chosen?.Invoke();
        }
        finally
        {
            // Even if the answer failed, the player can give one again.
            isAnswering = false;
        }
        if (question != asked)
            return;
        IsAsking = false;
        Answered();
    }

    /// <summary>Makes the sheet as high as its words need.</summary>
    protected override void Arrange()
    {
        // The first calls come while the sheet is still being made.
        if (YesButton is null)
            return;
        float text = Math.Max(LeastText, Message.Height), extra = body?.Height ?? 0;
        bool hasTitle = Title.Text != "";
        rule.SetShown(hasTitle);
        float above = hasTitle ? TitleRoom : NoTitleRoom;
        Height = above + text + extra + ButtonRoom;
        float top = Height / 2;
        Title.Position = new Vector2(0, top - 42);
        rule.Position = new Vector2(0, top - 66);
        Message.Position = new Vector2(0, top - above - text / 2);
        body?.Position = new Vector2(0, top - above - text - extra / 2);

        EnamelButton[] shown = [.. new[] { NoButton, OKButton, YesButton }.Where(static button => button.Object.Active)];
        for (int i = 0; i < shown.Length; i++)
            shown[i].Position = new Vector2((i - (shown.Length - 1) / 2f) * (ButtonWidth + ButtonGap), -top + 56);
    }
}
