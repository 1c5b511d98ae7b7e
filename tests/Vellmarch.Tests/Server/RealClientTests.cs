using System.Text.Json;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Net;
using Vellmarch.Engine.Testing;
using Vellmarch.Server;
using Vellmarch.Server.Files;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Server;

/// <summary>The game's own client against the game's own server, over a real connection. Both begin with empty folders.</summary>
public sealed class RealClientTests : ClientTest
{
    private const string Letter = "Event/letter", Package = "event";

    private readonly string folder = Directory.CreateTempSubdirectory("server").FullName;
    private readonly Func<string, string?> builtIn = FileManager.BuiltInText;
    private GameServer server;

    public RealClientTests()
    {
        string assets = Directory.CreateDirectory(Path.Combine(folder, "assets", Package)).FullName;
        File.WriteAllText(Path.Combine(assets, "letter.txt"), "Dear traveller");
        File.WriteAllText(Path.Combine(assets, "manifest.json"), $$"""
            {"name":"{{Package}}","hash":"a1","assets":[{"path":"{{Letter}}.txt","file":"letter.txt","size":14}]}
            """);
        server = Start(port: 0);
        SystemConfig.LoadFromURL = true;
        Game.PlayOn(server.Address, server.Keys);
        // The client may only use files from the server.
        FileManager.BuiltInText = static _ => null;
        Patience = 2000;
    }

    private static ClientData Data => ClientData.instance;

    private static string KeptPackage => Directory.GetFiles(Path.Combine(Folders.Data, "packages"), Package + "-*.zip").Single();

