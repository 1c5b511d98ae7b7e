namespace Vellmarch.Client.Lobby.Titles;

public sealed partial class AchievementTitlePage
{
    private const int Columns = 2, MostGoals = AchievementTitle.MostConditions, MostRewards = AchievementTitle.MostRewards;
    private const float Gap = 8, Inside = ListAndSheet.TextWidth, GoalStep = 50, BelowGoals = 58, RowHeight = 54, FootHeight = 84;

    private readonly ConditionRow[] goals = new ConditionRow[MostGoals];
    private readonly GlassBar[] progress = new GlassBar[MostGoals];
    private readonly GoodsIcon[] rewards = new GoodsIcon[MostRewards];
    private readonly List<ValueRow> figures = [];

    private Chooser<TitleInfo, AchievementTitleCard> list = null!;
    private ChoiceRow<SignChip> kinds = null!;
    private Label description = null!, noReward = null!;
    private Ribbon ribbon = null!;
    private Widget titleInfo = null!, myData = null!, presents = null!;
    private EnamelButton act = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Title_page";
        Parts.Add(new Follows(Topic.Account, Refresh));
        Children.Add(list = new(
            Frame, new(AchievementTitleCard.CardWidth + Gap, AchievementTitleCard.CardHeight + Gap, Columns),
            static press => new AchievementTitleCard { Clicked = press }, static (card, title, isChosen) => card.Show(title, isChosen))
        {
            NameOf = static title => title.Title, IsSame = static (one, other) => one.Id == other.Id, Pressed = Select,
            Changed = ShowChosen, Position = new Vector2(ListAndSheet.ListX, 0),
        });
        list.List.Empty.Caption = "Title_none";
        list.Head.Offer(order: false, filter: true);
        list.Head.Filter.Clicked = OpenFilterPage;
        list.Head.Kinds = kinds = Kinds.Row(AchievementTitleFilterPage.Categories.Select(
            static (category, i) => Kinds.Make(i, "icon." + category.Icon, "AchievementTitleType_" + category.Word)));
        kinds.Chosen = ShowKind;
        Children.Add(new PaperPanel
        {
            Name = "about", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children = { (titleInfo = TitleInfoPanel()), (myData = MyDataPanel()) },
        });
    }

    private Widget TitleInfoPanel()
    {
        Widget[] rows = new Widget[MostGoals];
        for (int i = 0; i < MostGoals; i++)
        {
            rows[i] = new Widget
            {
                Name = "asked", Size = Vector2.Zero, Position = new Vector2(0, -i * GoalStep),
                Children =
                {
                    (goals[i] = new ConditionRow { Name = $"goal {i}", Width = Inside }),
                    (progress[i] = new GlassBar
                    {
                        Name = $"progress {i}", Liquid = Liquid.Gold, Width = Inside - 30, Height = 10, Position = new Vector2(15, -22),
                    }),
                },
            };
        }
        presents = new()
        {
            Name = "rewards", Size = Vector2.Zero, Position = new Vector2(-Inside / 2, 0),
            Children =
            {
                new Label { Caption = "Title_brings", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(0, 46) },
            },
        };
        for (int i = 0; i < MostRewards; i++)
            presents.Children.Add(rewards[i] = new GoodsIcon
            {
                Name = $"reward {i}", Width = 68, Height = 68, Position = new Vector2(34 + i * 78, 0),
            });
        presents.Children.Add(noReward = new Label
        {
            Name = "no reward", Caption = "Title_honour", Style = Lettering.Body, Pivot = Pivot.Left, Position = new Vector2(0, 8),
        });
        return new Widget
        {
            Name = "title", Size = Vector2.Zero, Parts = { Anchor.Upright() },
            Children =
            {
                Frame.Spread(
                    FootHeight,
                    [
                        ribbon = new Ribbon { Name = "name", IsGold = true, Height = 50, Position = new Vector2(0, 182) },
                        description = new Label
                        {
                            Name = "description", Style = Lettering.Body, Width = Inside, Height = 50, Wraps = true, MaxLines = 2,
                            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 128),
                        },
                        new Widget { Name = "terms", Size = Vector2.Zero, Position = new Vector2(0, 76), Children = { rows, presents } },
                    ]),
                Frame.AtFoot(act = new GoldButton
                {
                    Name = "act", Width = Inside, Height = 56, Position = new Vector2(0, Frame.FootLine), Clicked = Act,
                }),
            },
        };
    }

    /// <summary>The player's statistics.</summary>
    private Widget MyDataPanel()
    {
        (string Icon, string Caption)[] rows =
        [
            ("AccountGroup", "Title_dataUnits"), ("Sword", "Title_dataWeapons"), ("Bookshelf", "Title_dataLibrary"),
            ("MapCheck", "Title_dataQuests"),
            ("Medal", "Title_dataTitles"), ("DiamondStone", "Title_dataGems"),
        ];
        foreach ((string icon, string caption) in rows)
            figures.Add(new ValueRow
            {
                Name = caption, Icon = icon, Text = Label.TextOf(caption) ?? "", Width = Inside, Height = RowHeight,
                IsStriped = figures.Count % 2 == 0, Position = new Vector2(0, 116 - figures.Count * RowHeight),
            });
        return new Widget
        {
            Name = "my road", Size = Vector2.Zero, Parts = { Anchor.Upright() },
            Children =
            {
                Frame.Spread(20, [new Label
                {
                    Caption = "Title_myRoad", Style = Lettering.Heading, Position = new Vector2(0, 182),
                }, .. figures]),
            },
        };
    }
}
