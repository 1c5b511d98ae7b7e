using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Data;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>Areas at the left, their stages at the right. "/questpage/3/2" opens at the second stage of the third area.</summary>
public sealed class QuestPage : UIFramePage
{
    private const float AreaWidth = 330, StageWidth = 740;

    private static readonly Color Closed = new(0.86f, 0.84f, 0.8f);
    private static readonly string[] Difficulties = ["Difficulty_0", "Difficulty_1", "Difficulty_2"];

    private Table areas = null!, stages = null!;
    private Label areaName = null!, areaInfo = null!, cost = null!;
    private Widget difficulties = null!;
    private GoldButton march = null!;
    private QuestGroupObject? area;
    private QuestObject? chosen;
    private int difficulty;
    private bool isLeaving;

    public override string URL => "/questpage/";

    public override string positionURL => URL;

    public override void OnOpen(string[] param)
    {
        BaseLobbyMode.CloseHomePage();
        UIFrameManager.GoURL("/bottomicon/");
        areas.Object.DestroyChildren();
        foreach (QuestGroupObject group in QuestGroupObject.GetQuestGroups().Where(static group => IsShown(group)))
            areas.Children.Add(AreaCell(group));
        (QuestGroupObject Area, QuestObject Stage)? next = Home.NewNextStage.FindNext(ClientData.instance.userData);
        QuestGroupObject? wanted = int.TryParse(param.ElementAtOrDefault(2), CultureInfo.InvariantCulture, out int id) ? QuestGroupObject.GetQuestObjByID(id) : null;
        ShowArea(wanted ?? next?.Area ?? QuestGroupObject.GetQuestGroups().FirstOrDefault());
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        UIFrameManager.CloseURL("/bottomicon/");
        base.OnClose();
    }

    protected override void Build()
    {
        Depth = 10;
        Children.Add(new Backdrop());
        Children.Add(new PageHead { Caption = "Place_quest", Back = Leave, Position = new Vector2(-616, 256) });
        Children.Add(new LacquerPanel
        {
            Name = "areas", Width = AreaWidth + 50, Height = 470, Position = new Vector2(-430, -16),
            Children = { new ScrollList { Width = AreaWidth + 20, Height = 436, Ground = Palette.Petrol, Items = { (areas = new Table { Gap = new Vector2(0, 8) }) } } },
        });
        Children.Add(new PaperPanel
        {
            Name = "stages", Width = StageWidth + 60, Height = 470, Position = new Vector2(196, -16),
            Children =
            {
                (areaName = new Label { Style = Lettering.Heading, Width = 480, Align = new Vector2(0, 0.5f), Position = new Vector2(-130, 204) }),
                (areaInfo = new Label { Style = Lettering.Label, Width = StageWidth, Height = 40, Wraps = true, Align = new Vector2(0, 0.5f), Position = new Vector2(0, 170) }),
                new ScrollList { Width = StageWidth + 20, Height = 260, Ground = Palette.Cream, Position = new Vector2(0, 14), Items = { (stages = new Table { Gap = new Vector2(0, 8) }) } },
                (difficulties = new Widget { Name = "difficulties", Position = new Vector2(-190, -178) }),
                (cost = new Label { Style = Lettering.Strong, Width = 150, Align = new Vector2(1, 0.5f), Position = new Vector2(40, -178) }),
                (march = new GoldButton { Name = "set out", Caption = "MarchOn", Icon = "FlagVariant", Width = 230, Height = 64, Position = new Vector2(250, -178), Clicked = SetOut }),
            },
        });
        for (int i = 0; i < Difficulties.Length; i++)
        {
            int level = i;
            difficulties.Children.Add(new Chip
            {
                Name = $"difficulty {i}", Caption = Difficulties[i], Width = 100, IsOn = i == 0, Position = new Vector2((i - 1) * 108, 0),
                Changed = on =>
                {
                    if (on)
                        ShowStage(chosen, level);
                },
            });
        }
    }

    /// <summary>Guild, raid and similar areas have ways in of their own.</summary>
    private static bool IsShown(QuestGroupObject group) =>
        group.groupCondition == 1 && group.GetCategory() is QuestCategory.main or QuestCategory.branch or QuestCategory.irregular or QuestCategory.training
        && !group.IsRaidQuest() && group.IsQuestTimeOK();

    /// <summary>The player has completed what comes before an area.</summary>
    internal static bool IsOpen(QuestGroupObject group) => ClientData.instance.userData is { } account
        && group.prevQuests.All(needed => (QuestObject.GetQuestObjects(needed) ?? []).All(stage => account.IsQuestPass(needed, stage.id)));

