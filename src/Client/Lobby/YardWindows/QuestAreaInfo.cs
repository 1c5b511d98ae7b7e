using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>An entry of <see cref="QuestPanel"/> for an area. Areas of the main story have chapter numbers.</summary>
public sealed class QuestAreaInfo(float width) : AreaSlip(width)
{
    public void Show(QuestGroupObject area, UserDataObject account)
    {
        Name = $"chapter {area.groupId}";
        string name = Caption.Get(area.name);
        Show(area, account, isChosen: false, area.GetCategory() == QuestCategory.main
            ? Caption.Get("Quests_chapter", $"{area.groupId}", name) : name);
    }
}
