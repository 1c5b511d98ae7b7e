using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>A number or word to pass on, with a key that copies it.</summary>
public sealed class CodeSlip : Widget
{
    public const float SlipWidth = 342, SlipHeight = 60;
    private const float Left = 16 - SlipWidth / 2;

    private readonly Label text;

    public CodeSlip(string caption)
    {
        (Width, Height) = (SlipWidth, SlipHeight);
        Children.Add(new Well { IsDark = true, Width = SlipWidth, Height = SlipHeight });
        Children.Add(new Label
        {
            Name = "what", Caption = caption, Style = Lettering.Small.In(Palette.Mist), Pivot = Pivot.Left, Position = new Vector2(Left, 15),
        });
        Children.Add(text = new Label
        {
            Name = "code", Style = Lettering.Heading.At(23).In(Palette.Gleam), ReadsMarks = false, Pivot = Pivot.Left, Position = new Vector2(Left, -9),
        });
        Children.Add(Copy = new RoundButton { Name = "copy", Icon = "ContentCopy", Diameter = 44, Position = new Vector2(SlipWidth / 2 - 32, 0) });
    }

    public RoundButton Copy { get; }

    public string Text
    {
        get => text.Text;
        set => text.Text = value;
    }
}
