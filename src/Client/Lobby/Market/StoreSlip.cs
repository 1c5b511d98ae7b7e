namespace Vellmarch.Client.Lobby.Market;

/// <summary>A stall of the market: its name, its currency, and how long it stays.</summary>
public sealed class StoreSlip : Slip
{
    private const int Soon = 1;

    private readonly PlaceView view = new() { Name = "picture", IsSmall = true, Width = 62, Height = 66 };
    private readonly Label name = new()
    {
        Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
    };
    private readonly IconLabel time = new()
    {
        Name = "time", Icon = "ClockOutline", Style = Lettering.Small, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
    };
    private readonly PriceTag coin = new() { Name = "takes", Height = 24, Pivot = Pivot.Right, Style = Lettering.Strong };

    public StoreSlip(float width)
    {
        (Width, Height) = (width, 82);
        Children.Add([view, name, time, coin]);
        float left = 82 - width / 2;
        view.Position = new Vector2(41 - width / 2, 0);
        (name.Position, name.Width) = (new Vector2(left, 22), width - 92);
        (time.Position, time.Width) = (new Vector2(left, -2), width - 92);
        (coin.Position, coin.Pivot) = (new Vector2(left, -25), Pivot.Left);
    }

    /// <param name="paid">The stall's currency; the slip shows how much of it the player has.</param>
    /// <param name="left">The time until it closes; null for a permanent stall.</param>
    /// <param name="picture">The address of the stall's picture.</param>
    public void Show(string title, Goods? paid, TimeSpan? left, string picture, bool isChosen)
    {
        IsChosen = isChosen;
        (name.Text, view.Address) = (title, picture);
        // The top bar shows these currencies already.
        bool isOwn = paid?.Kind is GoodsKind.Item or GoodsKind.Skill or GoodsKind.Standing;
        coin.SetShown(isOwn);
        if (isOwn)
            coin.Show(paid!.Value with { Amount = paid.Value.Held });
        time.Text = TimeLeft.Rounded(left);
        time.Color = left?.TotalDays < Soon ? Palette.Brick : Palette.Umber;
    }
}
