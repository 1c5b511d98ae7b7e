namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// The copy of a unit's card that follows the pointer while the unit is dragged to a place of a team. The page sets which units can be
/// taken and where they can be dropped, and handles the drop.
/// </summary>
public sealed class DraggingUnitCard : Panel
{
    private readonly UnitsCard copy;
    private ShownUnit? carried;
    private int from;

    public DraggingUnitCard()
    {
        (Name, OnTop, Depth) = ("dragged", true, 90);
        Children.Add(copy = new UnitsCard { Width = 96, Height = 100, Touchable = false, Brightness = 1.05f });
        this.Hide();
    }

    /// <summary>Called when a unit is taken, with its origin: a place, or <see cref="TeamArrangement.Nowhere"/> for a list.</summary>
    public Action<ShownUnit, int>? Taken { get; init; }

    /// <summary>
    /// Called when the unit is dropped, with its origin and the place under the pointer; <see cref="TeamArrangement.Nowhere"/> for none.
    /// </summary>
    public required Action<ShownUnit, int, int> Dropped { get; init; }

    /// <summary>Makes the unit on a card draggable.</summary>
    /// <param name="who">Returns the unit; null for an empty place, or for a unit that has to stay.</param>
    /// <param name="place">The unit's place; <see cref="TeamArrangement.Nowhere"/> in lists.</param>
    public void TakesFrom(Widget card, Func<ShownUnit?> who, int place = TeamArrangement.Nowhere)
    {
        card.Parts.Add(new DragItem
        {
            Ghost = this,
            MayStart = () => who() is not null,
            Started = () => Take(who()!, place),
            Dropped = target => Drop(target?.GetAbove<Spot>()?.Place ?? TeamArrangement.Nowhere),
        });
    }

    /// <summary>Makes a widget a place where units can be dropped.</summary>
    public static void PutsTo(Widget card, int place) => card.Parts.Add(new Spot(place));

    private void Take(ShownUnit who, int place)
    {
        (carried, from) = (who, place);
        copy.Show(who);
        Taken?.Invoke(who, place);
    }

    private void Drop(int place)
    {
        if (carried is { } who)
            Dropped(who, from, place);
        carried = null;
    }

    private sealed class Spot(int place) : Component
    {
        public int Place => place;
    }
}
