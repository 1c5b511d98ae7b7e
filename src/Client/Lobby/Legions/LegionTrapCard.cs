using System.Globalization;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A trap: its effect, its strength at this place, and its price. One that the player cannot pay is disabled.</summary>
public sealed class LegionTrapCard : Slip
{
    private const int Usual = 100, MostCosts = 3;
    private const float CostHeight = 30, LowCost = 22;

    private readonly Sprite trapSprite;
    private readonly Label nameLabel, info;
    private readonly Ribbon bonusLabel;
    private readonly PriceTag[] costs = [.. Enumerable.Range(0, MostCosts).Select(static i => new PriceTag { Name = $"price {i + 1}" })];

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
        Children.Add(costs);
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
        Goods[] prices = [.. (ClientData.GetLegionTrapData(trapID)?.costList ?? []).Select(static part => part.Goods)];
        costs.Fill(prices, (cost, price, i) =>
        {
            cost.Height = prices.Length > 1 ? LowCost : CostHeight;
            cost.Position = new Vector2(0, LowCost * ((prices.Length - 1) / 2f - i) - 98);
            cost.Show(price);
            cost.IsShort = !IsPayable(price);
        });
        Enabled = prices.All(IsPayable);

        bool IsPayable(Goods price) =>
            (price == Goods.Item(LegionPanel.CostItem, price.Amount) ? price with { Amount = price.Amount + reserved } : price).IsHeld;
    }
}
