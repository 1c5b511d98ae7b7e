using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Server;
using Vellmarch.Server.Gateway;

namespace Vellmarch.Tests.Server;

/// <summary>
/// Other tests would take the threads of a server that runs beside them in the same process, and only their delays would be measured.
/// </summary>
[CollectionDefinition("Alone", DisableParallelization = true)]
public class AloneCollection;

/// <summary>A client that sends too much holds up nobody else.</summary>
[Collection("Alone")]
public sealed class FloodTests : RealWorld
{
    /// <summary>The longest that anybody else may wait. It takes a tenth of this, or a third on a very busy machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    protected override bool BelievesVictories => false;

    [Theory, InlineData("large"), InlineData("long list"), InlineData("empty orders"), InlineData("everybody")]
    public async Task A_flood_of_requests_holds_nobody_up(string kind)
    {
        using TestClient rude = await Client(packed: true).Join(), other = await Player();
        await rude.Call("CreateAvatar", SmallWorld.Figure());
        await other.Call("GetServerTime");
        if (kind == "empty orders")
        {
            await rude.Call("CreateStage", new
            {
                region = 1, questID = 1, difficulty = 0, userUnits = new Dictionary<string, int[]> { [rude.UID] = [0] },
            });
            await rude.Call("ConfirmCreateStage");
        }
        (string command, string text, int requests, string answer) = kind switch
        {
            "large" => (
                "GetServerTime", $$"""{"token":1,"a":[{{string.Join(',', Enumerable.Repeat("[]", 2_000_000))}}]}""", 20, "error_BadRequest"),
            "long list" => ("BuyActivityItems", Json.Write(new
            {
                token = 1, activityID = 1, shopID = new int[60_000], amount = new int[60_000],
            }), 20, "error_BadRequest"),
            "empty orders" => ("CommitBattleResult", Json.Write(new
            {
                token = 1, areaID = 1, areaProgress = 1, result = "true", retry = "false", skillLog = "[]", turnCount = 1,
                orders = Packed.Write(Enumerable.Repeat(new { }, 340_000)),
            }), 20, "error_NotWon"),
            _ => ("FetchUserData", Json.Write(Enumerable.Range(0, 100).ToDictionary(static i => $"f{i}", _ => (object)other.UID)
                .Append(new("token", 1)).ToDictionary()), 200, "["),
        };
        string packed = rude.Pack(text);
        Task<TestClient.Reply[]> flood = Task.WhenAll(Enumerable.Range(0, requests).Select(_ => rude.SendPacked(command, packed)));
        TimeSpan longest = TimeSpan.Zero;
        while (!flood.IsCompleted)
        {
            long begun = Stopwatch.GetTimestamp();
            await other.Call("GetAvatarData");
            longest = TimeSpan.FromTicks(Math.Max(longest.Ticks, Stopwatch.GetElapsedTime(begun).Ticks));
        }
        // Only some of a player's requests may wait for the others.
        Assert.All((await flood).Where(static reply => reply.Error != "error_TooMuch"),
            reply => Assert.StartsWith(answer, reply.Error ?? reply.Text));
        Assert.InRange(longest, TimeSpan.Zero, Patience);
    }

