using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>A helper who can be hired for some hours: the effect, the time left, and the number of hours to pay.</summary>
public sealed class RaidBuffCard : PaperPanel
{
    private const float Inside = 234;
    private readonly Sprite BuffIcon;
    private readonly Label BuffNameLabel, BuffInfoLabel;
    private readonly Ribbon BuffTimeLabel;
    private readonly AmountPicker hours;
    private readonly PriceButton buy;
    private RaidBuffObject? raidBuffObject;

    public RaidBuffCard()
    {
        Width = Inside + 44;
        Parts.Add(SectionPage.Frame.Fill());
        Children.Add(SectionPage.AtTop(
            BuffTimeLabel = new Ribbon { Name = "still helps", IsGold = true, Height = 30, Position = new Vector2(0, 212) },
            new Sprite
            {
                Name = "ground", SpriteName = "block.wheat", Width = 156, Height = 106, Position = new Vector2(0, 118),
                Children =
                {
                    (BuffIcon = new Sprite
                    {
                        Name = "picture", Width = 84, Height = 84, Color = Palette.Paper, Position = new Vector2(0, 28),
                    }),
                },
            },
            BuffNameLabel = new Label
            {
                Name = "name", Style = Lettering.Heading, Width = Inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 34),
            },
            BuffInfoLabel = new Label
            {
                Name = "about", Style = Lettering.Body.At(16), Width = Inside, Height = 70, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(0, -14),
            }));
        Children.Add(SectionPage.AtFoot(
            new Label { Caption = "Raid_hours", Style = Lettering.Label, Position = new Vector2(0, -72) },
            hours = new AmountPicker
            {
                Name = "hours", Least = 1, Most = RaidRules.MostHours, Position = new Vector2(0, -109), Changed = _ => ShowPrice(),
            },
            buy = new PriceButton
            {
                Name = "buy", Width = Inside + 8, Position = new Vector2(0, SectionPage.Frame.FootLine), Clicked = PurchaseBuff,
            }));
    }

    public void Setup(RaidBuffObject row)
    {
        if (raidBuffObject?.id != row.id)
            hours.Value = 1;
        (raidBuffObject, Name) = (row, "helper " + row.name);
        BuffIcon.SpriteName = "icon." + RaidHelpers.SignOf(row.name);
        (BuffNameLabel.Text, BuffInfoLabel.Text) = (Caption.Get(row.name), Caption.Get(row.name + "_time"));
        ShowTimeLeft();
        ShowPrice();
    }

    /// <summary>Shows for how long the helper is still hired.</summary>
    public void ShowTimeLeft()
    {
        BuffTimeLabel.Text = raidBuffObject is { } row ? RaidHelpers.TimeLeft(row.id) : "";
        BuffTimeLabel.SetShown(BuffTimeLabel.Text != "");
    }

    private void PurchaseBuff()
    {
        if (raidBuffObject is { } row)
            RaidHelpers.AskToHire(row, hours.Value, () => hours.Value = 1);
    }

    private void ShowPrice()
    {
        int price = raidBuffObject is { } row ? RaidRules.PriceOf(row, hours.Value) : 0;
        buy.Show(Caption.Get("Raid_invite"), Goods.Gem(price));
    }
}
