namespace Vellmarch.Client.Lobby.Units;

public sealed partial class UpgradePage
{
    private const float BookStep = 70, RowHeight = 38;

    private readonly BookRow[] books = new BookRow[Books.Length];
    private readonly ChangeRow[] changes = new ChangeRow[Abilities.Basic.Length];
    private Label levelNow = null!, levelThen = null!, limit = null!;
    private Sprite arrow = null!;
    private GlassBar way = null!;
    private AmountPicker target = null!;

    protected override void Build()
    {
        base.Build();
        (Commit.Caption, Commit.Icon) = ("Growth_study", "BookOpenVariant");
        for (int i = 0; i < books.Length; i++)
        {
            books[i] = new BookRow(ColumnWidth, BookStep - 6) { Name = $"book {i}", Position = new Vector2(LeftColumn, 14 - i * BookStep) };
            books[i].Picker.Changed = _ => ShowResult();
        }
        for (int i = 0; i < changes.Length; i++)
            changes[i] = new ChangeRow
            {
                Width = ColumnWidth, Height = RowHeight, IsStriped = i % 2 == 0, Position = new Vector2(RightColumn, 112 - i * RowHeight),
            };
        Sheet.Children.Add(Frame.Spread(FootHeight,
        [
            new Well { Width = Inside, Height = 62, Position = new Vector2(0, 172) },
            new Label { Caption = "Level", Style = Lettering.Label, Width = 50, Pivot = Pivot.Left, Position = new Vector2(-350, 172) },
            levelNow = new Label
            {
                Name = "level now", Style = Lettering.Heading.At(34), Pivot = Pivot.Right, Position = new Vector2(-246, 172),
            },
            arrow = new Sprite
            {
                SpriteName = "icon.ArrowRightThick", Color = Palette.Bronze, Width = 28, Height = 28, Position = new Vector2(-224, 172),
            },
            levelThen = new Label
            {
                Name = "level then", Style = Lettering.Heading.At(34).In(Palette.Pine), Pivot = Pivot.Left,
                Position = new Vector2(-203, 172),
            },
            way = new GlassBar
            {
                Name = "way to the limit", Liquid = Liquid.Gold, ChangeLiquid = Liquid.Jade, Width = 380, Height = 18,
                Position = new Vector2(60, 172),
            },
            limit = new Label { Name = "limit", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(350, 172) },
            new Label
            {
                Caption = "Growth_upTo", Style = Lettering.Strong, Width = 98, Height = 44, Wraps = true, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(LeftColumn - ColumnWidth / 2, 100),
            },
            target = new AmountPicker
            {
                Name = "up to level", MostCaption = "Amount_most", Width = 252,
                Position = new Vector2(LeftColumn + ColumnWidth / 2 - 126, 100), Changed = AimUnlessFilling,
            },
            new Rule { Width = ColumnWidth, Position = new Vector2(LeftColumn, 56) },
            .. books,
            .. changes,
        ]));
    }

    private void AimUnlessFilling(int level)
    {
        if (!isFilling)
            AimFor(level);
    }
}
