using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Gives back action points. The bar shows at once what a choice would bring, and whether it is enough for what comes next.</summary>
public sealed partial class APRecoverPage : LobbyPanel
{
    public override string URL => "/aprecoverpage";

    /// <param name="has">The points that there are.</param>
    /// <param name="gain">What the choice would bring.</param>
    /// <param name="wanted">What the next stage takes; 0 for nothing.</param>
    private void ShowPoints(int has, int gain, int most, int wanted)
    {
        (points.Value, points.After) = (has / (float)most, (has + gain) / (float)most);
        (now.Text, after.Text) = (Caption.Get("APRecover_now", $"{has}", $"{most}"), gain > 0 ? Caption.Get("APRecover_then", $"{has + gain}") : "");
        float place = points.Position.X + points.Width * (Math.Min(1, wanted / (float)most) - 0.5f);
        (enough.Position, need.Position, need.Text) = (new Vector2(place, 163), new Vector2(place, 182), Caption.Get("APRecover_need", $"{wanted}"));
    }
}

/// <summary>One way to get action points, and how many of it there are.</summary>
public sealed class APRecoverCard : Slip
{
    private readonly GoodsFrame itemObj;
    private readonly Label nameLabel, gain, owned;

    public APRecoverCard()
    {
        (Width, Height) = (160, 186);
        Children.Add(itemObj = new GoodsFrame { Name = "icon", Width = 78, Height = 78, Position = new Vector2(0, 40) });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Subheading.At(18).In(Palette.Ink), Width = 146, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -16),
        });
        Children.Add(gain = new Label
        {
            Name = "gain", Style = Lettering.Strong.In(Palette.Jade.Darker(0.25f)), Position = new Vector2(0, -42),
        });
        Children.Add(owned = new Label { Name = "owned", Style = Lettering.Small, Position = new Vector2(0, -68) });
    }

    /// <param name="type">"item", or "gem".</param>
    public void Setup(string type, int id, string brings, int count)
    {
        itemObj.ShowGoods(type, id);
        (nameLabel.Text, gain.Text) = (ClientData.instance.GetAnyName(type, id), brings);
        owned.Text = Caption.Get("APRecover_owned", count.ToString("N0", CultureInfo.InvariantCulture));
    }
}
