using System.Collections;
using Vellmarch.Server;
using Vellmarch.Server.Rooms;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Wire;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Server;

/// <summary>The client's own connection to a room of the real server.</summary>
public sealed class RealRoomTests : ClientTest
{
    private static readonly string Greeting = CustomAction.ToJsonBase64(new { __DefinedType = "talk", hi = "hi" });

    private readonly string folder = Directory.CreateTempSubdirectory("server").FullName;
    private readonly GameServer server;
    private readonly Room room;
    private readonly List<string> heard = [];

    public RealRoomTests()
    {
        server = GameServer.StartAsync(new ServerOptions { DataFolder = folder }).GetAwaiter().GetResult();
        WireKeys.Current = server.Keys;
        ClientData.instance.LocalDataCache = new LocalDataCacheObject { seqID = "host" };
        room = server.Parts.Rooms.Open("host", 7001, 1, "Bring soup");
        SocketUtil.AddAction("talk", Hear);
        SocketUtil.AddAction("disconnect", HearEnd);
    }

    public override void Dispose()
    {
        SocketUtil.RemoveAction("talk", Hear);
        SocketUtil.RemoveAction("disconnect", HearEnd);
        SocketUtil.Close();
        base.Dispose();
        Stop();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_member_is_let_in_speaks_listens_and_hears_of_the_end()
    {
        Assert.Equal(0, Connect(room.Describe("host", server.Address.Authority)).error);
        Assert.True(SocketUtil.IsConnected());
        SocketUtil.SocketResponse said = Say();
        Assert.Equal(0, said.error);
        Until(() => heard.Count == 1);
        Assert.Contains(Greeting, heard[0]);

        SocketUtil.Close();
        Until(() => heard.Count == 2);
        Assert.Equal("the end", heard[1]);
        Assert.Equal((false, SocketUtil.DisconnectedError), (SocketUtil.IsConnected(), Say().error));
    }

    [Fact]
    public void Who_may_not_come_in_is_told_why()
    {
        RoomObject about = room.Describe("host", server.Address.Authority);
        about.wait["host"].roomPass = "guess";
        Assert.Equal(2, Connect(about).error);
        about.wait.Clear();
        Assert.Equal(SocketUtil.NoMemberError, Connect(about).error);
        Stop();
        SocketUtil.SocketResponse nobody = Connect(about);
        Assert.Equal((SocketUtil.TimeoutError, "Request Timeout"), (nobody.error, nobody.result));
        Assert.False(SocketUtil.IsConnected());
    }

    private void Hear(SocketUtil.SocketResponse message) => heard.Add(message.result);

    private void HearEnd(SocketUtil.SocketResponse message) => heard.Add("the end");

    private void Stop() => server.DisposeAsync().AsTask().Wait();

    private static SocketUtil.SocketResponse Connect(RoomObject about) => Answer(response => SocketUtil.Connecting(about, response));

    private static SocketUtil.SocketResponse Say() =>
        Answer(static response => SocketUtil.Call("talk", new() { ["UID"] = "host", ["msg"] = Greeting }, response));

    private static SocketUtil.SocketResponse Answer(Func<SocketUtil.SocketResponse, IEnumerator> ask)
    {
        SocketUtil.SocketResponse response = new();
        Routine routine = CoroutineHub.GetInstance().StartRoutine(ask(response));
        Until(() => routine.IsDone);
        return response;
    }

    /// <summary>Waits in real time, since the connection uses no other clock.</summary>
    private static void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Thread.Sleep(5);
        Loop.Step(0.005f);
        return condition();
    }, 15_000));
}
