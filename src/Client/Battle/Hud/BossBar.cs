using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The boss's health, at the upper edge of the window.</summary>
public sealed class BossBar : GlassPanel
{
    private readonly GoodsFrame face;
    private readonly Label name, dealt;
    private int? atStart;
    private readonly GlassBar health;

    public BossBar()
    {
        (Width, Height, Pivot) = (428, 50, Pivot.Top);
        Children.Add(health = new GlassBar
        {
            Name = "health", Width = 346, Height = 18, Liquid = Liquid.Coral, Position = new Vector2(30, -33),
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Button.At(17).In(Palette.Paper), Width = 346, Pivot = Pivot.Left,
            Position = new Vector2(-142, -13),
        });
        Children.Add(dealt = new Label
        {
            Name = "sum", Style = Lettering.Small.In(Palette.Gleam), Width = 180, Align = new Vector2(1, 0.5f), Pivot = Pivot.Right,
            Position = new Vector2(200, -13),
        });
        Children.Add(face = new GoodsFrame { Name = "face", Width = 54, Height = 54, Position = new Vector2(-180, -26) });
    }

    /// <param name="called">The boss's name in this battle.</param>
    /// <param name="atStart">Its health at the start, where the damage of each battle counts; null elsewhere.</param>
    public void Setup(int unitID, string called, int? atStart)
    {
        this.atStart = atStart;
        face.ShowGoods(Goods.Unit(unitID));
        name.Text = called;
    }

    /// <param name="before">The health before the last hit; the difference runs out slowly.</param>
    public void Show(int hp, int before, int maxHP)
    {
        (health.Value, health.After) = (before / (float)maxHP, hp / (float)maxHP);
        health.Text = $"{Written(hp)} / {Written(maxHP)}";
        dealt.Text = atStart - hp is > 0 and var sum ? Caption.Get("Battle_dealt", Written(sum)) : "";
    }
}
