using System.Text.Json;
using Vellmarch.Client.App;
using Vellmarch.Client.Data;
using Vellmarch.Client.Net;
using Vellmarch.Client.Storage;
using Vellmarch.Server;
using Vellmarch.Shared;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Server;

/// <summary>The game's own client against the game's own server, over a real line.</summary>
public sealed class RealClientTests : ClientTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("server").FullName;
    private readonly GameServer server;

    public RealClientTests()
    {
        string tables = Directory.CreateDirectory(Path.Combine(folder, "content", "StaticData")).FullName;
        File.WriteAllText(Path.Combine(tables, "Item.txt"), """[{"id":1}]""");
        ServerOptions options = new() { DataFolder = Path.Combine(folder, "data"), ContentFolder = Path.Combine(folder, "content") };
        server = GameServer.StartAsync(options).GetAwaiter().GetResult();
        SystemConfig.LoadFromURL = true;
        Game.PlayOn(server.Address, server.Keys);
        Patience = 2000;
    }

    public override void Dispose()
    {
        base.Dispose();
        server.DisposeAsync().AsTask().Wait();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_client_finds_its_server_gets_its_tables_and_logs_in()
    {
        Finish(SystemConfig.LoadConfigFromURL());
        Assert.Equal(server.Address.ToString(), ServerUtil.GetDefaultGateWay());

        string files = Call("GetClientInfo", new() { ["UID"] = "none" }).GetProperty("fileurl").GetString()!;
        Finish(LocalDatabase._InitialDownload(files + "table/clientData.zip"));
        Assert.True(LocalDatabase.HasLocalCache);
        Assert.Equal("""[{"id":1}]""", LocalDatabase.GetTable("StaticData/Item.txt"));

        string secret = Credential.Make();
        string uid = Call("GetFreeAcountID", new() { ["deviceID"] = secret, ["platform"] = 13 }).GetProperty("newID").GetString()!;
        ClientData.instance.LocalDataCache = new LocalDataCacheObject { seqID = uid, deviceID = secret };
        ServerResponseObject login = new();
        Finish(ServerUtil.LoginProcessing(uid, login));
        Assert.False(login.IsFailed);
        Assert.NotEqual("", ClientData.instance.TransferID);

        // An expired session is renewed without a word, and the account is still the same.
        ServerUtil.RemoveAllSessions();
        Assert.False(Call("GetPushData", []).GetProperty("isEnablePush").GetBoolean());
    }

    private JsonElement Call(string command, Dictionary<string, object?> parameters)
    {
        ServerResponseObject reply = new();
        Finish(ServerUtil.RESTCall(command, parameters, reply));
        Assert.False(reply.IsFailed, reply.Result);
        return Json.Read<JsonElement>(reply.Result);
    }
}
