namespace Vellmarch.Ui.Messages;

/// <summary>The layout of a message page: its sheet, and the parts that a text or an amount needs.</summary>
public partial class MessagePage
{
    private const float PartRoom = 74, BelowField = -34;

    private MessageSheet sheet = null!;
    private Shade shade = null!;
    private InputTextNum? inputCount;
    private Label? mostLabel;

    public Label Title => sheet.Title;

    public Label Message => sheet.Message;

    public EnamelButton OKButton => sheet.OKButton;

    public EnamelButton YesButton => sheet.YesButton;

    public EnamelButton NoButton => sheet.NoButton;

    /// <summary>The field in which the player writes; null on pages without one.</summary>
    public InputField? InputBox { get; private set; }

    /// <summary>The field for a typed amount; null on pages without an amount.</summary>
    public InputField? useItemNumInput { get; private set; }

    protected override void Build()
    {
        OnTop = true;
        Children.Add(shade = new Shade { Darkness = 0.55f });
        Children.Add(sheet = new MessageSheet(BuildBody()) { Answered = Close });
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
            new TealButton
            {
                Name = "take most", Caption = "Amount_most", Width = 78, Height = 44, Position = new Vector2(195, 0),
                Clicked = () => Count(maxUseCounts - useCount),
            },
        },
    };

    private RoundButton AmountButton(string icon, int direction, Action step) => new()
    {
        Name = icon, Icon = icon, Enamel = Enamel.Teal, Position = new Vector2(direction * 112, 0),
        Clicked = step, Parts = { new HoldToRepeat { Step = size => Count(direction * size) } },
    };
}
