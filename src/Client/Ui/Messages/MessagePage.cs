using System.Globalization;
using System.Numerics;
using Vellmarch.Client.App;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Ui.Messages;

/// <summary>What a message page has besides title, text and its three buttons.</summary>
public enum MessageParts
{
    None,
    Input,
    Amount,
}

/// <summary>
/// A message over the page: something to know, to decide, to write or to count. It is set up by one of its "Setup" calls,
/// which also open it. The back key answers "no".
/// </summary>
public partial class MessagePage(string url, MessageParts parts = MessageParts.None) : UIFramePage
{
    private readonly HoldToRepeat hold = new();
    private Callback? Yes, No, Ok;
    private NumberCallback? varyAmountCB;
    private bool closing;
    private int showings;

    /// <param name="page">The page's own object, from which the caller can read what was written or chosen.</param>
    public delegate void Callback(SceneObject page);

    public delegate void NumberCallback(MessagePage msgPage, int nowNumber);

    public override string URL => url;

    protected internal override float FadeOut => 0.2f;

    public int maxUseCounts { get; private set; } = 1;

    /// <summary>The amount that is chosen.</summary>
    public int useCount { get; private set; }

    // ---- Set up

    /// <summary>Something to know.</summary>
    public void Setup(string title, string msg, Callback? ok)
    {
        Ok = ok;
        ShowButtons(ok: Caption.Get("Confirm"));
        Open(title, msg);
    }

    /// <summary>Something to decide.</summary>
    public void Setup(string title, string msg, Callback? yes, Callback? no) =>
        SetupYesNo(title, msg, Caption.Get("Yes"), Caption.Get("No"), yes, no);

    public void SetupYesNo(string title, string msg, string yesLabel, string noLabel, Callback? yes, Callback? no)
    {
        (Yes, No) = (yes, no);
        ShowButtons(yes: yesLabel, no: noLabel);
        Open(title, msg);
    }

    /// <summary>Something to write.</summary>
    public void Setup(string title, string content, Callback? yes, Callback? no, string defaultInput, bool showInputTip, int characterLimit)
    {
        (Yes, No) = (yes, no);
        ShowButtons(yes: Caption.Get("Confirm"), no: Caption.Get("Cancel"));
        if (InputBox != null)
        {
            InputBox.Width = characterLimit > 15 ? 460 : 300;
            InputBox.CharacterLimit = characterLimit;
            InputBox.Value = defaultInput;
            inputCount?.Position = new Vector2(InputBox.Width / 2, BelowField);
            inputCount.SetShown(showInputTip);
        }
        Open(title, content);
        InputBox?.HasFocus = true;
    }

    /// <summary>Something to decide with three answers.</summary>
    public void Setup(string title, string msg, Callback? ok, Callback? yes, Callback? no)
    {
        (Ok, Yes, No) = (ok, yes, no);
        ShowButtons(ok: Caption.Get("Confirm"), yes: Caption.Get("Yes"), no: Caption.Get("No"));
        Open(title, msg);
    }

    /// <summary>Something to count.</summary>
    public void Setup(string title, string msg, Callback? yes, Callback? no, int maxUseCount, NumberCallback? varyCB)
    {
        (Yes, No, varyAmountCB) = (yes, no, varyCB);
        maxUseCounts = maxUseCount;
        ShowButtons(yes: Caption.Get("Confirm"), no: Caption.Get("Cancel"));
        YesButton.Enabled = maxUseCount >= 1;
        useCount = 1;
        mostLabel.SetText(Caption.Get("Message_most", Math.Max(0, maxUseCount).ToString(CultureInfo.InvariantCulture)));
        RefreshCount();
        Open(title, msg);
    }

    /// <summary>A draw: once, many times, or not at all.</summary>
    public void Setup(string title, string msg, bool isCombo, bool onlyTen, int comboAmount, Callback? gacha1, Callback? gacha10, Callback? no)
    {
        (Yes, Ok, No) = (gacha1, gacha10, no);
        ShowButtons(
            ok: onlyTen || (isCombo && comboAmount > 1) ? comboAmount.ToString(CultureInfo.InvariantCulture) + Caption.Get("Gacha10") : null,
            yes: onlyTen ? null : Caption.Get("Gacha1"),
            no: Caption.Get("No"));
        Open(title, msg);
    }

    public void UpdateMsg(string msg)
    {
        Message.Text = msg;
        FitToText();
    }

    // ---- Answers

    public void OnOkCallback()
    {
        ButtonSFX.Ok();
        Answer(Ok);
    }

    public void OnYesCallback()
    {
        ButtonSFX.Ok();
        if (parts != MessageParts.Amount || useCount > 0)
            Answer(Yes);
    }

    public void OnNoCallback()
    {
        ButtonSFX.Cancel();
        Answer(No);
    }

    // ---- The amount

    public void AmountUp() => Step(1);

    public void AmountDown() => Step(-1);

    /// <summary>A number was typed; there is no lower bound until the player confirms.</summary>
    private void UpdateAmount(string text)
    {
        int typed = int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : 0;
        if (typed == useCount)
            return;
        useCount = Math.Min(maxUseCounts, typed);
        RefreshCount();
    }

    private void Step(int step)
    {
        int wanted = useCount + step;
        useCount = Math.Max(1, Math.Min(maxUseCounts, wanted));
        RefreshCount();
        if (wanted == useCount)
        {
            ButtonSFX.Ok();
            return;
        }
        hold.Release();
        ButtonSFX.Cancel();
    }

    private void RefreshCount()
    {
        useItemNumInput?.Value = useCount.ToString(CultureInfo.InvariantCulture);
        varyAmountCB?.Invoke(this, useCount);
    }

    // ---- Life

    public override void OnOpen(string[] param)
    {
        EscKeyDownHandler.RegisterDoEscKeyDownGo(Object);
        base.OnOpen(param);
        window.PopIn();
    }

    public override void OnClose()
    {
        varyAmountCB = null;
        closing = false;
        StageHold.Release(this);
        base.OnClose();
    }

    protected override void OnDisabled()
    {
        closing = false;
        hold.Release();
        EscKeyDownHandler.UnregisterDoEscKeyDownGo(Object);
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        if (!closing && EscKeyDownHandler.CheckEscKeyDownAndOnlyGoDo(Object))
            OnNoCallback();
        if (hold.Due(Clock.RealTime) is not 0 and int step)
        {
            Pointer.CancelClick();
            Step(step);
        }
    }

    private void Open(string title, string msg)
    {
        showings++;
        (Title.Text, Message.Text) = (title, msg);
        StageHold.Take(this);
        FitToText();
        UIFrameManager.GoURL(URL);
    }

    private void Answer(Callback? callback)
    {
        if (closing)
            return;
        int showing = showings;
        closing = true;
        try
        {
            callback?.Invoke(Object);
        }
        finally
        {
            // Even if the callback failed, the player can answer again.
            closing = false;
        }
        // A callback may have set the page up for the next message; that one stays.
        if (showing == showings)
            Close();
    }
}
