using BenchmarkDotNet.Attributes;
using Vellmarch.Server;
using Vellmarch.Server.Arena;
using Vellmarch.Tests.Server;

namespace Vellmarch.Bench.Server;

/// <summary>
/// How long players wait for their own server: a command over loopback with a thousand accounts stored, each as large as after
/// some months of play. The median has to stay below 5 ms.
/// </summary>
[MemoryDiagnoser]
[MedianColumn]
[ShortRunJob]
public class CommandBench
{
    private const int Accounts = 1000, Units = 48, Weapons = 100, Items = 80;

    private readonly string folder = Directory.CreateTempSubdirectory("bench").FullName;
    private GameServer server = null!;
    private TestClient player = null!;
    private string teams = "";

    [GlobalSetup]
    public async Task Start()
    {
        server = await GameServer.StartAsync(new ServerOptions { DataFolder = folder });
        player = await new TestClient(server.Address, server.Keys).Join();
        server.Parts.Database.Do(work =>
        {
            for (int i = 0; i < Accounts; i++)
            {
                string uid = i == 0 ? player.UID : "U" + i;
                work.Put(uid, new AvatarObject { UID = uid, name = "Wren" });
                work.Put(uid, Grown(uid));
                work.Put(uid, new PvPStanding { totalLevel = i, score = i });
            }
            return Accounts;
        });
        teams = Json.Write(new { t0 = Enumerable.Range(2000, 5) });
    }

    [GlobalCleanup]
    public async Task Stop()
    {
        player.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Benchmark]
    public Task<TestClient.Reply> GetServerTime() => player.Call("GetServerTime");

    [Benchmark]
    public Task<TestClient.Reply> GetUserData() => player.Call("GetUserData");

    [Benchmark]
    public Task<TestClient.Reply> CommitTeamData() => player.Call("CommitTeamData", new { team = teams, teamCurrent = 0 });

    [Benchmark]
    public Task<TestClient.Reply> FetchAvatarData() => player.Call("FetchAvatarData", new { f0 = "U1", f1 = "U500", f2 = "U999" });

    /// <summary>The largest request: eight opponents with all their details, and the player's rank.</summary>
    [Benchmark]
    public Task<TestClient.Reply> GetArenaDataAndList() => player.Call("GetArenaDataAndList");

    [Benchmark]
    public Task<TestClient.Reply> CreateStage() =>
        player.Call("CreateStage", new
        {
            region = 1, questID = 1, difficulty = 0, userUnits = new Dictionary<string, int[]> { [player.UID] = [2000] },
        });

    [Benchmark]
    public Task<TestClient.Reply> Lottery() => player.Call("Lottery", new { lotteryID = 1, combo = false, comboAmount = 1 });

    private static UserDataObject Grown(string uid) => new()
    {
        UID = uid,
        AP = "40",
        gem = int.MaxValue,
        team = new() { ["t0"] = [2000] },
        arenaPVPDefendTeam = new() { ["t0"] = [2000, 2001, 2002] },
        teamCap = 5,
        unitCap = Units,
        units = [.. Enumerable.Range(2000, Units).Select(static id => new UnitObject { id = id, exp = 5000, skill1 = 1, skill2 = 2 })],
        skillObjs = [.. Enumerable.Range(0, Items).Select(static id => new SkillObject { id = id, lv = 3 })],
        items = [.. Enumerable.Range(0, Items).Select(static id => new ObjectContainer { id = id, num = 20 })],
        weapons = [.. Enumerable.Range(0, Weapons).Select(Weapon)],
    };

    private static WeaponObject Weapon(int id) => new() { uuid = Guid.NewGuid().ToString("N"), id = id, lv = 10, jewelry = [-1, -1] };
}
