using System.Globalization;
using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Widgets;

/// <summary>
/// Shows a unit wherever units are listed: element at the upper left, class at the upper right, name, stars and level at
/// the foot. What is not set is left out. The card's sprite, if it has one, is its frame.
/// </summary>
public class PortraitCard : Button
{
    private const float LeastStar = 9, UsualStar = 15;

    private static readonly TextStyle NameStyle = Lettering.Button.At(17).In(Palette.Paper);
    private static readonly TextStyle LevelStyle = Lettering.Strong.At(15).In(Palette.Gleam).Outlined(1.6f);

    public PortraitCard() => (Width, Height) = (124, 164);

    /// <summary>Is fitted to the width and cut off at the foot.</summary>
    public Texture? Portrait { get; set => Change(ref field, value); }

    /// <summary>Sets the portrait, for pictures that come later.</summary>
    public Action<Texture?> TakePortrait => field ??= photo => Portrait = photo;

    public string UnitName { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The number of its element; below 0 for none.</summary>
    public int Element { get; set => Change(ref field, value); } = -1;

    /// <summary>The family of its class, from 1 on; 0 for none.</summary>
    public int Family { get; set => Change(ref field, value); }

    /// <summary>From 1 to 6; they also choose the metal of the frame.</summary>
    public int Stars { get; set => Change(ref field, value); }

    public int Level
    {
        set => LevelText = value > 0 ? value.ToString(CultureInfo.InvariantCulture) : "";
    }

    /// <summary>What stands in place of the level, when something else matters more.</summary>
    public string LevelText { get; set => Change(ref field, value ?? ""); } = "";

    public bool IsChosen { get; set => Change(ref field, value); }

    /// <summary>Whether the card stands for an empty place.</summary>
    public bool IsEmpty { get; set => Change(ref field, value); }

    /// <summary>The icon of an empty place. The plus promises that a press fills it.</summary>
    public string EmptyIcon { get; set => Change(ref field, value); } = "PlusThick";

    /// <summary>Stands under the icon of an empty place.</summary>
    public string EmptyText { get; set => Change(ref field, value ?? ""); } = "";

    protected override void Paint(Pen pen)
    {
        if (IsChosen || Hover > 0)
            pen.Sprite("card.chosen", Box, Tint.Alpha(IsChosen ? 1 : Hover * 0.6f));
        if (IsEmpty)
            PaintEmpty(pen);
        else
            PaintUnit(pen, Enabled ? Color.White : new Color(0.5f, 0.5f, 0.55f));
    }

    private void PaintUnit(Pen pen, Color light)
    {
        pen.Sprite($"card.ground.{Math.Clamp(Element, 0, 6)}", Box.Inset(2), light);
        Box inside = Box.Inset(Cards.FrameWidth);
        if (Portrait != null)
            pen.Texture(Portrait, inside, PartOf(Portrait, inside), light);
        bool isLarge = Height > 90;
        if (isLarge)
            pen.Sprite("card.plate", inside.TakeBottom(Math.Min(62, Height * 0.4f)), light);
        if (SpriteName.Length > 0)
            pen.Sprite(Source, SpriteName, Box, light);
        else
            pen.Sprite($"card.frame.{Math.Clamp(Stars, 1, 6)}", Box, light);

        float orb = Math.Max(22, Width * 0.25f);
        if (Element >= 0)
            pen.Sprite($"element.{Element}", Box.At(Box.Left + orb * 0.48f, Box.Top - orb * 0.48f, orb, orb), light);
        if (Family > 0 && isLarge)
            pen.Sprite($"class.{Family}", Box.At(Box.Right - orb * 0.52f, Box.Top - orb * 0.52f, orb * 1.1f, orb * 1.1f), light);

        Box foot = Box.Inset(9, 8);
        if (isLarge)
            pen.Text(UnitName, foot.SkipBottom(18).TakeBottom(20), NameStyle, 0.5f);
        if (isLarge)
            Widgets.Stars.Draw(pen, new Vector2(foot.Left - 1, foot.Bottom + 8), StarSizeFor(foot.Width), Stars);
        pen.Text(LevelText, foot.TakeBottom(17), LevelStyle, 1);
    }

    /// <summary>Five stars and a level do not fit side by side into narrow cards, so their stars are smaller.</summary>
    private float StarSizeFor(float width) =>
        Math.Clamp((width - Pen.Measure(LevelText, LevelStyle).X) / Math.Max(1, Stars), LeastStar, UsualStar);

    private void PaintEmpty(Pen pen)
    {
        pen.Sprite("card.empty", Box);
        float size = Math.Min(38, Height * 0.4f);
        pen.Icon(EmptyIcon, Box.Center + new Vector2(0, EmptyText.Length > 0 ? 8 : 0), size, Palette.Umber.Lighter(0.4f * Hover));
        pen.Text(EmptyText, Box.Inset(8, 0).TakeBottom(Height * 0.32f), Lettering.Label, 0.5f);
    }

    /// <summary>The part of a portrait that fills a box: its whole width, or its middle, from the top down.</summary>
    private static PixelRect PartOf(Texture Portrait, Box box)
    {
        float shape = Portrait.Width / (float)Portrait.Height, wanted = box.Width / box.Height;
        return shape > wanted
            ? new PixelRect(0.5f - wanted / shape / 2, 0, 0.5f + wanted / shape / 2, 1)
            : new PixelRect(0, 0, 1, shape / wanted);
    }
}
