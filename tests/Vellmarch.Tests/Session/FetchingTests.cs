using Vellmarch.Client.Lobby.Account;
using Vellmarch.Engine.Net;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Session.Net;

namespace Vellmarch.Tests.Session;

public class FetchingTests : DataTest
{
    private readonly PaperServer server = new();

    public FetchingTests()
    {
        Transfer.Route(server);
        Account("""{"UID":"me","sympathy":[{"property":3,"value":1}]}""");
        Data.AvatarData = new AvatarObject { UID = "me", name = "Wren" };
    }

    private Dictionary<string, object?> LastCall => server.Heard[^1].Param;

    private int Calls => server.Heard.Count(heard => heard.Command != "CreateSession");

    [Fact]
    public void Players_are_fetched_once_but_for_oneself()
    {
        server.Answer = (_, _) => """[{"UID":"b","units":[{"id":1}]}]""";
        Finish(ClientData.Players.FetchUserData(["b", "gone"], ["Item"], true));
        Assert.Equal(("b", "gone", true), (LastCall["f0"], LastCall["f1"], LastCall["needFetchGuildName"]));
        UserDataObject found = Assert.Single(ClientData.Players.FetchUserDataCache!);
        Assert.Equal("b", found.units![0].userID);

        // A request for the same player that leaves out other parts is cached separately.
        List<UserDataObject>? handed = null;
        Finish(ClientData.Players.FetchUserData(["b"], list => handed = list, null, ["Item"], true));
        Assert.Equal((2, 1), (Calls, LastCall["filterSkill"]));

        Finish(ClientData.Players.FetchUserData(["b"], ["Item"], false));
        Assert.Equal(2, Calls);
        Assert.Contains("skip FetchUserData API [1]", Complaints);
        Assert.Same(found, ClientData.Players.FetchUserDataCache![0]);

        server.Answer = (_, _) => """[{"UID":"me"}]""";
        Finish(ClientData.Players.FetchUserData(["b", "me"], list => handed = list, null, ["Item"]));
        Assert.Equal("me", LastCall["f0"]);
        Assert.Equal(["me", "b"], handed!.Select(document => document.UID));

        ClientData.Players.RemoveFetchedUserData("b", ["Item"]);
        bool failed = false;
        server.Answer = (_, _) => "!broken";
        Finish(ClientData.Players.FetchUserData(["b"], null, () => failed = true, ["Item"]));
        Finish(ClientData.Players.FetchUserData(["b"], ["Item"], false));
        Assert.True(failed);
        Assert.Null(ClientData.Players.FetchUserDataCache);
    }

    [Fact]
    public void Other_players_are_looked_for_in_a_fixed_order()
    {
        ClientData.Players.FetchAvatarCache = [new() { UID = "b", name = "fetched" }];
        ClientData.Players.friendAvatarCache = [new() { UID = "b", name = "friend" }, new() { UID = "c", name = "friend" }];
        ClientData.Players.allyAvatarCache = new() { UID = "d", name = "ally" };
        Assert.Equal(["Wren", "Wren", "fetched", "friend", "ally", null],
            new[] { "", "me", "b", "c", "d", "e" }.Select(uid => ClientData.Players.GetAvatarWithUID(uid)?.name));

        ClientData.Players.enemySympathy = [new SympathyStatus { property = Property.Attack, value = 7 }];
        ClientData.Players.allyUserCache = new() { UID = "d", talentList = [new() { unitName = "Pell", devotionPoint = 3 }] };
        Assert.Equal([1, 7, 0], new[] { "", "AI", "e" }.Select(uid => ClientData.Players.GetSympathyPropertyValue(Property.Attack, uid)));
        Assert.Equal([3, null, null], new[] { "d", "e", "" }.Select(uid => ClientData.Players.GetUnitTalent(uid, "Pell")?.devotionPoint));
    }

