namespace Vellmarch.Ui.Widgets;

/// <summary>A button that shows what it does and what that costs.</summary>
public sealed class PriceButton : EnamelKey
{
    private const float Gap = 16, Border = 16, LetterShare = 0.38f;

    private readonly IconLabel what = new() { Name = "what", Pivot = Pivot.Left };
    private readonly PriceTag price = new() { Name = "price", Pivot = Pivot.Left };

    public PriceButton()
    {
        Enamel = Enamel.Gold;
        Children.Add([what, price]);
        (Width, Height) = (340, 64);
    }

    public string Text
    {
        set
        {
            what.Text = value;
            Arrange();
        }
    }

    /// <summary>The key of the caption for what the button does.</summary>
    public string? Caption
    {
        set
        {
            what.Caption = value;
            Arrange();
        }
    }

    public string Icon
    {
        set
        {
            what.Icon = value;
            Arrange();
        }
    }

    /// <summary>The total price; null when it is free.</summary>
    public Goods? Price
    {
        set
        {
            price.SetShown(value is not null);
            if (value is { } cost)
                price.Show(cost);
            Arrange();
        }
    }

    /// <summary>
    /// Whether the button leads on, as to a battle, and is no purchase. Enter presses it while nothing else has the focus, but after a key
    /// an arrow has to lead there first.
    /// </summary>
    public bool IsWayOn { get; init; }

    protected override bool LeadsOn => IsWayOn;

    protected override bool IsPaid => IsWayOn;

    protected override string Shape => "button";

    /// <param name="usual">The price without a sale.</param>
    public void Show(string text, Goods cost, int usual = 0)
    {
        (what.Text, Price) = (text, cost);
        price.Show(cost, usual);
        Arrange();
    }

    /// <summary>Shows a price in action points.</summary>
    public void ShowActionPoints(int cost, int usual = 0)
    {
        price.Show();
        price.ShowActionPoints(cost, usual);
        Arrange();
    }

    protected override void Arrange()
    {
        if (price is null)
            return;
        float letters = Height * LetterShare, room = Width - 2 * Border;
        what.Width = 0;
        SetSize(letters);
        if (Needed > room)
            SetSize(letters * room / Needed);
        // In small windows, letters stay larger than that.
        if (Needed > room)
            what.Width = Math.Max(1, room - (Needed - what.Width));
        float left = Cap.Center.X - Needed / 2;
        what.Position = new Vector2(left, Cap.Center.Y);
        price.Position = new Vector2(left + what.Width + Gap, Cap.Center.Y);
    }

    private float Needed => what.Width + (price.Object.Active ? Gap + price.Width : 0);

    private void SetSize(float letters)
    {
        what.Style = LetteringOf(letters);
        price.Style = LetteringOf(letters);
        price.Height = letters * 1.3f;
    }
}
