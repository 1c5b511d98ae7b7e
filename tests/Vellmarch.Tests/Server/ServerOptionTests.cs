/*
 * Runs the built server in a process of its own with one bad option at a time. It has to give up
 * with exit code 1 and a message on standard error that contains the expected words.
 */
using System.Diagnostics;
using Vellmarch.Server;

namespace Vellmarch.Tests.Server;

public sealed class ServerOptionTests : ProgramTest
{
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
        // These three options come after a port and a data folder, so that only their own value is
        // at fault. The others go alone: "--data" is itself under test there.
        string[] arguments = option is "--listen" or "--zone" or "--public" ? ["--port", "0", "--data", DataFolder, option] : [option];
        Process server = Start(new ProcessStartInfo("dotnet", value is null ? [program, .. arguments] : [program, .. arguments, value])
        {
            RedirectStandardError = true, WorkingDirectory = Path.GetDirectoryName(program),
        });
        // The stream ends only when the process closes it, so a server that starts in spite of the
        // bad option runs into the limit here.
        string told = await server.StandardError.ReadToEndAsync().WaitAsync(Limit);
        await server.WaitForExitAsync();
        Assert.Equal(1, server.ExitCode);
        Assert.Contains(said, told);
        // Lines of a .NET stack trace begin like this, so an unhandled exception fails the test
        // even if its message fits.
        Assert.DoesNotContain("   at ", told);
    }
}
