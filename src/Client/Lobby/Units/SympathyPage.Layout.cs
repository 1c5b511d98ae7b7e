namespace Vellmarch.Client.Lobby.Units;

public sealed partial class SympathyPage
{
    private const float RowStep = 49;

    private readonly ValueSlip[] values = new ValueSlip[Abilities.InBattle.Length];
    private Label title = null!;
    private Picture renderTarget = null!;
    private RecordList<SympathyProvider, GiverSlip> givers = null!;

    protected override void Build()
    {
        base.Build();
        // In the place of the unit's card.
        Children.Add(new LacquerPanel
        {
            Name = "company", Width = 420, Position = new Vector2(-406, 0), Parts = { Frame.Fill() },
            Children =
            {
                (renderTarget = new Picture
                {
                    Name = "scene", Width = 400, Fit = PictureFit.Cover, Parts = { Frame.Fill(above: 10, below: 10) },
                }),
            },
        });
        for (int i = 0; i < values.Length; i++)
        {
            int place = i;
            values[i] = new ValueSlip
            {
                Name = $"value {i}", Position = new Vector2(LeftColumn, 172 - i * RowStep),
                Clicked = () => Choose(Abilities.InBattle[place].Value),
            };
        }
        Sheet.Children.Add(Frame.AtTop(
        [
            Heading("Sympathy_values", LeftColumn),
            title = new Label
            {
                Name = "from whom", Style = Lettering.Heading, Width = ColumnWidth, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(RightColumn, 228),
            },
            new Rule { Width = ColumnWidth, Position = new Vector2(RightColumn, 206) },
            .. values,
        ]));
        Sheet.Children.Add(givers = new(new(ColumnWidth - 6, 66), static () => new GiverSlip(), Fill)
        {
            Name = "givers", Width = ColumnWidth + 12, Ground = Palette.Cream, Position = new Vector2(RightColumn + 6, 0),
            Parts = { Frame.Fill(above: 66, below: 28) },
            Empty = { Caption = "Sympathy_nobody", Style = Lettering.Strong.In(Palette.Umber) },
        });
    }

    /// <summary>A value; when chosen, it lists the units that add to it.</summary>
    private sealed class ValueSlip : Slip
    {
        private readonly IconLabel name;
        private readonly Label number;

        public ValueSlip()
        {
            (Width, Height) = (ColumnWidth, RowStep - 5);
            Children.Add(name = new IconLabel
            {
                Name = "name", Style = Lettering.Strong, IconColor = Palette.Bronze, IconSize = 22, Pivot = Pivot.Left,
                Position = new Vector2(-164, 1),
            });
            Children.Add(number = new Label
            {
                Name = "number", Style = Lettering.Number, Pivot = Pivot.Right, Position = new Vector2(160, 1),
            });
        }

        public void Show(string icon, string text, string value, bool isChosen) =>
            (name.Icon, name.Text, number.Text, IsChosen) = (icon, text, value, isChosen);
    }

    /// <summary>A unit of the company, and its bonus.</summary>
    private sealed class GiverSlip : Slip
    {
        public GiverSlip()
        {
            (Width, Height) = (ColumnWidth - 16, 60);
            Children.Add(Face);
            Children.Add(Who);
            Children.Add(HowMuch);
        }

        public GoodsFrame Face { get; } = new()
        {
            Name = "face", Width = 48, Height = 48, Touchable = false, Position = new Vector2(-138, 1),
        };

        public Label Who { get; } = new()
        {
            Name = "who", Style = Lettering.Subheading.In(Palette.Ink), Pivot = Pivot.Left, Position = new Vector2(-102, 1),
        };

        public Label HowMuch { get; } = new()
        {
            Name = "how much", Style = Lettering.Number.In(Palette.Pine), Pivot = Pivot.Right, Position = new Vector2(152, 1),
        };
    }
}
