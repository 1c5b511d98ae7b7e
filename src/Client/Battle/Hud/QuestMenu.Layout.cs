using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Battle.Hud;

public sealed partial class QuestMenu
{
    // A second gain stands close below the first, so that the longest menu ends above the button that ends the turn.
    private const float Inside = 322, Rim = 18, RowsTop = 52, RowHeight = 28, SecondGainHeight = 18, HeadHeight = 22, Gap = 2,
        KeysHeight = 72, AutomaticHeight = 116, WavesHeight = 26;

    private readonly Table rows = new() { Name = "rows", Gap = new Vector2(0, Gap), Position = new Vector2(Rim, -RowsTop) };

    private Label title = null!, scrollCountText = null!, waves = null!;
    private TealButton unlock = null!;
    private TickRow skills = null!;
    private Widget automatic = null!, foot = null!;
    private CoralButton retreatButton = null!;
    private float rowsHeight;

    private void Build()
    {
        (Width, Pivot) = (Inside + 2 * Rim, Pivot.TopRight);
        Children.Add(new Widget
        {
            Name = "corner", Size = Vector2.Zero, Position = new Vector2(-Width, 0),
            Children =
            {
                (title = new Label
                {
                    Name = "stage", Style = Lettering.Button.At(22).In(Palette.Gleam), Width = Inside, Pivot = Pivot.Left,
                    Position = new Vector2(Rim, -26),
                }),
                rows,
                (foot = new Widget
                {
                    Name = "foot", Size = Vector2.Zero,
                    Children =
                    {
                        (waves = new Label
                        {
                            Name = "waves", Style = Lettering.Label.In(Palette.Paper), Width = Inside, Pivot = Pivot.Left,
                            Position = new Vector2(Rim, 192),
                        }),
                        (automatic = new Widget
                        {
                            Name = "automatic", Size = Vector2.Zero,
                            Children =
                            {
                                new Rule { IsBright = true, Width = Inside, Position = new Vector2(Width / 2, 174) },
                                new Label
                                {
                                    Caption = "Battle_auto", Style = Lettering.Strong.In(Palette.Paper), Pivot = Pivot.Left,
                                    Position = new Vector2(Rim, 152),
                                },
                                (scrollCountText = new Label
                                {
                                    Name = "scrolls", Style = Lettering.Small.In(Palette.Mist), Pivot = Pivot.Left,
                                    Position = new Vector2(Rim, 127),
                                }),
                                (unlock = new TealButton
                                {
                                    Name = "unlock", Caption = "Battle_autoUnlock", Width = 108, Height = 46,
                                    Position = new Vector2(Width - Rim - 54, 140), Clicked = () => Unlocking?.Invoke(),
                                }),
                                (skills = new TickRow
                                {
                                    Name = "spend skills", IsOnLacquer = true, Caption = "Battle_autoSkills", Width = Inside, Height = 34,
                                    Position = new Vector2(Rim + Inside / 2, 92),
                                }),
                            },
                        }),
                        (retreatButton = new CoralButton
                        {
                            Name = "retreat", Caption = "Battle_retreat", Width = 134, Height = 48,
                            Position = new Vector2(Rim + 67, 36), Clicked = () => Retreating?.Invoke(),
                        }),
                        new GoldButton
                        {
                            Name = "fight on", Caption = "Battle_fightOn", Width = 134, Height = 48,
                            Position = new Vector2(Width - Rim - 67, 36), Clicked = () => Closed?.Invoke(),
                        },
                    },
                }),
            },
        });
    }

    private void AddGroup(string caption, IReadOnlyList<Goal> all, GoalKind kind)
    {
        List<Goal> goals = all.Where(goal => goal.Kind == kind).ToList();
        if (goals.Count == 0)
            return;
        rowsHeight += HeadHeight + Gap + goals.Sum(static goal => HeightOf(goal) + Gap);
        rows.Children.Add(new Label
        {
            Caption = caption, Style = Lettering.Label.In(Palette.Brass), Width = Inside, Height = HeadHeight, Align = new Vector2(0, 0.5f),
        });
        foreach (Goal goal in goals)
            rows.Children.Add(new ConditionRow
            {
                Width = Inside, Height = HeightOf(goal), IsOnLacquer = true, Met = goal.Met, Text = goal.Text, Gain = goal.Gain,
            });
    }

    private static float HeightOf(Goal goal) => goal.Text == "" ? SecondGainHeight : RowHeight;
}
