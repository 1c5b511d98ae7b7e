using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>A unit as the order shows it.</summary>
/// <param name="Mark">"Crown" for the leader, "AccountHeart" for a friend's unit.</param>
/// <param name="Partner">Who stands behind it and has something to give; below 0 for nobody.</param>
public readonly record struct Actor(
    int UnitID, GameState.Turn Side, float Health = 1, bool HasActed = false, string Mark = "", int Partner = -1);

/// <summary>Everybody on the field: above the side that acts now, below it those who follow, in their order.</summary>
public sealed class OrderPanel : GlassPanel
{
    private const float Rim = 10, Large = 52, Small = 36;

    private readonly Row now = new() { Name = "now", Size = Vector2.Zero }, then = new() { Name = "then", Size = Vector2.Zero };

    public OrderPanel()
    {
        (Width, Height, Pivot) = (326, 122, Pivot.TopLeft);
        (now.CardSize, now.Position) = (Large, new Vector2(Rim, -Rim - Large / 2 - 5));
        (then.CardSize, then.Position) = (Small, new Vector2(Rim, -Height + Rim + Small / 2));
        Children.Add(now);
        Children.Add(then);
    }

    /// <summary>Called with the place of a unit of the acting side that was pressed.</summary>
    public Action<int>? Chosen { get; set; }

    /// <summary>The same for the sign that a partner has something to give.</summary>
    public Action<int>? BlessingChosen { get; set; }

    /// <param name="acting">The side that acts now.</param>
    /// <param name="next">The place of whom the next key press takes; -1 for nobody.</param>
    /// <param name="chosen">The place of whom the player leads; -1 for nobody.</param>
    /// <param name="following">Who acts after them.</param>
    public void Show(IReadOnlyList<Actor> acting, int next, int chosen, IReadOnlyList<Actor> following)
    {
        now.Fill(acting, Width - 2 * Rim);
        then.Fill(following, Width - 2 * Rim);
        for (var i = 0; i < acting.Count; i++)
        {
            var place = i;
            var card = now.Cards[i];
            (card.IsNext, card.IsChosen, card.Clicked) = (i == next, i == chosen, () => Chosen?.Invoke(place));
            card.BlessingClicked = () => BlessingChosen?.Invoke(place);
        }
    }

    /// <summary>The cards of one side. They are kept, since the order changes with every blow.</summary>
    private sealed class Row : Widget
    {
        private const float Gap = 6, SignRoom = 30;

        private readonly Sprite sign = new() { Name = "side", Width = 22, Height = 22, Position = new Vector2(11, 0) };

        public Row() => Children.Add(sign);

        public float CardSize { get; set; }

        public List<BattleThumbnail> Cards { get; } = [];

        /// <summary>More than fit are pushed together, never cut off.</summary>
        public void Fill(IReadOnlyList<Actor> units, float width)
        {
            sign.SetShown(units.Count > 0);
            if (units.Count > 0)
                (sign.SpriteName, sign.Color) = ("icon." + units[0].Side.Icon(), units[0].Side.Color());
            while (Cards.Count < units.Count)
            {
                Cards.Add(new BattleThumbnail { Name = $"unit {Cards.Count}", Width = CardSize, Height = CardSize });
                Children.Add(Cards[^1]);
            }

            var step = Math.Min(CardSize + Gap, (width - SignRoom - CardSize) / Math.Max(1, units.Count - 1));
            for (var i = 0; i < Cards.Count; i++)
            {
                Cards[i].SetShown(i < units.Count);
                if (i >= units.Count)
                    continue;
                Cards[i].Position = new Vector2(SignRoom + CardSize / 2 + i * step, 0);
                Cards[i].Show(units[i]);
            }
        }
    }
}
