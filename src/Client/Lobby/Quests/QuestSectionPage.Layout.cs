using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Stories;

namespace Vellmarch.Client.Lobby.Quests;

public sealed partial class QuestSectionPage
{
    private const float AreaWidth = 330, StageWidth = 740, Foot = -126, TaskX = 206, HintSize = 32;
    private const float TextLeft = 4 - StageWidth / 2, NameLine = 194, InfoLine = 170, BookRoom = 50;
    private const int MostDifficulties = 3;

    private readonly Chip[] difficulties = new Chip[MostDifficulties];
    private readonly Sprite[] clearedMarks = new Sprite[MostDifficulties];
    private RecordList<QuestGroupObject, AreaSlip> areas = null!;
    private RecordList<QuestObject, StageSlip> stages = null!;
    private Panel sheet = null!, blank = null!;
    private Label areaName = null!, areaInfo = null!, news = null!;
    private StageLevelLabel enemies = null!;
    private HeldAreaChest chest = null!;
    private PriceTag cost = null!;
    private FirstRewards firstRewards = null!;
    private RoundButton tellAgain = null!, task = null!;
    private Widget hints = null!;
    private GoldButton march = null!;
    private TealButton callBack = null!;

    protected override void Build()
    {
        Depth = 20;
        Parts.Add(new Follows(Topic.Account | Topic.Activities | Topic.Teams, Refresh));
        for (int i = 0; i < MostDifficulties; i++)
        {
            int level = i;
            difficulties[i] = new Chip
            {
                Name = $"difficulty {i}", Caption = $"Difficulty_{i}", Width = 104, Clicked = () => ChooseDifficulty(level),
                Position = new Vector2(i * 112 - 308, Foot + 20),
                Children =
                    { (clearedMarks[i] =
                        new Sprite { Name = "cleared", SpriteName = "star.on", Width = 20, Height = 20, Position = new Vector2(46, 12) }) },
                Parts = { new Explains(() => new GoodsDetails(Caption.Get($"Difficulty_{level}"), "", Caption.Get("Difficulty_info"))) },
            };
        }
        Children.Add(new LacquerPanel
        {
            Name = "areas", Width = AreaWidth + 50, Position = new Vector2(-430, 0),
            Parts = { Anchor.Upright(SectionPage.SheetTop, SectionPage.SheetFoot) },
            Children =
            {
                (areas = new(new(AreaWidth + 2, 76), MakeArea, FillArea)
                {
                    Width = AreaWidth + 24, Ground = Palette.Petrol, Position = new Vector2(4, 0), Empty = { Caption = "Quests_none" },
                    Parts = { Anchor.Upright(
                        SectionPage.SheetTop + 18, SectionPage.SheetFoot + (questTab == QuestCategory.branch ? 116 : 64)) },
                }),
                BuildChoices(),
            },
        });
        // A tab without areas keeps its sheet.
        Children.Add(blank = new PaperPanel
        {
            Name = "no stages", Width = StageWidth + 60, Position = new Vector2(220, 0),
            Parts = { Anchor.Upright(SectionPage.SheetTop, SectionPage.SheetFoot) },
            Children = { new Sprite { SpriteName = "icon.MapLegend", Width = 130, Height = 130, Color = Palette.Sand } },
        });
        Children.Add(sheet = new PaperPanel
        {
            Name = "stages", Width = StageWidth + 60, Position = new Vector2(220, 0),
            Parts = { Anchor.Upright(SectionPage.SheetTop, SectionPage.SheetFoot) },
            Children =
            {
                SectionPage.AtTop(
                    areaName = new Label
                    {
                        Name = "area", Style = Lettering.Heading, Pivot = Pivot.Left,
                    },
                    areaInfo = new Label
                    {
                        Name = "about", Style = Lettering.Label, Pivot = Pivot.Left,
                    },
                    news = new Label
                    {
                        Name = "news", Style = Lettering.Strong.In(Palette.Umber), Pivot = Pivot.Right,
                        Position = new Vector2(StageWidth / 2, 188),
                    },
                    tellAgain = new RoundButton
                    {
                        Name = "tell the area", Icon = "BookOpenPageVariant", Enamel = Enamel.Paper, Diameter = 38,
                        Position = new Vector2(TextLeft + 19, (NameLine + InfoLine) / 2),
                        Clicked = () => AreaStory.Tell(area!, isKnown: true),
                        Parts = { new Explains(() => new GoodsDetails(Caption.Get("Quests_tellAgain"), "", "")) },
                    },
                    chest = new HeldAreaChest { Name = "held area", Opened = Refresh, Position = new Vector2(StageWidth / 2 + 4, 184) }),
                // All six stages of an area of the story fit.
                (stages = new(new(StageWidth + 2, 39), MakeStage, FillStage)
                {
                    Width = StageWidth + 22, Ground = Palette.Cream, Position = new Vector2(8, 0),
                    Parts = { Anchor.Upright(SectionPage.SheetTop + 70, SectionPage.SheetFoot + 139) },
                }),
                SectionPage.AtFoot(
                [
                    .. difficulties,
                    enemies = new StageLevelLabel
                    {
                        Name = "enemies", Company = () => Company, Pivot = Pivot.Left, Position = new Vector2(-20, Foot + 20),
                    },
                    firstRewards = new FirstRewards(56, new Label
                    {
                        Name = "first reward", Style = Lettering.Label, Width = 116, Height = 60, Wraps = true,
                        Align = new Vector2(0, 0.5f), Position = new Vector2(-64, 0),
                    })
                    {
                        Name = "first rewards", Position = new Vector2(-242, Foot - 46),
                    },
                    task = new RoundButton
                    {
                        Name = "task", Icon = "ClipboardText", Enamel = Enamel.Paper, Diameter = 38,
                        Position = new Vector2(TaskX, Foot + 19), Clicked = OpenTask,
                        Parts = { new Explains(
                            () => chosen is null ? null : new GoodsDetails(Caption.Get("Quests_task"), "", StageGoals.InShort(chosen))) },
                    },
                    hints = new Widget { Name = "hints", Size = Vector2.Zero, Position = new Vector2(TaskX, Foot + 20) },
                    cost = new PriceTag
                    {
                        Name = "cost", Height = 34, Pivot = Pivot.Right, Position = new Vector2(StageWidth / 2 - 6, Foot + 18),
                    },
                    march = new GoldButton
                    {
                        Name = "set out", Caption = "MarchOn", Icon = "FlagVariant", Width = 250, Height = 70,
                        Position = new Vector2(240, Foot - 42), Clicked = SetOut,
                    },
                    callBack = new TealButton
                    {
                        Name = "call back", Caption = "Team_callBack", Icon = "Undo", Width = 250, Height = 70,
                        Position = new Vector2(240, Foot - 42), Clicked = CallBack,
                    },
                ]),
            },
        });
    }

