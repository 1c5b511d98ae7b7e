using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Shows how many units, weapons or friends the player has and can have, with a button for more room.</summary>
public sealed class BuyCapButton : Widget
{
    private readonly Label countLabel;
    private readonly Sprite sign;

    public BuyCapButton()
    {
        (Width, Height, Touchable) = (150, 34, true);
        Children.Add(new Well { IsDark = true, Width = 150, Height = 34 });
        Children.Add(countLabel = new Label
        {
            Name = "room", Style = Lettering.Number.At(17).In(Palette.Paper), Width = 88, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(-2, 0),
        });
        Children.Add(sign = new Sprite { Name = "sign", Color = Palette.Mist, Width = 20, Height = 20, Position = new Vector2(-58, 0) });
        Children.Add(new RoundButton
        {
            Name = "more room", Icon = "PlusThick", Enamel = Enamel.Gold, Diameter = 28, Position = new Vector2(60, 0), Clicked = ClickAdd,
        });
        Parts.Add(new Follows(Topic.Account | Topic.Goods, UpdateCount));
        Parts.Add(new Explains(() => new GoodsDetails(Caption.Get($"Room_{type}"), countLabel.Text, Caption.Get($"Room_Info_{type}"))));
    }

    public enum CapType
    {
        Unit = 0,
        Weapon = 1,
        Friend = 2,
    }

    public CapType type { get; set; }

    /// <summary>Offers more room.</summary>
    public void ClickAdd()
    {
        if (type == CapType.Unit)
            MoreRoom.OfferForUnits();
        else if (type == CapType.Friend)
            MoreRoom.OfferForFriends();
        else
            Armory.OfferRoom();
    }

    public void UpdateCount()
    {
        if (ClientData.instance.userData is not { } account)
            return;
        (int now, int most) = type switch
        {
            CapType.Unit => (account.units?.Count ?? 0, account.unitCap),
            CapType.Weapon => (account.weapons?.Count ?? 0, account.GetWeaponMax()),
            _ => (account.friends?.Count ?? 0, account.friendCap),
        };
        sign.SpriteName = type switch
        {
            CapType.Unit => "icon.AccountMultiple",
            CapType.Weapon => "icon.Sword",
            _ => "icon.HandHeart",
        };
        countLabel.Text = $"{now} / {most}";
    }
}
