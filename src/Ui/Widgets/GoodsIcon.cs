using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Widgets;

/// <summary>The picture of goods, with their number. A press shows their details, a second one hides them.</summary>
public sealed class GoodsIcon : GoodsFrame
{
    private Goods? shown;

    public GoodsIcon()
    {
        (TakesBack, Clicked) = (true, ToggleDetails);
        Parts.Add(new Explains(() => shown is { } goods ? GoodsDetails.InFull(goods) : null));
    }

    /// <param name="pendant">The text before the number; null leaves both out. A single weapon shows none after an "x".</param>
    public void Setup(Goods goods, string? pendant = "x")
    {
        shown = goods;
        bool isCounted = pendant is not null && goods.Kind != GoodsKind.Unit
            && !(goods is { Kind: GoodsKind.Weapon, Amount: <= 1 } && pendant == "x");
        this.ShowGoods(goods, isCounted ? pendant + Written(goods.Amount) : "");
    }

    public void ToggleDetails()
    {
        if (shown is { } goods)
            DetailInfoPage.Toggle(this, goods.Word, goods.Id);
    }
}
