using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>Whether a condition is met.</summary>
public enum Met
{
    /// <summary>Not known yet.</summary>
    Open,
    Yes,
    No,
}

/// <summary>A condition: a tick or a cross, its words, and at the right its reward.</summary>
public class ConditionRow : Widget
{
    public ConditionRow() => (Width, Height) = (300, 34);

    public Met Met { get; set => Change(ref field, value); }

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    public string Gain { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Room between the tick and the words, for a picture.</summary>
    public float Indent { get; set => Change(ref field, value); }

    /// <summary>Set it for rows on lacquer or glass.</summary>
    public bool IsOnLacquer { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        (string sign, SkiaSharp.SKColor color) = Met switch
        {
            Met.Yes => ("CheckCircle", Palette.Jade),
            Met.No => ("CloseCircle", Palette.Coral),
            _ => ("CircleOutline", IsOnLacquer ? Palette.Mist : Palette.Umber),
        };
        Vector2 place = new(Box.Left + 12, Box.Center.Y);
        if (Text != "")
            pen.Icon(sign, place, 22, IsOnLacquer ? color.Lighter(0.25f) : color.Darker(0.1f));
        SkiaSharp.SKColor ink = IsOnLacquer ? Palette.Paper : Palette.Ink;
        float wide = Gain.Length > 0 ? Pen.Measure(Gain, Lettering.Strong.At(15)).X + 10 : 0;
        pen.Text(Text, Box.SkipLeft(30 + Indent).SkipRight(wide), Lettering.Strong.At(15).In(Met == Met.No ? ink.Fade(0.7f) : ink));
        pen.Text(
            Gain, Box,
            Lettering.Strong.At(15).In((Met == Met.Yes, IsOnLacquer) switch
            {
                (true, true) => Palette.Jade.Lighter(0.4f),
                (true, false) => Palette.Pine,
                (false, true) => Palette.Mist,
                _ => Palette.Umber,
            }),
            1);
    }
}
