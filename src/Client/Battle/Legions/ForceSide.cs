using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>One legion: its leader, its name, its health, and the Spirit that its commanders can spend.</summary>
public sealed class ForceSide : GlassPanel
{
    public const float Length = 440, High = 88;

    private const float Face = 76, Bar = 302, SpiritRoom = 96;

    private readonly GoodsFrame face;
    private readonly Label title, spirit;
    private readonly ChangeBar health;
    private readonly GlassBar morale;

    public ForceSide(GameState.Turn side)
    {
        (Width, Height) = (Length, High);
        // All positions count from the outer end, since both sides mirror each other.
        int way = side == GameState.Turn.Player ? 1 : -1;
        float outer = -way * Length / 2, words = outer + way * (Face + 22), bars = words + way * Bar / 2;
        Pivot start = way > 0 ? Pivot.Left : Pivot.Right;
        Children.Add(face = new GoodsFrame
        {
            Name = "leader", Width = Face, Height = Face, Position = new Vector2(outer + way * (Face / 2 + 8), 0),
        });
        Children.Add(title = new IconLabel
        {
            Name = "name", Icon = side.Icon(), IconColor = side.Color().Lighter(0.3f), Style = Lettering.Button.At(22).In(Palette.Paper),
            Pivot = start, Position = new Vector2(words, 26),
        });
        Children.Add(health = new ChangeBar
        {
            Name = "health", Liquid = side.Liquid(), Width = Bar, Height = 20, Position = new Vector2(bars, 0),
        });
        Children.Add(morale = new GlassBar
        {
            Name = "spirit", Liquid = "sky", Width = Bar - SpiritRoom, Height = 11,
            Position = new Vector2(bars - way * SpiritRoom / 2, -25),
        });
        Children.Add(spirit = new IconLabel
        {
            Name = "spirit number", Icon = "Fire", Style = Lettering.Small.In(Palette.Mist), IconColor = Palette.Sky.Lighter(0.3f),
            Pivot = start,
            Position = new Vector2(bars + way * (Bar / 2 - SpiritRoom + 10), -25),
        });
    }

    public void Setup(string name, int leader)
    {
        title.Text = name;
        face.ShowGoods("unit", leader);
    }

    /// <param name="before">The health before the exchange; the difference runs out slowly.</param>
    /// <param name="courage">The legion's Spirit.</param>
    public void Show(int hp, int before, int atStart, int courage)
    {
        (health.Value, health.After) = (before / (float)atStart, hp / (float)atStart);
        health.Text = $"{Written(hp)} / {Written(atStart)}";
        (morale.Value, spirit.Text) = (courage / (float)MoralePanel.Most, Caption.Get("LegionBattle_spirit", $"{courage}"));
    }
}
