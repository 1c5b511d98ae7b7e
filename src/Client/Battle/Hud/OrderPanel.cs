using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>A unit as the order shows it.</summary>
/// <param name="Mark">"Crown" for the leader, "AccountHeart" for a friend's unit.</param>
public readonly record struct Actor(int UnitID, GameState.Turn Side, float Health = 1, bool HasActed = false, string Mark = "", bool HasBlessing = false);

/// <summary>Everybody on the field: above the side that acts now, below it those who follow, in their order.</summary>
public sealed class OrderPanel : GlassPanel
{
    private const float Rim = 10, Large = 52, Small = 36, Gap = 6, SignRoom = 30;

    private readonly Widget now = new() { Name = "now", Size = Vector2.Zero }, then = new() { Name = "then", Size = Vector2.Zero };

    public OrderPanel()
    {
        (Width, Height, Pivot) = (326, 122, Pivot.TopLeft);
        Children.Add(now);
        Children.Add(then);
    }

    /// <summary>Called with the place of a unit of the acting side that was pressed.</summary>
    public Action<int>? Chosen { get; set; }

    /// <param name="acting">The side that acts now.</param>
    /// <param name="next">The place of whom the next key press takes; -1 for nobody.</param>
    /// <param name="chosen">The place of whom the player leads; -1 for nobody.</param>
    /// <param name="following">Who acts after them.</param>
    public void Show(IReadOnlyList<Actor> acting, int next, int chosen, IReadOnlyList<Actor> following)
    {
        List<BattleThumbnail> cards = Fill(now, acting, Large, -Rim - Large / 2 - 5);
        Fill(then, following, Small, -Height + Rim + Small / 2);
        for (int i = 0; i < cards.Count; i++)
        {
            int place = i;
            (cards[i].IsNext, cards[i].IsChosen, cards[i].Clicked) = (i == next, i == chosen, () => Chosen?.Invoke(place));
        }
    }

    /// <summary>More than fit are pushed together, never cut off.</summary>
    private List<BattleThumbnail> Fill(Widget row, IReadOnlyList<Actor> units, float size, float y)
    {
        row.Object.DestroyChildren();
        List<BattleThumbnail> cards = [];
        if (units.Count == 0)
            return cards;
        GameState.Turn side = units[0].Side;
        row.Children.Add(new Sprite
        {
            Name = "side", SpriteName = "icon." + side.Icon(), Width = 22, Height = 22, Color = side.Color(),
            Position = new Vector2(Rim + 11, y),
        });
        float room = Width - 2 * Rim - SignRoom, step = Math.Min(size + Gap, (room - size) / Math.Max(1, units.Count - 1));
        for (int i = 0; i < units.Count; i++)
        {
            Actor unit = units[i];
            BattleThumbnail card = new()
            {
                Name = $"unit {i}", Width = size, Height = size, Position = new Vector2(Rim + SignRoom + size / 2 + i * step, y), Health = unit.Health,
                Liquid = unit.Side.Liquid(), HasActed = unit.HasActed, Mark = unit.Mark, HasBlessing = unit.HasBlessing,
            };
            card.ShowGoods("unit", unit.UnitID);
            row.Children.Add(card);
            cards.Add(card);
        }
        return cards;
    }
}
