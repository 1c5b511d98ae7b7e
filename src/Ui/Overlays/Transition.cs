namespace Vellmarch.Ui.Overlays;

/// <summary>The curtain between scenes. A light and words on it tell a player who has to wait that something is coming.</summary>
public sealed class Transition : Panel
{
    public const int OwnDepth = 200;

    /// <summary>Seconds in which the curtain opens or closes.</summary>
    public const float Duration = 0.35f;

    private readonly Shade mask = new() { Darkness = 1 };
    private readonly Widget sign;
    private readonly Label label;

    public Transition()
    {
        OnTop = true;
        Depth = OwnDepth;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(mask);
        Children.Add(sign = new Widget
        {
            Name = "sign",
            Children =
            {
                new Sprite
                {
                    SpriteName = "glow", Color = Palette.Marigold.Fade(0.6f), Width = 240, Height = 240, Position = new Vector2(0, 50),
                },
                new Sprite { SpriteName = "icon.Candle", Color = Palette.Gleam, Width = 76, Height = 76, Position = new Vector2(0, 50) },
                (label = new Label { Name = "text", Style = Lettering.Subheading.In(Palette.Mist), Position = new Vector2(0, -24) }),
            },
        });
        Freeze(false);
        mask.Alpha = sign.Alpha = 0;
    }

    public string Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    /// <summary>Covers the picture at once, for a scene that begins behind it.</summary>
    public void Cover(bool hideLabel = false)
    {
        Freeze(true);
        this.Show();
        (mask.Alpha, sign.Alpha) = (1, hideLabel ? 0 : 1);
    }

    /// <summary>Closes the curtain.</summary>
    public Tween FadeOut(bool hideLabel = false)
    {
        Freeze(true);
        mask.Alpha = sign.Alpha = 0;
        if (!hideLabel)
            sign.FadeTo(1, Duration).InRealTime = true;
        return Curtain(1, Duration);
    }

    /// <summary>Opens the curtain; the player can act at once.</summary>
    public Tween FadeIn(bool hideLabel = false, float duration = Duration)
    {
        Freeze(false);
        this.Show();
        mask.Alpha = 1;
        if (!hideLabel)
            sign.Alpha = 0;
        else if (sign.Alpha > 0)
            sign.FadeTo(0, duration / 2).InRealTime = true;
        return Curtain(0, duration);
    }

    /// <summary>Blocks touches on everything below, or lets them through again.</summary>
    public void Freeze(bool b) => mask.Touchable = b;

    private Tween Curtain(float alpha, float seconds)
    {
        Tween tween = mask.FadeTo(alpha, seconds);
        tween.InRealTime = true;
        return tween;
    }
}