    private AreaSlip MakeArea()
    {
        AreaSlip slip = new(AreaWidth);
        slip.Clicked = () => ShowArea(areas.RecordOf(slip));
        return slip;
    }

    private void FillArea(AreaSlip slip, QuestGroupObject one)
    {
        slip.Name = $"area {one.groupId}";
        slip.Show(one, Account, one == area, one.ListedName);
    }

    private StageSlip MakeStage()
    {
        StageSlip slip = new(StageWidth);
        slip.Clicked = () => ChooseStage(stages.RecordOf(slip));
        slip.TellAgain.Clicked = () => StoryTeller.PlayStory([.. ToldScenesOf(stages.RecordOf(slip))], areKnown: true);
        return slip;
    }

    /// <summary>The story scenes that the player has seen on a stage and its further waves.</summary>
    private IEnumerable<string> ToldScenesOf(QuestObject stage) =>
        QuestAccess.WavesOf(area!.groupId, stage).SelectMany(wave => ToldStories.OfStage(area.groupId, wave));

    private void FillStage(StageSlip slip, QuestObject stage)
    {
        slip.Name = $"stage {stage.id}";
        int group = area!.groupId;
        // Only the main story numbers its areas.
        string number = (questTab == QuestCategory.main ? $"{group}-" : "") + $"{stage.id}";
        slip.Show(
            number, stage.Title, NoteOn(stage), StageCosts.Of(stage, group), stage.cost, QuestAccess.ProgressOf(group, stage, Account),
            isHeld: HolderOf(stage) >= 0);
        slip.IsChosen = stage == chosen;
        slip.TellAgain.SetShown(ToldScenesOf(stage).Any());
    }
}
