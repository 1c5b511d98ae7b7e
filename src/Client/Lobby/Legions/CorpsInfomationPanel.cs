namespace Vellmarch.Client.Lobby.Legions;

/// <summary>All kinds of troops, the player's own first. They can be hired, trained and unlocked here.</summary>
public sealed class CorpsInfomationPanel : LacquerPanel
{
    private const float Gap = 6, Rim = 24;
    private const int Columns = 4;

    private readonly RecordList<CorpsDataObject, CorpsInfomationCard> cards;

    /// <summary>The kinds in their order; null until the sheet opens. Those who join meanwhile stay where they were welcomed.</summary>
    private int[]? order;

    public CorpsInfomationPanel()
    {
        (Width, Position, Touchable) = (LegionPanel.SheetWidth, new Vector2(LegionPanel.SheetMiddle, 0), true);
        Parts.Add(LegionPanel.Frame.Fill());
        Parts.Add(new Follows(Topic.Account, Setup));
        Children.Add(cards = new(
            new(CorpsInfomationCard.CardWidth + Gap, CorpsInfomationCard.CardHeight + Gap, Columns), static () => new(),
            static (card, row) => card.Setup(row, ClientData.instance.userData?.GetCorpsData(row.id)))
        {
            Name = "kinds", Width = Columns * (CorpsInfomationCard.CardWidth + Gap) + 18, Ground = Palette.Petrol,
            Position = new Vector2(6, 0),
        });
        Arrange();
    }

    /// <summary>In high windows a single row of cards lies in the middle.</summary>
    protected override void Arrange()
    {
        int rows = cards is null ? 1 : Math.Max(1, (cards.Records.Count + Columns - 1) / Columns);
        cards?.Height = Math.Max(1, Math.Min(Height - 2 * Rim, rows * (CorpsInfomationCard.CardHeight + Gap) + 2));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        order = null;
    }

    private void Setup()
    {
        List<CorpsData> owned = ClientData.instance.userData?.corpsData ?? [];
        CorpsDataObject[] kinds =
        [
            .. (ClientData.Tables.staticCorpsData ?? Enumerable.Empty<CorpsDataObject>()).GroupBy(static row => row.id)
                .Select(rows => owned.Find(troops => troops.id == rows.Key)?.Row ?? rows.MinBy(static row => row.level)!)
                .OrderBy(row => !owned.Exists(troops => troops.id == row.id)).ThenBy(static row => row.id),
        ];
        order ??= [.. kinds.Select(static row => row.id)];
        cards.Records = [.. kinds.OrderBy(row => Array.IndexOf(order, row.id))];
        Arrange();
    }
}
