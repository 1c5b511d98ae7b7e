/*
 * Checks ServerUtil.RESTCall, which opens sessions, repeats requests and numbers them with tokens,
 * against a PaperServer routed in by the constructor. Call runs one command to its end and returns
 * the filled response; tests that need a call still under way start a routine instead. Many
 * assertions compare tokens in server.Heard: the same token marks a repeated order, a different
 * one a new order. Indexes into Heard count the CreateSession request, which comes before the
 * first command of a test.
 */
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Session.Net;

public class ServerUtilTests : ClientTest
{
    private readonly PaperServer server = new();

    public ServerUtilTests()
    {
        Transfer.Route(server);
        ClientData.instance.LocalDataCache = new LocalDataCacheObject { seqID = "u1" };
    }

    private ServerResponseObject Call(string command, Dictionary<string, object?>? param = null)
    {
        ServerResponseObject output = new();
        Finish(ServerUtil.RESTCall(command, param ?? [], output));
        return output;
    }

    [Fact]
    public void The_first_call_opens_a_session_and_every_call_says_who_asks()
    {
        server.Answer = (_, _) => "[1]";
        ClientData.instance.TransferID = "proof";
        ServerResponseObject reply = Call("GetShopContent");
        Assert.Equal(("[1]", false), (reply.Result, reply.IsFailed));
        Assert.Equal(["CreateSession", "GetShopContent"], server.Heard.Select(heard => heard.Command));
        // Opening a session sends nothing but a token. The test passes no parameters for the
        // command either, so RESTCall itself adds who asks.
        Assert.Equal(["token"], server.Heard[0].Param.Keys);
        Dictionary<string, object?> param = server.Heard[1].Param;
        Assert.Equal(("u1", Release.Version, "proof"), (param["UID"], param["ClientVersion"], param["checkTransferID"]));
        // Tokens go up by one from request to request, and the session request uses one as well.
        Assert.Equal((int)server.Heard[0].Param["token"]! + 1, param["token"]);

        Call("GetShopContent");
        // Three and not four: the second call uses the session that is already open.
        Assert.Equal(3, server.Heard.Count);
        // One second past EXPIRE_SEC the client gives the session up by its own clock, although
        // the server still knows it. The next call therefore opens a new one, at index 3.
        Clock.SetNow(Clock.Now.AddSeconds(ServerUtil.EXPIRE_SEC + 1));
        Assert.False(ServerUtil.IsLogin());
        Call("GetShopContent");
        Assert.Equal("CreateSession", server.Heard[3].Command);
    }

    [Fact]
    public void A_forgotten_session_is_renewed_once_and_the_command_repeated_with_its_token()
    {
        Call("BuyStuff");
        server.ForgetSessions();
        Assert.False(Call("BuyStuff").IsFailed);
        Assert.Equal(["BuyStuff", "CreateSession", "BuyStuff"], server.Heard.TakeLast(3).Select(heard => heard.Command));
        // Of the last three requests, the first is the try that was answered with 401 and the last
        // is its repetition under the new session. An equal token keeps it one order.
        Assert.Equal(server.Heard[^3].Param["token"], server.Heard[^1].Param["token"]);

        // Now the command is refused under the renewed session too. As a call renews its session
        // once, it ends with 401 instead of going round for ever.
        server.Answer = (_, _) => "!401";
        ServerResponseObject refused = Call("BuyStuff");
        Assert.Equal(("401", true), (refused.Result, refused.IsFailed));
    }

    /// <summary>
    /// What follows "!" is passed on as the result. What follows "?" arrives unenciphered and
    /// cannot be read, which gives error_JsonParse. Neither is a disconnect, because the server did
    /// answer.
    /// </summary>
    [Theory]
    [InlineData("!error_notInAGuild", "error_notInAGuild")]
    [InlineData("?not enciphered", "error_JsonParse")]
    [InlineData("?AAAA", "error_JsonParse")]
    public void Refusals_and_garbled_replies_end_the_call_with_a_word(string answer, string word)
    {
        server.Answer = (_, _) => answer;
        ServerResponseObject reply = Call("GetGuildList");
        Assert.Equal((word, true, false), (reply.Result, reply.IsFailed, reply.IsDisconnect));
    }

    [Fact]
    public void A_server_that_is_away_is_told_apart()
    {
        // With no route the request cannot connect. That is a failure as well, and IsDisconnect is
        // what tells it from a refusal.
        Transfer.Route(null);
        ServerResponseObject reply = Call("GetServerTime");
        Assert.Equal(("errorConnectFail", true, true), (reply.Result, reply.IsFailed, reply.IsDisconnect));
    }

