using System.Diagnostics;
using Vellmarch.Server;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Server;

public sealed class KilledServerTests : IDisposable
{
    /// <summary>More than a start takes on a busy machine.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(2);

    private readonly string data = Directory.CreateTempSubdirectory("killed").FullName;
    private readonly List<Process> started = [];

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
        await Assert.ThrowsAsync<IOException>(() => GameServer.StartAsync(new ServerOptions { DataFolder = data }));
    }

    [Fact]
    public async Task The_address_for_friends_outlasts_a_restart_and_lost_keys_come_back_from_the_invitation()
    {
        await End(await Run("--public", "https://hills.example"));
        string invitation = Path.Combine(data, Invitation.FileName), keys = Path.Combine(data, "keys.json");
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
                () => GameServer.StartAsync(new ServerOptions { DataFolder = data }))).Message);
    }

    [Fact]
    public async Task Whoever_brings_only_copies_to_a_new_machine_hears_that_the_accounts_are_missing()
    {
        WireKeys keys = WireKeys.Make();
        Directory.CreateDirectory(Path.Combine(data, "copies"));
        File.WriteAllText(Path.Combine(data, "copies", "keys.json"), Json.Write(keys));
        Process server = await Run();
        server.Kill();
        Assert.Contains("There was a server here before", await server.StandardError.ReadToEndAsync());
        Assert.Equal(keys, Invitation.Load(Path.Combine(data, Invitation.FileName)).Keys);
    }

    [Fact]
    public async Task A_server_starts_where_temporary_files_have_no_place()
    {
        ProcessStartInfo program = Program();
        program.Environment["TMPDIR"] = Path.Combine(data, "nowhere");
        Assert.Contains("Listening", await Start(program).StandardOutput.ReadLineAsync().WaitAsync(Limit));
    }

    [Theory]
    [InlineData("", "127.0.0.1", "http://127.0.0.1:")]
    [InlineData(null, "127.0.0.1", "http://127.0.0.1:")]
    [InlineData("hills.example", "all addresses of this machine", "http://hills.example:")]
    [InlineData("hills.example:80", "all addresses of this machine", "http://hills.example/ ")]
    [InlineData("2001:db8::5", "all addresses of this machine", "http://[2001:db8::5]:")]
    [InlineData("https://hills.example", "127.0.0.1", "https://hills.example/ ")]
    public async Task A_server_for_friends_elsewhere_lets_them_in_after_a_restart_too(string? address, string listens, string joined)
    {
        for (int start = 0; start < 2; start++)
        {
            Process server = Start(Program(start > 0 ? [] : address is null ? ["--public"] : ["--public", address]));
            string? told = await server.StandardOutput.ReadLineAsync().WaitAsync(Limit);
            Assert.Contains($"at {listens}, port", told);
            Assert.Contains($"join {joined}", told);
            await End(server);
        }
    }

    [Theory]
    [InlineData("--zone", "Nowhere/Land", "Nowhere/Land")]
    [InlineData("--public", "ftp://hills.example", "ftp://hills.example")]
    [InlineData("--listen", "192.0.2.1", "192.0.2.1")]
    [InlineData("--listen", "192.0.2.1", "This machine ")]
    [InlineData("--data", "Vellmarch.Server.dll", "Vellmarch.Server.dll")]
    [InlineData("--prot", "12321", "--port NUMBER")]
    [InlineData("--listen", null, "--port NUMBER")]
    public async Task Whoever_cannot_start_a_server_reads_why(string option, string? value, string said)
    {
        string program = typeof(GameServer).Assembly.Location;
        string[] arguments = option is "--listen" or "--zone" or "--public" ? ["--port", "0", "--data", data, option] : [option];
        Process server = Start(new ProcessStartInfo("dotnet", value is null ? [program, .. arguments] : [program, .. arguments, value])
        {
            RedirectStandardError = true, WorkingDirectory = Path.GetDirectoryName(program),
        });
        string told = await server.StandardError.ReadToEndAsync().WaitAsync(Limit);
        await server.WaitForExitAsync();
        Assert.Equal(1, server.ExitCode);
        Assert.Contains(said, told);
        Assert.DoesNotContain("   at ", told);
    }

    public void Dispose()
    {
        foreach (Process server in started)
        {
            server.Kill();
            server.WaitForExit();
            server.Dispose();
        }
        Directory.Delete(data, recursive: true);
    }

    /// <summary>Starts the server as a separate process and waits until it listens.</summary>
    private async Task<Process> Run(params string[] options)
    {
        Process server = Start(Program(options));
        Assert.Contains("Listening", await server.StandardOutput.ReadLineAsync().WaitAsync(Limit));
        return server;
    }

    /// <summary>Starts a process that ends with the test at the latest.</summary>
    private Process Start(ProcessStartInfo program)
    {
        Process server = Process.Start(program)!;
        started.Add(server);
        return server;
    }

    private static Task End(Process server)
    {
        server.Kill();
        return server.WaitForExitAsync();
    }

    private ProcessStartInfo Program(params string[] options) =>
        new("dotnet", [typeof(GameServer).Assembly.Location, "--port", "0", "--data", data, .. options])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        };

    private TestClient Join()
    {
        Invitation invitation = Invitation.Load(Path.Combine(data, Invitation.FileName));
        return new TestClient(new Uri($"http://{invitation.Address}:{invitation.Port}/"), invitation.Keys);
    }
}
