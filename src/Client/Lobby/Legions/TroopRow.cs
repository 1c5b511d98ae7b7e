using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A kind of troops to choose for a legion: the chosen number, the number left, their values and their price.</summary>
public sealed class TroopRow : Sprite
{
    public const float RowWidth = 322, RowHeight = 92;

    private const float TextWidth = 100, PickerWidth = 134, Upper = 12, Lower = -30, FactWidth = 76;
    private const int Values = 3;

    private readonly GoodsFrame face;
    private readonly Label title, free;
    private readonly IconLabel[] facts;
    private readonly AmountPicker amount;
    private readonly Action<int, int> changed;

    /// <param name="changed">Called with the kind of troops and the chosen number.</param>
    public TroopRow(Action<int, int> changed)
    {
        this.changed = changed;
        (SpriteName, Width, Height) = ("panel.slip", RowWidth, RowHeight);
        Children.Add(face = new GoodsFrame
        {
            Name = "face", Width = 58, Height = 58, Touchable = false, Position = new Vector2(-124, Upper),
        });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = TextWidth, Align = new Vector2(0, 0.5f),
            Pivot = Pivot.Left,
            Position = new Vector2(-88, Upper + 16),
        });
        Children.Add(free = new Label
        {
            Name = "free", Style = Lettering.Small, Width = TextWidth, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
            Position = new Vector2(-88, Upper - 12),
        });
        Children.Add(amount = new AmountPicker
        {
            Name = "amount", Width = PickerWidth, Height = 46, Position = new Vector2((RowWidth - PickerWidth) / 2 - 8, Upper),
        });
        Children.Add(facts =
        [
            .. Abilities.Basic.Take(Values).Select(static value => value.Icon).Append("Bugle").Select(static (icon, i) => new IconLabel
            {
                Name = icon, Icon = icon, Style = Lettering.Small, IconColor = Palette.Bronze, Pivot = Pivot.Left,
                Position = new Vector2(i * FactWidth - 150, Lower),
            }),
        ]);
    }

    /// <param name="here">The number in this legion.</param>
    /// <param name="free">The number in no legion.</param>
    /// <param name="room">The number that this legion still has room for.</param>
    public void Show(CorpsData troops, int here, int free, int room)
    {
        Name = $"troops {troops.id}";
        int unit = troops.Row?.unitID ?? -1;
        face.ShowGoods(Goods.Unit(unit));
        title.Text = Caption.GetCorpsName(troops.id);
        this.free.Text = Caption.Get(free > 0 ? "Legion_free" : "Legion_noneFree", $"{troops.Row?.level}", $"{free}");
        for (int i = 0; i < Values; i++)
            facts[i].Text = Written(ClientData.GetUnitData(unit)?.ValueAt(troops.level, Abilities.Basic[i].Value) ?? 0);
        facts[Values].Text = Written(troops.Row?.cost ?? 0);
        // Only the player's own changes are reported, not this one.
        amount.Changed = null;
        (amount.Most, amount.Value) = (here + Math.Min(room, free), here);
        amount.Changed = count => changed(troops.id, count);
    }
}
