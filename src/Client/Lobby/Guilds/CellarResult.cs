using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The result of a visit to the guild's dungeon: what the boss has lost, and what is left for the others.</summary>
public sealed class CellarResult : Panel
{
    private const float Inside = 500;

    private readonly PaperPanel window;
    private readonly GoodsFrame face;
    private readonly Label name, dealt, left;
    private readonly GlassBar health;

    public CellarResult()
    {
        (Name, OnTop, Depth, Width, Height) = ("visit", true, 50, Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.58f });
        Children.Add(window = new PaperPanel
        {
            Name = "window", Width = Inside + 80, Height = 420,
            Children =
            {
                new Label { Caption = "Cellar_end", Style = Lettering.Heading.At(34), Position = new Vector2(0, 162) },
                (face = new GoodsFrame { Name = "boss", Width = 92, Height = 92, Touchable = false, Position = new Vector2(-196, 66) }),
                (name = new Label
                {
                    Name = "name", Style = Lettering.Subheading, Width = 370, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(-132, 94),
                }),
                (dealt = new Label
                {
                    Name = "dealt", Style = Lettering.Number.At(40).In(Palette.Brick), Pivot = Pivot.Left, Position = new Vector2(-132, 52),
                }),
                (health = new GlassBar
                {
                    Name = "health", Liquid = Liquid.Coral, Width = Inside, Height = 24, Position = new Vector2(0, -24),
                }),
                (left = new Label
                {
                    Name = "left", Style = Lettering.Body, Width = Inside, Height = 52, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, -72),
                }),
                new GoldButton
                {
                    Name = "back", Caption = "Cellar_back", Icon = "StairsUp", Width = 280, Position = new Vector2(0, -146),
                    Clicked = () => Left?.Invoke(),
                },
            },
        });
    }

    /// <summary>Called when the player leaves.</summary>
    public Action? Left { get; init; }

    /// <param name="told">What the server has counted.</param>
    public void Show(GuildDungeonDesignData zone, BattleEnd.Answer told)
    {
        (int loss, int hp, int most) = (told.dealt, told.hp, zone.Boss_hp);
        face.ShowGoods(Goods.Unit(zone.Boss_id));
        (name.Text, dealt.Text) = (Caption.GetUnitName(zone.Boss_id), loss > 0 ? $"-{Written(loss)}" : "0");
        (health.Value, health.After) = ((hp + loss) / (float)most, hp / (float)most);
        health.Text = $"{Written(hp)} / {Written(most)}";
        left.Text = loss > 0
            ? Caption.Get("Cellar_endLeft", KnightDungeonPage.InWords(zone.type_join, zone.item_join, zone.amount_join))
            : Caption.Get("Cellar_endNothing");
        this.Show();
        window.PopIn();
    }
}
