using SkiaSharp;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Widgets;

/// <summary>Which enamel a button has: gold leads on, teal is everything else, coral warns, paper steps back.</summary>
public enum Enamel
{
    Gold,
    Teal,
    Coral,
    Paper,
}

/// <summary>Something of enamel that stands out of the page and sinks into it when it is pressed.</summary>
public abstract class EnamelKey : Button
{
    private Enamel enamel = Enamel.Teal;

    public Enamel Enamel
    {
        get => enamel;
        set
        {
            if (Change(ref enamel, value))
                Arrange();
        }
    }

    /// <summary>Lets it pulse with light, for the one button that the player is waiting for.</summary>
    public bool Invites { get; set; }

    /// <summary>The family of sprites that draw it.</summary>
    protected abstract string Shape { get; }

    /// <summary>The face of the key, where it is now.</summary>
    protected Box Cap => Box.SkipBottom(Measures.ButtonDepth).Move(0, -Press * (Measures.ButtonDepth - 1));

    /// <summary>
    /// What stands on the key is pressed into it: dark letters catch light on their lower edge, light ones throw a shade.
    /// </summary>
    protected TextStyle LetteringOf(float size) => Lettering.Button.At(size).In(Letters).Pressed(Edge);

    protected SKColor Letters => !Enabled ? Palette.Night.Fade(0.85f) : enamel switch
    {
        Enamel.Gold => Palette.Rust.Darker(0.2f),
        Enamel.Paper => Palette.Ink,
        _ => Palette.Paper,
    };

    protected SKColor Edge => !Enabled ? SKColors.White.WithAlpha(50) : enamel switch
    {
        Enamel.Gold or Enamel.Paper => SKColors.White.WithAlpha(130),
        _ => Buttons.Enamels[Tone].Darker(0.6f),
    };

    private string Tone => Enabled ? enamel.ToString().ToLowerInvariant() : "off";

    protected override void Paint(Pen pen)
    {
        string name = $"{Shape}.{Tone}";
        pen.Sprite(name + ".socket", Box.SkipBottom(Measures.ButtonDepth).Move(0, -Measures.ButtonDepth));
        pen.Sprite(name + ".cap", Cap);
        float light = Math.Max(Hover, Invites && Enabled ? 0.4f * Motion.Breathe(Clock.RealTime) : 0) - Press;
        if (light > 0)
            pen.Sprite(Shape + ".light", Cap, Tint.Alpha(light));
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Invites)
            Repaint();
    }
}
