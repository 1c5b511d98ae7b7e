using Vellmarch.Engine.Interface.Text;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Widgets;

/// <summary>
/// A coin with an amount. During a sale the usual price stands struck through before it; what the player cannot pay stands in coral,
/// with a sign.
/// </summary>
public sealed class PriceTag : Widget
{
    private const float Gap = 6;

    private readonly ConsumeIcon coin = new();
    private readonly Label amount = new() { Name = "price", Style = Lettering.Number, Pivot = Pivot.Left };
    private readonly Sprite alert = new() { Name = "too dear", SpriteName = "icon.AlertCircle", Color = Palette.Coral };
    private TextStyle style = Lettering.Number;

    public PriceTag()
    {
        Children.Add([coin, amount, alert]);
        alert.Hide();
        Height = 30;
    }

    public TextStyle Style
    {
        set
        {
            style = value;
            Colour();
        }
    }

    /// <summary>Whether the player has less than the price.</summary>
    public bool IsShort
    {
        get;
        set
        {
            field = value;
            Colour();
        }
    }

    /// <param name="usual">The price without a sale.</param>
    public void Show(Goods price, int usual = 0) => Show(price.Word, price.Id, price.Amount, usual);

    /// <summary>Shows a price in action points.</summary>
    public void ShowActionPoints(int price, int usual = 0) => Show("action", 0, price, usual);

    private void Show(string type, int id, int price, int usual)
    {
        (coin.type, coin.id) = (type, id);
        coin.Setup();
        string now = Written(price);
        // The line through it is longer than the old price, since nobody sees a line through a lone 8.
        amount.Text = usual > price ? $"[9A7B5A][s] {Written(usual)} [/s][-]  {now}" : now;
        Arrange();
    }

    protected override void Arrange()
    {
        if (alert is null)
            return;
        coin.Size = alert.Size = new Vector2(Height);
        alert.Size *= 0.7f;
        Width = Height + Gap + amount.Width + (IsShort ? Height * 0.8f : 0);
        coin.Position = new Vector2(Box.Left + Height / 2, Box.Center.Y);
        amount.Position = new Vector2(Box.Left + Height + Gap, Box.Center.Y);
        alert.Position = new Vector2(Box.Right - Height * 0.35f, Box.Center.Y);
    }

    private void Colour()
    {
        amount.Style = IsShort ? style.In(Palette.Brick) : style;
        alert.SetShown(IsShort);
        Arrange();
    }
}
