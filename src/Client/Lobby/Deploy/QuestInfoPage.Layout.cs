using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.Deploy;

public sealed partial class QuestInfoPage
{
    private const float WindowWidth = 1160, WindowHeight = 620, MapWidth = 716;
    private const float SideInside = 356, Side = WindowWidth / 2 - 34 - SideInside / 2, GoalsTop = 236, GoalHeight = 27, Foot = -216;

    private readonly Widget goals = new() { Name = "goals", Size = Vector2.Zero, Position = new Vector2(Side, GoalsTop) };

    private Label stageName = null!, wave = null!, morale = null!;
    private Widget waiting = null!;
    private FirstRewards firstRewards = null!;
    private QuestMapPreview mapPreview = null!;
    private Widget cqInfoObj = null!;
    private RoundButton PreviousButtonObj = null!, NextButtonObj = null!;
    private RecordList<Foe, FoeRow> foes = null!;

    protected override Panel BuildWindow()
    {
        return new LacquerPanel
        {
            Name = "window", Width = WindowWidth, Height = WindowHeight,
            Children =
            {
                (mapPreview = new QuestMapPreview
                {
                    Name = "map", TokenSize = 40, Width = MapWidth, Height = 560, Position = new Vector2(-200, -4),
                }),
                (stageName = new Label
                {
                    Name = "stage", Style = Lettering.PageTitle.At(30), Width = SideInside - 50, Pivot = Pivot.Left,
                    Position = new Vector2(Side - SideInside / 2, 268),
                }),
                new RoundButton
                {
                    Name = "close", Icon = "CloseThick", Diameter = 48, Position = new Vector2(WindowWidth / 2 - 42, 268), Clicked = Cancel,
                },
                goals,
                (waiting = new Widget
                {
                    Name = "waiting", Size = Vector2.Zero,
                    Children =
                    {
                        new Rule { IsBright = true, Width = SideInside, Position = new Vector2(0, -13) },
                        new Label
                        {
                            Caption = "Quest_foes", Style = Lettering.Subheading.In(Palette.Gleam), Pivot = Pivot.Left,
                            Position = new Vector2(-SideInside / 2, -35),
                        },
                    },
                }),
                (foes = new(new(SideInside, 54), static () => new FoeRow(), static (row, foe) => row.Show(foe))
                {
                    Name = "foes", Width = SideInside + 20, Ground = Palette.Petrol,
                }),
                (firstRewards = new FirstRewards(48, new Label
                {
                    Name = "first reward", Style = Lettering.Label.In(Palette.Mist), Width = 120, Height = 40, Wraps = true,
                    Align = new Vector2(0, 0.5f), Pivot = Pivot.Left, Position = new Vector2(-130, 0),
                })
                {
                    Name = "first rewards", Position = new Vector2(Side - SideInside / 2 + 130, -256),
                }),
                (cqInfoObj = new GlassPanel
                {
                    Name = "waves", Width = 330, Height = 56, Position = new Vector2(-390, -262),
                    Children =
                    {
                        (PreviousButtonObj = new RoundButton
                        {
                            Name = "previous wave", Icon = "ChevronLeft", Diameter = 44, Position = new Vector2(-138, 0),
                            Clicked = () => Browse(-1),
                        }),
                        (wave = new Label { Name = "wave", Style = Lettering.Strong.In(Palette.Paper), Position = new Vector2(0, 9) }),
                        (morale = new Label
                        {
                            Name = "morale", Style = Lettering.Small.In(Palette.Mist), Width = 222, Align = new Vector2(0.5f, 0.5f),
                            Position = new Vector2(0, -12),
                        }),
                        (NextButtonObj = new RoundButton
                        {
                            Name = "next wave", Icon = "ChevronRight", Diameter = 44, Position = new Vector2(138, 0),
                            Clicked = () => Browse(1),
                        }),
                    },
                }),
            },
        };
    }
}
