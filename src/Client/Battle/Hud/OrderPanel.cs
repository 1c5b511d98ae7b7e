using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>A unit in the order panel.</summary>
/// <param name="Name">What stands below its portrait; "" for nothing.</param>
/// <param name="Mark">"Crown" for the leader, "AccountHeart" for a friend's unit.</param>
/// <param name="Partner">The kind and the name of the partner that can give a blessing; null for none.</param>
/// <param name="Look">For the figure of a player: how that player looks.</param>
public readonly record struct Actor(
    int UnitID, GameState.Turn Side, string Name = "", float Health = 1, bool HasActed = false, string Mark = "",
    (int Kind, string Name)? Partner = null, AvatarObject? Look = null);

/// <summary>All units on the field: the acting side above, its opponents below.</summary>
public sealed class OrderPanel : GlassPanel
{
    private const float Rim = 10, Large = 52, Small = 36;

    private readonly Row now = new() { Name = "now", Size = Vector2.Zero }, then = new() { Name = "then", Size = Vector2.Zero };

    public OrderPanel()
    {
        (Width, Height, Pivot) = (326, 130, Pivot.TopLeft);
        (now.CardSize, now.Position) = (Large, new Vector2(Rim, -Rim - Large / 2 - 3));
        (then.CardSize, then.Position) = (Small, new Vector2(Rim, -Height + Rim - 1 + Small / 2));
        Children.Add(now);
        Children.Add(then);
    }

    /// <summary>Called with the index of the pressed unit. Those of the acting side come first.</summary>
    public Action<int>? Chosen { get; set; }

    /// <summary>Called with the index of the unit whose blessing sign was pressed.</summary>
    public Action<int>? BlessingChosen { get; set; }

    /// <param name="acting">The units of the acting side.</param>
    /// <param name="next">The index of the unit that is next; -1 for none.</param>
    /// <param name="chosen">The index of the selected unit; -1 for none.</param>
    /// <param name="following">The units that act afterwards.</param>
    public void Show(IReadOnlyList<Actor> acting, int next, int chosen, IReadOnlyList<Actor> following)
    {
        now.Fill(acting, Width - 2 * Rim);
        then.Fill(following, Width - 2 * Rim);
        for (int i = 0; i < acting.Count; i++)
        {
            int place = i;
            BattleThumbnail card = now.Cards[i];
            (card.IsNext, card.IsChosen, card.Clicked) = (i == next, i == chosen, () => Chosen?.Invoke(place));
            card.BlessingClicked = () => BlessingChosen?.Invoke(place);
        }
        for (int i = 0; i < following.Count; i++)
        {
            int place = acting.Count + i;
            then.Cards[i].Clicked = () => Chosen?.Invoke(place);
        }
    }

    /// <summary>The cards of one side. They are reused, since the panel is refreshed after every hit.</summary>
    private sealed class Row : Widget
    {
        private const float Gap = 6, SignRoom = 30;

        private readonly Sprite sign = new() { Name = "side", Width = 22, Height = 22, Position = new Vector2(11, 0) };

        public Row() => Children.Add(sign);

        public float CardSize { get; set; }

        public List<BattleThumbnail> Cards { get; } = [];

        /// <summary>Fills the row. Cards overlap when there are too many for the width.</summary>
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
            float step = Math.Min(CardSize + Gap, (width - SignRoom - CardSize) / Math.Max(1, units.Count - 1));
            for (int i = 0; i < Cards.Count; i++)
            {
                Cards[i].SetShown(i < units.Count);
                if (i >= units.Count)
                    continue;
                Cards[i].Position = new Vector2(SignRoom + CardSize / 2 + i * step, 0);
                Cards[i].Show(units[i], step);
            }
        }
    }
}