    /// <summary>The player has cleared what comes before a stage.</summary>
    internal static bool IsOpen(QuestGroupObject group, QuestObject stage, UserDataObject account)
    {
        int[] needed = stage.prevQuests ?? [];
        if (needed.Length == 0 || needed[0] == -1)
            return true;
        return needed[0] == 0 ? stage.id <= 1 || account.IsQuestPass(group.groupId, stage.id - 1) : needed.All(id => account.IsQuestPass(group.groupId, id));
    }

    private Slip AreaCell(QuestGroupObject group)
    {
        bool isOpen = IsOpen(group);
        return new Slip
        {
            Name = $"area {group.groupId}", Width = AreaWidth, Height = 62, Enabled = isOpen, DisabledColor = Closed,
            Clicked = () =>
            {
                ButtonSFX.Switch();
                ShowArea(group);
            },
            Children =
            {
                new Label { Text = Caption.Get(group.name), Style = Lettering.Subheading.In(isOpen ? Palette.Ink : Palette.Wheat), Width = 250, Align = new Vector2(0, 0.5f), Position = new Vector2(-18, 0) },
                isOpen ? null : new Sprite { SpriteName = "icon.Lock", Width = 24, Height = 24, Color = Palette.Wheat, Position = new Vector2(136, 0) },
            },
        };
    }

    private void ShowArea(QuestGroupObject? group)
    {
        area = group;
        stages.Object.DestroyChildren();
        foreach (Slip cell in areas.Object.GetAllBelow<Slip>())
            cell.IsChosen = cell.Name == $"area {group?.groupId}";
        if (group is null || ClientData.instance.userData is not { } account)
            return;
        areaName.Text = Caption.Get(group.name);
        areaInfo.Text = Caption.Get(group.name + "_info");
        QuestObject[] all = QuestObject.GetQuestObjects(group.groupId) ?? [];
        foreach (QuestObject stage in all)
            stages.Children.Add(StageCell(group, stage, account));
        ShowStage(Array.Find(all, stage => !account.IsQuestPass(group.groupId, stage.id)) ?? all.LastOrDefault(), 0);
    }

    private Slip StageCell(QuestGroupObject group, QuestObject stage, UserDataObject account)
    {
        bool isOpen = IsOpen(group) && IsOpen(group, stage, account);
        return new Slip
        {
            Name = $"stage {stage.id}", Width = StageWidth, Height = 56, Enabled = isOpen, DisabledColor = Closed,
            Clicked = () =>
            {
                ButtonSFX.Select();
                ShowStage(stage, difficulty);
            },
            Children =
            {
                new Label { Text = $"{group.groupId}-{stage.id}", Style = Lettering.Number.In(Palette.Bronze), Width = 90, Align = new Vector2(0, 0.5f), Position = new Vector2(-300, 0) },
                new Label { Text = Caption.Get(stage.name), Style = Lettering.Subheading.In(isOpen ? Palette.Ink : Palette.Wheat), Width = 430, Align = new Vector2(0, 0.5f), Position = new Vector2(-10, 0) },
                new Stars { Lit = Enumerable.Range(0, stage.levels?.Length ?? 0).Count(level => account.QuestPassed(group.groupId, stage.id, level)), Limit = stage.levels?.Length ?? 0, StarSize = 24, Position = new Vector2(290, 0) },
            },
        };
    }

    private void ShowStage(QuestObject? stage, int level)
    {
        (chosen, difficulty) = (stage, level);
        foreach (Slip cell in stages.Object.GetAllBelow<Slip>())
            cell.IsChosen = cell.Name == $"stage {stage?.id}";
        march.Enabled = stage != null;
        cost.Text = stage is null ? "" : Caption.Get("StageCost", stage.cost.ToString(CultureInfo.InvariantCulture), (stage.levels?.ElementAtOrDefault(level) ?? 1).ToString(CultureInfo.InvariantCulture));
    }

    private void SetOut()
    {
        if (isLeaving || area is null || chosen is null)
            return;
        isLeaving = true;
        ButtonSFX.Ok();
        BaseLobbyMode.backQuestURL = $"{URL}{area.groupId}";
        CoroutineHub.GetInstance().StartRoutine(Go(area.groupId, chosen.id));
    }

    private IEnumerator Go(int group, int stage)
    {
        yield return QuestPassData.GoToStage(group, stage, difficulty);
        isLeaving = false;
    }

    private void Leave()
    {
        ButtonSFX.Close();
        Close();
        BaseLobbyMode.GoHomePage();
    }
}
