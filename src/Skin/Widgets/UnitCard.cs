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
/// the foot. What is not set is left out.
/// </summary>
public class UnitCard : Button
{
    private static readonly TextStyle NameStyle = Lettering.Button.At(17).In(Palette.Paper);
    private static readonly TextStyle LevelStyle = Lettering.Strong.At(15).In(Palette.Gleam).Outlined(1.6f);

    private Texture? portrait;
    private string unitName = "", levelText = "", emptyText = "";
    private int element = -1, family, stars;
    private bool chosen, empty;

    public UnitCard() => (Width, Height) = (124, 164);

    /// <summary>Is fitted to the width and cut off at the foot.</summary>
    public Texture? Portrait
    {
        get => portrait;
        set => Change(ref portrait, value);
    }

    public string UnitName
    {
        get => unitName;
        set => Change(ref unitName, value ?? "");
    }

    /// <summary>The number of its element; below 0 for none.</summary>
    public int Element
    {
        get => element;
        set => Change(ref element, value);
    }

    /// <summary>The family of its class, from 1 on; 0 for none.</summary>
    public int Family
    {
        get => family;
        set => Change(ref family, value);
    }

    /// <summary>From 1 to 6; they also choose the metal of the frame.</summary>
    public int Stars
    {
        get => stars;
        set => Change(ref stars, value);
    }

    public int Level
    {
        set => LevelText = value > 0 ? value.ToString(CultureInfo.InvariantCulture) : "";
    }

    /// <summary>What stands in place of the level, when something else matters more.</summary>
    public string LevelText
    {
        get => levelText;
        set => Change(ref levelText, value ?? "");
    }

    public bool IsChosen
    {
        get => chosen;
        set => Change(ref chosen, value);
    }

    /// <summary>A place that nobody has taken yet.</summary>
    public bool IsEmpty
    {
        get => empty;
        set => Change(ref empty, value);
    }

    /// <summary>Stands under the plus of an empty place.</summary>
    public string EmptyText
    {
        get => emptyText;
        set => Change(ref emptyText, value ?? "");
    }

    protected override void Paint(Ui ui)
    {
        if (chosen || Hover > 0)
            ui.Sprite("card.chosen", Box, Tint.Alpha(chosen ? 1 : Hover * 0.6f));
        if (empty)
            PaintEmpty(ui);
        else
            PaintUnit(ui, Enabled ? Color.White : new Color(0.5f, 0.5f, 0.55f));
    }

    private void PaintUnit(Ui ui, Color light)
    {
        ui.Sprite($"card.ground.{Math.Clamp(element, 0, 6)}", Box.Inset(2), light);
        Box inside = Box.Inset(Cards.FrameWidth);
        if (portrait != null)
            ui.Texture(portrait, inside, PartOf(portrait, inside), light);
        bool isLarge = Height > 90;
        if (isLarge)
            ui.Sprite("card.plate", inside.TakeBottom(Math.Min(62, Height * 0.4f)), light);
        ui.Sprite($"card.frame.{Math.Clamp(stars, 1, 6)}", Box, light);

        float orb = Math.Max(22, Width * 0.25f);
        if (element >= 0)
            ui.Sprite($"element.{element}", Box.At(Box.Left + orb * 0.48f, Box.Top - orb * 0.48f, orb, orb), light);
        if (family > 0 && isLarge)
            ui.Sprite($"class.{family}", Box.At(Box.Right - orb * 0.52f, Box.Top - orb * 0.52f, orb * 1.1f, orb * 1.1f), light);

        Box foot = Box.Inset(9, 8);
        if (isLarge)
            ui.Text(unitName, foot.SkipBottom(18).TakeBottom(20), NameStyle, 0.5f);
        if (isLarge)
            Widgets.Stars.Draw(ui, new Vector2(foot.Left - 1, foot.Bottom + 8), 15, stars);
        ui.Text(levelText, foot.TakeBottom(17), LevelStyle, 1);
    }

    private void PaintEmpty(Ui ui)
    {
        ui.Sprite("card.empty", Box);
        float size = Math.Min(38, Height * 0.4f);
        ui.Icon("PlusThick", Box.Center + new Vector2(0, emptyText.Length > 0 ? 8 : 0), size, Palette.Umber.Lighter(0.4f * Hover));
        ui.Text(emptyText, Box.Inset(8, 0).TakeBottom(Height * 0.32f), Lettering.Label, 0.5f);
    }

    /// <summary>The part of a portrait that fills a box: its whole width, or its middle, from the top down.</summary>
    private static PixelRect PartOf(Texture portrait, Box box)
    {
        float shape = portrait.Width / (float)portrait.Height, wanted = box.Width / box.Height;
        return shape > wanted
            ? new PixelRect(0.5f - wanted / shape / 2, 0, 0.5f + wanted / shape / 2, 1)
            : new PixelRect(0, 0, 1, shape / wanted);
    }
}
