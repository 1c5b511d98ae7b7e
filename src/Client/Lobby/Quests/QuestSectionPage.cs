using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>A tab of the quests: its areas at the left, the stages of the chosen one at the right, and the key to enter a stage.</summary>
public sealed partial class QuestSectionPage(string url, QuestCategory questTab) : UIFramePage
{
    private const float Minute = 60;

    private QuestGroupObject? area;
    private QuestObject? chosen;
    private int difficulty;

    public override string URL => url;

    protected override float FadeOut => 0.2f;

    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    public override void OnOpen(string[] param)
    {
        QuestLink? link = QuestLink.Read(param);
        ReadChoices();
        ListAreas(link?.Section ?? -1);
        ShowArea(areas.Records.FirstOrDefault(one => one.groupId == link?.Section) ?? WhereToGoOn());
        if (stages.Records.FirstOrDefault(stage => stage.id == link?.Stage) is { } asked)
            ShowStage(asked, link!.Value.Difficulty);
        stages.ScrollTo(stages.Records.ToList().IndexOf(chosen!));
        base.OnOpen(param);
        FollowTime();
    }

    protected override Action Bookmark()
    {
        string address = area is null ? URL : URL + new QuestLink(area.groupId, chosen?.id ?? -1, difficulty).Target;
        return () => UIFrameManager.GoURL(address);
    }

    public override void CatchUp()
    {
        (QuestObject? stage, int level) = (chosen, difficulty);
        areas.InPlace(() => stages.InPlace(() => ListAgain(area?.groupId ?? -1)));
        // The one whose story it was may have left the company meanwhile.
        if (area is not null && stage is not null && stages.Records.Contains(stage))
            ShowStage(stage, level);
        FollowTime();
    }

    private void FollowTime()
    {
        if (areas.Records.Any(static one => QuestAccess.TimeLeftIn(one) != ""))
            StartRoutine("time left", TellTime());
    }

    private IEnumerator TellTime()
    {
        while (true)
        {
            yield return Wait.Seconds(Minute);
            areas.Refresh();
            if (area is not null)
                ShowNews(area);
        }
    }

    /// <summary>
    /// The area in which the story goes on; in other tabs the area that was open last, or else the first with stages left to clear.
    /// </summary>
    private QuestGroupObject? WhereToGoOn() =>
        areas.Records.FirstOrDefault(one => one == (questTab == QuestCategory.main ? NewNextStage.FindNext(Account)?.Area : null))
        ?? areas.Records.FirstOrDefault(one => one == area)
        ?? areas.Records.FirstOrDefault(static one => QuestAccess.IsOpen(one, Account) && NextIn(one) is not null)
        ?? areas.Records.FirstOrDefault(static one => QuestAccess.IsOpen(one, Account));

    /// <summary>The first stage that is still to be won, or to be held while the chest of its area is closed.</summary>
    private static QuestObject? NextIn(QuestGroupObject area) => QuestAccess.StagesOf(area, Account).FindLast(stage => area.isSuppress
        ? !QuestAccess.IsFinished(area, Account) && Account.GetHolder(area.groupId, stage.id) < 0
        : !Account.IsQuestPass(area.groupId, stage.id));

    /// <summary>Updates the page after changes of the account or of current events.</summary>
    private void Refresh()
    {
        if (area is null)
            return;
        areas.Refresh();
        ShowNews(area);
        ShowStage(chosen, difficulty);
    }

    private void ShowNews(QuestGroupObject one)
    {
        tellAgain.SetShown(AreaStory.IsToldIn(one));
        float indent = AreaStory.IsToldIn(one) ? BookRoom : 0;
        (areaName.Position, areaInfo.Position) = (new Vector2(TextLeft + indent, NameLine), new Vector2(TextLeft + indent, InfoLine));
        chest.SetShown(one.isSuppress);
        areaInfo.Width = one.isSuppress ? chest.Position.X - HeldAreaChest.Room - areaInfo.Position.X : 0;
        if (one.isSuppress)
            chest.Show(one);
        bool hasSale = ClientData.Shops.HasActivity(ShopLists.StageCostActivity, one.groupId);
        news.Text = string.Join(
            "   ", new[] { hasSale ? Caption.Get("ActivityHint_stageApMul_section") : "", QuestAccess.TimeLeftIn(one) }.Where(
                static word => word != ""));
    }

    private string NoteOn(QuestObject stage) => string.Join("   ", StageCosts.SignsOf(stage).Concat(StateOf(area!.groupId, stage)));

