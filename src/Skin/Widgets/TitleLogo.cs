using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>The name of the game with its motto. It arrives when it is shown.</summary>
public sealed class TitleLogo : Widget
{
    public TitleLogo()
    {
        (Width, Height) = (860, 260);
        Children.Add(new Sprite { SpriteName = "glow", Width = 1100, Height = 420, Color = Palette.Gleam, Alpha = 0.35f });
        Children.Add(new Sprite { SpriteName = "logo", Width = 860, Height = 180 });
        Children.Add(new Label
        {
            Caption = "Title_Motto", Style = Lettering.Button.At(25).In(Palette.Paper).Outlined(2.4f), Position = new Vector2(0, -92),
        });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (Alpha, Scale) = (0, 1.06f);
        this.FadeTo(1, 0.8f).With(Ease.OutCubic);
        this.ScaleTo(1, 0.8f).With(Ease.OutCubic);
    }
}
