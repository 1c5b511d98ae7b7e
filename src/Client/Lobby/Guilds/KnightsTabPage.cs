namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The tabs of the guild: hall, members, buildings and dungeon. Players without a guild can find or found one.</summary>
public sealed class KnightsTabPage : TabPage
{
    public const string Address = "/knightspage/";

    /// <summary>The tabs from here on are for players without a guild.</summary>
    private const int FirstForNewcomers = 5;

    public static readonly TabLink[] Tabs =
    [
        new("/knightsinfo/", "GuildTab_hall", "hall"), new("/knightsgroup/", "GuildTab_people", "people"),
        new("/knightsbuild/", "GuildTab_yard", "yard"), new("/knightdungeonpage/", "GuildTab_cellar", "cellar"),
        new("/knightsgvg/", "GuildTab_castles", "castles"), new("/knightslistview/", "GuildTab_find", "find"),
        new("/knightsinviteview/", "GuildTab_invitations", "invitations"), new("/knightsfreemain/", "GuildTab_found", "found"),
    ];

    public override string URL => Address;

    public override IReadOnlyList<TabLink> AllTabs => Tabs;

    protected override string TitleCaption => "Place_guild";

    public static void AddTo(UIFrameManager router)
    {
        router.Add(new KnightsTabPage());
        router.Add(new KnightsInfoPage());
        router.Add(new KnightsGroupPage());
        router.Add(new KnightsBuildPage());
        router.Add(new KnightDungeonPage());
        router.Add(new KnightsGVGPage());
        router.Add(new KnightsListViewPage());
        router.Add(new KnightsInviteViewPage());
        router.Add(new KnightsFreeMainPage());
    }

    protected override void OpenLink(string[] param)
    {
        bool isMember = ClientData.instance.userData?.KnightsGuild is not null;
        for (int i = 0; i < Tabs.Length; i++)
            Row.SetState(i, isOpen: true, isShown: i < FirstForNewcomers == isMember);
        // The tabs differ after the player has joined or left a guild.
        if (param.ElementAtOrDefault(2) is not { Length: > 0 } && ActiveIdx >= 0 && !Row.Choices[ActiveIdx].Object.Active)
            Row.Open(Row.FirstOpen);
        else
            base.OpenLink(param);
    }
}
