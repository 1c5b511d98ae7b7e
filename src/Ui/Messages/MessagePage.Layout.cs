namespace Vellmarch.Ui.Messages;

/// <summary>The layout of a message page: a sheet of paper with its buttons in a row at the foot.</summary>
public partial class MessagePage
{
    private const float SheetWidth = 620, TextWidth = 520, TitleRoom = 84, ButtonRoom = 108, PartRoom = 74, LeastText = 72,
        BelowField = -34;
    private const float ButtonWidth = 176, ButtonGap = 14;

    private PaperPanel window = null!;
    private Rule rule = null!;
    private Widget? body;
    private InputTextNum? inputCount;
    private Label? mostLabel;

    public Label Title { get; private set; } = null!;

    public Label Message { get; private set; } = null!;

    public EnamelButton OKButton { get; private set; } = null!;

    public EnamelButton YesButton { get; private set; } = null!;

    public EnamelButton NoButton { get; private set; } = null!;

    /// <summary>The field in which the player writes; null on pages without one.</summary>
    public InputField? InputBox { get; private set; }

    /// <summary>The field for a typed amount; null on pages without an amount.</summary>
    public InputField? useItemNumInput { get; private set; }

    protected override void Build()
    {
        OnTop = true;
        Children.Add(new Shade { Darkness = 0.55f });
        Children.Add(window = new PaperPanel
        {
            Name = "message", Width = SheetWidth,
            Children =
            {
                (Title = new Label { Name = "title", Style = Lettering.Heading, Width = TextWidth }),
                (rule = new Rule { Width = 360 }),
                (Message = new Label
                {
                    Name = "text", Style = Lettering.Body, Width = TextWidth, Wraps = true, Fit = TextFit.Grow,
                    Align = new Vector2(0.5f, 0.5f),
                }),
                (body = BuildBody()),
                (OKButton = new TealButton { Name = "ok", Width = ButtonWidth, Clicked = OnOkCallback }),
                (NoButton = new PaperButton { Name = "no", Width = ButtonWidth, Clicked = OnNoCallback }),
                (YesButton = new GoldButton { Name = "yes", Width = ButtonWidth, Clicked = OnYesCallback }),
            },
        });
    }

    /// <summary>Makes the part between the text and the buttons. It can change its height while the page is closed.</summary>
    protected virtual Widget? BuildBody() => parts switch
    {
        MessageParts.Input => BuildInput(),
        MessageParts.Amount => BuildAmount(),
        _ => null,
    };

    private Widget BuildInput() => new()
    {
        Name = "input", Height = PartRoom,
        Children =
        {
            (InputBox = new InputField { Name = "text input", Submitted = _ => OnYesCallback(), Left = OnNoCallback }),
            (inputCount = new InputTextNum { Name = "count", Input = InputBox, Pivot = Pivot.Right }),
        },
    };

    private Widget BuildAmount() => new()
    {
        Name = "amount", Height = PartRoom,
        Children =
        {
            AmountButton("Minus", -1, AmountDown),
            (useItemNumInput = new InputField
            {
                Name = "number", Width = 136, Style = Lettering.Number, Align = 0.5f, CharacterLimit = 10, Allows = char.IsAsciiDigit,
                SelectsAll = true, Changed = UpdateAmount,
            }),
            (mostLabel = new Label { Name = "most", Style = Lettering.Small, Position = new Vector2(0, BelowField) }),
            AmountButton("PlusThick", 1, AmountUp),
        },
    };

    private RoundButton AmountButton(string icon, int direction, Action step) => new()
    {
        Name = icon, Icon = icon, Enamel = Enamel.Teal, Position = new Vector2(direction * 112, 0),
        Pressed = down =>
        {
            if (down)
                hold.Press(Clock.RealTime, direction);
            else
                hold.Release();
        },
        Clicked = step,
    };

    /// <summary>Shows the buttons that have an answer.</summary>
    private void ShowButtons()
    {
        (EnamelButton Button, Answer? Answer)[] row = [(OKButton, ok), (NoButton, no), (YesButton, yes)];
        foreach ((EnamelButton button, Answer? answer) in row)
        {
            button.SetShown(answer is not null);
            button.Enabled = true;
            button.Text = answer?.Word ?? "";
        }
    }

    /// <summary>The sheet is as high as its text needs.</summary>
    private void FitToText()
    {
        float text = Math.Max(LeastText, Message.Height), extra = body?.Height ?? 0;
        window.Height = TitleRoom + text + extra + ButtonRoom;
        float top = window.Height / 2;
        Title.Position = new Vector2(0, top - 42);
        rule.Position = new Vector2(0, top - 66);
        Message.Position = new Vector2(0, top - TitleRoom - text / 2);
        body?.Position = new Vector2(0, top - TitleRoom - text - extra / 2);

        EnamelButton[] shown = [.. new EnamelButton[] { NoButton, OKButton, YesButton }.Where(button => button.Object.Active)];
        for (int i = 0; i < shown.Length; i++)
            shown[i].Position = new Vector2((i - (shown.Length - 1) / 2f) * (ButtonWidth + ButtonGap), -top + 56);
    }
}
