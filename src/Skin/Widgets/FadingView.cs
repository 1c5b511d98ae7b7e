using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>A wide picture at the head of a window. Its foot fades into the night, so that a title can be read there.</summary>
public sealed class FadingView : Panel
{
    /// <summary>The share of the height over which the picture fades.</summary>
    private const float Fade = 0.72f;

    private readonly Picture view;

    /// <param name="picture">A picture that finds its texture by itself; null for one that is given it.</param>
    public FadingView(float width, float height, Picture? picture = null)
    {
        (Clips, Width, Height) = (true, width, height);
        Children.Add(view = picture ?? new Picture());
        (view.Name, view.Width, view.Height, view.Fit) = ("view", width, height, PictureFit.Cover);
        Children.Add(new Sprite
        {
            SpriteName = "fade.up", Color = Palette.Night, Width = width, Height = height * Fade,
            Position = new Vector2(0, height * (Fade - 1) / 2),
        });
    }

    public Texture? Texture
    {
        set => view.Texture = value;
    }
}
