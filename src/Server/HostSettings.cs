using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Vellmarch.Shared;

namespace Vellmarch.Server;

/// <summary>
/// What the owner of a server for several players has chosen on the command line. The address for players and the time zone are kept in the
/// data folder, so that the next start needs neither.
/// </summary>
internal sealed record HostSettings
{
    public const string Usage = """
        --port NUMBER      12321 without it; 0 takes any free port
        --data FOLDER      keeps the accounts there, in your own folder for programs' data without it
        --listen ADDRESS   lets in players of the same network: an address of this machine, or :: for all it has
        --public ADDRESS   lets in players elsewhere, who reach the machine as play.example.org, or a proxy on it as
                           https://play.example.org; "" for nobody elsewhere
        --zone NAME        the time zone in which days begin, such as Europe/Lisbon; that of this machine without it
        --page ADDRESS     the page where players with an older version find the new one
        --console yes      lets those who started their game with --console use its commands
        --check            only looks through the world's tables

        --public and --zone are kept for the next start. All others are needed each time.
        """;

    private const string KeptFile = "server.json";

    /// <summary>Where earlier versions kept the accounts, in the folder in which they were started.</summary>
    private const string FormerFolder = "server-data";

    /// <summary>All addresses of this machine. Many homes can only be reached over IPv6.</summary>
    private static readonly IPAddress AllAddresses = Socket.OSSupportsIPv6 ? IPAddress.IPv6Any : IPAddress.Any;

    public required string Data { get; init; }

    public required IPAddress Listen { get; init; }

    /// <summary>Where it listens, in words.</summary>
    public string Place => IsAny(Listen) ? "all addresses of this machine" : $"{Listen}";

    public required ushort Port { get; init; }

    public Uri? Public { get; init; }

    /// <summary>Whether the public address was given at an earlier start. The machine may have moved since.</summary>
    public bool IsPublicKept { get; init; }

    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Local;

    public string Page { get; init; } = "";

    public bool AllowsCommands { get; init; }

    private sealed record Kept(string Public = "", string Zone = "");

    /// <exception cref="ArgumentException">An option is unknown, or its value makes no sense; the message says why.</exception>
    /// <exception cref="IOException">What was kept cannot be read or written.</exception>
    public static HostSettings Read(string[] args)
    {
        Dictionary<string, string> chosen = new()
        {
            ["--port"] = "12321", ["--data"] = "", ["--listen"] = "", ["--page"] = "", ["--console"] = "no",
            ["--public"] = "", ["--zone"] = "",
        };
        HashSet<string> given = [];
        List<string> words = [.. args];
        // Windows PowerShell leaves out the "" of --public "".
        int address = words.IndexOf("--public") + 1;
        if (address > 0 && (address == words.Count || words[address].StartsWith("--", StringComparison.Ordinal)))
            words.Insert(address, "");
        foreach (string[] option in words.Chunk(2))
        {
            if (option.Length < 2 || !chosen.ContainsKey(option[0]))
                throw new ArgumentException($"'{option[0]}' is no option, or has no value.\n\n{Usage}");
            chosen[option[0]] = option[1];
            given.Add(option[0]);
        }
        if (!ushort.TryParse(chosen["--port"], out ushort port))
            throw new ArgumentException($"'{chosen["--port"]}' is no port.");
        if (chosen["--console"] is not ("yes" or "no"))
            throw new ArgumentException($"'{chosen["--console"]}' is neither yes nor no.");
        IPAddress? listen = null;
        if (given.Contains("--listen") && !IPAddress.TryParse(chosen["--listen"], out listen))
            throw new ArgumentException($"'{chosen["--listen"]}' is no address of a machine; for a name, use --public.");
        string data = Path.GetFullPath(chosen["--data"] is { Length: > 0 } folder ? folder : UsualFolder());
        // Others who use this machine need not read what friends write to each other.
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(data);
        else
            Directory.CreateDirectory(data, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);

        string file = Path.Combine(data, KeptFile);
        Kept before = !File.Exists(file) ? new Kept() : Json.TryRead(File.ReadAllText(file), out Kept? read, out string problem)
            ? read : throw new IOException($"'{file}' cannot be read: {problem}");
        Kept now = new(
            given.Contains("--public") ? chosen["--public"] : before.Public, given.Contains("--zone") ? chosen["--zone"] : before.Zone);
        HostSettings settings = new()
        {
            Data = data, Port = port, Public = ReadAddress(now.Public, port), Zone = FindZone(now.Zone),
            IsPublicKept = now.Public != "" && !given.Contains("--public"),
            // Players elsewhere come to this machine itself, unless a proxy on it receives them.
            Listen = listen ?? (now.Public == "" || HasProxy(now.Public) ? IPAddress.Loopback : AllAddresses),
            Page = chosen["--page"], AllowsCommands = chosen["--console"] == "yes",
        };
        if (now != before)
            SecretFile.Write(file, System.Text.Json.JsonSerializer.Serialize(now, Json.Readable));
        return settings;
    }

