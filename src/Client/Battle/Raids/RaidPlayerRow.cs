using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>The players of the battle: number, colour, name, and whose move it is.</summary>
public sealed class RaidPlayerRow : GlassPanel
{
    private const float Line = 32;

    private static readonly SKColor[] Colors = [Palette.Marigold, Palette.Sky, Palette.Jade, Palette.OfElement(2)];

    private (string Name, string Sign)[] players = [];
    private int holder;

    public RaidPlayerRow() => (Width, Height, Pivot) = (224, 4 * Line + 16, Pivot.TopLeft);

    /// <summary>The colour of a player throughout the battle, by the order of joining.</summary>
    public static SKColor ColorOf(int player) => Colors[player % Colors.Length];

    /// <param name="holder">The index of the player whose move it is; -1 while others act.</param>
    /// <param name="players">The names, and an icon for those who only watch or have left; "" for all others.</param>
    public void Show(int holder, params ReadOnlySpan<(string Name, string Sign)> players)
    {
        if (this.holder == holder && players.SequenceEqual(this.players))
            return;
        (this.holder, this.players) = (holder, players.ToArray());
        Repaint();
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        for (int i = 0; i < players.Length; i++)
        {
            (string name, string aside) = players[i];
            Box line = new(Box.Left + 10, Box.Top - 8 - (i + 1) * Line, Width - 20, Line);
            if (i == holder)
                pen.Fill(line.Inset(0, 2), Palette.Marigold.Fade(0.25f));
            Box flag = Box.At(line.Left + 15, line.Center.Y, 24, 22);
            pen.Fill(flag, ColorOf(i));
            pen.Text($"{i + 1}", flag, Lettering.Strong.At(15).In(Palette.Night), 0.5f);
            SKColor ink = aside != "" ? Palette.Mist.Fade(0.6f) : Palette.Paper;
            pen.Text(name, line.SkipLeft(36).SkipRight(26), Lettering.Strong.At(15).In(ink));
            Vector2 sign = new(line.Right - 12, line.Center.Y);
            if (i == holder)
                pen.Icon("TimerSand", sign, 20, Palette.Marigold);
            else if (aside != "")
                pen.Icon(aside, sign, 20, Palette.Mist);
        }
    }
}
