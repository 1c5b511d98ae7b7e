using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A stronghold or a building on the map of a war. Its colour, sign and text show its state.</summary>
public sealed class MapIcon : Button
{
    private const float Token = 58, Ring = 7, NameRoom = 240;

    public MapIcon() => (Width, Height) = (Token, Token);

    public int id { get; init; }

    public bool IsFacility { get; init; }

    /// <summary>The icon of a building.</summary>
    public string Sign { get; init; } = "";

    /// <summary>Whether the stronghold has been won.</summary>
    public bool CanPass { get; set => Change(ref field, value); }

    /// <summary>Whether it can be attacked now.</summary>
    public bool IsInBattle { get; set => Change(ref field, value); }

    public bool IsChosen { get; set => Change(ref field, value); }

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The level of a building, or the number of victories that a stronghold still needs; "" for neither.</summary>
    public string Badge { get; set => Change(ref field, value ?? ""); } = "";

    private (string Enamel, string Sign) Look => this switch
    {
        { IsFacility: true } => ("teal", Sign),
        { CanPass: true } => ("gold", "FlagVariant"),
        { IsInBattle: true } => ("coral", "SwordCross"),
        _ => ("off", "Lock"),
    };

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsChosen || IsInBattle)
            Repaint();
    }

    protected override void Paint(Pen pen)
    {
        (string enamel, string sign) = Look;
        Box cap = Box.Move(0, 3 * Hover - 2 * Press);
        if (IsInBattle)
            pen.Sprite("token.light", Box.Inset(-Ring * Motion.Breathe(Clock.RealTime)), Palette.Coral.Lighter(0.3f));
        if (IsChosen)
            pen.Sprite("token.gold.cap", Box.Inset(-Ring));
        pen.Sprite($"token.{enamel}.socket", Box.Move(0, -Measures.ButtonDepth));
        pen.Sprite($"token.{enamel}.cap", cap);
        pen.Icon(sign, cap.Center - new Vector2(0, 1.5f), Token * 0.56f, Palette.Night.Fade(0.5f));
        pen.Icon(sign, cap.Center, Token * 0.56f, Palette.Paper);
        if (IsChosen)
            pen.Icon(
                "MenuDown", new Vector2(Box.Center.X, Box.Top + 14 + 5 * Motion.Breathe(Clock.RealTime, 1.6f)), 50, Palette.Marigold);
        // The names of closed places would cover others.
        if (enamel != "off" || IsChosen || Hover > 0)
            pen.Text(
                Text, Box.At(Box.Center.X, Box.Bottom - 17, NameRoom, 24),
                Lettering.Button.At(18).In(enamel == "off" ? Palette.Mist : Palette.Paper).Outlined(2.4f), 0.5f);
        if (Badge.Length == 0)
            return;
        Box badge = Box.At(Box.Right, Box.Top - 6, 12 + 10 * Badge.Length, 24);
        pen.Sprite("badge.level", badge);
        pen.Text(Badge, badge, Lettering.Number.At(16).In(Palette.Paper), 0.5f);
    }
}
