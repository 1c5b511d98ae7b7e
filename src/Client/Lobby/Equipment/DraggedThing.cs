namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The copy of a thing that follows the pointer while it is carried from a list to a place.</summary>
public sealed class DraggedThing : Panel
{
    private readonly ThingCard copy = new() { Width = 84, Height = 84, Touchable = false };

    public DraggedThing()
    {
        (Name, OnTop, Depth) = ("dragged", true, 90);
        Children.Add(copy);
        this.Hide();
    }

    /// <summary>Lets the player drag the thing that a card shows.</summary>
    /// <param name="dropped">Called with the object under the pointer when the thing is dropped; null for none.</param>
    public void TakesFrom(Widget card, Func<Thing> what, Action<Thing, SceneObject?> dropped) =>
        card.Parts.Add(new DragItem
        {
            Ghost = this, HoldFirst = 0.2f, Started = () => copy.Show(what()), Dropped = target => dropped(what(), target),
        });
}
