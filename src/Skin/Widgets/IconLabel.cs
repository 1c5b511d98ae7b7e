using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>A text with an icon before it. Without an icon it is a plain label.</summary>
public class IconLabel : Label
{
    private float iconSize;

    /// <summary>A name of the icon set, such as "Sword".</summary>
    public string Icon { get; set => Resize(ref field, value ?? ""); } = "";

    /// <summary>The colour of the text unless another is given.</summary>
    public Color? IconColor { get; set => Change(ref field, value); }

    /// <summary>A little more than the letters' size unless another is given.</summary>
    public float IconSize
    {
        get => iconSize > 0 ? iconSize : FontSize * 1.12f;
        set => Resize(ref iconSize, value);
    }

    protected override float Indent => Icon.Length > 0 ? IconSize + FontSize * 0.35f : 0;

    protected override void Paint(Pen pen)
    {
        if (Icon.Length > 0)
            pen.Icon(Icon, new(TextStart - Indent + IconSize / 2, Box.Center.Y), IconSize, IconColor ?? Color);
        base.Paint(pen);
    }
}
