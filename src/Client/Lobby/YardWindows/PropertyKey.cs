using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>
/// Lets all cards of a page tell one property of their units after the other, in the yard. The key names the one that the next
/// press shows.
/// </summary>
public sealed class PropertyKey : EnamelButton
{
    private const string Arrival = "Seniority", Number = "ID", Health = "HP";

    private string shown = Health, next = "", order = "";

    public PropertyKey() =>
        (Name, Enamel, Icon, Width, Height, Clicked) =
            ("property", Enamel.Teal, "Cached", 234, Measures.SmallButton, CycleDisplayProperty);

    /// <summary>Called when the cards have to tell another property.</summary>
    public Action? Changed { get; init; }

    /// <summary>Begins with the property by which the cards are sorted, if that is another one than before.</summary>
    public void Follow(string sortingKey)
    {
        if (sortingKey == order)
            return;
        order = sortingKey;
        shown = sortingKey is Arrival or Number ? Health : sortingKey;
        ChangeNextPropertyLabel();
    }

    /// <summary>What a card tells; "" for a property without a value.</summary>
    public string TextFor(ShownUnit who)
    {
        int value = who.Unit?.GetPropertyByStr(shown) ?? -1;
        return value < 0 ? "" : shown switch
        {
            "UnitElem" => Session.Caption.Get($"Element_{value}"),
            "MoveType" => Session.Caption.Get($"MovingType_{value}"),
            "UnitClass" => Session.Caption.Get($"class_{who.Kind._class}"),
            _ => $"{Session.Caption.Get(shown)} {Written(value)}",
        };
    }

    private void CycleDisplayProperty()
    {
        shown = next;
        ChangeNextPropertyLabel();
        Changed?.Invoke();
    }

    private void ChangeNextPropertyLabel()
    {
        do
            next = UserDataObject.GetNextPropStr();
        while (next == Arrival);
        Text = Session.Caption.Get("Yard_show", Session.Caption.Get(next));
    }
}
