using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>A helper who can be hired from within the room.</summary>
public sealed class HelperSlip : Sprite
{
    private readonly Sprite picture;
    private readonly Label title, about;
    private readonly IconLabel timeLeft;
    private readonly PriceButton buy;
    private RaidBuffObject? row;

    public HelperSlip(float width, float height)
    {
        (SpriteName, Width, Height) = ("panel.slip", width, height);
        float words = 74 - width / 2;
        Children.Add(picture = new Sprite
        {
            Name = "picture", Width = 44, Height = 44, Color = Palette.Bronze, Position = new Vector2(40 - width / 2, 20),
        });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = width - 230, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f),
            Position = new Vector2(words, 20),
        });
        Children.Add(timeLeft = new IconLabel
        {
            Name = "still helps", Icon = "TimerSand", Style = Lettering.Small, Pivot = Pivot.Left, Position = new Vector2(words, -2),
        });
        Children.Add(about = new Label
        {
            Name = "about", Style = Lettering.Small, Width = width - 36, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(18 - width / 2, -28),
        });
        Children.Add(buy = new PriceButton
        {
            Name = "buy", Width = 130, Height = 52, Position = new Vector2(width / 2 - 78, 20), Clicked = Hire,
        });
    }

    /// <summary>Called when the helper has been hired.</summary>
    public Action? Hired { get; init; }

    public void Show(RaidBuffObject helper)
    {
        row = helper;
        Name = "helper " + helper.name;
        picture.SpriteName = "icon." + RaidHelpers.SignOf(helper.name);
        (title.Text, about.Text) = (Caption.Get(helper.name), Caption.Get(helper.name + "_time"));
        buy.Show(Caption.Get("Raid_invite"), Goods.Gem(RaidRules.PriceOf(helper, hours: 1)));
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        timeLeft.Text = row is null ? "" : RaidHelpers.TimeLeft(row.id);
        timeLeft.SetShown(timeLeft.Text != "");
    }

    private void Hire()
    {
        if (row is not null)
            RaidHelpers.AskForHours(row, () => Hired?.Invoke());
    }
}
