using System.Globalization;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A trap: its effect, its strength at this place, and its price. One that the player cannot pay is disabled.</summary>
public sealed class LegionTrapCard : Slip
{
    private const int Usual = 100;

    private readonly Sprite trapSprite;
    private readonly Label nameLabel, info;
    private readonly Ribbon bonusLabel;
    private readonly PriceTag cost;

    public LegionTrapCard()
    {
        (Width, Height) = (222, 260);
        Children.Add(new Sprite
        {
            Name = "ground", SpriteName = "block.clay", Width = 118, Height = 80, Position = new Vector2(0, 66),
            Children =
            {
                (trapSprite = new Sprite
                {
                    Name = "picture", Width = 60, Height = 60, Color = Palette.Paper, Position = new Vector2(0, 18),
                }),
            },
        });
        Children.Add(bonusLabel = new Ribbon { Name = "at this place", Height = 26, Position = new Vector2(0, 126) });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Heading.At(23), Width = 200, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 4),
        });
        Children.Add(info = new Label
        {
            Name = "about", Style = Lettering.Label with { LineHeight = 1.35f }, Width = 190, Height = 46, Wraps = true,
            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -38),
        });
        Children.Add(cost = new PriceTag { Name = "price", Position = new Vector2(0, -98) });
        Parts.Add(new Explains(() => new GoodsDetails(nameLabel.Text, "", Caption.GetLegionTrapInfoDesc(TrapID))));
    }

    public int TrapID { get; private set; } = -1;

    /// <param name="ratio">The strength of the trap at this place in percent.</param>
    /// <param name="reserved">The number of Drum Skins that the player needs for the march.</param>
    public void Setup(int trapID, int ratio, int reserved)
    {
        (TrapID, Name) = (trapID, $"trap {trapID}");
        (nameLabel.Text, info.Text) = (Caption.GetLegionTrapName(trapID), Caption.GetLegionTrapInfo(trapID));
        trapSprite.SpriteName = "icon." + ClientData.GetLegionTrapData(trapID)?.icon;
        bonusLabel.SetShown(ratio != Usual);
        bonusLabel.IsGold = ratio > Usual;
        bonusLabel.Text = Caption.Get("LegionTrap_bonus", (ratio - Usual).ToString("+0;-0", CultureInfo.InvariantCulture));
        Goods price = ClientData.GetLegionTrapData(trapID)?.costList?.FirstOrDefault()?.Goods ?? Goods.Gold(0);
        cost.Show(price);
        int needed = price.Amount + (price == Goods.Item(LegionPanel.CostItem, price.Amount) ? reserved : 0);
        cost.IsShort = !(price with { Amount = needed }).IsHeld;
        Enabled = !cost.IsShort;
    }
}
