using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>An item or gems that restore points, and how many the player has.</summary>
public sealed class APRecoverCard : Slip
{
    private readonly GoodsFrame itemObj;
    private readonly Label nameLabel, gain, owned;

    public APRecoverCard()
    {
        (Width, Height) = (160, 186);
        Children.Add(itemObj = new GoodsFrame { Name = "icon", Width = 78, Height = 78, Touchable = false, Position = new Vector2(0, 40) });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Subheading.At(18).In(Palette.Ink), Width = 130, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -16),
        });
        Children.Add(gain = new Label
        {
            Name = "gain", Style = Lettering.Strong.In(Palette.Pine), Position = new Vector2(0, -42),
        });
        Children.Add(owned = new Label { Name = "owned", Style = Lettering.Small, Position = new Vector2(0, -68) });
    }

    public void Setup(Goods goods, string brings)
    {
        itemObj.ShowGoods(goods);
        (nameLabel.Text, gain.Text) = (goods.Name, brings);
        owned.Text = Caption.Get("APRecover_owned", Written(goods.Held));
    }
}
