/*
 * Drives Server.Ask from a request record to the Ending of its Reply, with a PaperServer playing
 * the remote side. The constructor routes Transfer to it and turns the static callbacks of Server
 * into words in seen, so that a test can compare what the player would be shown, in order. Ask
 * runs a request to its end through Finish; tests that need requests to overlap start a routine or
 * advance the enumerator themselves.
 */
using Vellmarch.Engine.Net;
using Vellmarch.Server.Gateway;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Session.Net;

using Server = Vellmarch.Session.Net.Server;

public sealed class AskTests : ClientTest
{
    private readonly PaperServer paper = new();
    private readonly List<string> seen = [];

    public AskTests()
    {
        Transfer.Route(paper);
        ClientData.instance.LocalDataCache = new LocalDataCacheObject { seqID = "u1" };
        Server.Covering = isCovered => seen.Add(isCovered ? "cover" : "uncover");
        Server.LineLost = words => seen.Add("lost");
        Server.Delaying = isLong => seen.Add(isLong ? "question" : "no question");
    }

    /// <summary>
    /// The callbacks are static and would outlive the test, so that a later one would write into
    /// this list. They are cleared before the base class cleans up.
    /// </summary>
    public override void Dispose()
    {
        (Server.Covering, Server.LineLost, Server.Delaying) = (null, null, null);
        base.Dispose();
    }

    private Reply<T> Ask<T>(Request<T> request) where T : class
    {
        Reply<T> reply = new();
        Finish(Server.Ask(request, reply));
        return reply;
    }

