using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The button to the first stage of the story that the player has not cleared yet. After the last one it is hidden.</summary>
public sealed class NewNextStage : Widget
{
    private readonly Label where;

    public NewNextStage()
    {
        (Width, Height) = (330, Measures.GreatButton + 28);
        Children.Add(where = new Label
        {
            Name = "next stage", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = Width, Position = new Vector2(0, 44),
        });
        Children.Add(new GoldButton
        {
            Name = "march on", Caption = "MarchOn", Icon = "FlagVariant", Width = Width, Height = Measures.GreatButton,
            Position = new Vector2(0, -14), Clicked = GoToNext,
        });
    }

    public void Setup()
    {
        (QuestGroupObject Area, QuestObject Stage)? next = FindNext(ClientData.instance.userData);
        this.SetShown(next is not null);
        if (next is { } found)
            where.Text = Caption.Get("NextStage", $"{found.Area.groupId}-{found.Stage.id}", found.Stage.Title);
    }

    /// <summary>Leads to a stage in the list of its area. A stage that doesn't exist leads nowhere.</summary>
    public static void GoToStage(int areaID, int stageID)
    {
        if (QuestObject.GetQuestObject(stageID, areaID) is null)
        {
            Log.Warning($"There is no stage {areaID}-{stageID}.");
            return;
        }
        UIFrameManager.GoAside(new QuestLink(areaID, stageID).InList);
    }

    /// <summary>Leads to the area with the next stage of the story, or to all quests when the story has been told.</summary>
    public static void GoToNext() => UIFrameManager.GoAside(
        FindNext(ClientData.instance.userData) is { } next ? new QuestLink(next.Area.groupId).InList : QuestPage.Address);

    /// <summary>The next stage of the story; null when all are cleared, or while the world keeps the next one closed.</summary>
    /// <param name="done">A stage that was just won, which the account does not contain yet.</param>
    public static (QuestGroupObject Area, QuestObject Stage)? FindNext(UserDataObject? account, (int Area, int Stage)? done = null)
    {
        foreach (QuestGroupObject area in QuestGroupObject.GetQuestGroups().Where(static area => area.GetCategory() == QuestCategory.main))
        {
            if (Array.Find(QuestObject.GetQuestObjects(area.groupId) ?? [], stage => (area.groupId, stage.id) != done
                && account?.IsQuestPass(area.groupId, stage.id) != true) is { } stage)
                return area.groupCondition == 1 && area.IsQuestTimeOK() && !stage.IsHidden ? (area, stage) : null;
        }
        return null;
    }
}
