using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class SkillUpgradePage
{
    private const float SheetWidth = 940, Column = 404, LeftColumn = -224, RightColumn = 224, InkStep = 58, FootHeight = 0;

    private readonly BookRow[] inks = new BookRow[Inks.Length];
    private ThingCard picture = null!;
    private Stars stars = null!;
    private Label about = null!, note = null!;
    private ChangeRow level = null!, power = null!, odds = null!, reach = null!, rest = null!;
    private GlassBar way = null!;
    private AmountPicker target = null!;
    private EnamelButton commit = null!;
    private RoundButton PrevBtn = null!, NextBtn = null!;

    protected override void Build()
    {
        base.Build();
        for (int i = 0; i < inks.Length; i++)
        {
            inks[i] = new BookRow(Column, InkStep - 4) { Name = $"ink {i + 1}", Position = new Vector2(LeftColumn, 160 - i * InkStep) };
            inks[i].Picker.Changed = _ => ShowResult();
        }
        Children.Add(new PaperPanel
        {
            Name = "sheet", Width = SheetWidth, Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(FootHeight,
                [
                    new Label
                    {
                        Caption = "SkillUp_upTo", Style = Lettering.Strong, Width = 170, Height = 44, Wraps = true, Pivot = Pivot.Left,
                        Align = new Vector2(0, 0.5f), Position = new Vector2(LeftColumn - Column / 2, 232),
                    },
                    target = new AmountPicker
                    {
                        Name = "up to level", MostCaption = "Amount_most", Position = new Vector2(LeftColumn + Column / 2 - 130, 232),
                        Changed = AimFor,
                    },
                    new Rule { Width = Column, Position = new Vector2(LeftColumn, 198) }, .. inks,
                ]),
                Frame.AtTop(
                    picture = new ThingCard
                    {
                        Name = "picture", Width = 112, Height = 112, Touchable = false,
                        Position = new Vector2(RightColumn - Column / 2 + 56, 200),
                    },
                    stars = new Stars { Pivot = Pivot.Left, StarSize = 24, Position = new Vector2(RightColumn - Column / 2 + 126, 240) },
                    about = new Label
                    {
                        Name = "text", Style = Lettering.Body, Width = Column - 128, Height = 74, Wraps = true, Pivot = Pivot.TopLeft,
                        Align = new Vector2(0, 1), Position = new Vector2(RightColumn - Column / 2 + 128, 222),
                    },
                    way = new GlassBar
                    {
                        Name = "way to the top", Liquid = Liquid.Gold, ChangeLiquid = Liquid.Jade, Width = Column, Height = 18,
                        Position = new Vector2(RightColumn, 116),
                    },
                    level = Line("StarFourPoints", "Skill_level", 80), power = Line("Sword", "SkillUp_power", 44),
                    odds = Line("DiceMultiple", "SkillUp_odds", -64), reach = Line("ArrowExpandHorizontal", "Skill_range", 8),
                    rest = Line("TimerSand", "Skill_rest", -28)),
                Frame.AtFoot(
                    note = new Label
                    {
                        Name = "note", Style = Lettering.Strong.In(Palette.Umber), Width = Column, Height = 46, Wraps = true,
                        Align = new Vector2(0, 0.5f), Position = new Vector2(RightColumn, -170),
                    },
                    commit = new GoldButton
                    {
                        Name = "commit", Caption = "Backpack_improve", Icon = "ChevronTripleUp", Width = 260, Height = 56,
                        Position = new Vector2(RightColumn + Column / 2 - 130, Frame.FootLine),
                        Clicked = CommitUpgrade,
                    }),
            },
        });
        Children.Add(Frame.Above(
            PrevBtn = new RoundButton
            {
                Name = "previous", Icon = "ChevronLeft", Position = new Vector2(386, 34), Clicked = () => GoBy(-1),
            },
            NextBtn = new RoundButton { Name = "next", Icon = "ChevronRight", Position = new Vector2(444, 34), Clicked = () => GoBy(1) }));
    }

    private static ChangeRow Line(string icon, string caption, float y) => new()
    {
        Name = caption, Icon = icon, Text = Label.TextOf(caption) ?? "", IsStriped = y is not (44 or -28), Width = Column, Height = 36,
        Position = new Vector2(RightColumn, y),
    };
}
