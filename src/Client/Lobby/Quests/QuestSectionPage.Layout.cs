using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Stories;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Quests;

public sealed partial class QuestSectionPage
{
    private const float AreaWidth = 330, StageWidth = 740, Foot = -126;
    private const int MostDifficulties = 3;

    private readonly Chip[] difficulties = new Chip[MostDifficulties];
    private RecordList<QuestGroupObject, AreaSlip> areas = null!;
    private RecordList<QuestObject, StageSlip> stages = null!;
    private Panel sheet = null!;
    private Label areaName = null!, areaInfo = null!, enemies = null!, cost = null!;
    private FirstRewards firstRewards = null!;
    private GoldButton march = null!;

    protected override void Build()
    {
        Depth = 20;
        for (int i = 0; i < MostDifficulties; i++)
        {
            int level = i;
            difficulties[i] = new Chip
            {
                Name = $"difficulty {i}", Caption = $"Difficulty_{i}", Width = 104, Clicked = () => ChooseDifficulty(level),
                Position = new Vector2(i * 112 - 308, Foot + 24),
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
                    Parts = { Anchor.Upright(SectionPage.SheetTop + 18, SectionPage.SheetFoot + 18) },
                }),
            },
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
                        Name = "area", Style = Lettering.Heading, Width = StageWidth, Align = new Vector2(0, 0.5f), Position = new Vector2(4, 190),
                    },
                    areaInfo = new Label
                    {
                        Name = "about", Style = Lettering.Label, Width = StageWidth, Align = new Vector2(0, 0.5f), Position = new Vector2(4, 164),
                    }),
                (stages = new(new(StageWidth + 2, 58), MakeStage, FillStage)
                {
                    Width = StageWidth + 22, Ground = Palette.Cream, Position = new Vector2(8, 0),
                    Parts = { Anchor.Upright(SectionPage.SheetTop + 79, SectionPage.SheetFoot + 147) },
                }),
                SectionPage.AtFoot(
                [
                    .. difficulties,
                    enemies = new Label { Name = "enemies", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-20, Foot + 24) },
                    firstRewards = new FirstRewards(56, new Label { Name = "first reward", Style = Lettering.Label, Width = 110, Height = 40, Wraps = true, Align = new Vector2(0, 0.5f), Position = new Vector2(-64, 0) })
                    {
                        Name = "first rewards", Position = new Vector2(-242, Foot - 46),
                    },
                    new ConsumeIcon { type = "action", Position = new Vector2(216, Foot + 22) },
                    cost = new Label { Name = "cost", Style = Lettering.Number, Pivot = Pivot.Left, Position = new Vector2(238, Foot + 22) },
                    march = new GoldButton
                    {
                        Name = "set out", Caption = "MarchOn", Icon = "FlagVariant", Width = 250, Height = 70,
                        Position = new Vector2(240, Foot - 42), Clicked = SetOut,
                    },
                ]),
            },
        });
    }

    private AreaSlip MakeArea()
    {
        AreaSlip slip = new(AreaWidth);
        slip.Clicked = () => ChooseArea(areas.RecordOf(slip));
        return slip;
    }

    private void FillArea(AreaSlip slip, QuestGroupObject one)
    {
        slip.Name = $"area {one.groupId}";
        string? obstacle = QuestAccess.WhatIsBefore(one, Account) is { } before ? Caption.Get("Quests_after", Caption.Get(before.name)) : null;
        slip.Show(Caption.Get(one.name), one == area, obstacle, QuestAccess.ProgressOf(one, Account));
    }

    private StageSlip MakeStage()
    {
        StageSlip slip = new(StageWidth);
        slip.Clicked = () => ChooseStage(stages.RecordOf(slip));
        slip.TellAgain.Clicked = () => StoryTeller.PlayStory([.. ToldStories.OfStage(area!.groupId, stages.RecordOf(slip))]);
        return slip;
    }

    private void FillStage(StageSlip slip, QuestObject stage)
    {
        slip.Name = $"stage {stage.id}";
        int group = area!.groupId, levels = stage.levels?.Length ?? 0, cleared = Enumerable.Range(0, levels).Count(level => Account.QuestPassed(group, stage.id, level));
        // Only the story counts its areas as well.
        string number = (questTab == QuestCategory.main ? $"{group}-" : "") + stage.id.ToString(CultureInfo.InvariantCulture);
        slip.Show(number, Caption.Get(stage.name), stage == chosen, IsOpen(stage), cleared, levels);
        slip.TellAgain.SetShown(ToldStories.OfStage(group, stage).Any());
    }
}
