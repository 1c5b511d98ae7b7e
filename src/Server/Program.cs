using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Vellmarch.Server;
using Vellmarch.Server.Check;
using Vellmarch.Shared.Wire;

if (args is ["--check"])
{
    IReadOnlyList<string> faults = ContentCheck.Run(ShippedFolders.Content);
    foreach (string fault in faults)
        Console.WriteLine(fault);
    Console.WriteLine(faults.Count == 0 ? "The world's tables hold together." : $"{faults.Count} faults in the world's tables.");
    return faults.Count == 0 ? 0 : 1;
}

// Runs the server on its own, for several players.
const string Usage = """
    --port NUMBER      12321 without it; 0 takes any free port
    --data FOLDER      keeps the accounts there, in "server-data" without it
    --listen ADDRESS   lets in players on other machines: an address of this one, or 0.0.0.0 for all it has
    --page ADDRESS     the page where players with an older version find the new one
    --console yes      lets those who started their game with --console use its commands
    --check            only looks through the world's tables
    """;
Dictionary<string, string> chosen = new()
{
    ["--port"] = "12321", ["--data"] = "server-data", ["--listen"] = "127.0.0.1", ["--page"] = "",
    ["--console"] = "no",
};
bool isClear = true;
foreach (string[] option in args.Chunk(2))
{
    isClear &= option.Length == 2 && chosen.ContainsKey(option[0]);
    chosen[option[0]] = option[^1];
}
if (!isClear || !ushort.TryParse(chosen["--port"], out ushort port) || !IPAddress.TryParse(chosen["--listen"], out IPAddress? address))
{
    Console.Error.WriteLine(Usage);
    return 1;
}
string data = Path.GetFullPath(chosen["--data"]);

try
{
    await using GameServer server = await GameServer.StartAsync(new ServerOptions
    {
        DataFolder = data,
        Address = address,
        Port = port,
        DownloadPage = chosen["--page"],
        AllowsCommands = chosen["--console"] == "yes",
        Complain = Console.Error.WriteLine,
    });
    string invitation = Path.Combine(data, Invitation.FileName);
    string name = address.Equals(IPAddress.Any) || address.Equals(IPAddress.IPv6Any) ? Dns.GetHostName() : server.Address.Host;
    new Invitation { Address = name, Port = server.Address.Port, Keys = server.Keys }.Save(invitation);
    Console.WriteLine($"Listening on {server.Address}. Players join with the file {invitation}; Ctrl+C ends the server.");

    TaskCompletionSource stop = new();
    using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using PosixSignalRegistration ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    await stop.Task;
    return 0;

    void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true;
        stop.TrySetResult();
    }
}
catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or SocketException)
{
    Console.Error.WriteLine($"The server cannot run at {address}, port {port}, with the data in '{data}'. {problem.Message}");
    return 1;
}
