using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>Raids: hills that four players fight together.</summary>
public sealed class RaidPage : TabPage
{
    public const string Address = "/raidpage/";

    private static readonly TabLink[] Tabs =
    [
        new("/raidsearchpage/", "Raid_rooms", "rooms"),
        new("/raidcreatepage/", "Raid_open", "open"),
        new("/raidinfopage/", "Raid_helpers", "helpers"),
    ];

    public override string URL => Address;

    protected override string Outlook => "raids";

    protected override string Lesson => "OpenRaidPage";

    public override IReadOnlyList<TabLink> AllTabs => Tabs;

    protected override string TitleCaption => "Raid_title";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        foreach (QuestGroupObject area in QuestGroupObject.GetQuestGroups().Where(static area => area.IsRaidQuest()))
            AreaStory.TellOnce(area);
    }

    /// <summary>Adds the pages of the section to the router.</summary>
    public static void AddTo(UIFrameManager router)
    {
        router.Add(new RaidPage());
        router.Add(new RaidSearchPage());
        router.Add(new RaidCreatePage());
        router.Add(new RaidInfoPage());
    }
}
