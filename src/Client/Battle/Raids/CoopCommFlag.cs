using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>A flag that a player puts on a cell, with the player's colour and number. It disappears after a while.</summary>
public sealed class CoopCommFlag : Widget
{
    private const float Tall = 74, Cloth = 34;

    private readonly int player;

    /// <param name="player">The player's index, from 0.</param>
    /// <param name="place">The place of the cell in the world.</param>
    public CoopCommFlag(int player, Vector3 place, float seconds = 4)
    {
        (Name, this.player, Width, Height, Pivot) = ("flag", player, 44, Tall, Pivot.Bottom);
        Parts.Add(new WorldAnchor { Place = place });
        Parts.Add(new DestroyThisTimed { destroyTime = seconds });
    }

    protected override void Paint(Pen pen)
    {
        SkiaSharp.SKColor color = RaidPlayerRow.ColorOf(player);
        Box pole = Box.At(Box.Center.X, Box.Bottom + Tall / 2, 6, Tall);
        pen.Fill(pole, Palette.Night);
        pen.Fill(pole.Inset(1.5f), Palette.Gleam);
        Box cloth = new(Box.Center.X + 1, Box.Top - Cloth, 48, Cloth);
        pen.Fill(cloth.Inset(-2), Palette.Night);
        pen.Fill(cloth, new Tint(color.Lighter(0.25f), color.Darker(0.1f)));
        pen.Text($"{player + 1}", cloth, Lettering.Button.At(24).In(Palette.Paper).Outlined(1.6f), 0.5f);
    }
}
