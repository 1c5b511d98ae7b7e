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

    public override IReadOnlyList<TabLink> AllTabs => Tabs;

    protected override string TitleCaption => "Raid_title";
}
