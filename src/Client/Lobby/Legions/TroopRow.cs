using System.Numerics;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Troops to be taken along: how many go, and how many are left.</summary>
public sealed class TroopRow : Sprite
{
    public const float RowWidth = 322, RowHeight = 79;

    private const float TextWidth = 100, PickerWidth = 134;

    private readonly GoodsFrame face;
    private readonly Label title, free;
    private readonly AmountPicker amount;
    private readonly Action<int, int> changed;

    /// <param name="changed">Is told the kind and how many of them shall go.</param>
    public TroopRow(Action<int, int> changed)
    {
        this.changed = changed;
        (SpriteName, Width, Height) = ("panel.slip", RowWidth, RowHeight);
        Children.Add(face = new GoodsFrame { Name = "face", Width = 58, Height = 58, Touchable = false, Position = new Vector2(-124, 0) });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = TextWidth, Align = new Vector2(0, 0.5f),
            Pivot = Pivot.Left,
            Position = new Vector2(-88, 16),
        });
        Children.Add(free = new Label
        {
            Name = "free", Style = Lettering.Small, Width = TextWidth, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
            Position = new Vector2(-88, -12),
        });
        Children.Add(amount = new AmountPicker
        {
            Name = "amount", Width = PickerWidth, Height = 46, Position = new Vector2((RowWidth - PickerWidth) / 2 - 8, 0),
        });
    }

    /// <param name="here">How many of them go with this legion.</param>
    /// <param name="free">How many go with nobody.</param>
    /// <param name="room">How many more this legion can take.</param>
    public void Show(CorpsData troops, int here, int free, int room)
    {
        Name = $"troops {troops.id}";
        face.ShowGoods("unit", troops.Row?.unitID ?? -1);
        title.Text = Caption.GetCorpsName(troops.id);
        this.free.Text = Caption.Get(free > 0 ? "Legion_free" : "Legion_noneFree", $"{troops.level}", $"{free}");
        // Nobody but the player changes how many go.
        amount.Changed = null;
        (amount.Most, amount.Value) = (here + Math.Min(room, free), here);
        amount.Changed = count => changed(troops.id, count);
    }
}
