using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.App;

/// <summary>Tells what is going on while the player waits: a line of text, and how far it is.</summary>
public class Window : Panel
{
    private const float Grow = 0.21f, ClosingTime = 0.4f;

    private readonly Label titleLabel, label;
    private readonly GlassBar progressBar;
    private bool closing;

    public Window()
    {
        (Width, Height) = (560, 96);
        Children.Add(new GlassPanel
        {
            Name = "window", Width = Width, Height = Height,
            Children =
            {
                (titleLabel = new Label { Name = "title", Style = Lettering.Subheading.In(Palette.Gleam), Width = 500, Position = new Vector2(0, 30) }),
                (label = new Label { Name = "text", Style = Lettering.Strong.In(Palette.Paper), Width = 510, Height = 48, Wraps = true, Align = new Vector2(0.5f, 0.5f) }),
                (progressBar = new GlassBar { Name = "progress", Width = 480, Position = new Vector2(0, -32) }),
            },
        });
        Object.Active = false;
    }

    public string Text => label.Text;

    public void Open()
    {
        ButtonSFX.Tip();
        bool wasClosing = closing;
        closing = false;
        Tween.Stop(this, "closing");
        progressBar.Hide();
        if (Object.ActiveInScene && !wasClosing)
            return;
        this.Show();
        Object.LocalScale = new Vector3(1, 0.1f, 1);
        this.ScaleTo(Vector2.One, Grow).With(Ease.OutCubic);
        this.FadeTo(1, Grow);
    }

    public void Title(string title)
    {
        titleLabel.Text = title;
        progressBar.Value = 0;
    }

    /// <param name="progress">From 0 to 1; with any other value the bar is hidden.</param>
    public void Message(string msg, float progress = -1)
    {
        label.Text = msg;
        bool known = progress is >= 0 and <= 1;
        progressBar.SetShown(known);
        if (known)
            progressBar.Value = progress;
        label.Position = new Vector2(0, known ? 8 : titleLabel.Text == "" ? 0 : -8);
    }

    public void Close()
    {
        if (closing)
            return;
        closing = Object.ActiveInScene;
        if (!closing)
            return;
        this.ScaleTo(new Vector2(1, 0), Grow).With(Ease.OutCubic);
        this.FadeTo(0, Grow);
        Tween.After(this, "closing", ClosingTime, () =>
        {
            closing = false;
            this.Hide();
        });
    }
}
