using Vellmarch.Server.Chat;
using Vellmarch.Server.Files;
using Vellmarch.Server.Gateway;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Rooms;
using Vellmarch.Server.Stages;
using Vellmarch.Server.Storage;
using Vellmarch.Server.Web;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server;

/// <summary>The services that all commands share.</summary>
public sealed class ServerParts : IDisposable
{
    /// <summary>The name of the database in the data folder.</summary>
    public const string AccountsFile = "accounts.db";

    private readonly Uptime uptime;

    public ServerParts(ServerOptions options, ILogger log)
    {
        Directory.CreateDirectory(options.DataFolder);
        Clock = options.Clock;
        uptime = new Uptime(Clock);
        ArePlayersSeasoned = options.AreSeasoned;
        BelievesVictories = options.BelievesVictories;
        DownloadPage = options.DownloadPage;
        AllowsCommands = options.AllowsCommands;
        string accounts = Path.Combine(options.DataFolder, AccountsFile);
        if (new FileInfo(accounts) is not { Exists: true, Length: > 0 })
        {
            if (AccountCopies.BringBack(accounts, Clock.GetUtcNow()) is { } copy)
                Loss = $"'{accounts}' was missing or empty.\n'{copy}' has taken its place. What was played since then is lost.";
            else if (ServerKeys.Exist(options.DataFolder))
                Loss = $"There was a server here before, but '{accounts}' is missing or empty, and has no copy.\nAll players begin anew.";
            if (Loss != null)
                log.LogWarning("{Loss}", Loss);
        }
        Tables = new Tables(options.ContentFolder, Clock, log);
        // Keys that cannot be read must not leave the accounts in use, or the next try would hear only of that.
        Keys = ServerKeys.Load(options.DataFolder);
        Database = new Database(accounts, new Upkeep(Tables).Mend, log);
        Copies = new AccountCopies(Database, options.DataFolder, log);
        Sessions = new Sessions(Clock);
        Limits = new Limits();
        Referee = new Referee(Tables, log);
        MasterData = new MasterData(Tables.Content, Keys, Clock, () => Referee.Rules.tables, now => Festival.DateTables(Tables, now));
        string own = Path.Combine(options.ContentFolder, ContentFolder.Own);
        Packages = new Packages(options.AssetsFolder, own, Path.Combine(options.DataFolder, "packages"), log);
        Rooms = new RoomList(Clock);
        Listeners = new Listeners(Clock);
        WebTickets = new WebTickets(Clock);
        News = new News(Path.Combine(options.ContentFolder, ContentFolder.News), () => new ServerTime(Clock.GetUtcNow()).Date, log);
    }

    /// <summary>What has become of accounts that were gone at the start, for whoever plays or runs the server; null if none were.</summary>
    public string? Loss { get; }

    public bool ArePlayersSeasoned { get; }

    public bool BelievesVictories { get; }

    public string DownloadPage { get; }

    /// <summary>Whether clients may use the commands of their console.</summary>
    public bool AllowsCommands { get; }

    public TimeProvider Clock { get; }

    public WireKeys Keys { get; }

    public Database Database { get; }

    public AccountCopies Copies { get; }

    public Sessions Sessions { get; }

    public Limits Limits { get; }

    public Tables Tables { get; }

    public Referee Referee { get; }

    public MasterData MasterData { get; }

    public Packages Packages { get; }

    public RoomList Rooms { get; }

    public Listeners Listeners { get; }

    public WebTickets WebTickets { get; }

    public News News { get; }

    /// <summary>Notes that the server is there.</summary>
    /// <returns>When it was started, or its machine woke up.</returns>
    public ServerTime NoteUptime() => uptime.Note();

    public void Dispose()
    {
        uptime.Dispose();
        Copies.Dispose();
        Limits.Dispose();
        Database.Dispose();
    }
}
