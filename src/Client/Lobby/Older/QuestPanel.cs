using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>
/// The quests in one window, for the older lobby: the open areas of a kind, then the open stages of one area. The newest come first.
/// </summary>
public sealed class QuestPanel : LobbyPanel
{
    private const float Inside = 620, Top = 200;

    private static readonly QuestCategory[] Kinds = [QuestCategory.main, QuestCategory.branch, QuestCategory.irregular];

    private readonly Chip[] tabs = new Chip[Kinds.Length];
    private RecordList<QuestGroupObject, QuestAreaInfo> areas = null!;
    private RecordList<QuestObject, QuestInfo> stages = null!;
    private QuestTitleInfo title = null!;
    private GoNextStageButton goNext = null!;
    private int areaID;

    public override string URL => "/questpanel/";

    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    public void openMainQuest() => Open(QuestCategory.main);

    public void openBranchQuest() => Open(QuestCategory.branch);

    public void openIrregularQuest() => Open(QuestCategory.irregular);

    public void openQuestList(QuestGroupObject area)
    {
        ButtonSFX.Ok();
        (areaID, title.Text) = (area.groupId, Caption.Get(area.name));
        stages.Records = [.. QuestAccess.StagesOf(area.groupId).Where(stage => QuestAccess.IsOpen(area, stage, Account)).Reverse()];
        ShowStages(true);
    }

    public void backToCurrentTab()
    {
        ButtonSFX.Cancel();
        ShowStages(false);
    }

    private void Open(QuestCategory tab)
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].IsOn = Kinds[i] == tab;
        areas.Records = [.. QuestAccess.AreasOf(tab).Where(static area => QuestAccess.IsOpen(area, Account)).Reverse()];
        ShowStages(false);
        if (!Object.Active)
            UIFrameManager.GoURL(URL);
    }

    private void ShowStages(bool areShown)
    {
        areas.SetShown(!areShown);
        stages.SetShown(areShown);
        title.SetShown(areShown);
        foreach (Chip tab in tabs)
            tab.SetShown(!areShown);
        if (areShown)
            goNext.Hide();
        else
            goNext.Setup();
    }

    private QuestAreaInfo MakeArea()
    {
        QuestAreaInfo card = new(Inside - 18);
        card.Clicked = () => openQuestList(areas.RecordOf(card));
        return card;
    }

    protected override Panel BuildWindow()
    {
        Action[] open = [openMainQuest, openBranchQuest, openIrregularQuest];
        for (int i = 0; i < tabs.Length; i++)
        {
            Action choose = open[i];
            tabs[i] = new Chip
            {
                Name = $"kind {i}", Caption = $"questtabpage_{(int)Kinds[i]}", Width = 150, Height = 38,
                Position = new Vector2(75 - Inside / 2 + i * 158, Top),
                Clicked = () =>
                {
                    ButtonSFX.Ok();
                    choose();
                },
            };
        }
        return new LacquerPanel
        {
            Name = "older quests", Width = Inside + 60, Height = 500,
            Children =
            {
                tabs,
                (goNext = new GoNextStageButton
                {
                    Name = "next of the story", Width = 140, Height = 42, Position = new Vector2(Inside / 2 - 70, Top),
                }),
                (title = new QuestTitleInfo(Inside) { Name = "area", Position = new Vector2(0, Top), BackArea = backToCurrentTab }),
                (areas = new(new(Inside - 16, 76), MakeArea, static (card, area) => card.Show(area, Account))
                {
                    Name = "areas", Width = Inside + 4, Height = 400, Ground = Palette.Petrol, Position = new Vector2(2, -30), Empty =
                    {
                        Caption = "Quests_none",
                    },
                }),
                (stages = new(
                    new(Inside - 16, 58), static () => new QuestInfo(Inside - 18), (card, stage) => card.Show(areaID, stage, Account))
                {
                    Name = "stages", Width = Inside + 4, Height = 400, Ground = Palette.Petrol, Position = new Vector2(2, -30),
                }),
            },
        };
    }
}
