namespace Vellmarch.Client.Lobby.Market;

/// <summary>A stall of the market: its name, its currency, and how long it stays.</summary>
public sealed class StoreSlip : Slip
{
    private const int Soon = 1;

    private readonly Label name = new()
    {
        Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
    };
    private readonly IconLabel time = new() { Name = "time", Icon = "ClockOutline", Style = Lettering.Small, Pivot = Pivot.Left };
    private readonly PriceTag coin = new() { Name = "takes", Height = 24, Pivot = Pivot.Right, Style = Lettering.Strong };

    public StoreSlip(float width)
    {
        (Width, Height) = (width, 70);
        Children.Add([name, time, coin]);
        (name.Position, name.Width) = (new Vector2(16 - width / 2, 14), width - 32);
        time.Position = new Vector2(16 - width / 2, -15);
        coin.Position = new Vector2(width / 2 - 14, -15);
    }

    /// <param name="paid">The stall's currency; the slip shows how much of it the player has.</param>
    /// <param name="left">The time until it closes; null for a permanent stall.</param>
    public void Show(string title, CommonlyObject? paid, TimeSpan? left, bool isChosen)
    {
        IsChosen = isChosen;
        name.Text = title;
        // The top bar shows these currencies already.
        bool isOwn = paid?.type is "item" or "skill" or "respectpoint";
        coin.SetShown(isOwn);
        if (isOwn)
            coin.Show(new CommonlyObject(paid!.type ?? "", paid.id, (int)Purse.AmountOf(paid)));
        time.Text = TimeLeft.Written(left);
        time.Color = left?.TotalDays < Soon ? Palette.Brick : Palette.Umber;
    }
}
