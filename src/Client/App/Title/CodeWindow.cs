namespace Vellmarch.Client.App.Title;

/// <summary>A window that asks for a code from elsewhere. Hidden until it is opened.</summary>
public sealed class CodeWindow : Panel
{
    private const float FromMiddle = 112, ButtonHeight = -106;

    /// <param name="title">The key of the caption, like the hint.</param>
    /// <param name="limit">The greatest length of a code, or of the sentence in which friends send it.</param>
    /// <param name="back">What Escape does; by default the same as the key that refuses.</param>
    public CodeWindow(string title, string hint, int limit, PaperButton refuse, GoldButton confirm, Action? back = null)
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        refuse.Position = new Vector2(-FromMiddle, ButtonHeight);
        confirm.Position = new Vector2(FromMiddle, ButtonHeight);
        Children.Add(new Shade { Darkness = 0.55f, Clicked = back });
        Children.Add(new PaperPanel
        {
            // Otherwise presses on the window would count as beside it.
            Width = 640, Height = 320, Touchable = true,
            Children =
            {
                new Label { Caption = title, Style = Lettering.Heading, Position = new Vector2(0, 118) },
                new Rule { Width = 380, Position = new Vector2(0, 94) },
                new Label
                {
                    Caption = hint, Style = Lettering.Body, Width = 540, Height = 84, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, 42),
                },
                (Input = new InputField
                {
                    Name = "code", Width = 460, CharacterLimit = limit, Position = new Vector2(0, -30),
                    Submitted = _ => confirm.Clicked?.Invoke(), Left = back ?? refuse.Clicked,
                }),
                refuse,
                confirm,
            },
        });
        this.Hide();
    }

    public TextInput Input { get; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Input.HasFocus = true;
    }
}
