using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Threading.RateLimiting;
using Vellmarch.Server;
using Vellmarch.Server.Accounts;
using Vellmarch.Server.Gateway;

namespace Vellmarch.Tests.Server;

/// <summary>What one client may ask for, and what the server keeps of it.</summary>
public sealed class LimitTests : RealWorld
{
    /// <summary>The source of all clients of a test.</summary>
    private const string Here = "127.0.0.1";

    /// <summary>Packed requests are small, whatever they hold.</summary>
    [Theory]
    [InlineData(1, 2000, 0, true)]
    [InlineData(1, 2001, 0, false)]
    [InlineData(5, 1900, 0, true)]
    [InlineData(6, 1900, 0, false)]
    [InlineData(0, 0, 250_000, true)]
    [InlineData(0, 0, 270_000, false)]
    public async Task Requests_have_limits_for_lists_values_and_letters(int lists, int length, int letters, bool isRead)
    {
        using TestClient rude = Client(packed: true);
        await rude.OpenSession();
        string request = Json.Write(new { token = 1, lists = Enumerable.Repeat(new int[length], lists), word = new string('x', letters) });
        Assert.Equal(isRead ? null : Refusal.BadRequest, (await rude.Send("GetServerTime", request)).Error);
    }

    [Fact]
    public async Task Only_some_commands_of_a_player_wait_and_those_of_others_do_not()
    {
        using TestClient rude = await Player(), other = await Player();
        Task<TestClient.Reply>[] flood;
        using (Server.Parts.Limits.Commands.AttemptAcquire(rude.UID))
        {
            flood = [.. Enumerable.Range(0, 30).Select(_ => rude.Call("GetAvatarData"))];
            // All others wait, so the first answers are refusals. Without any, the test would never end.
            Task<TestClient.Reply> first = await Task.WhenAny(flood).WaitAsync(TimeSpan.FromMinutes(1));
            Assert.Equal(Refusal.TooMuch, (await first).Error);
            Assert.Null((await other.Call("GetAvatarData")).Error);
        }
        Assert.Contains(await Task.WhenAll(flood), static reply => reply.Error is null);
    }

    [Fact]
    public async Task Whoever_gets_no_answer_since_too_many_are_unread_asks_for_it_again()
    {
        using TestClient player = await Player();
        const int Number = 4711;
        Task<TestClient.Reply> Buy() => player.Call("BuyFriendCap", repeated: Number);
        int gems = (await Account(player)).gem;
        using (Server.Parts.Limits.Answers.AttemptAcquire(Here, Limits.MostUnread))
            await Assert.ThrowsAsync<HttpRequestException>(Buy);
        Assert.InRange((await Account(player)).gem, 0, gems - 1);
        int left = (await Account(player)).gem;
        Assert.Null((await Buy()).Error);
        Assert.Equal(left, (await Account(player)).gem);
    }

    [Fact]
    public async Task Whoever_has_all_connections_open_gets_no_further_one()
    {
        PartitionedRateLimiter<string> connections = Server.Parts.Limits.Connections;
        int most = FreeIn(connections);
        using TestClient early = await Player(), late = Client();
        // A connection counts as long as it is open.
        Assert.InRange(FreeIn(connections), 1, most - 1);
        using (connections.AttemptAcquire(Here, FreeIn(connections)))
        {
            // A connection that ends while it is made is an error of the socket.
            Exception? refused = await Record.ExceptionAsync(() => late.Call("GetClientInfo"));
            Assert.True(refused is HttpRequestException or SocketException, $"{refused}");
            Assert.Null((await early.Call("GetAvatarData")).Error);
        }
        Assert.Null((await late.Call("GetClientInfo")).Error);
    }

    [Fact]
    public async Task Players_behind_a_proxy_do_not_share_the_connections_of_one()
    {
        await using GameServer server = await GameServer.StartAsync(new ServerOptions
        {
            DataFolder = Path.Combine(DataFolder, "other"), ContentFolder = ContentFolder, AssetsFolder = AssetsFolder,
            PublicAddress = new Uri("https://hills.example"),
        });
        using TestClient player = new(server.Address, server.Keys);
        using (server.Parts.Limits.Connections.AttemptAcquire(Here, FreeIn(server.Parts.Limits.Connections)))
            Assert.Null((await player.Call("GetClientInfo")).Error);
    }

    private static int FreeIn(PartitionedRateLimiter<string> limit) => (int)limit.GetStatistics(Here)!.CurrentAvailablePermits;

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
    public async Task Sessions_without_a_login_make_room_for_new_ones()
    {
        using TestClient player = await Player(), idle = Client();
        await idle.OpenSession();
        for (int i = 0; i < 10_000; i++)
            Server.Parts.Sessions.Open();
        Assert.Equal("401", (await idle.Send("GetServerTime", """{"token":1}""")).Error);
        Assert.Null((await player.Send("GetUserData", """{"token":1}""")).Error);
    }

    [Theory]
    [InlineData(TransferIds.Length, null)]
    [InlineData(TransferIds.Length + 1, Refusal.BadRequest)]
    public async Task A_session_keeps_no_proof_that_is_longer_than_real_ones(int length, string? refusal)
    {
        using TestClient rude = Client();
        await rude.OpenSession();
        string proof = new('x', length);
        Assert.Equal(refusal, (await rude.Send("GetServerTime", Json.Write(new { token = 1, checkTransferID = proof }))).Error);
    }

    [Fact]
    public void Names_of_nobody_are_not_remembered()
    {
        Assert.InRange(CountKept(500, i =>
        {
            string name = $"nobody {i}";
            Assert.Null(Server.Parts.Database.Do(work => work.Find<UserDataObject>(name)));
            return name;
        }), 0, 10);
    }

    [Fact]
    public void Only_some_of_many_large_records_are_kept_in_memory()
    {
        const int Records = 500, Letters = 100_000;
        Assert.InRange(CountKept(Records, i => Server.Parts.Database.Do(work =>
        {
            PushData record = work.Get<PushData>($"U{i}");
            record.PushID = new string('x', Letters);
            return record;
        })), 1, Records / 2);
    }

    /// <summary>How many of the things are still held by somebody when the memory has been tidied up.</summary>
    private static int CountKept(int count, Func<int, object> make)
    {
        WeakReference[] made = [.. Enumerable.Range(0, count).Select(Make)];
        GC.Collect();
        return made.Count(static one => one.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Make(int i) => new(make(i));
    }
}
