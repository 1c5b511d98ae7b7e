using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>An area in the list of <see cref="QuestPanel"/>, for the older lobby. The story counts its chapters.</summary>
public sealed class QuestAreaInfo(float width) : AreaSlip(width)
{
    public void Show(QuestGroupObject area, UserDataObject account)
    {
        Name = $"chapter {area.groupId}";
        string name = Caption.Get(area.name);
        Show(area, account, isChosen: false, area.GetCategory() == QuestCategory.main ? Caption.Get("Quests_chapter", $"{area.groupId}", name) : name);
    }
}