    [Fact]
    public void The_log_tells_once_that_a_server_is_away_and_once_that_it_is_back()
    {
        // Succeeds first, so that the listener starts with a server that was within reach.
        Call("GetServerTime");
        List<string> lines = [];
        Log.Written += Keep;
        server.Answer = static (_, _) => "~";
        for (int i = 0; i < 3; i++)
            Assert.True(Call("GetServerTime").IsDisconnect);
        Assert.Single(lines, static line => line.Contains("cannot be reached"));
        // Keeps the number of lines, because a fourth failure may add no line of whatever wording.
        // It also marks where the search for the line about the return begins.
        int told = lines.Count;
        Assert.True(Call("GetServerTime").IsDisconnect);
        Assert.Equal(told, lines.Count);
        server.Answer = static (_, _) => "";
        Call("GetServerTime");
        // Log.Written outlives the test, so its handler is taken off again.
        Log.Written -= Keep;
        Assert.Single(lines.Skip(told), static line => line.Contains("The server is back"));

        void Keep(LogLevel level, string text) => lines.Add(text);
    }

    [Fact]
    public void A_request_that_stands_still_is_sent_again_with_the_same_bytes()
    {
        int asked = 0;
        server.Answer = (_, _) =>
        {
            // Only answers that never come are not waited for.
            Patience = ++asked < 3 ? 5 : 100;
            return asked < 3 ? null : "late";
        };
        // Two tries are left unanswered and the third gets "late". Heard then holds four requests:
        // CreateSession, which does not reach Answer, and three tries with a single token.
        Assert.Equal("late", Call("DrawGacha").Result);
        Assert.Equal(4, server.Heard.Count);
        Assert.Single(server.Heard.Skip(1).Select(heard => heard.Param["token"]).Distinct());
    }

    [Fact]
    public void Who_tries_again_after_a_lost_answer_does_not_buy_twice()
    {
        // Uses up the two losses on the two orders that follow, so the client does not know
        // whether either was carried out.
        int lost = 2;
        server.Answer = (_, _) => lost-- > 0 ? "~" : "";
        Assert.True(Buy(1).IsDisconnect);
        Assert.True(Buy(2).IsDisconnect);
        Assert.False(Call("GetServerTime").IsFailed);
        // This repeats the lost order for item 1 and has to reuse its token, although another
        // order and another command came in between. It is answered, so the next purchase is a new
        // order. The tokens run a, b, a, c, which makes three different ones.
        Buy(1);
        Buy(1);
        object?[] tokens = [.. server.Heard.Where(heard => heard.Command == "BuyStuff").Select(heard => heard.Param["token"])];
        Assert.Equal(tokens[0], tokens[2]);
        Assert.Equal(3, tokens.Distinct().Count());

        ServerResponseObject Buy(int item) => Call("BuyStuff", new() { ["itemID"] = item });
    }

    [Fact]
    public void An_order_that_is_repeated_keeps_its_number_when_the_account_arrives_in_between()
    {
        bool isLost = true;
        server.Answer = (command, _) => command == "BuyStuff" && isLost ? "~" : "{}";
        Reply<UserDataObject> reply = new();
        CoroutineHub.GetInstance().StartRoutine(
            Vellmarch.Session.Net.Server.Ask(new BuyStuff { itemType = 0, itemID = 1, itemCount = 1 }, reply));
        // Waits until the first try has been heard and has ended, so that GetUserData goes out
        // between two tries of the same Ask. The arriving account may not turn the next try into a
        // new order.
        StepUntil(() => Orders().Length > 0 && !ServerUtil.IsBusy);
        Assert.False(Call("GetUserData").IsFailed);
        isLost = false;
        StepUntil(() => reply.IsGood);
        Assert.True(Orders().Length > 1);
        Assert.Single(Orders().Distinct());
    }

    [Fact]
    public void An_account_that_was_asked_for_earlier_does_not_tell_what_became_of_an_order()
    {
        Call("GetServerTime");
        bool isHeard = false;
        // Until isHeard is set, the account request hangs and the order loses its answer;
        // afterwards both are answered.
        server.Answer = (command, _) => command == "GetUserData" ? isHeard ? "{}" : null : isHeard ? "" : "~";
        Routine account = CoroutineHub.GetInstance().StartRoutine(ServerUtil.RESTCall("GetUserData", [], new()));
        // The third request is GetUserData, after CreateSession and GetServerTime. Waiting for it
        // makes sure that the account was asked for before the order.
        StepUntil(() => server.Heard.Count >= 3, 0.001f);
        Assert.True(Call("BuyStuff").IsDisconnect);
        isHeard = true;
        StepUntil(static () => !ServerUtil.IsBusy);
        // The account has arrived after the lost order but was asked for before it, so it cannot
        // show whether the order went through. The repetition must keep the token.
        Call("BuyStuff");
        Assert.True(Orders().Length > 1);
        Assert.Single(Orders().Distinct());
    }