    /// <summary>The team that holds a stage, its number of waves, or how often it can be played and cleared quickly today.</summary>
    private IEnumerable<string> StateOf(int group, QuestObject stage)
    {
        if (HolderOf(stage) is >= 0 and int team)
            yield return Caption.Get("Held_by", $"{team + 1}");
        else if (area is { isSuppress: true } && QuestAccess.IsFinished(area, Account))
            yield return Caption.Get("Held_noMore");
        else if (QuestAccess.WavesOf(group, stage).Count is > 1 and int waves)
            yield return Caption.Get("Quests_waves", $"{waves}");
        if (stage.HasDailyLimit())
            yield return Caption.Get("PlayLogLimit", $"{stage.RestDailyTimes()}");
        // Only stages that were won can be cleared so.
        if (Account.IsQuestPass(group, stage.id) && stage.RestQuickClears(group) is >= 0 and int clears)
            yield return Caption.Get("Quests_quickClears", $"{clears}");
    }

    private int HolderOf(QuestObject? stage) => area is { isSuppress: true }
        && stage is not null ? Account.GetHolder(area.groupId, stage.id) : -1;

    private void ShowArea(QuestGroupObject? one)
    {
        area = one;
        areas.Refresh();
        sheet.SetShown(one is not null);
        blank.SetShown(one is null);
        if (one is null)
            return;
        areas.ScrollTo(areas.Records.ToList().IndexOf(one));
        areaName.Text = Caption.Get(one.name);
        areaInfo.Text = one.Description;
        ShowNews(one);
        if (QuestAccess.IsOpen(one, Account))
            AreaStory.TellOnce(one);
        stages.Records = QuestAccess.StagesOf(one, Account);
        ShowStage(NextIn(one) ?? stages.Records.FirstOrDefault(), 0);
    }

    private void ChooseStage(QuestObject stage) => ShowStage(stage, difficulty);

    private void ChooseDifficulty(int level) => ShowStage(chosen, level);

    private void ShowStage(QuestObject? stage, int level)
    {
        int[] levels = stage?.levels ?? [];
        (chosen, difficulty) = (stage, Math.Clamp(level, 0, Math.Max(0, levels.Length - 1)));
        stages.Refresh();
        for (int i = 0; i < difficulties.Length; i++)
        {
            difficulties[i].SetShown(i < levels.Length);
            difficulties[i].IsOn = i == difficulty;
            clearedMarks[i].SetShown(stage is not null && area is not null && Account.QuestPassed(area.groupId, stage.id, i));
        }
        bool isHeld = HolderOf(stage) >= 0;
        march.SetShown(!isHeld);
        callBack.SetShown(isHeld);
        march.Enabled = stage is not null;
        cost.SetShown(stage is not null && !isHeld);
        task.SetShown(stage is { isMission: true });
        ShowHints(stage);
        if (stage is not null && area is not null)
            cost.ShowActionPoints(StageCosts.Of(stage, area.groupId), stage.cost);
        enemies.Show(stage, difficulty);
        firstRewards.Show(area?.groupId ?? -1, stage, difficulty);
    }

    private IReadOnlyList<int> Company => area is null ? [] : TeamKind.For(area)[Account, UserDataObject.Selected].Front;

    private void ShowHints(QuestObject? stage)
    {
        hints.Object.DestroyChildren();
        if (stage?.extraHintID is not { } all || area is null || !Account.IsQuestPass(area.groupId, stage.id))
            return;
        float first = stage.isMission ? HintSize + 8 : 0;
        for (int i = 0; i < all.Length; i++)
            hints.Children.Add(new QuestExtraHint(all[i])
            {
                Width = HintSize, Height = HintSize, Position = new Vector2(first + i * (HintSize + 4), 0),
            });
    }

    /// <summary>Opens the page with the conditions of the stage.</summary>
    private void OpenTask()
    {
        if (area is null || chosen is null || UIFrameManager.GetOrAddPage<QuestInfoPage>() is not { } page)
            return;
        page.Setup(area.groupId, QuestAccess.WavesOf(area.groupId, chosen), difficulty, Company, null);
        UIFrameManager.GoURL(page.URL);
    }

    private void CallBack()
    {
        if (area is not null && chosen is not null)
            Companions.CallBack(new HeldStage(area.groupId, chosen.id), Refresh);
    }

    private void SetOut()
    {
        if (area is null || chosen is null)
            return;
        if (!chosen.CanUse())
        {
            PlayRecoveryPage.Offer(area.groupId, chosen);
            return;
        }
        DeployPage.Open(area.groupId, chosen.id, difficulty);
    }
}
