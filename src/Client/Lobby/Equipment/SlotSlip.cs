namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The state of a place of a weapon or a unit.</summary>
public enum SlotState
{
    /// <summary>The place is filled.</summary>
    Filled,

    /// <summary>The place can be filled.</summary>
    Empty,

    /// <summary>The place opens later, or never changes.</summary>
    Closed,
}

/// <summary>A place for a reform, an enchantment, a jewel, a skill or a weapon.</summary>
public class SlotSlip : Slip
{
    private readonly Label title, note;

    public SlotSlip(float width, float height = 64)
    {
        (Width, Height, DisabledColor) = (width, height, new Color(0.88f, 0.85f, 0.79f));
        Children.Add(Card = new ThingCard
        {
            Name = "what", Width = height - 14, Height = height - 14, Touchable = false,
            Position = new Vector2(height / 2 - width / 2 + 2, 0),
        });
        float left = height - width / 2 + 6;
        Children.Add(title = new Label
        {
            Name = "title", Style = Lettering.Subheading, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(left, 15),
        });
        Children.Add(note = new Label
        {
            Name = "note", Style = Lettering.Small, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(left, -12),
            Wraps = true, MaxLines = 2, Height = 34,
        });
        Room = 0;
    }

    public ThingCard Card { get; }

    /// <summary>The room at the right for buttons.</summary>
    public float Room
    {
        set => (title.Width, note.Width) = (Width - Height - 22 - value, Width - Height - 22 - value);
    }

    /// <param name="sign">The icon to show when there is no thing.</param>
    public void Show(SlotState state, string title, string note, Thing? thing = null, string sign = "")
    {
        (this.title.Text, this.note.Text) = (title, note);
        this.title.Style = Lettering.Subheading.In(state == SlotState.Filled ? Palette.Ink : Palette.Umber);
        Card.Show(thing);
        if (thing is null)
            (Card.SpriteName, Card.Rarity, Card.Icon) =
                ("", state == SlotState.Closed ? 1 : sign.Length > 0 ? 3 : 0, state == SlotState.Closed ? "Lock" : sign);
        Card.Count = thing?.Weapon is null ? "" : Card.Count;
        Enabled = state != SlotState.Closed;
    }
}
