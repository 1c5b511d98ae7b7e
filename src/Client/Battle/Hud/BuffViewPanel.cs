namespace Vellmarch.Client.Battle.Hud;

/// <summary>The list that explains all effects on a unit. It is placed above the unit's card and leaves the field free.</summary>
public sealed class BuffViewPanel : GlassPanel
{
    private const float RowHeight = 58, MostHeight = 5.5f * RowHeight;

    private readonly RecordList<Effect, Row> rows;

    public BuffViewPanel()
    {
        (Width, Height, Pivot) = (336, MostHeight, Pivot.BottomLeft);
        Children.Add(rows = new(new(306, RowHeight), static () => new Row(), static (row, effect) => row.Show(effect))
        {
            Name = "effects", Width = 326, Ground = Palette.Petrol,
        });
    }

    public void Show(IReadOnlyList<Effect> effects)
    {
        Height = Math.Min(MostHeight, effects.Count * RowHeight + 16);
        (rows.Height, rows.Position) = (Height - 12, new Vector2(Width / 2 + 3, Height / 2));
        rows.Records = effects;
    }

    private sealed class Row : Widget
    {
        private readonly Label name, text, rest;
        private readonly Widget sign;

        public Row()
        {
            (Width, Height) = (300, RowHeight);
            Children.Add(sign = new Widget { Name = "sign", Size = Vector2.Zero, Position = new Vector2(-132, 0) });
            Children.Add(name = new Label
            {
                Name = "name", Style = Lettering.Strong.At(16), Width = 130, Pivot = Pivot.Left, Position = new Vector2(-106, 14),
            });
            Children.Add(rest = new Label
            {
                Name = "rest", Style = Lettering.Small.In(Palette.Brass), Pivot = Pivot.Right, Position = new Vector2(146, 14),
            });
            Children.Add(text = new Label
            {
                Name = "text", Style = Lettering.Small.At(14).In(Palette.Paper), Width = 252, Height = 34, Wraps = true,
                Align = new Vector2(0, 1), Pivot = Pivot.TopLeft, Position = new Vector2(-106, 2),
            });
        }

        public void Show(Effect effect)
        {
            sign.Object.DestroyChildren();
            sign.Children.Add(new EffectSign(effect) { Width = 34, Height = 34 });
            name.Text = effect.Name;
            name.Color = effect.IsSkill || effect.Sign is not null ? Palette.Gleam
                : effect.IsGood ? Palette.Jade.Lighter(0.5f) : Palette.Coral.Lighter(0.4f);
            text.Text = effect.Text;
            string turns = effect.Turns <= 0 ? ""
                : effect.IsSkill ? Caption.Get("Battle_readyIn", $"{effect.Turns}") : Caption.Get("BuffLeftTurn") + $"{effect.Turns}";
            rest.Text = string.Join("   ", new[] { effect.From, turns }.Where(static part => part != ""));
        }
    }
}
