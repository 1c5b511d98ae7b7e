namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>A condition of an errand, something that raises or lowers its chance of success, or something that it may bring.</summary>
/// <param name="Gain">The effect on the errand, or the chance.</param>
/// <param name="Emblem">The icon of an element or a class.</param>
/// <param name="Goods">The unit, skill or item that is meant; a press shows its details.</param>
public sealed record ErrandFact(string Text, string Gain, Met Met, string Emblem = "", Goods? Goods = null);

/// <summary>A condition with its picture, since different units can share a name.</summary>
public sealed class ErrandLine : ConditionRow
{
    private const float PictureSize = 32, PictureRoom = 38;

    private readonly Sprite emblem;
    private readonly GoodsIcon goods;

    public ErrandLine()
    {
        Height = 34;
        Vector2 place = new(PictureSize / 2 + 30, 0);
        Children.Add(emblem = new Sprite { Name = "emblem", Width = PictureSize - 4, Height = PictureSize - 4, Position = place });
        Children.Add(goods = new GoodsIcon { Name = "goods", Width = PictureSize, Height = PictureSize, Position = place });
    }

    public void Show(ErrandFact fact)
    {
        (Text, Gain, Met, Name) = (fact.Text, fact.Gain, fact.Met, fact.Text);
        emblem.SpriteName = fact.Emblem;
        emblem.SetShown(fact.Emblem != "");
        goods.SetShown(fact.Goods is not null);
        if (fact.Goods is { } meant)
            goods.Setup(meant, pendant: null);
        Indent = fact.Emblem != "" || fact.Goods is not null ? PictureRoom : 0;
    }

    protected override void Arrange()
    {
        if (goods is null)
            return;
        goods.Position = new Vector2(Box.Left + 30 + PictureSize / 2, Box.Center.Y);
        emblem.Position = goods.Position;
    }
}
