using System.Net;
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

// The server alone, for several players: --port N --data FOLDER, and --listen ADDRESS for players on other machines.
IConfiguration arguments = new ConfigurationBuilder().AddCommandLine(args).Build();
string data = Path.GetFullPath(arguments["data"] ?? "server-data");
bool isPort = ushort.TryParse(arguments["port"] ?? "12321", out ushort port);
if (!IPAddress.TryParse(arguments["listen"] ?? "127.0.0.1", out IPAddress? address) || !isPort)
{
    Console.Error.WriteLine("Usage: [--port NUMBER] [--data FOLDER] [--listen ADDRESS], or --check to look through the world's tables");
    return 1;
}

try
{
    await using GameServer server = await GameServer.StartAsync(new ServerOptions
    {
        DataFolder = data,
        Address = address,
        Port = port,
        Complain = Console.Error.WriteLine,
    });
    string invitation = Path.Combine(data, Invitation.FileName);
    string name = Equals(address, IPAddress.Any) ? Dns.GetHostName() : address.ToString();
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
catch (IOException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
