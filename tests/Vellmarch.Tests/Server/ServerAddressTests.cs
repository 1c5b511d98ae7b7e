/*
 * Starts the server program with a public address, ends it, and starts it once more with no
 * options at all. The first line of output has to name the same listening address and the same
 * address to join both times, so the choice must outlast the process.
 */
using System.Diagnostics;

namespace Vellmarch.Tests.Server;

public sealed class ServerAddressTests : ProgramTest
{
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
            // Null leaves the option bare, while an empty text is passed as an argument of its
            // own; both expect this machine's address.
            Process server = Start(Program(start > 0 ? [] : address is null ? ["--public"] : ["--public", address]));
            string? told = await server.StandardOutput.ReadLineAsync().WaitAsync(Limit);
            Assert.Contains($"at {listens}, port", told);
            Assert.Contains($"join {joined}", told);
            await End(server);
        }
    }
}
