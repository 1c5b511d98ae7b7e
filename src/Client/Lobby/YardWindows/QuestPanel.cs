using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>
/// The quests in one window, for the yard: the open areas of a kind, then the open stages of one area. The newest come first.
/// </summary>
public sealed class QuestPanel : YardWindow
{
    private const float Inside = 700, TabRoom = 50;

    private static readonly QuestCategory[] Kinds = [QuestCategory.main, QuestCategory.branch, QuestCategory.irregular];

    private readonly Chip[] tabs = new Chip[Kinds.Length];
    private RecordList<QuestGroupObject, QuestAreaInfo> areas = null!;
    private RecordList<QuestObject, QuestInfo> stages = null!;
    private QuestTitleInfo area = null!;
    private Widget tabRow = null!;
    private GoNextStageButton goNext = null!;
    private QuestCategory kind;
    private int areaID;

    public override string URL => "/questpanel/";

    protected override string Lesson => "OpenQuest";

    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    public void openMainQuest() => Open(QuestCategory.main);

    public void openBranchQuest() => Open(QuestCategory.branch);

    public void openIrregularQuest() => Open(QuestCategory.irregular);

    public void openQuestList(QuestGroupObject area)
    {
        ButtonSFX.Ok();
        if (area.isSuppress)
        {
            // Each of its stages needs a company of its own, which only the page of the quests lets the player choose.
            UIFrameManager.GoAside(new QuestLink(area.groupId).InList);
            return;
        }
        (areaID, this.area.Text) = (area.groupId, Caption.Get(area.name));
        stages.Records = QuestAccess.StagesOf(area, Account);
        ShowStages(true);
    }

    public void backToCurrentTab()
    {
        ButtonSFX.Cancel();
        ShowStages(false);
    }

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        StartRoutine("events", FollowEvents());
    }

    private void Open(QuestCategory tab)
    {
        kind = tab;
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].IsOn = Kinds[i] == tab;
        ListAreas();
        ShowStages(false);
        if (!Object.Active)
            UIFrameManager.GoURL(URL);
    }

    private void ListAreas() =>
        areas.Records = QuestAccess.AreasOf(kind, Account).FindAll(static area => QuestAccess.IsOpen(area, Account));

    /// <summary>Lists the areas again after the server has told which events there are now.</summary>
    private IEnumerator FollowEvents()
    {
        yield return Activities.Update();
        ListAreas();
    }

    private void ShowStages(bool areShown)
    {
        areas.SetShown(!areShown);
        tabRow.SetShown(!areShown);
        Title.SetShown(!areShown);
        stages.SetShown(areShown);
        area.SetShown(areShown);
        goNext.Setup();
    }

    private QuestAreaInfo MakeArea()
    {
        QuestAreaInfo card = new(Inside - 4);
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
                Position = new Vector2(75 - Inside / 2 + i * 158, 0),
                Clicked = () =>
                {
                    ButtonSFX.Ok();
                    choose();
                },
            };
        }
        Panel window = MakeWindow(
            "older quests", "Place_quest", Inside, 602,
            areas = new(new(Inside, 76), MakeArea, static (card, area) => card.Show(area, Account))
            {
                Name = "areas", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
                Parts = { Fill(above: TabRoom) }, Empty = { Caption = "Quests_none" },
            },
            stages = new(
                new(Inside, 60), static () => new QuestInfo(Inside - 4), (card, stage) => card.Show(areaID, stage, Account))
            {
                Name = "stages", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
                Parts = { Fill() },
            });
        Head.Children.Add(
        [
            area = new QuestTitleInfo(Inside - 250) { Name = "area", Position = new Vector2(-125, 0), BackArea = backToCurrentTab },
            tabRow = new Widget { Name = "kinds", Size = Vector2.Zero, Position = new Vector2(0, -56), Children = { tabs } },
            goNext = new GoNextStageButton
            {
                Name = "next of the story", Width = 170, Height = 46, Position = new Vector2(Inside / 2 - 149, 0),
            },
        ]);
        return window;
    }
}
