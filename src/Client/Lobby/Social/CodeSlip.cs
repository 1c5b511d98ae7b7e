namespace Vellmarch.Client.Lobby.Social;

/// <summary>A number or word for others, with a key that copies it.</summary>
public sealed class CodeSlip : Widget
{
    public const float SlipWidth = 342, SlipHeight = 60;
    private const float Left = 16 - SlipWidth / 2, KeySize = 44;

    private readonly string letter;
    private readonly Label text;
    private readonly RoundButton copy;

    /// <param name="caption">The caption of the code.</param>
    /// <param name="letter">The caption of the message to friends, with a placeholder for the code.</param>
    /// <param name="explain">Shows an explanation; null for none.</param>
    public CodeSlip(string caption, string letter, Action? explain = null)
    {
        (Width, Height, this.letter) = (SlipWidth, SlipHeight, letter);
        Children.Add(new Well { IsDark = true, Width = SlipWidth, Height = SlipHeight });
        Children.Add(new Label
        {
            Name = "what", Caption = caption, Style = Lettering.Small.In(Palette.Mist), Pivot = Pivot.Left,
            Position = new Vector2(Left, 15),
        });
        Children.Add(text = new Label
        {
            Name = "code", Style = Lettering.Heading.At(23).In(Palette.Gleam), ReadsMarks = false, Width = 210, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(Left, -9),
        });
        Children.Add(copy = new RoundButton
        {
            Name = "copy", Icon = "ContentCopy", Diameter = KeySize, Position = new Vector2(SlipWidth / 2 - 32, 0), Clicked = Copy,
        });
        if (explain is not null)
        {
            Children.Add(new RoundButton
            {
                Name = "explain", Icon = "Help", Diameter = KeySize, Position = new Vector2(SlipWidth / 2 - 32 - KeySize - Measures.Gap, 0),
                Clicked = explain,
            });
        }
    }

    public string Text
    {
        get => text.Text;
        set
        {
            text.Text = value;
            copy.Enabled = value != "";
        }
    }

    private void Copy()
    {
        string words = Caption.Get(letter, Text);
        ClipboardManager.CopyToClipboard(words == "" ? Text : words);
        Notice.Show(Caption.Get("Social_copied"));
    }
}