    [Fact]
    public void The_latest_account_of_another_player_counts()
    {
        ClientData.Players.FetchUserDataCache = Accounts(unit: 1, value: 1);
        ClientData.Players.friendUserDataCache = [.. Accounts(unit: 1, value: 2)];
        Assert.Equal(2, Shown());
        ClientData.Players.FetchUserDataCache = [.. Accounts(unit: 1, value: 3), .. ClientData.Players.FetchUserDataCache!];
        Assert.Equal(3, Shown());
        // It tells about another team only.
        ClientData.Players.arenaUserDataCache = [.. Accounts(unit: 2, value: 4)];
        Assert.Equal(3, ClientData.Players.FindOtherPlayer("b", unit: 1)!.sympathy![0].value);

        static UserDataObject[] Accounts(int unit, int value) =>
            [new() { UID = "b", units = [new UnitObject { id = unit }], sympathy = [new() { property = Property.Attack, value = value }] }];

        static int Shown() => ClientData.Players.GetSympathyPropertyValue(Property.Attack, "b");
    }

    [Fact]
    public void Opponents_come_with_their_figures()
    {
        Account("""{"UID":"me","team":{"t0":[1,2,9]},"units":[{"id":1,"lv":10},{"id":2,"lv":20}]}""");
        server.Answer = (command, _) => command == "GetPVPList" ? """[{"UID":"b","score":5}]""" : """[{"UID":"b","name":"Bram"}]""";
        Finish(ClientData.Arena.GetPvPList());
        Assert.Equal(30, server.Heard.Find(heard => heard.Command == "GetPVPList").Param["totalLevel"]);
        Assert.Equal(("b", "Bram"), (ClientData.Arena.PvPRankingDataList![0].UID, ClientData.Arena.PvPAvatarData![0].name));
    }

    [Fact]
    public void Refreshing_keeps_what_was_there_when_it_fails()
    {
        server.Answer = (_, _) => "!broken";
        Finish(ClientData.Raids.UpdatingRaidBuffList());
        Assert.Empty(ClientData.Raids.raidBuffs!);

        server.Answer = (_, _) => """[{"id":4,"basePoint":100,"hostBonus":1500}]""";
        Finish(ClientData.Raids.AcquireRaidData(7000));
        server.Answer = (_, _) => "[]";
        Finish(ClientData.Raids.AcquireRaidData(7000));
        Assert.Equal(150, ClientData.Raids.raidDataList[7000][0].GetPoint(true));

        server.Answer = (_, _) => """[{"id":1,"type":4,"amount":3}]""";
        Finish(ClientData.LoginCalendar.GetDailyRewardList());
        int calls = Calls;
        Finish(ClientData.LoginCalendar.GetDailyRewardList());
        Assert.Equal((calls, 3), (Calls, ClientData.LoginCalendar.loginRewards[0].amount));
    }

    [Fact]
    public void Guild_and_titles_are_refreshed()
    {
        LoadCaptions("""{"errNoGuild":"You have no guild."}""");
        UserDataObject account = Account("""{"UID":"me","guildID":"g1"}""");
        server.Answer = (_, _) => """[{"guildID":"g1","name":"Lamps","createdAt":"2026-05-01 12:00:00"}]""";
        Finish(account.UpdateKnightsGuild());
        Assert.Equal("Lamps", account.KnightsGuild!.name);
        server.Answer = (_, _) => "[]";
        Finish(account.UpdateKnightsGuild());
        Assert.Null(account.KnightsGuild);

        server.Answer = (_, _) => """[{"building_id":2},{"building_id":1}]""";
        Finish(account.UpdateGuildBuildSimple());
        Assert.Equal([1, 2], account.GuildBuildings.Select(building => building.building_id));

        string? problem = null;
        server.Answer = (_, _) => "errNoGuild";
        Finish(account.UpdateAchievementTitlesSimple(text => problem = text));
        Assert.Equal("You have no guild.", problem);

        Finish(Account("""{"UID":"me"}""").UpdateKnightsGuild());
        Assert.Null(account.KnightsGuild);
    }
}
