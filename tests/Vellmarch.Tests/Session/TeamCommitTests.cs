using Vellmarch.Engine.Net;
using Vellmarch.Engine.Testing;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Tests.Session.Net;

namespace Vellmarch.Tests.Session;

public sealed class TeamCommitTests : DataTest
{
    private const string Stored = """{"UID":"u1","team":{"t0":[1,2]},"subTeam":{"s0":[-1,-1,-1,-1,-1]},"units":[{"id":1},{"id":2},{"id":3},{"id":4}]}""";

    private readonly PaperServer paper = new();
    private readonly Driver player = new();

    public TeamCommitTests()
    {
        Transfer.Route(paper);
        Data.LocalDataCache = new LocalDataCacheObject { seqID = "u1" };
        Account(Stored);
        paper.Answer = Agree;
    }

    private static string Agree(string command, Dictionary<string, object?> param) => $$"""{"error":"","team":{{param["team"]}},"subTeam":{{param["subTeam"]}}}""";

    private static void Change(int unit, int place) =>
        TeamCommits.Set(TeamKind.Quests, 0, TeamKind.Quests[Data.userData, 0].Put(unit, place).Team);

    private static List<int> Team => Data.userData!.team!["t0"]!;

    private string LastTeam => (string)paper.Heard[^1].Param["team"]!;

    private void Wait() => player.WaitUntil("the server to know the teams", static () => !TeamCommits.IsWaiting);

    [Fact]
    public void What_is_changed_while_an_answer_is_on_its_way_stays_and_is_sent_next()
    {
        using ManualResetEventSlim isHeard = new(), mayAnswer = new();
        paper.Answer = (command, param) =>
        {
            isHeard.Set();
            mayAnswer.Wait();
            return Agree(command, param);
        };
        Change(3, 2);
        StepUntil(() => isHeard.IsSet);
        Change(4, 3);
        mayAnswer.Set();
        Wait();
        Assert.Equal([1, 2, 3, 4], Team);
        Assert.Equal("""{"t0":[1,2,3,4]}""", LastTeam);
    }

    [Fact]
    public void What_the_server_has_not_heard_outlasts_the_end_of_the_program()
    {
        paper.Answer = static (_, _) => "~";
        Change(3, 10);
        player.Wait(1);
        Loop.Reset();
        Data.LocalDataCache = new LocalDataCacheObject { seqID = "u1" };
        paper.Answer = Agree;
        UserDataObject account = Json.Read<UserDataObject>(Stored)!;
        TeamCommits.Keep(account);
        Data.UserData = account;
        Assert.Equal((3, 1), (account.units![0].defender, account.units[2].vanguard));
        Wait();
        Assert.Contains("[3,-1,-1,-1,-1]", (string)paper.Heard[^1].Param["subTeam"]!);

        Loop.Reset();
        TeamCommits.Keep(Json.Read<UserDataObject>(Stored)!);
        Assert.False(TeamCommits.IsWaiting);
    }

    [Fact]
    public void A_legion_without_a_leader_is_shown_in_the_formation_into_which_the_server_has_put_it()
    {
        Account("""{"UID":"u1","legionTeam":{"t0":[1]},"corpsOfLegion":[{"legion":0,"formation":2}],"units":[{"id":1}]}""");
        paper.Answer = static (_, param) =>
            $$"""{"error":"","legionTeam":{{param["legionTeam"]}},"corpsOfLegion":[{"legion":0,"formation":1}]}""";
        TeamCommits.Set(TeamKind.Legion, 0, TeamKind.Legion[Data.userData, 0].TakeOut(1).Team);
        Wait();
        Assert.Equal(1, Data.userData!.GetCorpsOfLegion(0)!.formation);
    }

    [Fact]
    public void Another_player_on_the_device_does_not_wait_for_the_changes_of_the_former_one()
    {
        paper.Answer = static (_, _) => "~";
        Change(3, 2);
        player.Wait(1);
        UserDataObject other = Json.Read<UserDataObject>(Stored.Replace("u1", "u2"))!;
        TeamCommits.Keep(other);
        Data.UserData = other;
        Change(4, 2);
        paper.Answer = Agree;
        Wait();
        Assert.Equal("""{"t0":[1,2,4]}""", LastTeam);
    }

    [Fact]
    public void Going_back_to_a_company_for_which_no_answer_came_is_a_new_order()
    {
        Dictionary<string, string> answers = [];
        string stored = "";
        bool isCut = true;
        paper.Answer = (command, param) =>
        {
            // As the server does, which runs each number once.
            if (answers.TryAdd($"{param["token"]}", Agree(command, param)))
                stored = (string)param["team"]!;
            return isCut ? "~" : answers[$"{param["token"]}"];
        };
        Change(3, 2);
        player.Wait(1);
        isCut = false;
        Change(4, 3);
        Wait();
        TeamCommits.Set(TeamKind.Quests, 0, TeamKind.Quests[Data.userData, 0].TakeOut(3).Team);
        Wait();
        Assert.Equal("""{"t0":[1,2,3]}""", stored);
    }

    [Fact]
    public void Whoever_logs_in_next_does_not_get_the_companies_of_the_former_player()
    {
        paper.Answer = static (_, _) => "~";
        Change(3, 2);
        player.Wait(1);
        Data.ForgetAccount();
        Data.LocalDataCache = new LocalDataCacheObject { seqID = "u2" };
        paper.Answer = Agree;
        int heard = paper.Heard.Count;
        player.Wait(40);
        Assert.Equal(heard, paper.Heard.Count);

        Data.LocalDataCache = new LocalDataCacheObject { seqID = "u1" };
        TeamCommits.Keep(Json.Read<UserDataObject>(Stored)!);
        Wait();
        Assert.Equal("""{"t0":[1,2,3]}""", LastTeam);
    }

