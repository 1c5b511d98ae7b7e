using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Server;

namespace Vellmarch.Tests.Server;

/// <summary>
/// Other tests would take the threads of a server that runs beside them in the same process, and only their delays would be measured.
/// </summary>
[CollectionDefinition("Alone", DisableParallelization = true)]
public class AloneCollection;

/// <summary>A client that sends as much as it may holds up nobody else.</summary>
[Collection("Alone")]
public sealed class FloodTests : RealWorld
{
    /// <summary>The longest that anybody else may wait. It takes a tenth of this, or a third on a very busy machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    protected override bool BelievesVictories => false;

    [Fact]
    public async Task Others_are_served_while_whole_accounts_are_read()
    {
        using TestClient rude = await Client(packed: true).Join(), other = await Player();
        Dictionary<string, object> asked = Enumerable.Range(0, 100).ToDictionary(static i => $"f{i}", _ => (object)other.UID);
        asked["token"] = 1;
        string packed = rude.Pack(Json.Write(asked));
        TimeSpan longest = TimeSpan.Zero;
        foreach (TestClient.Reply reply in await Flood(200, () => rude.SendPacked("FetchUserData", packed), async () =>
        {
            long begun = Stopwatch.GetTimestamp();
            await other.Call("GetAvatarData");
            longest = TimeSpan.FromTicks(Math.Max(longest.Ticks, Stopwatch.GetElapsedTime(begun).Ticks));
        }))
            Assert.StartsWith(reply.Error is null ? "[" : Refusal.TooMuch, reply.Text);
        Assert.InRange(longest, TimeSpan.Zero, Patience);
    }

    [Fact]
    public async Task Others_are_served_many_times_while_reported_battles_are_checked()
    {
        const int Battles = 20;
        using TestClient rude = await Client(packed: true).Join(), other = await Player();
        await rude.Call("CreateAvatar", SmallWorld.Figure());
        await rude.Call("CreateStage", new
        {
            region = 1, questID = 1, difficulty = 0, userUnits = new Dictionary<string, int[]> { [rude.UID] = [0] },
        });
        await rude.Call("ConfirmCreateStage");
        string packed = rude.Pack(Json.Write(new
        {
            token = 1, areaID = 1, areaProgress = 1, result = "true", retry = "false", skillLog = "[]", turnCount = 1,
            orders = Packed.Write(Enumerable.Repeat(new { }, 340_000)),
        }));
        int served = 0;
        foreach (TestClient.Reply reply in await Flood(Battles, () => rude.SendPacked("CommitBattleResult", packed), async () =>
        {
            await other.Call("GetAvatarData");
            served++;
        }))
            Assert.Contains(reply.Error, (string[])["error_NotWon", Refusal.TooMuch]);
        // Whoever had to wait for a whole check each time would be served about once for each battle.
        Assert.InRange(served, 5 * Battles, int.MaxValue);
    }

    [Fact]
    public async Task Little_is_taken_of_requests_before_their_turn_comes()
    {
        const int Count = 250, Length = 500_000;
        List<Socket> all = [];
        for (int i = 0; i < Count; i++)
        {
            all.Add(new Socket(SocketType.Stream, ProtocolType.Tcp));
            await all[^1].ConnectAsync(Server.Address.Host, Server.Address.Port);
        }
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

    /// <summary>Sends many requests at once, and does something else again and again until all are answered.</summary>
    private static async Task<TestClient.Reply[]> Flood(int requests, Func<Task<TestClient.Reply>> send, Func<Task> meanwhile)
    {
        Task<TestClient.Reply[]> flood = Task.WhenAll(Enumerable.Range(0, requests).Select(_ => send()));
        while (!flood.IsCompleted)
            await meanwhile();
        return await flood;
    }
}
