using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Vellmarch.Server;
using Vellmarch.Server.Accounts;
using Vellmarch.Server.Check;
using Vellmarch.Shared.Wire;

// Numbers are written with a point whatever the machine's language, even where a developer's environment brings languages back.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is ["--check"])
{
    IReadOnlyList<string> faults = ContentCheck.Run(ShippedFolders.Content);
    foreach (string fault in faults)
        Console.WriteLine(fault);
    Console.WriteLine(faults.Count == 0 ? "The world's tables hold together." : $"Faults in the world's tables: {faults.Count}.");
    return faults.Count == 0 ? 0 : 1;
}

if (args is ["--help" or "-h"])
{
    Console.WriteLine(HostSettings.Usage);
    return 0;
}

// Runs the server on its own, for several players.
HostSettings settings;
try
{
    settings = HostSettings.Read(args);
}
catch (Exception problem) when (problem is ArgumentException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}

try
{
    if (ServerKeys.AreLost(settings.Data))
        throw new IOException(
            $"'{ServerKeys.FileName}' is missing, and without it nobody comes back to their account. "
            + $"Put it back from a copy, or put the file there with which a player has joined, as '{Invitation.FileName}'.");
    ServerOptions options = new()
    {
        DataFolder = settings.Data,
        Address = settings.Listen,
        Port = settings.Port,
        PublicAddress = settings.Public,
        Clock = new ZonedClock(settings.Zone),
        DownloadPage = settings.Page,
        AllowsCommands = settings.AllowsCommands,
        Complain = static line => Console.Error.WriteLine($"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {line}"),
    };
    // From here on, nothing is left half done.
    TaskCompletionSource stop = new();
    using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using PosixSignalRegistration ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    await using GameServer server = await GameServer.StartAsync(options);
    string invitation = Path.Combine(settings.Data, Invitation.FileName);
    Uri address = settings.AddressFor(server.Address);
    string former = File.Exists(invitation) ? File.ReadAllText(invitation) : "";
    Invitation.To(address, server.Keys).Save(invitation);
    Console.WriteLine(
        $"Listening at {settings.Place}, port {server.Address.Port}. "
        + $"Players join {address} with the file {invitation}; Ctrl+C ends the server.");
    if (address.IsLoopback)
        Console.WriteLine("Only games on this machine get in. --listen or --public lets in others.");
    if (former != "" && former != File.ReadAllText(invitation))
        Console.WriteLine(
            "The invitation has changed since the last start. Whoever no longer finds the server, you too, joins again with the new one, "
            + "and keeps their account.");
    if (settings.IsPublicKept)
        Console.WriteLine("The address for players is that of an earlier start. --public gives another one, and --public \"\" forgets it.");
    if (server.Parts.Database.Do(AccountBook.IsEmpty))
        Console.WriteLine($"Nobody has an account here yet. All accounts will be in {settings.Data}.");

    // Players don't wait for it. It is not broken off either, since it has temporary files.
    Task check = Task.Run(() => TellFaults(options.ContentFolder));
    await stop.Task;
    if (!check.IsCompleted)
        Console.WriteLine("The server ends in a few seconds, as soon as it has looked through the world's tables.");
    await check;
    return 0;

    void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true;
        stop.TrySetResult();
    }
}
catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or SocketException)
{
    Console.Error.WriteLine(
        $"The server cannot run at {settings.Place}, port {settings.Port}, with the data in '{settings.Data}'. "
        + HostSettings.Reason(problem));
    return 1;
}

// Without a word of it, the owner would hear from players that something is missing in the world.
static void TellFaults(string content)
{
    IReadOnlyList<string> faults = ContentCheck.Run(content);
    if (faults.Count == 0)
        return;
    Console.Error.WriteLine("With the world's tables as they are, players may get stuck, or miss something. What --check says first:");
    // A missing table is followed by hundreds of lines about what needs it.
    foreach (string fault in faults.Take(10))
        Console.Error.WriteLine(fault);
}

/// <summary>The machine's clock, in a time zone that the owner has chosen.</summary>
internal sealed class ZonedClock(TimeZoneInfo zone) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => zone;
}
