using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Stories.Lessons;

namespace Vellmarch.Client.Lobby.Deploy;

public sealed partial class DeployPage
{
    private const int MostPlaces = 5, Potions = 3;
    private const float SideTop = 78, Foot = 18, CompanyTop = 154, ChoiceHeight = 204;
    private const float CompanyWidth = 872, CompanyX = -188, SideWidth = 360, SideX = 444, SideInside = 316;

    private readonly DeployPlace[] places = new DeployPlace[MostPlaces];
    private readonly GoodsFrame[] potions = new GoodsFrame[Potions];

    private SecondTabSwitcher TeamSwitcher = null!;
    private LevelBonusRow levelBonus = null!;
    private OptionRow autoPlay = null!;
    private EnamelButton supply = null!, mopUp = null!;
    private Widget oil = null!;
    private Label noOil = null!, supplyNote = null!, mopUpNote = null!, staysHome = null!, actionPoints = null!;
    private Label difficultyName = null!, areaName = null!, stageName = null!, goal = null!;
    private QuestMapPreview map = null!;
    private ValueRow foes = null!, turns = null!;
    private FoeFaces waiting = null!;
    private FirstRewards firstRewards = null!;
    private PriceButton start = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Deploy_title";
        Children.Add(TeamSwitcher = new SecondTabSwitcher
        {
            Name = "teams", Strips = { this }, Position = new Vector2(123, 0), Parts = { Anchor.Upright(top: 78) },
        });
        Parts.Add(new Follows(Topic.Goods | Topic.Teams | Topic.Activities, Refresh));
        Parts.Add(new Follows(Topic.ActionPoints, ShowPoints));
        Parts.Add(new Follows(Topic.Account, () => Newcomers.Greet(this)));
        Children.Add(Company());
        Children.Add(staysHome = new Label
        {
            Name = "stays home", Style = Lettering.Small, Position = new Vector2(CompanyX, 0),
            Parts = { Anchor.Upright(bottom: Foot + ChoiceHeight + 31) },
        });
        Children.Add(Choices());
        Children.Add(Stage());
    }

    /// <summary>The units of the team, the leader first and the borrowed ally last.</summary>
    private PaperPanel Company()
    {
        DraggingUnitCard dragged = new() { Dropped = (_, from, to) => Carry(from, to) };
        for (int i = 0; i < MostPlaces; i++)
        {
            int place = i;
            places[i] = new DeployPlace
            {
                Name = $"place {i}", Card = { Clicked = () => PressPlace(place) }, Supporter = { Clicked = () => PressBehind(place) },
                Position = new Vector2((i - (MostPlaces - 1) / 2f) * 166, 0),
                Parts = { Anchor.Upright(CompanyTop + 20, Foot + ChoiceHeight + 42) },
            };
            foreach ((Widget card, int at) in
                new (Widget, int)[] { (places[i].Card, i), (places[i].Supporter, i + TeamArrangement.Behind) })
            {
                dragged.TakesFrom(card, () => CanChange(at) ? ShownUnit.Own(Team[at]) : null, at);
                DraggingUnitCard.PutsTo(card, at);
            }
        }
        return new PaperPanel
        {
            Name = "company", Width = CompanyWidth, Position = new Vector2(CompanyX, 0),
            Parts = { Anchor.Upright(CompanyTop, Foot + ChoiceHeight + 14) }, Children = { places, dragged },
        };
    }

    /// <summary>The options for the battle, and what is still missing for it.</summary>
    private LacquerPanel Choices()
    {
        for (int i = 0; i < Potions; i++)
        {
            int item = i;
            potions[i] = new GoodsFrame
            {
                Name = $"potion {i}", Clicked = () => UsePotion(item), Width = 66, Height = 66, Position = new Vector2(-76 + i * 76, -8),
            };
        }
        return new LacquerPanel
        {
            Name = "choices", Width = CompanyWidth, Height = ChoiceHeight, Position = new Vector2(CompanyX, 0),
            Parts = { Anchor.Upright(bottom: Foot) },
            Children =
            {
                (levelBonus = new LevelBonusRow { Width = 282, Position = new Vector2(-268, 36), Changed = ShowCompany }),
                (autoPlay = new OptionRow { Name = "auto play", Caption = "Deploy_auto", Width = 282, Position = new Vector2(-268, -36) }),
                new Rule { IsBright = true, Width = 150, Turn = 90, Position = new Vector2(-112, 0) },
                (oil = new Widget
                {
                    Name = "oil", Size = Vector2.Zero, Position = new Vector2(22, 0),
                    Children =
                    {
                        new Label
                        {
                            Caption = "Deploy_potions", Style = Lettering.Strong.In(Palette.Paper), Pivot = Pivot.Left,
                            Position = new Vector2(-112, 66),
                        },
                        (actionPoints = new Label
                        {
                            Name = "action points", Style = Lettering.Number.At(16).In(Palette.Gleam), Pivot = Pivot.Right,
                            Position = new Vector2(114, 66),
                        }),
                        potions,
                    },
                }),
                (noOil = new Label
                {
                    Name = "no oil", Caption = "Deploy_noOil", Style = Lettering.Label.In(Palette.Mist), Width = 220, Height = 60,
                    Wraps = true, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(22, 0),
                }),
                new Rule { IsBright = true, Width = 150, Turn = 90, Position = new Vector2(158, 0) },
                (supply = new TealButton
                {
                    Name = "supply", Clicked = Supply, Caption = "Deploy_supply", Icon = "BagPersonal", Width = 228, Height = 52,
                    Position = new Vector2(294, 58),
                }),
                (supplyNote = new Label
                {
                    Name = "supply note", Style = Lettering.Small.In(Palette.Mist), Width = 236, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(294, 21),
                }),
                (mopUp = new TealButton
                {
                    Name = "mop up", Caption = "Deploy_mopUp", Icon = "Broom", Width = 228, Height = 52, Position = new Vector2(294, -24),
                    Clicked = () => quickClear?.Offer(),
                }),
                (mopUpNote = new Label
                {
                    Name = "mop up note", Style = Lettering.Small.In(Palette.Mist), Width = 236, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(294, -61),
                }),
            },
        };
    }

    /// <summary>The stage. A press on its map opens all details.</summary>
    private LacquerPanel Stage() =>
        new()
        {
            Name = "stage", Width = SideWidth, Position = new Vector2(SideX, 0), Parts = { Anchor.Upright(SideTop, Foot) },
            Children =
            {
                new Widget
                {
                    Name = "top", Size = Vector2.Zero, Position = new Vector2(-SideInside / 2, 0), Parts = { Anchor.Upright(top: SideTop) },
                    Children =
                    {
                        (map = new QuestMapPreview
                        {
                            Name = "map", TokenSize = 0, Width = SideInside + 24, Height = 232,
                            Position = new Vector2(SideInside / 2, -126),
                        }),
                        new Button
                        {
                            Name = "look at the map", Width = SideInside, Height = 222, Position = new Vector2(SideInside / 2, -122),
                            Clicked = OpenQuest,
                        },
                        (difficultyName = new Ribbon { Name = "difficulty", Height = 28, Position = new Vector2(44, -28) }),
                        new RoundButton
                        {
                            Name = "all about it", Icon = "MagnifyPlus", Diameter = 48, Position = new Vector2(SideInside - 18, -216),
                            Clicked = OpenQuest,
                        },
                        (areaName = new Label
                        {
                            Name = "area", Style = Lettering.Small.In(Palette.Mist), Width = SideInside, Align = new Vector2(0, 0.5f),
                            Pivot = Pivot.Left, Position = new Vector2(0, -252),
                        }),
                        (stageName = new Label
                        {
                            Name = "stage name", Style = Lettering.Subheading.In(Palette.Gleam), Width = SideInside,
                            Align = new Vector2(0, 0.5f), Pivot = Pivot.Left, Position = new Vector2(0, -273),
                        }),
                        (goal = new IconLabel
                        {
                            Name = "goal", Icon = "FlagCheckered", IconSize = 22, IconColor = Palette.Brass,
                            Style = Lettering.Label.In(Palette.Mist), Width = SideInside, Height = 42, Wraps = true, Pivot = Pivot.Left,
                            Position = new Vector2(0, -306),
                        }),
                        (foes = new ValueRow
                        {
                            IsOnLacquer = true, Height = 28, Name = "foes", Icon = "Ghost", Caption = "Deploy_foes", Width = SideInside,
                            Position = new Vector2(SideInside / 2, -339), Touchable = true,
                            Parts =
                            {
                                new Explains(() => AdviceToGrow is { Length: > 0 } advice
                                    ? new GoodsDetails(quest!.Title, "", advice) : null),
                            },
                        }),
                        (turns = new ValueRow
                        {
                            IsOnLacquer = true, Height = 28, Name = "turns", Icon = "TimerSand", Caption = "Deploy_turns",
                            Width = SideInside, Position = new Vector2(SideInside / 2, -366),
                        }),
                        new Rule { IsBright = true, Width = SideInside, Position = new Vector2(SideInside / 2, -389) },
                        (firstRewards = new FirstRewards(52, new Label
                        {
                            Name = "first reward", Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Left,
                            Position = new Vector2(0, 42),
                        })
                        {
                            Name = "first rewards", Position = new Vector2(0, -450),
                        }),
                    },
                },
                (waiting = new FoeFaces { Name = "waiting", Width = SideInside, Parts = { Anchor.Upright(SideTop + 480, Foot + 116) } }),
                new Widget
                {
                    Name = "foot", Size = Vector2.Zero, Parts = { Anchor.Upright(bottom: Foot) },
                    Children =
                    {
                        (start = new PriceButton
                        {
                            Name = "to battle", IsWayOn = true, Clicked = () => Commit(TakeSupplies), Caption = "Deploy_start",
                            Icon = "SwordCross", Width = SideInside, Height = Measures.GreatButton, Position = new Vector2(0, 66),
                        }),
                    },
                },
            },
        };
}
