using System.Numerics;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Offers to fill up what the company will soon run out of. Everything is ticked at first; a press leaves something out.</summary>
public sealed partial class SupplyPage : LobbyPanel
{
    public override string URL => "/supplyskill/";
}

/// <summary>A skill that runs short: how many there are, how many there would be, and the price.</summary>
public sealed class SupplySlip : Slip
{
    private readonly GoodsFrame icon;
    private readonly Label title, have, then;
    private readonly Sprite arrow;
    private readonly PriceTag price;

    public SupplySlip()
    {
        Children.Add(Tick = new CheckBox { Name = "tick" });
        Children.Add(icon = new GoodsFrame { Name = "icon", Width = 48, Height = 48 });
        Children.Add(title = new Label { Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Pivot = Pivot.Left });
        Children.Add(have = new Label { Name = "have", Style = Lettering.Number.In(Palette.Coral.Darker(0.15f)), Pivot = Pivot.Right });
        Children.Add(arrow = new Sprite { SpriteName = "icon.ArrowRightBold", Width = 22, Height = 22, Color = Palette.Wheat });
        Children.Add(then = new Label { Name = "then", Style = Lettering.Number.In(Palette.Jade.Darker(0.25f)), Pivot = Pivot.Left });
        Children.Add(price = new PriceTag { Name = "price", Height = 28, Pivot = Pivot.Left });
    }

    public CheckBox Tick { get; }

    public void Show(int skill, int count, int after, string coin, int cost, bool isTaken)
    {
        icon.ShowGoods("skill", skill);
        title.Text = Caption.Get($"Skill_{skill}");
        (have.Text, then.Text) = ($"{count}", $"{after}");
        price.Show(new CommonlyObject(coin, 0, cost));
        (Tick.IsOn, price.Alpha, then.Alpha) = (isTaken, isTaken ? 1 : 0.45f, isTaken ? 1 : 0.45f);
    }

    protected override void Arrange()
    {
        float y = Box.Center.Y + 1;
        Tick.Position = new Vector2(Box.Left + 32, y);
        icon.Position = new Vector2(Box.Left + 80, y);
        title.Position = new Vector2(Box.Left + 118, y);
        title.Width = Math.Max(1, Width - 380);
        have.Position = new Vector2(Box.Right - 200, y);
        arrow.Position = new Vector2(Box.Right - 180, y);
        then.Position = new Vector2(Box.Right - 160, y);
        price.Position = new Vector2(Box.Right - 112, y);
    }
}
