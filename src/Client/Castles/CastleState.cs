using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Castles;

/// <summary>One guild in a war: its banner, its name, its score, and the state of its castle. The two sides mirror each other.</summary>
public sealed class CastleState : Widget
{
    private const float Banner = 84, Bar = 270, Beside = 396;

    private readonly GuildBanner banner;
    private readonly Label name, score, defence;
    private readonly float side;
    private float share = 1;

    /// <param name="isOurs">Whether it is the player's guild, which is at the left.</param>
    public CastleState(bool isOurs)
    {
        (Size, side) = (Vector2.Zero, isOurs ? 1 : -1);
        Pivot inner = isOurs ? Pivot.Left : Pivot.Right, outer = isOurs ? Pivot.Right : Pivot.Left;
        Children.Add(banner = new GuildBanner
        {
            Name = "banner", Side = isOurs ? Palette.Player : Palette.Enemy, Width = Banner, Height = 116,
            Position = new Vector2(side * -448, 0),
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Button.At(22).In(Palette.Paper).Outlined(), ReadsMarks = false, Width = 210, Pivot = inner,
            Align = new Vector2(isOurs ? 0 : 1, 0.5f), Position = new Vector2(side * -Beside, -24),
        });
        Children.Add(score = new Label
        {
            Name = "score", Style = Lettering.Number.At(30).In(Palette.Gleam).Outlined(), Pivot = outer,
            Position = new Vector2(side * -86, -26),
        });
        Children.Add(defence = new Label
        {
            Name = "defence", Style = Lettering.Small.In(Palette.Paper).Outlined(1.5f),
            Position = new Vector2(side * (Bar / 2 - Beside), -56),
        });
    }

    public void Show(string guild, int sign, int points, int now, int most)
    {
        banner.Show(sign);
        (name.Text, score.Text, defence.Text) = (guild, Written(points), $"{Written(now)} / {Written(most)}");
        Change(ref share, most > 0 ? now / (float)most : 0);
    }

    /// <summary>The bar of the castle empties towards the banner.</summary>
    protected override void Paint(Pen pen)
    {
        Box wall = Box.At(side * (Bar / 2 - Beside), -56, Bar, 18);
        GlassBar.Draw(pen, wall, share, side > 0 ? Liquid.Sky : Liquid.Coral, fromRight: side < 0);
        pen.Icon("Castle", new Vector2(wall.Center.X - side * (Bar / 2 - 14), wall.Center.Y), 16, Palette.Paper);
    }
}
