namespace Vellmarch.Client.Lobby.Units;

public sealed partial class UnitStatusPage
{
    private const int MostSkills = 3;
    private const float RowHeight = 38, SlipStep = 72, First = 186;

    private readonly ValueRow[] values = new ValueRow[Abilities.InBattle.Length];
    private readonly SkillSlip[] skills = new SkillSlip[MostSkills];
    private ChoiceRow<Chip> kinds = null!;
    private SkillSlip gift = null!, craft = null!, order = null!, nature = null!;
    private DefenderStatus supporter = null!;
    private Widget foot = null!, traits = null!;
    private EnamelButton ownStory = null!, changeSupporter = null!;

    protected override void Build()
    {
        base.Build();
        for (int i = 0; i < values.Length; i++)
            values[i] = new ValueRow
            {
                Width = ColumnWidth, Height = RowHeight, IsStriped = i % 2 == 0, Position = new Vector2(LeftColumn, First - i * RowHeight),
            };
        for (int i = 0; i < MostSkills; i++)
            skills[i] = new SkillSlip { Name = $"skill {i}", Position = new Vector2(RightColumn, SlipPlace(i)) };
        Sheet.Children.Add(Frame.Spread(FootHeight,
        [
            kinds = new ChoiceRow<Chip>(130, 34, "UnitValues_basic", "UnitValues_battle")
            {
                Chosen = _ => ShowValues(Unit), Position = new Vector2(LeftColumn - ColumnWidth / 2, 228),
            },
            .. values,
            .. skills,
            gift = new SkillSlip { Name = "gift", Position = new Vector2(RightColumn, SlipPlace(MostSkills)) },
            craft = new SkillSlip { Name = "craft", Position = new Vector2(RightColumn, SlipPlace(MostSkills + 1)) },
        ]));
        Sheet.Children.Add(foot = Frame.AtFoot(
            new Rule { Width = Inside, Position = new Vector2(0, -151) },
            supporter = new DefenderStatus { Name = "backing", Position = new Vector2(-225, -204), Pressed = ChangeSupporter },
            changeSupporter = new TealButton
            {
                Name = "change supporter", Width = 220, Height = 52, Position = new Vector2(16, -204), Clicked = ChangeSupporter,
            },
            ownStory = new TealButton
            {
                Name = "own story", Clicked = ShowStories, Caption = "Unit_ownStory", Icon = "MapMarkerPath", Width = 220, Height = 52,
                Position = new Vector2(258, -204),
            }));
        // For units that the player does not have, whose tab with the equipment is closed.
        Sheet.Children.Add(traits = Frame.AtFoot(
            new Rule { Width = Inside, Position = new Vector2(0, -151) },
            order = new SkillSlip { Name = "order", Position = new Vector2(LeftColumn, -204) },
            nature = new SkillSlip { Name = "nature", Position = new Vector2(RightColumn, -204) }));
    }

    private static float SlipPlace(int row) => 212 - row * SlipStep;
}
