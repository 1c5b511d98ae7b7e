namespace Vellmarch.Client.Lobby.Bells;

/// <summary>A unit or goods from a draw, and what it changes for the player.</summary>
public sealed class GachaResultCard : Widget
{
    private readonly PortraitCard unit = new() { Name = "unit", Width = 132, Height = 174 };
    private readonly CommonlyCard goods = new() { Name = "goods", IsOnLacquer = true };
    private readonly Ribbon news = new()
    {
        Name = "new", Caption = "Reward_new", IsGold = true, Height = 26, Position = new Vector2(0, 86),
    };
    private readonly Label note = new()
    {
        Name = "note", Style = Lettering.Label.In(Palette.Gleam).Outlined(1.8f), Width = 160, Align = new Vector2(0.5f, 0.5f),
        Position = new Vector2(0, -100),
    };

    public GachaResultCard()
    {
        (Width, Height) = (150, 210);
        Children.Add([unit, goods, news, note]);
    }

    public void Show(RewardEntry entry)
    {
        Goods came = entry.Goods;
        bool isUnit = came.Kind == GoodsKind.Unit;
        unit.SetShown(isUnit);
        goods.SetShown(!isUnit);
        news.SetShown(entry.IsNew);
        note.Text = entry.Note;
        if (!isUnit)
        {
            goods.Setup(came);
            return;
        }
        unit.ShowFace(came.Id, owner: null);
        (unit.UnitName, unit.Stars) = (came.Name, came.Stars);
        UnitDataObject? kind = ClientData.GetUnitData(came.Id);
        (unit.Element, unit.Family) = ((int)(kind?.element ?? 0), kind?.GetCluster() ?? 0);
    }
}
