using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using System.Threading.RateLimiting;
using System.Threading.Channels;
using SocketIOClient;
using SocketIOClient.Transport;
using Vellmarch.Battle;
using Vellmarch.Server.Rooms;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Server;

public class RoomTests : ServerTest
{
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(30);

    private sealed record Payload(string? res);

    private sealed record Answer(string? error);

    /// <summary>A player's connection to a room, with the library that the game itself uses.</summary>
    private sealed class Member : IAsyncDisposable
    {
        private readonly SocketIOClient.SocketIO socket;
        private readonly string key;
        private readonly Channel<(string, string)> heard = Channel.CreateUnbounded<(string, string)>();
        private readonly TaskCompletionSource gone = new();

        public Member(Uri server, string key)
        {
            this.key = key;
            SocketIOOptions options = new() { Transport = TransportProtocol.WebSocket, Reconnection = false };
            socket = new SocketIOClient.SocketIO(server, options);
            socket.OnAny((action, response) => heard.Writer.TryWrite((action, Read(response))));
            socket.OnDisconnected += (_, _) => gone.TrySetResult();
        }

        public Task Gone => gone.Task.WaitAsync(Limit);

        public Task Connect() => socket.ConnectAsync().WaitAsync(Limit);

        /// <returns>The error of the server's reply, or null.</returns>
        public async Task<string?> Say(string action, object parameters)
        {
            TaskCompletionSource<string> answered = new();
            Payload payload = new(DeEncode.EncryptFast(Json.Write(parameters), key, false));
            await socket.EmitAsync(action, response => answered.TrySetResult(Read(response)), payload);
            return Json.Read<Answer>(await answered.Task.WaitAsync(Limit))!.error;
        }

        private string Read(SocketIOResponse response) => DeEncode.DecryptFast(response.GetValue<Payload>().res!, key, false);

        public async Task<string> Next(string action)
        {
            (string heardAction, string text) = await heard.Reader.ReadAsync().AsTask().WaitAsync(Limit);
            Assert.Equal(action, heardAction);
            return text;
        }

        public async ValueTask DisposeAsync()
        {
            await socket.DisconnectAsync();
            socket.Dispose();
        }
    }

    private async Task<Member> Enter(Room room, string account)
    {
        Member member = new(Server.Address, Server.Keys.RoomKey);
        await member.Connect();
        RoomObject about = room.Describe(account, Server.Address.Authority);
        Assert.Equal((Server.Address.Host, Server.Address.Port), (about.address, about.port));
        Assert.Equal("3", (await member.Say("talk", new { msg = "" })));
        Assert.Equal("2", (await member.Say("SendRoomToken", new { roomToken = "guess", roomUID = room.Id })));
        Assert.Null((await member.Say("SendRoomToken", new { roomToken = about.wait[account].roomPass, roomUID = room.Id })));
        return member;
    }

