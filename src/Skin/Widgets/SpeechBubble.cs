using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>Words in a bubble. It is as high as the words need; its tail points to the speaker.</summary>
public class SpeechBubble : Label
{
    /// <summary>The tail below a bubble: how far its root reaches under it, and how far its tip stays away from the mouth.</summary>
    private const float Root = 38, Overlap = 3, Before = 12;

    /// <summary>The room above a bubble with the speaker's name, and how far the name is from the edge.</summary>
    private const float NameRoom = 24, NameEdge = 18;

    private readonly Label name = new()
    {
        Name = "speaker", Style = Lettering.Button.At(17).In(Palette.Gleam).Outlined(2.4f), Pivot = Pivot.Left,
    };

    public SpeechBubble()
    {
        (Style, Wraps, Fit, Width) = (Lettering.Body, true, TextFit.Grow, 256);
        Align = new(0.5f, 0.5f);
        Children.Add(name);
    }

    /// <summary>The name over the bubble; "" for none. The bubble then has its pivot at the corner next to the speaker.</summary>
    public string Speaker
    {
        get => name.Text;
        set => name.Text = value;
    }

    /// <summary>Whether the speaker stands at the right.</summary>
    public bool SpeakerIsRight { get; set => Change(ref field, value); }

    /// <summary>
    /// How far the speaker's mouth lies aside and below the corner next to it, so that the tail leads there. Without it the tail is short,
    /// for speakers that stand close by.
    /// </summary>
    public Vector2 Mouth { get; set => Change(ref field, value); }

    /// <summary>How solid the paper is, for bubbles over something that has to be seen.</summary>
    public float Solidity { get; init; } = 1;

    public override float Height
    {
        get => base.Height + 32;
        set => base.Height = value - 32;
    }

    /// <summary>Its height with the speaker's name.</summary>
    public float FullHeight => Height + (Speaker == "" ? 0 : NameRoom);

    /// <summary>The room that it takes, with the speaker's name.</summary>
    public Box Taken => WorldBox with { Height = FullHeight };

    protected override float Indent => 20;

    protected override float Outdent => 20;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The words may need another line when the window changes.
        name.Position = new Vector2(SpeakerIsRight ? NameEdge - Width : NameEdge, Height + 3);
    }

    protected override void Paint(Pen pen)
    {
        Tint paper = Tint.Alpha(Solidity);
        pen.Sprite("bubble", Box, paper);
        int before = pen.Count;
        if (Mouth.Y > Before)
            pen.Sprite("bubble.tail.below", new Box(
                Box.Left - Mouth.X + Before, Box.Bottom - Mouth.Y + Before, Mouth.X - Before + Root, Mouth.Y - Before + Overlap), paper);
        else
            pen.Sprite("bubble.tail", new Box(Box.Left - 20, Box.Center.Y - 16, 26, 26), paper);
        if (SpeakerIsRight)
            pen.Mirror(before, Box, leftAndRight: true, topAndBottom: false);
        base.Paint(pen);
    }
}
