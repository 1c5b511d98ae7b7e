using System.Diagnostics;
using Vellmarch.Server;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Server;

public sealed class KilledServerTests : ProgramTest
{
    [Fact]
    public async Task What_was_answered_outlasts_a_killed_process()
    {
        Process server = await Run();
        using TestClient player = await Join().Join();
        string wish = Json.Write(new PushData { isEnablePush = true });
        Assert.Null((await player.Call("SetPushData", new { pushData = wish, platform = 13 })).Error);
        await End(server);

        await Run();
        using TestClient later = Join();
        (later.UID, later.TransferID) = (player.UID, player.TransferID);
        Assert.True((await later.Call("GetPushData")).Read<PushData>().isEnablePush);
        await Assert.ThrowsAsync<IOException>(() => GameServer.StartAsync(new ServerOptions { DataFolder = DataFolder }));
    }

    [Fact]
    public async Task The_address_for_friends_outlasts_a_restart_and_lost_keys_come_back_from_the_invitation()
    {
        await End(await Run("--public", "https://hills.example"));
        string invitation = Path.Combine(DataFolder, Invitation.FileName), keys = Path.Combine(DataFolder, "keys.json");
        Invitation first = Invitation.Load(invitation);
        Assert.Equal(new Uri("https://hills.example/"), first.Url);
        File.Delete(keys);
        await End(await Run());
        Assert.Equal(first, Invitation.Load(invitation));

        File.Delete(keys);
        File.Delete(invitation);
        Assert.Contains("nobody comes back", await Start(Program()).StandardError.ReadToEndAsync().WaitAsync(Limit));
        Assert.False(File.Exists(keys));

        // The second try hears the same, and not that the first one still has the accounts.
        File.WriteAllText(keys, "{");
        for (int i = 0; i < 2; i++)
            Assert.Contains("holds no keys", (await Assert.ThrowsAsync<IOException>(
                () => GameServer.StartAsync(new ServerOptions { DataFolder = DataFolder }))).Message);
    }

    [Fact]
    public async Task Whoever_brings_only_copies_to_a_new_machine_hears_that_the_accounts_are_missing()
    {
        WireKeys keys = WireKeys.Make();
        Directory.CreateDirectory(Path.Combine(DataFolder, "copies"));
        File.WriteAllText(Path.Combine(DataFolder, "copies", "keys.json"), Json.Write(keys));
        Process server = await Run();
        server.Kill();
        Assert.Contains("There was a server here before", await server.StandardError.ReadToEndAsync());
        Assert.Equal(keys, Invitation.Load(Path.Combine(DataFolder, Invitation.FileName)).Keys);
    }

    [Fact]
    public async Task A_server_starts_where_temporary_files_have_no_place()
    {
        ProcessStartInfo program = Program();
        program.Environment["TMPDIR"] = Path.Combine(DataFolder, "nowhere");
        Assert.Contains("Listening", await Start(program).StandardOutput.ReadLineAsync().WaitAsync(Limit));
    }

    private TestClient Join()
    {
        Invitation invitation = Invitation.Load(Path.Combine(DataFolder, Invitation.FileName));
        return new TestClient(new Uri($"http://{invitation.Address}:{invitation.Port}/"), invitation.Keys);
    }
}
