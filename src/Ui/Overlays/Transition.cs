namespace Vellmarch.Ui.Overlays;

/// <summary>The curtain between scenes.</summary>
public sealed class Transition : Panel
{
    private const float Duration = 0.35f;

    private readonly Shade mask = new() { Darkness = 1 };
    private readonly Label label;

    /// <summary>A small light that tells that the game is still there while a scene loads.</summary>
    private readonly Sprite light = new()
    {
        Name = "light", SpriteName = "icon.Candle", Width = 64, Height = 64, Color = Palette.Brass, Position = new Vector2(0, 60),
    };

    public Transition()
    {
        OnTop = true;
        Depth = 200;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add([mask, light]);
        Children.Add(label = new Label { Name = "text", Style = Lettering.Subheading.In(Palette.Mist) });
        Freeze(false);
        mask.Alpha = label.Alpha = light.Alpha = 0;
    }

    public string Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    /// <summary>Covers the picture at once, for a scene that begins behind it.</summary>
    public void Cover()
    {
        Freeze(true);
        this.Show();
        mask.Alpha = light.Alpha = 1;
    }

    /// <summary>Closes the curtain.</summary>
    public Tween FadeOut(bool hideLabel = false)
    {
        Freeze(true);
        label.Alpha = light.Alpha = hideLabel ? 0 : 1;
        mask.Alpha = 0;
        return Curtain(1, Duration);
    }

    /// <summary>Opens the curtain; the player can act at once.</summary>
    public Tween FadeIn(bool hideLabel = false, float duration = Duration)
    {
        Freeze(false);
        this.Show();
        label.Alpha = light.Alpha = 0;
        mask.Alpha = 1;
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
