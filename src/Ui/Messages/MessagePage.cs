using System.Globalization;

namespace Vellmarch.Ui.Messages;

/// <summary>The parts of a message page besides title, text and its three buttons.</summary>
public enum MessageParts
{
    None,
    Input,
    Amount,
}

/// <summary>
/// A message over the page: a notice, a question, a text field or an amount. It is set up by one of its "Setup" calls, which also open
/// it; pages use <see cref="Messages.Message"/>. A page that asks with a body of its own derives from it, makes the body in
/// <see cref="BuildBody"/> and opens itself with <see cref="Ask"/>.
/// </summary>
public partial class MessagePage(string url, MessageParts parts = MessageParts.None) : UIFramePage
{
    private readonly Queue<Action> next = [];
    private NumberCallback? varyAmountCB;

    /// <param name="page">The page's own object, from which the caller can read what was written or chosen.</param>
    public delegate void Callback(SceneObject page);

    public delegate void NumberCallback(MessagePage msgPage, int nowNumber);

    public override string URL => url;

    protected internal override float FadeOut => 0.2f;

    public int maxUseCounts { get; private set; } = 1;

    /// <summary>The chosen amount.</summary>
    public int useCount { get; private set; }

    // ---- Set up

    /// <summary>Shows a notice with one button.</summary>
    public void Setup(string title, string msg, Callback? ok) => Ask(title, msg, ok: Answer("Confirm", ok));

    /// <summary>Asks a question with yes and no.</summary>
    public void Setup(string title, string msg, Callback? yes, Callback? no) =>
        SetupYesNo(title, msg, Caption.Get("Yes"), Caption.Get("No"), yes, no);

    public void SetupYesNo(string title, string msg, string yesLabel, string noLabel, Callback? yes, Callback? no) =>
        Ask(title, msg, yes: new(yesLabel, () => yes?.Invoke(Object)), no: new(noLabel, () => no?.Invoke(Object)));

    /// <summary>Asks for a text.</summary>
    public void Setup(string title, string content, Callback? yes, Callback? no, string defaultInput, bool showInputTip, int characterLimit)
    {
        if (InputBox != null)
        {
            InputBox.Width = characterLimit > 15 ? 460 : 300;
            InputBox.CharacterLimit = characterLimit;
            InputBox.Value = defaultInput;
            inputCount?.Position = new Vector2(InputBox.Width / 2, BelowField);
            inputCount.SetShown(showInputTip);
        }
        Ask(title, content, yes: Answer("Confirm", yes), no: Answer("Cancel", no));
        InputBox?.HasFocus = true;
        // The player's input replaces the text that stands there.
        InputBox?.Select(0, InputBox.Value.Length);
    }

    /// <summary>Asks a question with three answers.</summary>
    public void Setup(string title, string msg, Callback? ok, Callback? yes, Callback? no) =>
        Ask(title, msg, ok: Answer("Confirm", ok), yes: Answer("Yes", yes), no: Answer("No", no));

    /// <summary>Asks for an amount.</summary>
    /// <param name="first">The amount at first.</param>
    /// <param name="leavesChoice">Whether the keys give no answer until an arrow has led to one.</param>
    public void Setup(
        string title, string msg, Callback? yes, Callback? no, int maxUseCount, NumberCallback? varyCB, int first = 1,
        bool leavesChoice = false)
    {
        varyAmountCB = varyCB;
        maxUseCounts = maxUseCount;
        useCount = Math.Max(1, Math.Min(first, maxUseCount));
        mostLabel.SetText(Caption.Get("Message_most", $"{Math.Max(0, maxUseCount)}"));
        // Enter may end an amount that was typed before its field had the focus.
        Ask(title, msg, yes: Answer("Confirm", yes), no: Answer("Cancel", no),
            answering: leavesChoice ? Answering.AfterArrow : Answering.ByKeys);
        RefreshCount();
    }