    public override void Dispose()
    {
        Transfer.Route(null);
        FileManager.BuiltInText = builtIn;
        AssetStore.Clear();
        base.Dispose();
        Stop();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void From_nothing_the_client_gets_the_whole_world_and_an_account_that_outlasts_sessions_and_restarts()
    {
        string files = FindFiles();
        Finish(LocalDatabase._InitialDownload(files + "table/clientData.zip"));
        Assert.True(LocalDatabase.HasLocalCache);
        ContentFolder world = new(ShippedFolders.Content);
        // The server sets the dates of festivals and seasons, and the hour of the new day.
        string[] dated = [MasterData.Areas, MasterData.Banners, MasterData.Arena, MasterData.Constants];
        Assert.All(world.Tables.Except(dated), table => Assert.Equal(world.Read(table), FileManager.LoadText(table)));
        Assert.True(ClientData.Tables.SetupMasterData(), ClientData.Tables.MasterDataProblem);
        Assert.Equal(world.Read("Event/s1_0.json"), FileManager.LoadTextAsset("s1_0")?.Text);
        Assert.Equal(world.Read("BaseDialog/2000.json"), FileManager.LoadText("BaseDialog/2000"));
        Assert.All(QuestGroupObject.GetQuestGroups(), area => Assert.NotNull(QuestObject.GetQuestObjects(area.groupId)));

        UpdatePackages(files);
        Assert.Equal("Dear traveller", AssetStore.Load<TextAsset>(Letter)?.Text);

        MakeAccount();
        Assert.Equal("ok", Call("CreateAvatar", new()
        {
            ["name"] = "Wren", ["classID"] = 0, ["gender"] = 0, ["faceID"] = 1, ["hairID"] = 1,
            ["hairColorID"] = 0, ["skinColorID"] = 0, ["eyesColorID"] = 0,
        }));
        FetchAccount();
        Clock.SetNow(Clock.Now.AddSeconds(ServerUtil.EXPIRE_SEC + 1));
        Assert.False(ServerUtil.IsLogin());

        Dictionary<string, List<int>?> teams = Data.userData!.team!;
        teams["t0"]!.Reverse();
        CommitTeamDataResponseObject stored = new();
        Finish(ServerUtil.RESTCall("CommitTeamData", new() { ["team"] = Json.Write(teams), ["teamCurrent"] = 0 }, stored));
        Assert.Equal(teams["t0"], stored.res!.team!["t0"]);

        Stop();
        ServerResponseObject unheard = new();
        Finish(ServerUtil.RESTCall("GetUserData", [], unheard));
        Assert.Equal(("errorConnectFail", true), (unheard.Result, unheard.IsDisconnect));
        server = Start(server.Address.Port);
        Data.ForgetAccount();
        FetchAccount();
        Assert.Equal(teams["t0"], Data.userData!.team!["t0"]);

        Loop.Reset();
        Finish(SystemConfig.LoadConfigFromURL());
        Data.LocalDataCache = LocalDataCacheObject.Load();
        LogIn();
        FetchAccount();
        Assert.Equal(teams["t0"], Data.userData!.team!["t0"]);
    }

    [Fact]
    public void A_package_that_was_damaged_on_the_disk_is_fetched_again()
    {
        string files = FindFiles();
        UpdatePackages(files);
        File.WriteAllText(KeptPackage, "scribble");
        AssetStore.Clear();
        UpdatePackages(files);
        Assert.Equal("Dear traveller", AssetStore.Load<TextAsset>(Letter)?.Text);
        Complaints.Take("cannot be opened");
    }

    [Fact]
    public void A_download_that_the_server_no_longer_has_is_deleted()
    {
        string files = FindFiles();
        UpdatePackages(files);
        string old = Path.Combine(Path.GetDirectoryName(KeptPackage)!, "music-0123.zip");
        File.WriteAllText(old, "songs");
        UpdatePackages(files);
        Assert.True(File.Exists(KeptPackage));
        Assert.False(File.Exists(old));
    }

    /// <summary>Cuts each download after some kilobytes.</summary>
    private sealed class ShortLine(bool changes) : DelegatingHandler(new SocketsHttpHandler())
    {
        private const int Longest = 200 << 10;

        public int Replies { get; private set; }

        public long Passed { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            HttpResponseMessage reply = await base.SendAsync(request, stop);
            if (!request.RequestUri!.AbsolutePath.EndsWith("clientData.zip", StringComparison.Ordinal))
                return reply;
            byte[] whole = await reply.Content.ReadAsByteArrayAsync(stop);
            int length = Math.Min(whole.Length, Longest);
            if (changes && Replies == 0)
                whole.AsSpan(0, length).Reverse();
            Replies++;
            Passed += length;
            StreamContent part = new(new MemoryStream(whole, 0, length));
            part.Headers.ContentLength = whole.Length;
            return new HttpResponseMessage(reply.StatusCode) { Content = part };
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_download_that_breaks_off_goes_on_where_it_was_unless_the_file_has_changed(bool changes)
    {
        string files = FindFiles();
        ShortLine line = new(changes);
        Transfer.Route(line);
        Finish(LocalDatabase._InitialDownload(files + "table/clientData.zip"));
        Assert.True(LocalDatabase.HasLocalCache);
        Assert.True(line.Replies > 2);
        Assert.Equal((changes ? 2 : 1) * server.Parts.MasterData.Archive.Length, line.Passed);
        Complaints.Take("did not arrive");
    }

    private GameServer Start(int port) => GameServer.StartAsync(new ServerOptions
    {
        DataFolder = Path.Combine(folder, "data"), AssetsFolder = Path.Combine(folder, "assets"), Port = port,
    }).GetAwaiter().GetResult();

    private void Stop() => server.DisposeAsync().AsTask().Wait();

    private string FindFiles()
    {
        Finish(SystemConfig.LoadConfigFromURL());
        Assert.Equal(server.Address.ToString(), ServerUtil.GetDefaultGateWay());
        return Json.Read<JsonElement>(Call("GetClientInfo", new() { ["UID"] = "none" })).GetProperty("fileurl").GetString()!;
    }

    private void UpdatePackages(string files)
    {
        AssetPackageManager.SetSourceAssetPackageURL(files + "update/");
        Finish(AssetPackageManager.Initialize());
        Finish(AssetPackageManager.FileSizeFetch());
        Finish(AssetPackageManager.PrepareAllAssetPackage());
        Assert.Null(AssetPackageManager.Problem);
    }

    private void MakeAccount()
    {
        string secret = Credential.Make();
        string made = Call("GetFreeAcountID", new() { ["deviceID"] = secret, ["platform"] = 13 });
        Data.LocalDataCache = new LocalDataCacheObject { seqID = Json.Read<ServerResponse>(made)!.newID, deviceID = secret };
        Assert.True(Data.LocalDataCache.Save());
        LogIn();
    }

    private void LogIn()
    {
        ServerResponseObject login = new();
        Finish(ServerUtil.LoginProcessing(Data.LocalDataCache!.seqID, login));
        Assert.False(login.IsFailed, login.Result);
        new Driver().WaitUntil("the proof of the login", static () => Data.TransferID != "");
    }

    private void FetchAccount() =>
        Assert.True(BaseLobbyMode.CheckAndUpdateUserData(
            Call("GetUserData", new() { ["ignoreArr"] = Array.Empty<string>() }), teamUseClient: false));

    private string Call(string command, Dictionary<string, object?> parameters)
    {
        ServerResponseObject reply = new();
        Finish(ServerUtil.RESTCall(command, parameters, reply));
        Assert.False(reply.IsFailed, reply.Result);
        return reply.Result;
    }
}
