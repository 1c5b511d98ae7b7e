using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.LoginBonus;

/// <summary>The present of one day: past, today's or future. A press shows its details.</summary>
public sealed class RewardCard : Widget
{
    private const float IconSize = 58, StampTime = 0.45f;

    private readonly GoodsFrame icon;
    private readonly Label DayLabel;
    private readonly Sprite check;
    private Goods present;
    private bool isToday, isReceived;

    public RewardCard()
    {
        (Width, Height) = (110, 94);
        Children.Add(DayLabel = new Label { Name = "day", Style = Lettering.Small, Width = 98 });
        Children.Add(icon = new GoodsFrame { Name = "present", Width = IconSize, Height = IconSize });
        Children.Add(check = new Sprite
        {
            Name = "received", SpriteName = "icon.CheckBold", Width = 38, Height = 38, Color = Palette.Jade,
        });
        (icon.TakesBack, icon.Clicked) = (true, () => DetailInfoPage.Toggle(icon, present.Word, present.Id));
        Arrange();
    }

    /// <param name="dayText">The text above the present.</param>
    /// <param name="today">The day that the player has reached.</param>
    public void Setup(Goods goods, string dayText, int day, int today)
    {
        (present, DayLabel.Text) = (goods, dayText);
        icon.ShowGoods(goods, "x" + Written(goods.Amount));
        Name = $"day {day}";
        Change(ref isToday, day == today);
        Change(ref isReceived, day < today);
        icon.SetAlpha(isReceived ? 0.45f : 1);
        DayLabel.Color = isToday ? Palette.Brick : Palette.Umber.Fade(isReceived ? 0.6f : 1);
        check.SetShown(isReceived);
    }

    /// <summary>Stamps the tick onto today's present.</summary>
    public void Stamp(float after)
    {
        if (!isToday)
            return;
        (check.Alpha, check.Scale) = (0, 2.4f);
        check.Show();
        check.FadeTo(1, StampTime).With(Ease.OutCubic, after);
        check.ScaleTo(1, StampTime).With(Ease.OutBack, after);
    }

    protected override void Arrange()
    {
        DayLabel?.Position = new Vector2(0, Height / 2 - 15);
        icon?.Position = new Vector2(0, -9);
        check?.Position = new Vector2(Width / 2 - 20, -Height / 2 + 22);
    }

    protected override void Paint(Pen pen)
    {
        if (isToday)
            pen.Sprite("slip.glow", Box);
        pen.Sprite("panel.slip", Box, isReceived ? new Color(0.8f, 0.8f, 0.8f) : Color.White);
    }
}
