namespace Vellmarch.Ui.Messages;

/// <summary>
/// The message outside of the lobby: while the game starts, on the title screen, in battle. It needs neither the router nor
/// the language file.
/// </summary>
public sealed class MessageBox : Panel
{
    /// <summary>Above the curtain, too: the game may wait for an answer behind it.</summary>
    internal const int AboveAll = Transition.OwnDepth + 1;

    private readonly Shade shade;
    private readonly MessageSheet sheet;

    public MessageBox()
    {
        (OnTop, Depth) = (true, AboveAll);
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(shade = new Shade { Darkness = 0.55f });
        Children.Add(sheet = new MessageSheet { Answered = Close });
        Object.Active = false;
    }

    /// <summary>The box of the running scene.</summary>
    public static MessageBox? instance { get; private set; }

    /// <summary>Whether the box waits for an answer; its buttons only work then.</summary>
    public bool showing => sheet.IsAsking;

    /// <summary>Makes the box of a scene.</summary>
    public static MessageBox AddTo(Scene scene)
    {
        instance = scene.Add(new MessageBox());
        return instance;
    }

    /// <summary>Asks a question with yes and no.</summary>
    public void Show(string title, string msg, Action? yes, Action? no) => Ask(title, msg, yes, no, isLoss: false);

    /// <summary>
    /// Asks before the player pays. Enter pressed on and on never pays: unless a click has called the question, an arrow has to lead to an
    /// answer first.
    /// </summary>
    public void ShowPrice(string title, string msg, Action yes, Action? no = null) =>
        Ask(title, msg, yes, no, isLoss: false, MessageSheet.AnsweringPrice);

    /// <summary>
    /// Asks about an order in battle. Space, which may have called it and is pressed on and on through stories, gives no answer until an
    /// arrow has led to one.
    /// </summary>
    /// <param name="isUnexpected">Whether the player may not have meant it. Then Enter gives none either.</param>
    public void ShowOrder(string title, string msg, Action yes, Action no, bool isUnexpected) => Ask(
        title, msg, yes, no, isLoss: false,
        Pointer.WasLast ? Answering.ByEnter : isUnexpected ? Answering.AfterArrow : Answering.ByEnterAtOnce);

    /// <summary>Shows a message that may offer something beside the button that closes it.</summary>
    public void Show(string title, string msg, Answer ok, Answer? offer)
    {
        sheet.Ask(title, msg, ok: ok, yes: offer);
        Open();
    }

    /// <summary>Asks something that has to be read: Enter gives no answer until an arrow has led to one.</summary>
    /// <param name="safe">What Escape answers, too.</param>
    public void ShowRisk(string title, string msg, Answer safe, Answer risky)
    {
        sheet.Ask(title, msg, ok: safe, yes: risky, isLoss: true);
        Open(Answering.AfterArrow);
        Pointer.RestForSurprise();
    }

    /// <summary>Asks whether the player leaves. To stay is what helps most, and what Enter presses.</summary>
    public void ShowLeaving(string title, string msg, Answer leave, Answer stay)
    {
        sheet.Ask(title, msg, yes: leave, no: stay);
        (sheet.YesButton.Enamel, sheet.NoButton.Enamel) = (Enamel.Paper, Enamel.Gold);
        Open();
    }

    /// <summary>Whether the box still asks the question that <see cref="ShowLeaving"/> has shown, and not another one.</summary>
    public bool Offers(Answer stay) => sheet.Offers(stay);

    /// <summary>Asks about a step that cannot be undone: "no" is highlighted, and the answer that Enter gives.</summary>
    public void ShowLoss(string title, string msg, Action yes, Action? no = null) => Ask(title, msg, yes, no, isLoss: true);

    /// <summary>Shows a message with one button.</summary>
    public void Show(string title, string msg, Action? ok, bool isCancel)
    {
        sheet.Ask(title, msg, ok: new(isCancel ? Caption.GetOr("Cancel", Caption.BuiltIn("取消", "Cancel"))
            : Caption.GetOr("Confirm", Caption.BuiltIn("確定", "All right")), ok));
        Open();
    }

    /// <summary>Changes the words of the open box; "" leaves the former ones.</summary>
    [FixedName]
    public void ChangeTexts(string title, string msg)
    {
        if (title != "")
            sheet.Title.Text = title;
        if (msg != "")
            sheet.Write(msg);
    }

    public void OnOkCallback() => sheet.GiveOk();

    public void OnYesCallback() => sheet.GiveYes();

    public void OnNoCallback() => sheet.GiveNo();

    public void Close()
    {
        sheet.Forget();
        StageHold.Release(this);
        if (!Object.ActiveInScene)
            return;
        // While it fades, there is nothing left to choose.
        if (shade.Answering == Answering.AfterArrow)
            shade.Answering = Answering.Never;
        sheet.ScaleTo(0.75f, 0.25f).With(Ease.OutExpo);
        this.FadeTo(0, 0.25f).Then(this.Hide);
    }

    protected override void OnUpdate()
    {
        if (!showing || !Keys.WentDown(Keys.Back))
            return;
        Keys.Answer(Keys.Back);
        sheet.StepBack(atOnce: shade.Answering == Answering.ByEnterAtOnce);
    }

    private void Ask(string title, string msg, Action? yes, Action? no, bool isLoss, Answering answering = Answering.ByKeys)
    {
        sheet.Ask(
            title, msg, yes: new(Caption.GetOr("Yes", Caption.BuiltIn("是", "Yes")), yes),
            no: new(Caption.GetOr("No", Caption.BuiltIn("否", "No")), no), isLoss: isLoss);
        Open(answering);
    }

    private void Open(Answering answering = Answering.ByKeys)
    {
        shade.Answering = answering;
        StageHold.Take(this);
        this.Show();
        Alpha = 0;
        this.FadeTo(1, 0.35f);
        sheet.Scale = 0.75f;
        sheet.ScaleTo(1, 0.35f).With(Ease.OutExpo);
    }
}