    [Fact]
    public void Companies_that_another_device_has_changed_since_are_newer_than_what_the_server_has_not_heard()
    {
        paper.Answer = static (_, _) => "~";
        Change(3, 2);
        TeamCommits.Forget("u1");
        Loop.Reset();
        UserDataObject account = Json.Read<UserDataObject>(Stored.Replace("[1,2]", "[4]"))!;
        TeamCommits.Keep(account);
        Assert.Equal([4], account.team!["t0"]!);
    }

    [Fact]
    public void Only_what_was_changed_here_takes_the_place_of_what_another_device_has_sent()
    {
        Account(Stored.Replace("\"t0\":[1,2]", "\"t0\":[1,2],\"t1\":[1]"));
        paper.Answer = static (_, _) => "~";
        Change(3, 10);
        player.Wait(1);
        UserDataObject account = Json.Read<UserDataObject>(Stored.Replace("\"t0\":[1,2]", "\"t0\":[4],\"t1\":[2,3]"))!;
        TeamCommits.Keep(account);
        // Whoever supports somebody leads no company.
        Assert.Equal([[1, 2], [2]], account.team!.Values);
        Assert.Equal([[3, -1, -1, -1, -1], [-1, -1, -1, -1, -1]], account.subTeam!.Values);
        Assert.Equal("[0]", Json.Write(paper.Heard[^1].Param["changed"]));
    }

    [Fact]
    public void After_a_refusal_the_teams_of_the_server_count_again()
    {
        string problem = "";
        TeamCommits.Refused += (_, words) => problem = words;
        paper.Answer = static (_, _) => """{"error":"No.","team":{"t0":[2]},"subTeam":{"s0":[-1,-1,-1,-1,-1]}}""";
        Change(3, 10);
        Wait();
        Assert.Equal(("No.", -1), (problem, Data.userData!.units![0].defender));
        Assert.Equal([2], Team);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("No.", false)]
    public void What_depends_on_the_teams_waits_until_the_line_is_back_and_is_not_sent_after_a_refusal(string error, bool isSent)
    {
        paper.Answer = static (_, _) => "~";
        Change(3, 10);
        bool areKnown = false;
        Routine waiting = CoroutineHub.GetInstance().StartRoutine(TeamCommits.AwaitServer(() => areKnown = true));
        player.Wait(20);
        Assert.Equal((false, false), (waiting.IsDone, areKnown));
        paper.Answer = (command, param) => Agree(command, param).Replace("\"error\":\"\"", $"\"error\":\"{error}\"");
        player.Wait(2);
        Assert.Equal((true, isSent), (waiting.IsDone, areKnown));
    }

    [Fact]
    public void Whoever_gives_up_waiting_for_the_teams_sends_nothing_that_depends_on_them()
    {
        paper.Answer = static (_, _) => "~";
        Change(3, 10);
        CoroutineHub.GetInstance().StartRoutine(TeamCommits.AwaitServer(static () => Assert.Fail("It is sent.")));
        player.Wait(1);
        Vellmarch.Session.Net.Server.GiveUp();
        paper.Answer = Agree;
        Wait();
        player.Wait(1);
    }

    [Theory]
    [InlineData(Request.ServerFault, "refused")]
    [InlineData(Request.OldInvitation, "to the title")]
    public void A_server_that_takes_no_teams_says_why_and_one_that_no_longer_knows_the_player_leads_to_the_title(string why, string told)
    {
        string heard = "";
        Vellmarch.Session.Net.Server.Refusing = _ => heard = "refused";
        Vellmarch.Session.Net.Server.LineLost = _ => heard = "to the title";
        paper.Answer = (_, _) => $"!{why}";
        Change(3, 10);
        CoroutineHub.GetInstance().StartRoutine(TeamCommits.AwaitServer(static () => Assert.Fail("It is sent.")));
        player.WaitUntil("the reason", () => heard != "");
        Assert.Equal(told, heard);
    }

    [Fact]
    public void A_legion_takes_its_units_from_the_others()
    {
        Account("""{"UID":"u1","legionTeam":{"t0":[1,-1,2],"t1":[3]},"units":[{"id":1},{"id":2},{"id":3}]}""");
        TeamCommits.Set(TeamKind.Legion, 1, TeamKind.Legion[Data.userData, 1].Put(2, 6).Team);
        Assert.Equal([1, -1, -1], Data.userData!.legionTeam!["t0"]!);
        Assert.Equal([3, -1, 2, -1, -1, -1, -1, -1], Data.userData.legionTeam["t1"]!);
    }

    [Fact]
    public void A_supporter_leaves_whatever_else_they_did_in_all_teams()
    {
        Account("""{"UID":"u1","team":{"t0":[1,2],"t1":[1,3],"t2":[3]},"units":[{"id":1,"defender":4},{"id":2},{"id":3},{"id":4,"vanguard":1}]}""");
        Change(3, 10);
        UserDataObject account = Data.userData!;
        Assert.Equal([[1, 2], [1], [1]], account.team!.Values);
        Assert.All(account.subTeam!.Values, static behind => Assert.Equal(3, behind![0]));
        Assert.Equal((-1, 3), (account.units![3].vanguard, account.units[0].defender));
        Change(3, 1);
        Assert.Equal([1, 3], Team);
        Assert.Equal(-1, account.units[2].vanguard);
    }
}