    private object?[] Orders() =>
        [.. server.Heard.Where(static heard => heard.Command == "BuyStuff").Select(static heard => heard.Param["token"])];

    [Fact]
    public void Who_presses_again_before_the_answer_has_come_does_not_buy_twice()
    {
        Call("GetServerTime");
        server.Answer = static (_, _) => null;
        Routine first = CoroutineHub.GetInstance().StartRoutine(ServerUtil.RESTCall("BuyStuff", [], new()));
        StepUntil(() => server.Heard.Count >= 3, 0.001f);
        // Ends the call while its request is unanswered. That has to free ServerUtil for the next
        // call and still leave the order open.
        first.Stop();
        Assert.False(ServerUtil.IsBusy);
        server.Answer = static (_, _) => "";
        Call("BuyStuff");
        // Index 2 is the abandoned order and index 3 its repetition with the same token. Once that
        // is answered, the order at index 4 is a new one.
        Assert.Equal(server.Heard[2].Param["token"], server.Heard[3].Param["token"]);
        Call("BuyStuff");
        Assert.NotEqual(server.Heard[3].Param["token"], server.Heard[4].Param["token"]);
    }

    /// <summary>
    /// A reply that cannot be read leaves the outcome as unknown as one that is lost. Both cases
    /// expect the same token for the repetition, even after another command has succeeded in
    /// between.
    /// </summary>
    [Theory]
    [InlineData("~")]
    [InlineData("?scribble")]
    public void A_spoilt_answer_counts_as_a_lost_one_whatever_else_is_asked_meanwhile(string answer)
    {
        bool spoils = true;
        server.Answer = (command, _) => command == "BuyStuff" && spoils ? answer : "";
        Assert.True(Buy().IsFailed);
        Assert.False(Call("FetchAvatarData").IsFailed);
        spoils = false;
        Buy();
        object?[] tokens = [.. server.Heard.Where(heard => heard.Command == "BuyStuff").Select(heard => heard.Param["token"])];
        Assert.Equal(2, tokens.Length);
        Assert.Equal(tokens[0], tokens[1]);

        ServerResponseObject Buy() => Call("BuyStuff", new() { ["itemID"] = 1 });
    }

    [Fact]
    public void Secrets_and_letters_never_reach_the_log()
    {
        List<string> lines = [];
        // Listening starts before the login, so that the password and the transfer ID travel while
        // lines are collected.
        Log.Written += Keep;
        ServerResponseObject output = new();
        server.Answer = (command, _) => command == "GetTransferID" ? "transfer secret" : "{}";
        Finish(ServerUtil.LoginProcessing("u1", output));
        Call("GetUserData");
        Call("SetTransferAccount", new() { ["transferID"] = "transfer secret" });
        Call("SendLetter", new() { ["text"] = "Dear Ann", ["to"] = new[] { "Ann" }, ["count"] = 41 });
        // A refusal can be free text with a name in it. The caller has to receive it in full,
        // while the log may not show it.
        server.Answer = (_, _) => "!Ann is on an errand.";
        Assert.Equal("Ann is on an errand.", Call("SetTeams").Result);
        server.Answer = (_, _) => "{}";
        Call("GetUserData");
        Log.Written -= Keep;
        // Shows that the letter is logged, with its number 41; otherwise the missing name below
        // would prove nothing.
        Assert.Contains(lines, static line => line.Contains("SendLetter") && line.Contains("41"));
        Assert.DoesNotContain(lines, static line => line.Contains("Ann"));
        string secret = ClientData.instance.LocalDataCache!.deviceID;
        // The two secrets must really have been sent, as password and as checkTransferID, for
        // their absence from the log to mean something.
        Assert.Equal(secret, server.Heard.First(heard => heard.Command == "Login").Param["password"]);
        Assert.Equal("transfer secret", server.Heard[^1].Param["checkTransferID"]);
        Assert.DoesNotContain(lines, line => line.Contains(secret) || line.Contains("transfer secret"));

        void Keep(LogLevel level, string text) => lines.Add(text);
    }
}
