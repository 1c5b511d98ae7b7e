using System.Globalization;
using Vellmarch.Client.Data;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Ui.Pages;

/// <summary>A page that shows the stages of one area.</summary>
public interface IStageListPage
{
    void SetSectionID(int section);
}

/// <summary>A page on which the team for a stage is chosen.</summary>
public interface IDeployPage
{
    void Setup(int section, int stage, int difficulty, bool isPvP);
}

/// <summary>
/// What an address such as "/questpage/3/12#1" asks for: the area, and where it has them the stage and its difficulty. A "+" in
/// place of the "#" means the same.
/// </summary>
/// <param name="Stage">-1 for none.</param>
/// <param name="Difficulty">-1 for none.</param>
public readonly record struct QuestLink(int Section, int Stage, int Difficulty)
{
    /// <summary>By category: what the addresses of its pages begin with.</summary>
    private static readonly string[] Prefixes = ["/main", "/branch", "/irregular", "/gaiden", "/guild", "/training"];

    /// <summary>Null when the address names no area.</summary>
    public static QuestLink? Read(string[] param)
    {
        if (!int.TryParse(param.ElementAtOrDefault(2), NumberStyles.None, CultureInfo.InvariantCulture, out int section))
            return null;
        string[] stage = (param.ElementAtOrDefault(3) ?? "").Split('#', '+');
        return new QuestLink(section, Number(stage[0]), Number(stage.ElementAtOrDefault(1)));

        static int Number(string? text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : -1;
    }

    /// <summary>The tab of the quests that lists an area, which has the number of its category; -1 for none.</summary>
    public static int TabOf(QuestGroupObject area)
    {
        if (area.groupCategory != QuestCategory.none)
            return (int)area.groupCategory;
        return area.groupId switch
        {
            < 2000 => (int)QuestCategory.main,
            > 4999 => (int)QuestCategory.irregular,
            _ => ClientData.instance.GetBranchList().Contains(area.groupId) ? (int)QuestCategory.branch : -1,
        };
    }

    /// <summary>Opens the area's tab, and from there as much of the way as the player may go.</summary>
    public void Open(TabPage quests)
    {
        if (QuestGroupObject.GetQuestArea(Section) is not { } area)
        {
            quests.SetActiveTab((int)(Section > 4999 ? QuestCategory.irregular : QuestCategory.main));
            return;
        }
        int tab = TabOf(area);
        if (tab < 0 || tab >= Prefixes.Length)
            return;
        quests.SetActiveTab(tab);
        if (!IsValidSection(area))
            return;
        string prefix = Prefixes[tab], list = prefix + "stage/", deploy = prefix + "deploy/";
        (UIFrameManager.GetPageFromURL(list) as IStageListPage)?.SetSectionID(Section);
        UIFrameManager.CloseURL(prefix + "section/");
        bool goesOn = IsValidStage(area);
        if (goesOn)
            (UIFrameManager.GetPageFromURL(deploy) as IDeployPage)?.Setup(Section, Stage, Difficulty, isPvP: false);
        UIFrameManager.GoURL(goesOn ? deploy : list);
    }

    /// <summary>The area is open, and the player has got so far.</summary>
    private static bool IsValidSection(QuestGroupObject area)
    {
        if (area.groupCondition == 0 || !area.IsQuestTimeOK() || !QuestPage.IsOpen(area))
            return false;
        bool isStory = area.groupCategory == QuestCategory.none && TabOf(area) == (int)QuestCategory.main;
        return !isStory || NewNextStage.FindNext(ClientData.instance.userData) is not { } next || next.Area.groupId >= area.groupId;
    }

    /// <summary>The stage can be entered at that difficulty. Where the player has failed before, a hint is given.</summary>
    private bool IsValidStage(QuestGroupObject area)
    {
        if (ClientData.instance.userData is not { } account || QuestObject.GetQuestObject(Stage, Section) is not { forceSwitch: not -1 } stage)
            return false;
        if (Difficulty < 0 || Difficulty >= stage.levels?.Length || !QuestPage.IsOpen(area, stage, account))
            return false;
        if (account.QuestPassed(Section, Stage, Difficulty))
            return !stage.backToSelectStage;
        if (stage.failedHint != "")
            BaseLobbyMode.OpenMsg(Caption.Get("QuestFailedHint_Title"), stage.failedHint, null);
        return true;
    }
}
