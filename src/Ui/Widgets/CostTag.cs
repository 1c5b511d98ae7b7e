using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Widgets;

/// <summary>
/// One cost of several: the amounts that the player has and needs, with a tick or a cross. Wide tags also show the name.
/// </summary>
public sealed class CostTag : Widget
{
    private const float LeastForName = 240, MarkRoom = 28;

    private readonly GoodsIcon icon;
    private Goods cost;

    public CostTag()
    {
        Children.Add(icon = new GoodsIcon { Name = "goods" });
        (Width, Height) = (134, 40);
    }

    public void Show(Goods wanted)
    {
        cost = wanted;
        icon.Setup(wanted, pendant: null);
        Repaint();
    }

    protected override void Arrange()
    {
        icon.Size = new Vector2(Height - 6);
        icon.Position = new Vector2(Box.Left + Height / 2, Box.Center.Y);
    }

    protected override void Paint(Pen pen)
    {
        bool isHeld = cost.IsHeld, isNamed = Width >= LeastForName;
        if (!isNamed)
            pen.Sprite("well.paper", Box);
        Box room = Box.SkipLeft(Height + (isNamed ? 6 : 0)).SkipRight(MarkRoom);
        // Money is not counted here, since it already stands at the top of the window.
        bool isCounted = isNamed || cost.Kind is GoodsKind.Item or GoodsKind.Skill;
        string text = isCounted ? Caption.Get("Need_amount", Written(cost.Held), Written(cost.Amount)) : Written(cost.Amount);
        pen.Text(text, room, Lettering.Strong.At(15).In(isHeld ? isNamed ? Palette.Umber : Palette.Ink : Palette.Brick), 1);
        if (isNamed)
            pen.Text(
                cost.Name,
                room.SkipRight(Pen.Measure(text, Lettering.Strong.At(15)).X + 8), Lettering.Strong.At(16));
        pen.Icon(
            isHeld ? "CheckBold" : "CloseThick", new Vector2(Box.Right - 15, Box.Center.Y), isNamed ? 20 : 16,
            isHeld ? Palette.Jade.Darker(0.25f) : Palette.Coral.Darker(0.1f));
    }
}
