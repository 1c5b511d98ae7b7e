using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Data;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Anything that can be had, with its picture, its name and how many there are. A press tells more about it.</summary>
public class CommonlyCard : Widget
{
    private const float IconSize = 80;

    private readonly ItemCard icon;
    private readonly Label name;

    public CommonlyCard()
    {
        (Width, Height) = (112, 132);
        Children.Add(icon = new ItemCard { Name = "goods", Width = IconSize, Height = IconSize, Position = new Vector2(0, 22), Clicked = OnClick });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Small, Width = 106, Height = 34, Wraps = true, MaxLines = 2, Align = new Vector2(0.5f, 1), Position = new Vector2(0, -40),
        });
    }

    /// <summary>What it shows.</summary>
    public CommonlyObject? Data { get; private set; }

    /// <summary>For cards on lacquer instead of paper.</summary>
    public bool IsOnLacquer
    {
        set => name.Color = value ? Palette.Mist : Palette.Umber;
    }

    /// <param name="pendant">Stands before the number. Weapons, of which there is always one, show none after an "x".</param>
    public virtual void Setup(CommonlyObject input, string pendant = "x")
    {
        Data = input;
        string type = input.type ?? "";
        bool isCounted = type != "unit" && !(type == "weapon" && pendant == "x");
        icon.ShowGoods(type, input.id, isCounted ? pendant + input.amount.ToString("N0", CultureInfo.InvariantCulture) : "");
        name.Text = ClientData.instance.GetAnyName(type, input.id);
        Name = string.Create(CultureInfo.InvariantCulture, $"{type} {input.id}");
    }

    /// <summary>Opens the details; a second press closes them.</summary>
    protected virtual void OnClick()
    {
        if (Data is { } goods)
            DetailInfoPage.Toggle(icon, goods.type ?? "", goods.id);
    }
}
