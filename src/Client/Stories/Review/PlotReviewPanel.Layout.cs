namespace Vellmarch.Client.Stories.Review;

public sealed partial class PlotReviewPanel
{
    private const float ActivityWidth = 320, StoryWidth = 780, ViewHeight = 132, LastTabEnds = 584;

    private RecordList<string, PlotActivityCard> activities = null!;
    private RecordList<ToldStory, PlotStoryCard> stories = null!;
    private ChoiceRow<Tab> classifyRow = null!;
    private Picture view = null!;
    private Label subTitleLabel = null!, infoLabel = null!;

    protected override string TitleCaption => "PlotReview_title";

    protected override void Build()
    {
        base.Build();
        Children.Add(Frame.Above(classifyRow = new ChoiceRow<Tab>(
            [.. Categories.Select(static key => new Tab { Name = key, Caption = key })])
        {
            Pivot = Pivot.Right, Position = new Vector2(LastTabEnds, 22), Chosen = SelectClassify,
        }));
        Children.Add(new LacquerPanel
        {
            Name = "activities", Width = ActivityWidth + 50, Position = new Vector2(-434, 0),
            Parts = { Anchor.Upright(SheetTop, SheetFoot) },
            Children =
            {
                (activities = new(new(ActivityWidth + 2, 68), MakeActivity, FillActivity)
                {
                    Width = ActivityWidth + 24, Ground = Palette.Petrol, Position = new Vector2(4, 0),
                    Parts = { Anchor.Upright(SheetTop + 18, SheetFoot + 18) },
                }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "stories", Width = StoryWidth + 60, Position = new Vector2(200, 0), Parts = { Anchor.Upright(SheetTop, SheetFoot) },
            Children =
            {
                AtTop(
                    new Panel
                    {
                        Clips = true, Width = StoryWidth + 34, Height = ViewHeight, Position = new Vector2(0, 212 - ViewHeight / 2),
                        Children =
                        {
                            (view = new Picture { Name = "view", Width = StoryWidth + 34, Height = ViewHeight, Fit = PictureFit.Cover }),
                            new Sprite { SpriteName = "fade.up", Color = Palette.Night, Width = StoryWidth + 34, Height = ViewHeight },
                        },
                    },
                    subTitleLabel = new Label
                    {
                        Name = "activity", Style = Lettering.PageTitle.Outlined(), Pivot = Pivot.Left,
                        Position = new Vector2(-StoryWidth / 2 + 6, 126),
                    },
                    infoLabel = new Label
                    {
                        Name = "about", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Pivot = Pivot.Left,
                        Position = new Vector2(-StoryWidth / 2 + 6, 98),
                    }),
                (stories = new(new(StoryWidth + 2, 66), MakeStory, FillStory)
                {
                    Width = StoryWidth + 22, Ground = Palette.Cream, Position = new Vector2(8, 0), Empty = { Caption = "PlotReview_empty" },
                    Parts = { Anchor.Upright(SheetTop + ViewHeight + 24, SheetFoot + 16) },
                }),
            },
        });
    }

    private PlotActivityCard MakeActivity()
    {
        PlotActivityCard card = new(ActivityWidth);
        card.Clicked = () => SelectActivity(activities.RecordOf(card));
        return card;
    }

    private void FillActivity(PlotActivityCard card, string key)
    {
        card.Name = key;
        card.Setup(Caption.Get(key), CountOf("PlotReview_count", "PlotReview_one", RowsOf(key).Count()), key == selectedActivity);
    }

    private PlotStoryCard MakeStory()
    {
        PlotStoryCard card = new(StoryWidth);
        card.Clicked = () => StoryTeller.PlayStory(stories.RecordOf(card).Scenes, areKnown: true);
        return card;
    }

    private void FillStory(PlotStoryCard card, ToldStory story)
    {
        card.Name = story.Row.storyName ?? "";
        card.Setup(Caption.Get(story.Row.storyName), CountOf("PlotReview_scenes", "PlotReview_scene", story.Scenes.Length));
    }

    private static string CountOf(string many, string one, int count) =>
        Caption.Get(count == 1 ? one : many, $"{count}");
}
