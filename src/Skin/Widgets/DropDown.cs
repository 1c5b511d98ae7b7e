using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>A field that opens a list of words.</summary>
public class DropDown : PopupList
{
    public DropDown()
    {
        Label = new Label { Name = "label", Pivot = Pivot.Left, Style = Lettering.Strong, Parent = Object };
        (Width, Height) = (220, 44);
    }

    protected override void Arrange()
    {
        Label!.Position = new Vector2(Box.Left + 14, Box.Center.Y);
        Label.Width = Math.Max(1, Width - 52);
        Label.Style = Enabled ? Lettering.Strong : Lettering.Strong.In(Palette.Wheat);
    }

    protected override void Paint(Pen pen)
    {
        pen.Sprite(IsOpen ? "field.active" : "field", Box, Tint.Alpha(Enabled ? 1 : 0.6f));
        pen.Icon("ChevronDown", new Vector2(Box.Right - 22, Box.Center.Y), 24, Palette.Mix(Palette.Wheat, Palette.Umber, Hover));
    }

    protected override Widget MakeFrame() => new Sprite { SpriteName = "panel.slip" };

    protected override Button MakeEntry(string text, bool isChosen) => new Entry { Text = text, IsChosen = isChosen };

    private sealed class Entry : Button
    {
        public required string Text { get; init; }

        public required bool IsChosen { get; init; }

        protected override void Paint(Pen pen)
        {
            if (Hover > 0)
                pen.Fill(Box.Inset(6, 2), Palette.Sand.Fade(Hover));
            pen.Text(Text, Box.Inset(14, 0), IsChosen ? Lettering.Strong.In(Palette.Pine) : Lettering.Body);
        }
    }
}
