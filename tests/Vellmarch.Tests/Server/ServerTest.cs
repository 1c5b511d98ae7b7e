using Vellmarch.Server;

namespace Vellmarch.Tests.Server;

/// <summary>Tests that talk to a real server, whose clock they control.</summary>
public abstract class ServerTest : IAsyncLifetime
{
    private readonly string folder = Directory.CreateTempSubdirectory("server").FullName;

    protected GameServer Server { get; private set; } = null!;

    protected HandClock Time { get; } = new();

    protected string DataFolder => Path.Combine(folder, "data");

    /// <summary>Whether victories count without a battle, since most tests only need what follows one.</summary>
    protected virtual bool BelievesVictories => true;

    protected virtual string ContentFolder => Path.Combine(folder, "content");

    protected string AssetsFolder => Path.Combine(folder, "assets");

    /// <summary>A clock that stands still until a test moves it.</summary>
    protected sealed class HandClock : TimeProvider
    {
        public DateTimeOffset Moment { get; set; } = new(2026, 5, 1, 12, 0, 0, TimeSpan.Zero);

        /// <summary>How many hours the server is east of Greenwich.</summary>
        public int HoursEast { get; set; } = 8;

        /// <summary>A real time zone, with its summer time; null for the fixed hours.</summary>
        public TimeZoneInfo? Zone { get; set; }

        public override TimeZoneInfo LocalTimeZone =>
            Zone ?? TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(HoursEast), "", "");

        public override DateTimeOffset GetUtcNow() => Moment;
    }

    public virtual Task InitializeAsync() => Start();

    public async Task DisposeAsync()
    {
        await Server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    protected async Task Start(string? data = null) => Server = await GameServer.StartAsync(new ServerOptions
    {
        DataFolder = data ?? DataFolder,
        ContentFolder = ContentFolder,
        AssetsFolder = AssetsFolder,
        Clock = Time,
        BelievesVictories = BelievesVictories,
    });

    protected async Task Restart()
    {
        await Server.DisposeAsync();
        await Start();
    }

    /// <summary>Lets time pass; afterwards the players log in again.</summary>
    protected async Task Pass(TimeSpan time, params TestClient[] players)
    {
        Time.Moment += time;
        foreach (TestClient player in players)
        {
            await player.OpenSession();
            await player.Login();
        }
    }

    protected void Table(string path, string json)
    {
        string file = Path.Combine(ContentFolder, "StaticData", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, json);
    }

    protected static async Task<UserDataObject> Account(TestClient player) => (await player.Call("GetUserData")).Read<UserDataObject>();

    protected TestClient Client(bool packed = false) => new(Server.Address, Server.Keys) { Packed = packed };
}
