using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Units;

public sealed partial class TemperamentPage
{
    private const float RowStep = 52, First = 176;

    private readonly NoteRow[] notes = new NoteRow[Notes.Length];
    private Label total = null!;

    protected override void Build()
    {
        base.Build();
        (Commit.Caption, Commit.Icon) = ("Notes_tune", "MusicNote");
        for (int i = 0; i < notes.Length; i++)
        {
            notes[i] = new NoteRow(isStriped: i % 2 == 0) { Name = $"note {i}", Position = new Vector2(0, First - i * RowStep) };
            notes[i].Counted = ShowSum;
        }
        Sheet.Children.Add(Frame.Spread(FootHeight,
        [
            total = new Label
            {
                Name = "total", Style = Lettering.Strong.In(Palette.Umber), Width = 154, Pivot = Pivot.Right,
                Position = new Vector2(Inside / 2, 228),
            },
            .. notes,
        ]));
    }

    /// <summary>A value: its present tuning, the tuning after the selected notes, and the notes for it.</summary>
    private sealed class NoteRow : ValueRow
    {
        private const float BarWidth = 140, TurnTime = 0.6f;

        private readonly GoodsIcon icon;
        private readonly Label gain;
        private readonly GlassBar bar;
        private int own, tuned, each = 1;

        public NoteRow(bool isStriped)
        {
            (Width, Height, IsStriped) = (Inside, RowStep, isStriped);
            Children.Add(icon = new GoodsIcon { Name = "note", Width = 46, Height = 46, Position = new Vector2(-336, 0) });
            Children.Add(Title);
            Children.Add(gain = new Label
            {
                Name = "gain", Style = Lettering.Number.At(18), Pivot = Pivot.Right, Position = new Vector2(-70, 0),
            });
            Children.Add(bar = new GlassBar
            {
                Name = "how far", Liquid = Liquid.Gold, ChangeLiquid = Liquid.Jade, Width = BarWidth, Height = 18,
                Position = new Vector2(20, 0),
            });
            Children.Add(Picker);
            Picker.Changed = _ =>
            {
                Refresh();
                Counted?.Invoke();
            };
        }

        public Action? Counted { get; set; }

        public AmountPicker Picker { get; } = new()
        {
            Name = "how many", MostCaption = "Amount_most", Position = new Vector2(Inside / 2 - 134, 0),
        };

        private Label Title { get; } = new()
        {
            Name = "value", Style = Lettering.Strong, Width = 124, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(-302, 0),
        };

        /// <summary>Fills the bar from the tuning before the notes were used.</summary>
        public void FillFrom(int before, float delay) =>
            Tween.Value(bar, "value", ShareOf(before), ShareOf(tuned), TurnTime, now => bar.Value = now).With(Ease.OutCubic, delay);

        public int Tuned => tuned;

        /// <param name="own">The unit's value without any tuning.</param>
        /// <param name="each">The amount that each note adds to the value.</param>
        /// <param name="room">The number of notes that can still be used.</param>
        public void Show(int item, string value, int own, int tuned, int each, int held, int room)
        {
            Tween.Stop(bar);
            (this.own, this.tuned, this.each, Title.Text) = (own, tuned, each, value);
            icon.Setup(Goods.Item(item, held));
            (Picker.Most, Picker.Value) = (Math.Min(held, room), 0);
            Refresh();
        }

        private void Refresh()
        {
            int sum = tuned + Picker.Value;
            gain.Text = $"{Numbers.Written(own)} +{Numbers.Written(sum * each)}";
            gain.Color = Picker.Value > 0 ? Palette.Pine : Palette.Ink;
            (bar.Value, bar.After) = (ShareOf(tuned), ShareOf(sum));
        }

        private static float ShareOf(int notes) => notes / (float)Tuning.MostOfOneNote;
    }
}
