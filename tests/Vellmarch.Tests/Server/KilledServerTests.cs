using System.Diagnostics;
using Vellmarch.Server;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Server;

public sealed class KilledServerTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("killed").FullName;

    [Fact]
    public async Task What_was_answered_outlasts_a_killed_process()
    {
        TestClient player;
        using (Process server = await Run())
        {
            player = await Join().Join();
            string wish = Json.Write(new PushData { isEnablePush = true });
            Assert.Null((await player.Call("SetPushData", new { pushData = wish, platform = 13 })).Error);
            server.Kill();
            await server.WaitForExitAsync();
        }
        using (Process server = await Run())
        {
            using TestClient later = Join();
            (later.UID, later.TransferID) = (player.UID, player.TransferID);
            Assert.True((await later.Call("GetPushData")).Read<PushData>().isEnablePush);
            await Assert.ThrowsAsync<IOException>(() => GameServer.StartAsync(new ServerOptions { DataFolder = data }));
            server.Kill();
            await server.WaitForExitAsync();
        }
        player.Dispose();
    }

    public void Dispose() => Directory.Delete(data, recursive: true);

    /// <summary>Starts the server as a program of its own and waits until it listens.</summary>
    private async Task<Process> Run()
    {
        ProcessStartInfo start = new("dotnet", [typeof(GameServer).Assembly.Location, "--port", "0", "--data", data])
        {
            RedirectStandardOutput = true,
        };
        Process server = Process.Start(start)!;
        Assert.Contains("Listening", await server.StandardOutput.ReadLineAsync().WaitAsync(TimeSpan.FromSeconds(20)));
        return server;
    }

    private TestClient Join()
    {
        Invitation invitation = Invitation.Load(Path.Combine(data, Invitation.FileName));
        return new TestClient(new Uri($"http://{invitation.Address}:{invitation.Port}/"), invitation.Keys);
    }
}
