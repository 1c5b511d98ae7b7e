using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Widgets;

/// <summary>The picture of goods, with their number. A press shows their details, a second one hides them.</summary>
public sealed class GoodsIcon : GoodsFrame
{
    public GoodsIcon()
    {
        Clicked = ToggleDetails;
        Parts.Add(new Explains(() => Data is { } goods ? GoodsDetails.InFull(goods.type ?? "", goods.id) : null));
    }

    /// <summary>The goods that the icon shows.</summary>
    public CommonlyObject? Data { get; private set; }

    public void Setup(Goods goods) => Setup(new CommonlyObject(goods));

    /// <param name="pendant">The text before the number; null leaves both out. Weapons, of which there is always one, show none after an
    /// "x".</param>
    public void Setup(CommonlyObject goods, string? pendant = "x")
    {
        Data = goods;
        string type = goods.type ?? "";
        bool isCounted = pendant is not null && type != "unit" && !(type == "weapon" && pendant == "x");
        this.ShowGoods(type, goods.id, isCounted ? pendant + Written(goods.amount) : "");
    }

    public void ToggleDetails()
    {
        if (Data is { } goods)
            DetailInfoPage.Toggle(this, goods.type ?? "", goods.id);
    }
}
