using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>One legion: its leader, its name, its health, and the Spirit that its commanders can spend.</summary>
public sealed class ForceSide : GlassPanel
{
    public const float Length = 440, High = 88;

    private const float Face = 76, Bar = 302, SpiritRoom = 112, RunsOut = 0.6f, Grown = 1.25f;

    private readonly GoodsFrame face;
    private readonly Label title, spirit;
    private readonly GlassBar bar;
    private readonly GlassBar morale;
    private readonly RandomShake shake = new() { duration = 0.3f, magnitude = 4 };
    private int atStart = 1, most = 1, shown, courage;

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
            Pivot = start, Width = Bar, Position = new Vector2(words, 26),
        });
        Children.Add(bar = new GlassBar
        {
            Name = "health", Liquid = side.Liquid(), Width = Bar, Height = 20, Position = new Vector2(bars, 0), Parts = { shake },
        });
        Children.Add(morale = new GlassBar
        {
            Name = "spirit", Liquid = Liquid.Sky, Width = Bar - SpiritRoom, Height = 11,
            Position = new Vector2(bars - way * SpiritRoom / 2, -25),
        });
        Children.Add(spirit = new IconLabel
        {
            Name = "spirit number", Icon = "Fire", Style = Lettering.Small.In(Palette.Mist), IconColor = Palette.Sky.Lighter(0.3f),
            Pivot = start, Width = SpiritRoom,
            Position = new Vector2(bars + way * (Bar / 2 - SpiritRoom + 10), -25),
        });
    }

    /// <summary>The health that is left, as a part of what the stronger legion had at the start.</summary>
    public float Strength => shown / (float)most;

    /// <summary>The legion's Spirit.</summary>
    public int Spirit
    {
        set
        {
            if (spirit.Text != "" && value != courage)
            {
                spirit.Scale = Grown;
                spirit.ScaleTo(1, RunsOut).With(Ease.OutBack);
            }
            courage = value;
            morale.Value = value / (float)MoralePanel.Most;
            spirit.Text = Caption.Get("LegionBattle_spirit", $"{value}");
        }
    }

    /// <param name="name">The name of the legion, or of the place that it defends.</param>
    /// <param name="leader">The unit whose face is shown.</param>
    /// <param name="player">The look of the player who leads the legion; null without one.</param>
    /// <param name="health">The health of all troops at the start.</param>
    /// <param name="most">The same of the stronger legion, by which both are compared.</param>
    public void Setup(string name, int leader, AvatarObject? player, int health, int most)
    {
        title.Text = name;
        face.ShowUnit(leader, player);
        (atStart, this.most, shown) = (Math.Max(1, health), Math.Max(1, most), health);
        Show(health);
    }

    /// <summary>Shows the health of all troops. What they have lost runs out slowly, and the bar shakes.</summary>
    public void ShowHealth(int health)
    {
        if (health == shown)
            return;
        int before = shown;
        shown = health;
        Tween.Value(this, "health", before, health, RunsOut, now => Show((int)now));
        if (health < before)
            shake.PlayShake();
    }

    private void Show(int before)
    {
        (bar.Value, bar.After) = (before / (float)atStart, shown / (float)atStart);
        bar.Text = $"{Written(shown)} / {Written(atStart)}";
    }
}
