namespace Vellmarch.Ui.Messages;

/// <summary>
/// The message outside of the lobby: while the game starts, on the title screen, in battle. It needs neither the router nor
/// the language file.
/// </summary>
public sealed class MessageBox : Panel
{
    private const float ButtonWidth = 190;
    private const int AboveSheets = 100;

    private readonly PaperPanel window;
    private readonly EnamelButton OKButton, YesButton, NoButton;
    private readonly Label Title, Message;
    private Action? Yes, No, Ok;

    public MessageBox()
    {
        (OnTop, Depth) = (true, AboveSheets);
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.55f });
        Children.Add(window = new PaperPanel
        {
            Name = "message box", Width = 600, Height = 290,
            Children =
            {
                (Title = new Label { Name = "title", Style = Lettering.Heading, Width = 520, Position = new Vector2(0, 104) }),
                new Rule { Width = 360, Position = new Vector2(0, 80) },
                (Message = new Label
                {
                    Name = "text", Style = Lettering.Body, Width = 500, Height = 120, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, 10),
                }),
                (OKButton = new TealButton { Name = "ok", Width = ButtonWidth, Position = new Vector2(0, -90), Clicked = OnOkCallback }),
                (NoButton = new PaperButton
                {
                    Name = "no", Width = ButtonWidth, Position = new Vector2(-104, -90), Clicked = OnNoCallback,
                }),
                (YesButton = new GoldButton
                {
                    Name = "yes", Width = ButtonWidth, Position = new Vector2(104, -90), Clicked = OnYesCallback,
                }),
            },
        });
        Object.Active = false;
    }

    /// <summary>The box of the running scene.</summary>
    public static MessageBox? instance { get; private set; }

    /// <summary>Whether the box waits for an answer; its buttons only work then.</summary>
    public bool showing { get; private set; }

    /// <summary>Makes the box of a scene.</summary>
    public static MessageBox AddTo(Scene scene)
    {
        instance = scene.Add(new MessageBox());
        return instance;
    }

    /// <summary>Asks a question with yes and no.</summary>
    public void Show(string title, string msg, Action? yes, Action? no)
    {
        (Yes, No, Ok) = (yes, no, null);
        (YesButton.Enamel, NoButton.Enamel) = (Enamel.Gold, Enamel.Paper);
        YesButton.Text = Caption.GetOr("Yes", Caption.BuiltIn("是", "Yes"));
        NoButton.Text = Caption.GetOr("No", Caption.BuiltIn("否", "No"));
        Open(title, msg, oneButton: false);
    }

    /// <summary>Asks about a step that cannot be undone: "no" is highlighted, and the answer that Enter gives.</summary>
    public void ShowLoss(string title, string msg, Action yes, Action? no = null)
    {
        Show(title, msg, yes, no);
        (YesButton.Enamel, NoButton.Enamel) = (Enamel.Coral, Enamel.Gold);
    }

    /// <summary>Shows a message with one button.</summary>
    public void Show(string title, string msg, Action? ok, bool isCancel)
    {
        (Yes, No, Ok) = (null, null, ok);
        OKButton.Text = isCancel
            ? Caption.GetOr("Cancel", Caption.BuiltIn("取消", "Cancel")) : Caption.GetOr("Confirm", Caption.BuiltIn("確定", "All right"));
        Open(title, msg, oneButton: true);
    }

    /// <summary>Changes the texts of the open box; an empty one stays as it is.</summary>
    public void ChangeTexts(string title, string msg)
    {
        if (title != "")
            Title.Text = title;
        if (msg != "")
            Message.Text = msg;
    }

    public void OnOkCallback() => Answer("SFX/System/add", Ok);

    public void OnYesCallback() => Answer("SFX/System/click", Yes);

    public void OnNoCallback() => Answer("SFX/System/cancel", No);

    public void Close()
    {
        showing = false;
        StageHold.Release(this);
        if (!Object.ActiveInScene)
            return;
        window.ScaleTo(0.75f, 0.25f).With(Ease.OutExpo);
        this.FadeTo(0, 0.25f).Then(this.Hide);
    }

    protected override void OnUpdate()
    {
        if (!showing || !Keys.WentDown(Keys.Back))
            return;
        Keys.Answer(Keys.Back);
        if (Ok != null)
            OnOkCallback();
        else
            OnNoCallback();
    }

    private void Open(string title, string msg, bool oneButton)
    {
        showing = true;
        StageHold.Take(this);
        OKButton.SetShown(oneButton);
        YesButton.SetShown(!oneButton);
        NoButton.SetShown(!oneButton);
        (Title.Text, Message.Text) = (title, msg);
        this.Show();
        Alpha = 0;
        this.FadeTo(1, 0.35f);
        window.Scale = 0.75f;
        window.ScaleTo(1, 0.35f).With(Ease.OutExpo);
    }

    private void Answer(string sound, Action? callback)
    {
        if (!showing)
            return;
        showing = false;
        SystemSFX.Play(sound);
        try
        {
            callback?.Invoke();
        }
        catch
        {
            // The question stays open until an answer has worked.
            showing = true;
            throw;
        }
        // The callback may have asked the next question.
        if (!showing)
            Close();
    }
}
