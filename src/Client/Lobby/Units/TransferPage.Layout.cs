namespace Vellmarch.Client.Lobby.Units;

public sealed partial class TransferPage
{
    private const float RowHeight = 30;

    private readonly ChangeRow[] changes = new ChangeRow[Abilities.Basic.Length];
    private readonly SkillSlip[] skills = new SkillSlip[3];
    private ChoiceRow<Chip> views = null!;
    private Widget after = null!, values = null!, taught = null!;
    private PortraitCard face = null!;
    private ShownUnit? successor;
    private SkillSlip gift = null!;
    private Label needTitle = null!, nothing = null!, outlook = null!;
    private RecordList<Goods, CostTag> needs = null!;

    protected override void Build()
    {
        base.Build();
        Commit.Icon = "ChevronDoubleUp";
        for (int i = 0; i < changes.Length; i++)
            changes[i] = new ChangeRow
            {
                Width = ColumnWidth, Height = RowHeight, IsStriped = i % 2 == 0, Position = new Vector2(LeftColumn, 54 - i * RowHeight),
            };
        for (int i = 0; i < skills.Length; i++)
            skills[i] = new SkillSlip { Name = $"skill {i}", Position = new Vector2(LeftColumn, 30 - i * 72) };
        Sheet.Children.Add(Frame.AtTop(
            nothing = new Label
            {
                Name = "nothing", Caption = "Promotion_none", Style = Lettering.Body, Width = 460, Wraps = true,
                Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 20),
            },
            after = new Widget
            {
                Name = "after", Size = Vector2.Zero,
                Children =
                {
                    (face = new PortraitCard
                    {
                        Name = "successor", Width = 112, Height = 128, Position = new Vector2(LeftColumn - 119, 136),
                        Parts = { new Explains(() => successor?.About()) },
                    }),
                    (outlook = new Label
                    {
                        Name = "outlook", Style = Lettering.Body, Width = 222, Height = 84, Wraps = true, Pivot = Pivot.Left,
                        Position = new Vector2(LeftColumn - 48, 158),
                    }),
                    (views = new ChoiceRow<Chip>(106, 32, "UnitValues_basic", "Arms_skills")
                    {
                        Name = "views", Chosen = ShowView, Position = new Vector2(LeftColumn - 48, 92),
                    }),
                    (values = new Widget { Name = "values", Size = Vector2.Zero, Children =
                    {
                        changes,
                        new Label
                        {
                            Name = "plain", Caption = "Promotion_plain", Style = Lettering.Small, Pivot = Pivot.Left, Width = ColumnWidth,
                            Align = new Vector2(0, 0.5f),
                            Position = new Vector2(LeftColumn - ColumnWidth / 2, 57 - changes.Length * RowHeight),
                        },
                    },
                    }),
                    (taught = new Widget { Name = "skills", Size = Vector2.Zero, Children = { skills } }),
                    (gift = new SkillSlip { Name = "gift", Position = new Vector2(RightColumn, 166) }),
                    (needTitle = new Label
                    {
                        Name = "needs title", Style = Lettering.Subheading, Pivot = Pivot.Left,
                        Position = new Vector2(RightColumn - ColumnWidth / 2, 108),
                    }),
                },
            }));
        Sheet.Children.Add(needs = new(new(344, 56), static () => new CostTag
        {
            Width = 340, Height = 52,
        }, static (row, cost) => row.Show(cost))
        {
            Name = "needs", Width = ColumnWidth + 12, Ground = Palette.Cream, Position = new Vector2(RightColumn + 6, 0),
            Parts = { Frame.Fill(above: 176, below: 100) },
        });
    }
}
