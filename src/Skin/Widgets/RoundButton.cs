using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>A round key with an icon. A word can stand below it.</summary>
public class RoundButton : EnamelKey
{
    public RoundButton() => Diameter = 48;

    public float Diameter
    {
        get => Width;
        set => Size = new Vector2(value, value + Measures.ButtonDepth);
    }

    /// <summary>A name of the icon set, such as "Cog".</summary>
    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The word below the button; null until it has one.</summary>
    public Label? Label { get; private set; }

    public string Text
    {
        get => Label?.Text ?? "";
        set => MakeLabel().Text = value;
    }

    public string? Caption
    {
        get => Label?.Caption;
        set => MakeLabel().Caption = value;
    }

    protected override string Shape => "token";

    /// <summary>The word below belongs to the button as well.</summary>
    public override bool IsHitAt(Vector2 point) => base.IsHitAt(point) || Label is { Object.Active: true } word && word.IsHitAt(point);

    protected override void Arrange()
    {
        Label?.FontSize = Math.Clamp(Width * 0.285f, 14, 20);
        Label?.Position = new Vector2(Box.Center.X, Box.Bottom - 12);
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        if (Icon.Length == 0)
            return;
        Vector2 center = Cap.Center;
        float size = Width * 0.56f;
        pen.Icon(Icon, center - Vector2.UnitY, size, Edge);
        pen.Icon(Icon, center, size, Letters);
    }

    private Label MakeLabel()
    {
        Label ??= new Label { Name = "label", Parent = Object, Style = Lettering.Button.In(Palette.Paper).Outlined() };
        Arrange();
        return Label;
    }
}
