using System.Globalization;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>
/// The target of an address such as "/questpage/3/12#1": the area, and optionally the stage and its difficulty. A "+" may replace the "#".
/// </summary>
/// <param name="Stage">-1 for none.</param>
/// <param name="Difficulty">-1 for none.</param>
public readonly record struct QuestLink(int Section, int Stage = -1, int Difficulty = -1)
{
    /// <summary>
    /// The address of the list of stages, with this one chosen. With a difficulty it leads on to <see cref="ToSetOut"/> until the stage has
    /// been won.
    /// </summary>
    public string InList => QuestPage.Address + Target;

    /// <summary>The address of the page on which the player chooses a team for the stage.</summary>
    public string ToSetOut => DeployPage.Address + Target;

    /// <summary>What follows the name of a page in the address.</summary>
    public string Target => Stage < 0 ? $"{Section}" : Difficulty < 0 ? $"{Section}/{Stage}" : $"{Section}/{Stage}#{Difficulty}";

    /// <summary>Reads an address; null when it names no area.</summary>
    public static QuestLink? Read(string[] param)
    {
        if (!int.TryParse(param.ElementAtOrDefault(2), NumberStyles.None, CultureInfo.InvariantCulture, out int section))
            return null;
        string[] stage = (param.ElementAtOrDefault(3) ?? "").Split('#', '+');
        return new QuestLink(section, Number(stage[0]), Number(stage.ElementAtOrDefault(1)));

        static int Number(string? text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number)
            ? number : -1;
    }

    /// <summary>Opens the area's tab, then the area, the stage and the page before it as far as the player may enter them.</summary>
    public void Open(TabPage quests)
    {
        if (QuestGroupObject.GetQuestArea(Section) is not { } area)
        {
            quests.SetActiveTab((int)(Section > 4999 ? QuestCategory.irregular : QuestCategory.main));
            return;
        }
        if (ClientData.instance.userData is not { } account || !IsValidSection(area, account))
        {
            quests.SetActiveTab(QuestAccess.TabOf(area));
            return;
        }
        QuestObject? stage = FindStage(area, account);
        quests.SetActiveTab(QuestAccess.TabOf(area), stage is null ? $"{Section}" : Target);
        if (stage is not null && Difficulty >= 0 && !(stage.backToSelectStage && account.QuestPassed(Section, Stage, Difficulty)))
            DeployPage.Open(Section, Stage, Difficulty);
    }

    /// <summary>Whether the area is open, and the player has reached it.</summary>
    private static bool IsValidSection(QuestGroupObject area, UserDataObject account)
    {
        if (area.groupCondition == 0 || !area.IsQuestTimeOK() || !QuestAccess.IsOpen(area, account))
            return false;
        bool isStory = area.groupCategory == QuestCategory.none && QuestAccess.TabOf(area) == (int)QuestCategory.main;
        return !isStory || NewNextStage.FindNext(account) is not { } next || next.Area.groupId >= area.groupId;
    }

    /// <summary>The stage; null if it cannot be entered at that difficulty.</summary>
    private QuestObject? FindStage(QuestGroupObject area, UserDataObject account) =>
        QuestObject.GetQuestObject(Stage, Section) is { IsHidden: false } stage
        && !(Difficulty >= stage.levels?.Length) && QuestAccess.IsOpen(area, stage, account) ? stage : null;
}