    /// <summary>The address for invitations, where the server listens at one of its own.</summary>
    /// <param name="listened">The address at which it listens, as seen from this machine.</param>
    public Uri AddressFor(Uri listened)
    {
        // Port 0 stands for any free one, which is known by now.
        if (Public is { } known)
            return known.Port > 0 ? known : new UriBuilder(known) { Port = listened.Port }.Uri;
        return IsAny(Listen)
            ? new UriBuilder(listened) { Host = OwnAddress()?.ToString() ?? Dns.GetHostName() }.Uri
            : listened;
    }

    /// <summary>Why the server cannot listen, also in words for an owner who has carried the machine into another network.</summary>
    public static string Reason(Exception problem) => problem is not SocketException { SocketErrorCode: SocketError.AddressNotAvailable }
        ? problem.Message
        : OwnAddress() is { } now ? $"This machine now has the address {now}." : "This machine is in no network at the moment.";

    private static bool IsAny(IPAddress address) => address.Equals(IPAddress.Any) || address.Equals(IPAddress.IPv6Any);

    /// <summary>The address of this machine in its network: the one that also leads out of it, where there are several.</summary>
    private static IPAddress? OwnAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(static one => one.OperationalStatus == OperationalStatus.Up && one.NetworkInterfaceType != NetworkInterfaceType.Loopback)
        .Select(static one => one.GetIPProperties()).OrderByDescending(static one => one.GatewayAddresses.Count > 0)
        .SelectMany(static one => one.UnicastAddresses).Select(static one => one.Address)
        .FirstOrDefault(static address => address.AddressFamily == AddressFamily.InterNetwork);

    private static string UsualFolder()
    {
        string own = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        return own == "" || File.Exists(Path.Combine(FormerFolder, ServerParts.AccountsFile))
            ? FormerFolder : Path.Combine(own, AppDomain.CurrentDomain.FriendlyName);
    }

    private static Uri? ReadAddress(string text, ushort port)
    {
        if (text == "")
            return null;
        // One of IPv6 has colons of its own, and gets brackets here.
        if (Uri.CheckHostName(text) == UriHostNameType.IPv6)
            return new UriBuilder(Uri.UriSchemeHttp, text, port).Uri;
        if (!Uri.TryCreate(HasProxy(text) ? text : "http://" + text, UriKind.Absolute, out Uri? address)
            || address is not { Scheme: "http" or "https", PathAndQuery: "/" })
            throw new ArgumentException($"'{text}' is no address such as play.example.org or https://play.example.org.");
        // Without a proxy, players come to the port at which the server listens, unless the address names another one.
        return HasProxy(text) || text.TrimEnd('/').EndsWith($":{address.Port}", StringComparison.Ordinal)
            ? address : new UriBuilder(address) { Port = port }.Uri;
    }

    /// <summary>Whether a public address is that of a proxy, which stands there as a whole.</summary>
    private static bool HasProxy(string address) => address.Contains("://", StringComparison.Ordinal);

    private static TimeZoneInfo FindZone(string name)
    {
        if (name == "")
            return TimeZoneInfo.Local;
        return TimeZoneInfo.TryFindSystemTimeZoneById(name, out TimeZoneInfo? zone) ? zone : throw new ArgumentException(
            $"This system knows no time zone '{name}'. Names are such as Europe/Lisbon, on Windows such as GMT Standard Time.");
    }
}
