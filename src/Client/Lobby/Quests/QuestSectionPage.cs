using Vellmarch.Client.Lobby.Deploy;
using System.Globalization;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>A tab of the quests: its areas at the left, the stages of one of them at the right, and the way into the chosen stage.</summary>
public sealed partial class QuestSectionPage(string url, QuestCategory questTab) : UIFramePage
{
    private QuestGroupObject? area;
    private QuestObject? chosen;
    private int difficulty;

    public override string URL => url;

    protected internal override float FadeOut => 0.2f;

    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    public override void OnOpen(string[] param)
    {
        QuestLink? link = QuestLink.Read(param);
        areas.Records = QuestAccess.AreasOf(questTab);
        ShowArea(areas.Records.FirstOrDefault(one => one.groupId == link?.Section) ?? WhereToGoOn());
        if (stages.Records.FirstOrDefault(stage => stage.id == link?.Stage) is { } asked)
            ShowStage(asked, link!.Value.Difficulty);
        stages.ScrollTo(stages.Records.ToList().IndexOf(chosen!));
        base.OnOpen(param);
    }

    /// <summary>The area that was open last, or else the first in which something is left to clear.</summary>
    private QuestGroupObject? WhereToGoOn() =>
        areas.Records.FirstOrDefault(one => one == area)
        ?? areas.Records.FirstOrDefault(static one => QuestAccess.IsOpen(one, Account) && NextIn(one) is not null)
        ?? areas.Records.FirstOrDefault();

    private static QuestObject? NextIn(QuestGroupObject area) =>
        Array.Find(QuestObject.GetQuestObjects(area.groupId) ?? [], stage => !Account.IsQuestPass(area.groupId, stage.id));

    private bool IsOpen(QuestObject stage) => area is not null && QuestAccess.IsOpen(area, Account) && QuestAccess.IsOpen(area, stage, Account);

    private void ChooseArea(QuestGroupObject one)
    {
        ButtonSFX.Switch();
        ShowArea(one);
    }

    private void ShowArea(QuestGroupObject? one)
    {
        area = one;
        areas.Refresh();
        sheet.SetShown(one is not null);
        if (one is null)
            return;
        areas.ScrollTo(areas.Records.ToList().IndexOf(one));
        areaName.Text = Caption.Get(one.name);
        areaInfo.Text = Caption.Get("QuestInfo_" + one.name);
        stages.Records = QuestObject.GetQuestObjects(one.groupId) ?? [];
        ShowStage(NextIn(one) ?? stages.Records.LastOrDefault(), 0);
    }

    private void ChooseStage(QuestObject stage)
    {
        ButtonSFX.Select();
        ShowStage(stage, difficulty);
    }

    private void ChooseDifficulty(int level)
    {
        ButtonSFX.Select();
        ShowStage(chosen, level);
    }

    private void ShowStage(QuestObject? stage, int level)
    {
        int[] levels = stage?.levels ?? [];
        (chosen, difficulty) = (stage, Math.Clamp(level, 0, Math.Max(0, levels.Length - 1)));
        stages.Refresh();
        for (int i = 0; i < difficulties.Length; i++)
        {
            difficulties[i].SetShown(i < levels.Length);
            difficulties[i].IsOn = i == difficulty;
        }
        march.Enabled = stage is not null && IsOpen(stage);
        cost.Text = stage is null || area is null ? "" : $"{StageCosts.Of(stage, area.groupId)}";
        enemies.Text = Caption.Get("Quests_level", levels.ElementAtOrDefault(difficulty).ToString(CultureInfo.InvariantCulture));
        firstRewards.Show(area?.groupId ?? -1, stage, difficulty);
    }

    private void SetOut()
    {
        if (area is null || chosen is null)
            return;
        ButtonSFX.Ok();
        DeployPage.Open(area.groupId, chosen.id, difficulty);
    }
}
