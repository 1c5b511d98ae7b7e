using Vellmarch.Engine.Interface.Text;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A material that a building needs: the amount given so far, and how much the player adds.</summary>
public sealed class HelpGuildBuildRow : Widget
{
    private const float Full = 416, Icon = 42, Room = 92, Beside = Icon + 8 - Full / 2, PickerWidth = 270;

    private readonly GoodsIcon goods;
    private readonly Label name, amounts;
    private readonly GlassBar bar;
    private readonly AmountPicker picker;
    private (string Type, int Id) material;
    private int given, needed;

    public HelpGuildBuildRow()
    {
        (Width, Height) = (Full, 62);
        Children.Add(goods = new GoodsIcon
        {
            Name = "material", Width = Icon, Height = Icon, Position = new Vector2((Icon - Full) / 2, 0),
        });
        Children.Add(name = Line("name", Lettering.Strong.At(15), 19));
        Children.Add(bar = new GlassBar
        {
            Name = "given", Liquid = Liquid.Gold, ChangeLiquid = Liquid.Jade, Width = Room, Height = 12, Pivot = Pivot.Left,
            Position = new Vector2(Beside, 1),
        });
        Children.Add(amounts = Line("amounts", Lettering.Small, -18));
        Children.Add(picker = new AmountPicker
        {
            Name = "amount", MostCaption = "Amount_most", Width = PickerWidth, Position = new Vector2((Full - PickerWidth) / 2, 0),
            Changed = _ => Count(),
        });
    }

    /// <summary>Called when the player changes the amount.</summary>
    public Action? Changed { get; set; }

    public int Amount
    {
        get => picker.Value;
        set => picker.Value = value;
    }

    /// <summary>What the player gives.</summary>
    public HelpGuildBuildResource Gift => new() { type = material.Type, id = material.Id, amount = Amount };

    /// <param name="given">The amount that all members have given so far.</param>
    /// <param name="isOpen">Whether the building takes it now.</param>
    /// <param name="keepsAmount">Whether the amount that the player has chosen stays, as far as it is still possible.</param>
    public void Show(string type, int id, int given, int needed, bool isOpen, bool keepsAmount = false)
    {
        int amount = keepsAmount && material == (type, id) ? Amount : 0;
        (material, this.given, this.needed) = ((type, id), given, Math.Max(1, needed));
        Goods wanted = Goods.Of(type, id, needed);
        goods.Setup(wanted, pendant: null);
        name.Text = wanted.Name;
        picker.Most = isOpen ? Math.Clamp(wanted.Held, 0, Math.Max(0, needed - given)) : 0;
        picker.Value = Math.Min(amount, picker.Most);
        Count();
    }

    private void Count()
    {
        (bar.Value, bar.After) = (given / (float)needed, (given + Amount) / (float)needed);
        int missing = needed - given - Amount;
        amounts.Text = missing > 0 ? Caption.Get("Build_missing", Written(missing)) : Caption.Get("Build_enough");
        Changed?.Invoke();
    }

    private static Label Line(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, Width = Room, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(Beside, y),
    };
}