    /// <summary>
    /// Comparing the sorted names works in both directions: a concrete request type without a
    /// command fails, and so does a command that has no type or is listed twice.
    /// </summary>
    [Fact]
    public void Every_record_has_its_command() => Assert.Equal(
        typeof(Request).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(Request)))
            .Select(Request.NameOf).Order(),
        CommandList.All.Select(static command => command.Name).Order());

    [Fact]
    public void Parameters_travel_in_order_and_without_those_that_are_null()
    {
        // difficulty is not set here but travels as 0, because 0 is not null.
        Assert.Equal(
            """{"region":1,"questID":2,"difficulty":0,"userUnits":{"u1":[2001]}}""",
            Json.Write(new CreateStage { region = 1, questID = 2, userUnits = new() { ["u1"] = [2001] } }.Parameters()));
        // Login differs: its unset pushID is sent as null instead of being left out.
        Assert.Equal(
            """{"UID":"u1","password":"p","pushID":null}""", Json.Write(new Login { UID = "u1", password = "p" }.Parameters()));
    }

    [Fact]
    public void A_good_reply_has_its_value_and_no_flicker()
    {
        paper.Answer = static (_, _) => """{"UID":"u1","gem":7}""";
        // The first call also has to open the session. Its traces are cleared, so the second one
        // shows what a quick call displays, which must be nothing.
        Ask(new GetUserData());
        seen.Clear();
        Reply<UserDataObject> reply = Ask(new GetUserData());
        Assert.Equal((7, null, Ending.Good), (reply.Value!.gem, reply.Refusal, reply.Ending));
        Assert.Empty(seen);
    }

    /// <summary>
    /// One refusal in several forms: as plain reply text, as the outer error that PaperServer fills
    /// after a "!", and as JSON with error, errorMsg or msg. The reply ends with the same word, and
    /// the accompanying code 3 is dropped.
    /// </summary>
    [Theory]
    [InlineData("error_NoGems", "error_NoGems")]
    [InlineData("!error_NoGems", "error_NoGems")]
    [InlineData("!-12", "-12")]
    [InlineData("""{"error":"error_NoGems"}""", "error_NoGems")]
    [InlineData("""{"errorMsg":"error_NoGems"}""", "error_NoGems")]
    [InlineData("""{"code":3,"msg":"error_NoGems"}""", "error_NoGems")]
    [InlineData("!eyJtc2ciOiJlcnJvcl9Ob0dlbXMiLCJhY3QiOjE2fQ==", "error_NoGems")]
    public void All_forms_of_refusal_read_the_same(string answer, string word)
    {
        paper.Answer = (_, _) => answer;
        Reply<UserDataObject> reply = Ask(new GetUserData());
        Assert.Equal((word, Ending.Refused), (reply.Refusal?.Word, reply.Ending));
        Assert.NotEqual("", reply.Refusal!.Caption);
        Assert.Null(reply.Value);
    }

    /// <summary>
    /// In the first case the line is back after 50 seconds, before GiveUp is called at 65, so the
    /// call ends well. In the second it stays away and the call ends as Lost; the longer wait shows
    /// as a fourth question.
    /// </summary>
    [Theory]
    [InlineData(50, Ending.Good, new[] { "cover", "question", "question", "question", "no question", "uncover" })]
    [InlineData(
        float.PositiveInfinity, Ending.Lost, new[] { "cover", "question", "question", "question", "question", "no question", "uncover" })]
    public void A_lost_line_is_tried_until_it_is_back_or_the_player_gives_up(float comesBack, Ending ending, string[] shown)
    {
        double began = Clock.RealTime;
        paper.Answer = (_, _) => Clock.RealTime - began < comesBack ? "~" : "done";
        Tween.After(this, "patience", 65, Server.GiveUp).InRealTime = true;
        Reply<string> reply = Ask(new BuyUnitCap());
        Assert.Equal(ending, reply.Ending);
        Assert.Equal(shown, seen);
        // One token for all tries is what lets a server recognise a repeated purchase instead of
        // carrying it out again.
        Assert.Single(
            paper.Heard.Where(static heard => heard.Command == "BuyUnitCap").Select(static heard => heard.Param["token"]).Distinct());
    }

    [Fact]
    public void An_account_is_overtaken_by_whatever_changes_it_on_its_way()
    {
        bool mayCome = false;
        // Null makes PaperServer leave the request unanswered, so the account stays on its way
        // while other commands pass it, until mayCome is set.
        paper.Answer = (command, _) => command == "GetUserData" && !mayCome ? null : "{}";
        Reply<UserDataObject> account = new();
        Routine asking = CoroutineHub.GetInstance().StartRoutine(Server.AskQuietly(new GetUserData(), account));
        Loop.Step(0.1f);
        // GetActivityNow passes the waiting account without overtaking it. BuyUnitCap changes the
        // account and so marks the reply as overtaken, even though that reply has already arrived.
        Ask(new GetActivityNow());
        mayCome = true;
        StepUntil(() => asking.IsDone);
        Assert.False(account.IsOvertaken);
        Ask(new BuyUnitCap());
        Assert.True(account.IsOvertaken);
    }

    /// <summary>
    /// After "ok" the command is repeated and succeeds. After -2 the reason stays the
    /// error_LoginFirst of the command, while a refusal in words, such as error_AccountMoved, takes
    /// its place.
    /// </summary>
    [Theory]
    [InlineData("ok", Ending.Good, null)]
    [InlineData("!-2", Ending.Unknown, "error_LoginFirst")]
    [InlineData("!error_AccountMoved", Ending.Unknown, "error_AccountMoved")]
    public void Whom_the_server_has_forgotten_logs_in_again_or_goes_to_the_title(string welcome, Ending ending, string? reason)
    {
        bool isKnown = false;
        paper.Answer = (command, _) =>
        {
            isKnown |= command == "Login" && welcome == "ok";
            return command == "Login" ? welcome : isKnown ? "done" : "!error_LoginFirst";
        };
        Reply<string> reply = Ask(new BuyUnitCap());
        Assert.Equal((ending, reason), (reply.Ending, reply.Refusal?.Word));
        Assert.Equal(ending == Ending.Unknown, seen.Contains("lost"));
    }

    /// <summary>Outside the lobby one box shows both.</summary>
    [Fact]
    public void The_question_whether_to_wait_is_gone_before_the_player_hears_that_the_server_has_forgotten_them()
    {
        double began = Clock.RealTime;
        // For 20 seconds the replies are lost, long enough for the question to appear. After that
        // both the command and the login are refused, so "no question" has to come before "lost".
        paper.Answer = (command, _) => Clock.RealTime - began < 20 ? "~" : command == "Login" ? "!-2" : "!error_LoginFirst";
        Assert.Equal(Ending.Unknown, Ask(new BuyUnitCap()).Ending);
        Assert.Equal(["cover", "question", "no question", "lost", "uncover"], seen);
    }

    [Fact]
    public void A_second_press_is_ignored_until_the_first_is_answered()
    {
        Reply<string> first = new(), second = new();
        // Advanced by hand for a single step, so that the first request is under way but
        // unanswered when the second is made.
        System.Collections.IEnumerator waiting = Server.Ask(new BuyUnitCap(), first);
        Assert.True(waiting.MoveNext());
        Finish(Server.Ask(new BuyUnitCap(), second));
        Assert.Equal((Ending.Open, Ending.Ignored), (first.Ending, second.Ending));
        ((IDisposable)waiting).Dispose();
        // Disposing the unfinished enumerator above has to release the command; otherwise this
        // third press would be ignored like the second.
        Assert.True(Ask(new BuyUnitCap()).IsGood);
    }
}