    /// <param name="lv">A number among the fields, which are all texts otherwise.</param>
    private static object Message(string kind, string? uid, int? lv = null, string? text = "")
    {
        Dictionary<string, object?> fields = new() { ["__DefinedType"] = kind, ["UID"] = uid };
        if (text is not null)
            fields["msg"] = text;
        if (lv is { } number)
            fields["lv"] = number;
        return new { UID = uid, msg = Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(fields))) };
    }

    [Fact]
    public async Task What_one_member_says_reaches_all_of_them()
    {
        Room room = Server.Parts.Rooms.Open("host", 7001, 1, "Bring soup");
        Assert.Null(room.Invite("guest"));
        Assert.DoesNotContain("host", room.Describe("guest", "x:1").wait.Keys);
        await using Member host = await Enter(room, "host"), guest = await Enter(room, "guest");
        Assert.Contains("guest", await host.Next("connectRoom"));

        Assert.Null((await guest.Say("talk", Message("selectUnit", "guest"))));
        Assert.Equal(await host.Next("talk"), await guest.Next("talk"));
        Assert.Equal("4", (await guest.Say("talk", Message("kickUser", "host"))));
        Assert.Equal("4", (await guest.Say("talk", Message("kickUser", "host", lv: 3))));

        Assert.Null(room.Invite("guest"));
        string spare = room.Describe("guest", "x:1").wait["guest"].roomPass;
        Assert.Null((await host.Say("talk", Message("kickUser", "guest"))));
        await guest.Next("talk");
        await guest.Gone;
        await host.Next("talk");
        Assert.Contains("guest", await host.Next("disconnectRoom"));
        Assert.Equal(["host"], room.Describe("host", "x:1").sequence);
        Assert.Equal("error_SentAway", room.Invite("guest"));
        await using Member back = new(Server.Address, Server.Keys.RoomKey);
        await back.Connect();
        Assert.Equal("2", (await back.Say("SendRoomToken", new { roomToken = spare, roomUID = room.Id })));
    }

    [Fact]
    public async Task The_host_sends_only_silent_members_away_from_the_battle()
    {
        Room room = Server.Parts.Rooms.Open("host", 7001, 1, "");
        Assert.Null(room.Invite("guest"));
        await using Member host = await Enter(room, "host"), guest = await Enter(room, "guest");
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        Assert.Null((await host.Say("talk", Message("startStage", "host"))));
        Assert.Equal("4", (await host.Say("talk", Message("_kicked", "guest"))));
        Assert.Equal("4", (await host.Say("talk", Message("_kicked", null))));
        Time.Moment += TimeSpan.FromMinutes(2);
        Assert.Null((await host.Say("talk", Message("_beat", "host"))));
        Assert.Null((await guest.Say("talk", Message("_beat", "guest"))));
        Assert.Equal("4", (await host.Say("talk", Message("kickUser", "guest"))));
        Time.Moment += TimeSpan.FromSeconds(60);
        Assert.Equal("4", (await host.Say("talk", Message("_kicked", "guest"))));
        Time.Moment += TimeSpan.FromSeconds(18);
        // The machines can't read this one, so it is no sign of life either.
        Assert.Equal("4", (await guest.Say("talk", Message("_beat", "guest", text: null))));
        Assert.Null((await host.Say("talk", Message("_kicked", "guest"))));
        await guest.Gone;
    }

    [Fact]
    public async Task Only_a_silent_host_loses_the_battle_and_not_one_whose_server_has_its_clock_set_right()
    {
        Room room = Server.Parts.Rooms.Open("host", 7001, 1, "");
        Assert.Null(room.Invite("guest"));
        await using Member host = await Enter(room, "host"), guest = await Enter(room, "guest");
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        Assert.Null((await host.Say("talk", Message("startStage", "host"))));
        foreach (int seconds in (int[])[8, 24 * 60 * 60, 30, 30, 30])
        {
            Assert.Contains("host", room.Describe("guest", "x:1").sequence);
            Time.Moment += TimeSpan.FromSeconds(seconds);
            Assert.Null((await guest.Say("talk", Message("_beat", "guest"))));
        }
        Assert.Equal(["guest"], room.Describe("guest", "x:1").sequence);
    }

    [Fact]
    public async Task Rooms_keep_only_so_much_from_one_place()
    {
        Room room = Server.Parts.Rooms.Open("host", 7001, 1, "");
        await using Member host = await Enter(room, "host");
        using RateLimitLease others = Server.Parts.Limits.Talk.AttemptAcquire("127.0.0.1", 8 << 20);
        Assert.True(others.IsAcquired);
        _ = host.Say("talk", Message("selectUnit", new string('x', 300_000)));
        await host.Gone;
    }

    [Fact]
    public async Task When_the_host_leaves_the_next_in_line_is_it_and_an_empty_room_is_gone()
    {
        Room room = Server.Parts.Rooms.Open("host", 7001, 1, "");
        room.Invite("guest");
        room.Invite("passer-by");
        Member guest = await Enter(room, "guest"), passer = await Enter(room, "passer-by"), host = await Enter(room, "host");
        await passer.DisposeAsync();
        foreach (string action in (string[])["connectRoom", "connectRoom", "disconnectRoom"])
            await guest.Next(action);
        Assert.Equal("host", room.Describe("guest", "x:1").hostID);
        await host.DisposeAsync();
        await guest.Next("disconnectRoom");
        Assert.Equal("guest", room.Describe("guest", "x:1").hostID);
        await guest.DisposeAsync();
        Assert.True(SpinWait.SpinUntil(() => !Server.Parts.Rooms.All.Any(), Limit));
    }

    [Fact]
    public async Task A_member_whose_line_breaks_during_the_battle_keeps_the_place()
    {
        Room room = Server.Parts.Rooms.Open("host", 7001, 1, "");
        using ClientWebSocket socket = new();
        await socket.ConnectAsync(new UriBuilder(Server.Address) { Scheme = "ws", Path = RoomGateway.Path }.Uri, CancellationToken.None);
        string entrance = Json.Write(new { roomToken = room.Describe("host", "x:1").wait["host"].roomPass, roomUID = room.Id });
        string packet = Json.Write(new object[]
        {
            "SendRoomToken", new Payload(DeEncode.EncryptFast(entrance, Server.Keys.RoomKey, false)),
        });
        await socket.SendAsync(Encoding.UTF8.GetBytes("42" + packet), WebSocketMessageType.Text, true, CancellationToken.None);
        Assert.True(SpinWait.SpinUntil(() => room.Describe("host", "x:1").sequence.Contains("host"), Limit));
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        Assert.True(room.Say("host", "talk", Json.Write(Message("startStage", "host"))));
        socket.Abort();
        Assert.True(SpinWait.SpinUntil(() => !room.Say("host", "talk", Json.Write(Message("_beat", "host"))), Limit));
        Assert.Equal(["host"], room.Describe("host", "x:1").sequence);
        Assert.Null(room.Invite("host"));
        Assert.NotNull(room.Invite("guest"));
    }

    /// <summary>Hears what a room says.</summary>
    private sealed class Ear : IRoomLine
    {
        public List<string> Heard { get; } = [];

        public void Push(string action, string message) => Heard.Add(message);

        public void Close()
        {
        }
    }

    /// <summary>Has everybody wait for no time at all.</summary>
    private sealed class ImpatientClock : TimeProvider
    {
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            base.CreateTimer(callback, state, TimeSpan.Zero, period);
    }

    private static Ear Listen(Room room, string account, int heard = RoomWords.StillWaiting)
    {
        Ear ear = new();
        Assert.Null(room.Invite(account));
        Assert.Equal(account, room.Enter(room.Describe(account, "x:1").wait[account].roomPass, ear, heard));
        return ear;
    }

    [Fact]
    public void A_member_whose_line_breaks_before_the_battle_keeps_the_place_and_hears_how_it_has_begun()
    {
        Room room = new RoomList(Time).Open("host", 7001, 1, "");
        Listen(room, "host");
        room.Leave("guest", Listen(room, "guest"), isLost: true);
        Assert.Equal(["host", "guest"], room.Describe("host", "x:1").sequence);
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        string begin = Json.Write(Message("startStage", "host")), beat = Json.Write(Message("_beat", "host"));
        Assert.True(room.Say("host", "talk", begin));
        Assert.True(room.Say("host", "talk", beat));
        Assert.Equal([begin, beat], Listen(room, "guest").Heard[1..]);
        Assert.Equal([beat], Listen(room, "guest", heard: 0).Heard);
    }

    [Fact]
    public void A_member_who_comes_back_to_the_waiting_room_reads_once_what_was_said_meanwhile()
    {
        Room room = new RoomList(Time).Open("host", 7001, 1, "");
        string[] lines = [.. "abcd".Select(static letter => Json.Write(Message("talk", "host", text: $"{letter}")))];
        Listen(room, "host");
        room.Say("host", "talk", lines[0]);
        Ear guest = Listen(room, "guest");
        room.Say("host", "talk", lines[1]);
        Assert.Equal([lines[1]], guest.Heard);
        room.Leave("guest", guest, isLost: true);
        room.Say("host", "talk", lines[2]);
        room.Say("host", "talk", lines[3]);
        Assert.Equal(lines[2..], Listen(room, "guest", RoomWords.StillWaiting - 1).Heard);
        Assert.Empty(Listen(room, "guest", RoomWords.StillWaiting - 3).Heard);
    }

    [Fact]
    public void Words_come_without_marks_and_long_ones_push_out_nothing_that_others_have_missed()
    {
        Room room = new RoomList(Time).Open("host", 7001, 1, "");
        Listen(room, "host");
        Ear guest = Listen(room, "guest");
        Assert.True(room.Say("host", "talk", Json.Write(Message(RoomWords.Chat, "host", text: "[ff0000]red"))));
        string heard = Json.Read<Dictionary<string, string>>(Assert.Single(guest.Heard))!["msg"];
        Assert.Contains("(ff0000)red", Encoding.UTF8.GetString(Convert.FromBase64String(heard)));
        Assert.False(room.Say("host", "talk", Json.Write(Message(RoomWords.ChooseUnit, "host", text: new string('x', 30_000)))));
    }

    [Fact]
    public void All_orders_of_a_long_battle_reach_whoever_asks_and_push_out_nothing_that_others_have_missed()
    {
        Room room = new RoomList(Time).Open("host", 7001, 1, "");
        Listen(room, "host");
        Ear asker = Listen(room, "asker");
        room.Leave("guest", Listen(room, "guest"), isLost: true);
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        Assert.True(room.Say("host", "talk", Json.Write(Message(RoomWords.Begin, "host"))));
        string all = Json.Write(Message(RoomWords.Orders, "host", text: SharedOrders.All + new string('x', 140_000)));
        string beat = Json.Write(Message(RoomWords.Beat, "host"));
        for (int times = 0; times < 10; times++)
            Assert.True(room.Say("host", "talk", all));
        Assert.True(room.Say("host", "talk", beat));
        Assert.Equal(all, asker.Heard[^2]);
        List<string> repeated = Listen(room, "guest", heard: 0).Heard;
        Assert.Equal((11, beat), (repeated.Count, repeated[^1]));
        Assert.False(room.Say("host", "talk", Json.Write(Message(RoomWords.Orders, "host", text: new string('x', 30_000)))));
    }

    [Fact]
    public void Nobody_reads_what_was_said_before_they_came_whatever_they_say_they_have_heard()
    {
        Room room = new RoomList(Time).Open("host", 7001, 1, "");
        Listen(room, "host");
        string line = Json.Write(Message("talk", "host")), begin = Json.Write(Message("startStage", "host"));
        Assert.True(room.Say("host", "talk", line));
        room.Leave("guest", Listen(room, "guest", heard: int.MinValue), isLost: true);
        Assert.Empty(Listen(room, "guest").Heard);
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        Assert.True(room.Say("host", "talk", begin));
        Assert.Empty(Listen(room, "guest", heard: int.MaxValue).Heard);
    }

    [Fact]
    public void Nobody_comes_back_to_a_battle_of_which_they_can_no_longer_hear_everything()
    {
        Room room = new RoomList(Time).Open("host", 7001, 1, "");
        Listen(room, "host");
        room.Leave("guest", Listen(room, "guest"), isLost: true);
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        string beat = Json.Write(Message("_beat", "host"));
        Assert.True(room.Say("host", "talk", Json.Write(Message("startStage", "host"))));
        Assert.True(room.Say("host", "talk", beat));
        Time.Moment += TimeSpan.FromSeconds(RaidTimes.Return + 1);
        Assert.True(room.Say("host", "talk", beat));
        Assert.Null(room.Invite("guest"));
        Assert.Null(room.Enter(room.Describe("guest", "x:1").wait["guest"].roomPass, new Ear(), heard: 0));
    }

    [Fact]
    public void A_member_who_does_not_come_back_to_the_waiting_room_loses_the_place()
    {
        Room room = new RoomList(new ImpatientClock()).Open("host", 7001, 1, "");
        Listen(room, "guest");
        room.Leave("host", Listen(room, "host"), isLost: true);
        Assert.True(SpinWait.SpinUntil(() => room.Describe("guest", "x:1").hostID == "guest", Limit));
        Assert.Equal(["guest"], room.Describe("guest", "x:1").sequence);
    }

    [Fact]
    public async Task A_client_that_says_goodbye_is_answered()
    {
        using ClientWebSocket socket = new();
        await socket.ConnectAsync(new UriBuilder(Server.Address) { Scheme = "ws", Path = RoomGateway.Path }.Uri, CancellationToken.None);
        await socket.CloseAsync(WebSocketCloseStatus.NormalClosure, null, CancellationToken.None).WaitAsync(Limit);
        Assert.Equal(WebSocketState.Closed, socket.State);
    }

    [Fact]
    public async Task Whoever_only_listens_is_asked_for_a_sign_of_life_however_much_there_is_to_hear()
    {
        using TcpListener door = new(IPAddress.Loopback, 0);
        door.Start();
        using TcpClient caller = new();
        await caller.ConnectAsync((IPEndPoint)door.LocalEndpoint);
        using TcpClient called = await door.AcceptTcpClientAsync();
        using WebSocket ear = WebSocket.CreateFromStream(caller.GetStream(), new WebSocketCreationOptions());
        using WebSocket mouth = WebSocket.CreateFromStream(called.GetStream(), new WebSocketCreationOptions { IsServer = true });
        SocketLine line = new(mouth) { PingPause = TimeSpan.FromMilliseconds(100) };
        Task talk = line.Run(static _ => { }, CancellationToken.None);

        byte[] heard = new byte[1024];
        string word = "";
        for (long began = Stopwatch.GetTimestamp(); word != "2" && Stopwatch.GetElapsedTime(began) < Limit;)
        {
            line.Send(SocketLine.Pack("news", "1"));
            word = Encoding.UTF8.GetString(heard, 0, (await ear.ReceiveAsync(heard, CancellationToken.None)).Count);
        }
        Assert.Equal("2", word);
        ear.Abort();
        await talk.WaitAsync(Limit);
    }
}
