using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>Words in a bubble. It is as high as the words need; its tail points to the speaker.</summary>
public class SpeechBubble : Label
{
    public SpeechBubble()
    {
        (Style, Wraps, Fit, Width) = (Lettering.Body, true, TextFit.Grow, 256);
        Align = new(0.5f, 0.5f);
    }

    /// <summary>Whether the speaker stands at the right.</summary>
    public bool SpeakerIsRight { get; set => Change(ref field, value); }

    public override float Height
    {
        get => base.Height + 32;
        set => base.Height = value - 32;
    }

    protected override float Indent => 20;

    protected override float Outdent => 20;

    protected override void Paint(Pen pen)
    {
        pen.Sprite("bubble", Box);
        int before = pen.Count;
        pen.Sprite("bubble.tail", new Box(Box.Left - 20, Box.Center.Y - 16, 26, 26));
        if (SpeakerIsRight)
            pen.Mirror(before, Box, leftAndRight: true, topAndBottom: false);
        base.Paint(pen);
    }
}