    /// <summary>Offers a draw: once, many times, or not at all.</summary>
    public void Setup(
        string title, string msg, bool isCombo, bool onlyTen, int comboAmount, Callback? gacha1, Callback? gacha10, Callback? no) => Ask(
        title, msg,
        ok: onlyTen || (isCombo && comboAmount > 1)
            ? new($"{comboAmount}" + Caption.Get("Gacha10"), () => gacha10?.Invoke(Object))
            : null,
        yes: onlyTen ? null : Answer("Gacha1", gacha1),
        no: Answer("No", no));

    /// <summary>Sets up a message now, or when the open one has been answered.</summary>
    public void InTurn(Action setUp)
    {
        if (this.IsShown() && sheet.IsWaiting)
            next.Enqueue(setUp);
        else
            setUp();
    }

    public void UpdateMsg(string msg) => sheet.Write(msg);

    // ---- Answers

    public void OnOkCallback() => sheet.GiveOk();

    public void OnYesCallback()
    {
        if (YesButton.Enabled)
            sheet.GiveYes();
    }

    public void OnNoCallback() => sheet.GiveNo();

    /// <summary>Answers the open question with "no", and those that wait behind it. Where the player writes, nothing happens.</summary>
    public void Decline()
    {
        for (int questions = next.Count; questions >= 0 && InputBox is null && this.IsShown(); questions--)
            sheet.Decline();
    }

    // ---- The amount

    public void AmountUp() => Count(1);

    public void AmountDown() => Count(-1);

    /// <summary>Takes over a typed number; there is no lower bound until the player confirms.</summary>
    private void UpdateAmount(string text)
    {
        long typed = long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out long number) ? number : 0;
        if (typed == useCount)
            return;
        useCount = (int)Math.Min(maxUseCounts, typed);
        RefreshCount();
    }

    /// <returns>Whether the whole step was possible.</returns>
    private bool Count(int step)
    {
        long wanted = (long)useCount + step;
        useCount = (int)Math.Max(1, Math.Min(maxUseCounts, wanted));
        RefreshCount();
        if (wanted == useCount)
            ButtonSFX.Ok();
        else
            ButtonSFX.Cancel();
        return wanted == useCount;
    }

    private void RefreshCount()
    {
        useItemNumInput?.Value = $"{useCount}";
        YesButton.Enabled = useCount >= 1 && maxUseCounts >= 1;
        varyAmountCB?.Invoke(this, useCount);
    }

    // ---- Life

    public override void OnOpen(string[] param)
    {
        EscKeyDownHandler.RegisterDoEscKeyDownGo(Object);
        base.OnOpen(param);
        sheet.PopIn();
    }

    public override void OnClose()
    {
        varyAmountCB = null;
        sheet.Forget();
        StageHold.Release(this);
        base.OnClose();
        if (next.TryDequeue(out Action? setUp))
            setUp();
    }

    protected override void OnDisabled()
    {
        EscKeyDownHandler.UnregisterDoEscKeyDownGo(Object);
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        if (EscKeyDownHandler.CheckEscKeyDownAndOnlyGoDo(Object))
            sheet.StepBack();
    }

    /// <summary>Opens the page with the given answers only.</summary>
    /// <param name="isLoss">Whether "yes" loses something for good.</param>
    /// <param name="answering">How the keys answer it; see <see cref="MessageSheet.AnsweringPrice"/>.</param>
    protected internal void Ask(
        string title, string msg, Answer? ok = null, Answer? yes = null, Answer? no = null, bool isLoss = false,
        Answering answering = Answering.ByKeys)
    {
        shade.Answering = answering;
        sheet.Ask(title, msg, ok, yes, no, isLoss);
        UIFrameManager.GoURL(URL);
        // One that comes too late, when the player has left the lobby for a battle, is not seen before they are back.
        if (IsRunning)
            StageHold.Take(this);
    }

    private Answer Answer(string caption, Callback? chosen) => new(Caption.Get(caption), () => chosen?.Invoke(Object));
}
