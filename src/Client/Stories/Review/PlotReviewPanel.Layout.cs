using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Stories.Review;

public sealed partial class PlotReviewPanel
{
    private const float ActivityWidth = 320, StoryWidth = 780, ViewHeight = 132;

    private RecordList<string, PlotCard> activities = null!;
    private RecordList<PlotReviewDataInfo, PlotCard> stories = null!;
    private Grid classifyGrid = null!;
    private Picture view = null!;
    private Label subTitleLabel = null!, infoLabel = null!;

    protected override string TitleCaption => "PlotReview_title";

    protected override void Build()
    {
        base.Build();
        Children.Add(new LacquerPanel
        {
            Name = "activities", Width = ActivityWidth + 50, Position = new Vector2(-434, 0), Parts = { Anchor.Upright(SheetTop, SheetFoot) },
            Children =
            {
                AtTop(classifyGrid = new Grid
                {
                    Name = "categories", CellWidth = 164, Pivot = Pivot.Center, Position = new Vector2(0, 186),
                }),
                (activities = new(new(ActivityWidth + 2, 68), MakeActivity, FillActivity)
                {
                    Width = ActivityWidth + 24, Ground = Palette.Petrol, Position = new Vector2(4, 0), Parts = { Anchor.Upright(SheetTop + 72, SheetFoot + 16) },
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

    private Chip MakeClassify(string key) => new()
    {
        Name = key, Caption = key, Width = 154, Height = Measures.Touch, IsOn = key == selectedClassify,
        Clicked = () => SelectClassify(key),
    };

    private PlotCard MakeActivity()
    {
        PlotCard card = new(ActivityWidth);
        card.Clicked = () => SelectActivity(activities.RecordOf(card));
        return card;
    }

    private void FillActivity(PlotCard card, string key) => card.Show(Caption.Get(key), CountOf(RowsOf(key).Count()), key == selectedActivity);

    private static string CountOf(int stories) => Caption.Get(stories == 1 ? "PlotReview_one" : "PlotReview_count", Written(stories));

    private PlotCard MakeStory()
    {
        PlotCard card = new(StoryWidth) { IsPlayed = true };
        card.Clicked = () => Played?.Invoke(stories.RecordOf(card));
        return card;
    }

    private void FillStory(PlotCard card, PlotReviewDataInfo row) => card.Show(Caption.Get(row.storyName), Caption.Get("PlotReview_scenes", Written(row.fileName?.Length ?? 0)), isChosen: false);
}
