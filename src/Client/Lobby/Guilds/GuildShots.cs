using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Pictures of the guild pages. Those of a guild that the player leads are filled with sample data.</summary>
public static class GuildShots
{
    private const int Sign = 2036;

    [AddsShots]
    public static void Register()
    {
        AddTab<KnightsInfoPage>("guild-hall", "hall", static page => page.Setup(GuildSample.Own, GuildSample.Members[0]));
        AddTab<KnightsGroupPage>("guild-members", "people", static page => FillPeople(page, 0));
        AddTab<KnightsGroupPage>("guild-board", "people", static page => FillPeople(page, 1));
        AddTab<KnightsGroupPage>("guild-requests", "people", static page => FillPeople(page, 2));
        AddTab<KnightsBuildPage>("guild-yard", "yard", static page =>
        {
            page.Setup(GuildSample.Buildings, [2036, 2042, 2016, 2044], TimeSpan.Zero);
            page.Choose(4);
            page.LayOut(9, 2500);
        });
        AddTab<KnightsBuildPage>("guild-yard-gift", "yard", static page =>
        {
            page.Setup(GuildSample.Buildings, [2036, 2042], TimeSpan.Zero);
            page.Choose(5);
        });
        Shots.AddPage("guild-find", KnightsTabPage.Address + "find");
        Shots.AddPage("guild-visit", KnightsTabPage.Address + "find", "look inside");
        Shots.AddPage("guild-knocked", KnightsTabPage.Address + "find", "guild Hill Knockers", "join");
        Shots.AddPage("guild-invitations", KnightsTabPage.Address + "invitations");
        Shots.AddPage("guild-found", KnightsTabPage.Address + "found");
        Shots.AddPage("guild-joined", KnightsTabPage.Address + "find", "guild Second Helping", "join");
        Shots.AddPage("guild-company", KnightsTabPage.Address + "find", "guild Second Helping", "join", "tab GuildTab_people");
        Shots.AddPage("guild-joined-yard", KnightsTabPage.Address + "find", "guild Second Helping", "join", "tab GuildTab_yard");
        AddPage<KnightsSetting>("guild-settings", static page => page.Setup(GuildSample.Own));
        AddPage<KnightsSelectIconPage>("guild-sign", static page => page.Setup(GuildSample.Own.name!, Sign, isCreating: true));
    }

    /// <summary>Opens the lobby with an account that is some months old.</summary>
    private static UIFrameManager OpenLobby()
    {
        UIFrameManager router = ListShots.MakeWorld();
        ClientData.instance.AvatarData = GuildSample.Members[0].Profile;
        UserDataObject account = ClientData.instance.userData!;
        (account.gold, account.gem, account.karma, account.DP) = (128450, 326, 745, 1);
        (account.guildJob, account.guildID, account.guildName) = ("president", GuildSample.Own.guildID, GuildSample.Own.name);
        account.guildActivityPoint = 35;
        account.unitsLibrary = [.. account.units!.Select(static unit => new UnitLibraryObj { id = unit.id })];
        account.units!.Add(new UnitObject { id = GuildSample.Members[0].Leader.id, exp = 41000 });
        TopStatePage top = router.Add(new TopStatePage());
        router.Add(new BottomIconPage());
        UIFrameManager.GoURL(top.URL);
        DeployShots.FillPoints(top, 86);
        return router;
    }

    private static void FillPeople(KnightsGroupPage page, int view)
    {
        page.Setup(GuildSample.Own, GuildSample.Members, GuildSample.Posts, GuildSample.Requests);
        page.OpenView(view);
        foreach (KnightsApplyCard card in page.Object.GetAllBelow<KnightsApplyCard>().Take(2).ToArray())
            card.checkBox.Click();
    }

    private static void AddTab<TPage>(string name, string word, Action<TPage> fill) where TPage : UIFramePage =>
        Shots.Add(name, () => ShowTab(word, fill));

    private static void AddPage<TPage>(string name, Action<TPage> fill) where TPage : UIFramePage, new() =>
        Shots.Add(name, () => ShowPage(fill));

    private static IEnumerator ShowTab<TPage>(string word, Action<TPage> fill) where TPage : UIFramePage
    {
        KnightsTabPage.AddTo(OpenLobby());
        ClientData.instance.userData!.KnightsGuild = GuildSample.Own;
        UIFrameManager.GoURL(KnightsTabPage.Address + word);
        yield return null;
        fill(UIFrameManager.GetPage<TPage>()!);
        // The land on the page is drawn in the next frames.
        yield return Wait.Seconds(0.5f);
    }

    private static IEnumerator ShowPage<TPage>(Action<TPage> fill) where TPage : UIFramePage, new()
    {
        TPage page = OpenLobby().Add(new TPage());
        UIFrameManager.GoURL(page.URL);
        yield return null;
        fill(page);
    }
}