    [Theory, InlineData("ids of nobody"), InlineData("proofs of no account")]
    public async Task Long_words_are_not_kept(string kind)
    {
        const int Times = 150, Letters = 240_000;
        using TestClient rude = await Player();
        string word = new('x', Letters);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < Times; i++)
        {
            if (kind == "ids of nobody")
            {
                await rude.Call("FetchAvatarData", new { f0 = i + word });
                continue;
            }
            await rude.OpenSession();
            await rude.Send("GetServerTime", Json.Write(new { token = 1, checkTransferID = i + word }));
        }
        long most = Times / 4 * Letters * sizeof(char);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, most);
    }

    [Fact]
    public void Only_some_of_many_large_records_are_kept_in_memory()
    {
        const int Records = 500, Letters = 100_000;
        long before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < Records; i++)
            Server.Parts.Database.Do(work => work.Get<PushData>($"U{i}").PushID = new string('x', Letters));
        // Each is there twice: as an object, and as it was stored.
        const long All = 2L * Records * Letters * sizeof(char);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, All / 2);
    }

    [Fact]
    public async Task Whoever_gets_no_answer_since_too_many_are_unread_asks_for_it_again()
    {
        using TestClient player = await Player();
        const int Number = 4711;
        Task<TestClient.Reply> Buy() => player.Call("BuyFriendCap", repeated: Number);
        int gems = (await Account(player)).gem;
        using (Server.Parts.Limits.Answers.AttemptAcquire("127.0.0.1", Limits.MostUnread))
            await Assert.ThrowsAsync<HttpRequestException>(Buy);
        Assert.InRange((await Account(player)).gem, 0, gems - 1);
        int left = (await Account(player)).gem;
        Assert.Null((await Buy()).Error);
        Assert.Equal(left, (await Account(player)).gem);
    }

    [Fact]
    public async Task One_client_does_not_take_all_connections()
    {
        const int Most = 1000;
        List<Socket> all = await Connect(Server.Address, Most + 20);
        // The server says nothing, so there is only something to read when it has ended the connection.
        for (int i = 0; i < 200 && CountOpen() > Most; i++)
            await Task.Delay(100);
        Assert.Equal(Most, CountOpen());
        all.ForEach(static one => one.Dispose());

        int CountOpen() => all.Count(static one => one.Connected && !one.Poll(0, SelectMode.SelectRead));
    }

    [Fact]
    public async Task Players_behind_a_proxy_do_not_share_the_connections_of_one()
    {
        await using GameServer server = await GameServer.StartAsync(new ServerOptions
        {
            DataFolder = Path.Combine(DataFolder, "other"), ContentFolder = ContentFolder, AssetsFolder = AssetsFolder,
            PublicAddress = new Uri("https://hills.example"),
        });
        List<Socket> others = await Connect(server.Address, 1000);
        using TestClient player = new(server.Address, server.Keys);
        Assert.Null((await player.Call("GetClientInfo")).Error);
        others.ForEach(static one => one.Dispose());
    }

    [Fact]
    public async Task Nobody_fills_the_disk_with_complaints()
    {
        long letters = 0;
        await using GameServer server = await GameServer.StartAsync(new ServerOptions
        {
            DataFolder = Path.Combine(DataFolder, "other"), ContentFolder = ContentFolder, AssetsFolder = AssetsFolder,
            Complain = line => Interlocked.Add(ref letters, line.Length),
        });
        using TestClient rude = new(server.Address, server.Keys);
        // No such name can be read.
        rude.Headers.TryAddWithoutValidation("Host", "xn--");
        for (int i = 0; i < 3000; i++)
            (await rude.PostRaw("GetServerTime", new StringContent("{}"))).Dispose();
        Assert.InRange(letters, 1 << 19, 5 << 18);
    }

    [Fact]
    public async Task Little_is_taken_of_requests_before_their_turn_comes()
    {
        const int Count = 250, Length = 500_000;
        List<Socket> all = await Connect(Server.Address, Count);
        byte[] beginning = Encoding.ASCII.GetBytes(
            $"POST /Login HTTP/1.1\r\nHost: {Server.Address.Authority}\r\nContent-Length: {Length}\r\n"
            + $"X-Application-Id: {Server.Keys.ApplicationId}\r\nX-REST-API-Key: {Server.Keys.RestKey}\r\n\r\n"
            + "{\"param\":\"" + new string('a', Length - 100));
        long before = GC.GetTotalMemory(forceFullCollection: true);
        Task sending = Task.WhenAll(all.Select(one => one.SendAsync(beginning)));
        await Task.WhenAny(sending, Task.Delay(TimeSpan.FromSeconds(5)));
        await Task.Delay(TimeSpan.FromSeconds(1));
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, (long)Count * Length / 2);
        all.ForEach(static one => one.Dispose());
        await Record.ExceptionAsync(() => sending);
    }

    private static async Task<List<Socket>> Connect(Uri address, int count)
    {
        List<Socket> all = [];
        for (int i = 0; i < count; i++)
        {
            all.Add(new Socket(SocketType.Stream, ProtocolType.Tcp));
            await Record.ExceptionAsync(() => all[^1].ConnectAsync(address.Host, address.Port));
        }
        return all;
    }

    [Fact]
    public async Task Sessions_without_a_login_make_room_for_new_ones()
    {
        using TestClient player = await Player(), idle = Client();
        await idle.OpenSession();
        for (int i = 0; i < 10_000; i++)
            Server.Parts.Sessions.Open();
        Assert.Equal("401", (await idle.Send("GetServerTime", """{"token":1}""")).Error);
        Assert.Null((await player.Send("GetUserData", """{"token":1}""")).Error);
    }
}
