using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Server.Rooms;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Wire;
using SocketResponse = Vellmarch.Session.Net.SocketUtil.SocketResponse;

namespace Vellmarch.Tests.Client.Battle;

/// <summary>A room of the real server with its members in the same process. Connections can delay, lose and repeat messages.</summary>
internal sealed class RoomWithoutWires
{
    private readonly Func<double> clock;
    private readonly Room room;
    private readonly List<Line> lines = [];

    public RoomWithoutWires(Func<double> clock, IReadOnlyList<string> players)
        : this(clock, new RoomList(new Time(clock)).Open(players[0], 7001, 1, ""))
    {
        foreach (string player in players)
        {
            room.Invite(player);
            Enter(player);
        }
        room.Change(static about => about.continueNum = int.MaxValue);
        room.Prepare(static _ => new RoomBattle(new StageSettingData(), 0, new Dictionary<string, int>()));
        Start();
        foreach (string player in players)
            room.Await(player);
    }

    /// <summary>Connects players to a room that a server has opened.</summary>
    public RoomWithoutWires(Func<double> clock, Room room) => (this.clock, this.room) = (clock, room);

    private sealed class Time(Func<double> clock) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddSeconds(clock());
    }

    /// <summary>The number of copies of a message that arrive.</summary>
    public Func<int> Copies { get; set; } = static () => 1;

    /// <summary>The delay of a message. Later messages never overtake it.</summary>
    public Func<float> Delay { get; set; } = static () => 0;

    /// <summary>What the server has heard of the battle.</summary>
    public SharedOrders Told => room.OrdersFor(lines[0].Player)!;

    public RoomObject Describe(string player) => room.Describe(player, "nowhere:1");

    public Line LineOf(string player) => lines.Find(line => line.Player == player)!;

    /// <summary>Connects a player who was invited.</summary>
    public void Enter(string player)
    {
        Line line = new(this, player);
        lines.Add(line);
        Assert.Equal(player, room.Enter(Describe(player).wait[player].roomPass, line));
    }

    /// <summary>Lets the host, who has entered first, begin the prepared battle.</summary>
    public void Start()
    {
        new CustomAction(lines[0]).Call("startStage", [], new SocketResponse()).MoveNext();
        foreach (Line line in lines)
            line.Forget();
    }

    /// <summary>Delivers the messages that are due.</summary>
    public void Deliver()
    {
        foreach (Line line in lines)
            line.Deliver();
    }

    public sealed class Line(RoomWithoutWires owner, string player) : IRoomConnection, IRoomLine
    {
        private readonly List<(string Action, Action<SocketResponse> Callback)> listeners = [];
        private readonly Queue<(double Due, string Action, string Text)> coming = [];
        private double backAt;

        /// <summary>The time until which nothing is read from the line, since its machine is frozen.</summary>
        public double HeldUntil { get; set; }

        public string Player => player;

        public bool IsOpen { get; private set; } = true;

        public void AddAction(string action, Action<SocketResponse> callback) => listeners.Add((action, callback));

        public void RemoveAction(string action, Action<SocketResponse> callback) => listeners.RemoveAll(one => one.Callback == callback);

        public IEnumerator Call(string action, Dictionary<string, string> param, SocketResponse response)
        {
            if (IsOpen)
                Assert.True(owner.room.Say(player, action, Json.Write(param)), "The room refuses what is said.");
            yield break;
        }

        public void Push(string action, string message)
        {
            for (int copies = owner.Copies(); copies > 0; copies--)
                coming.Enqueue((owner.clock() + owner.Delay(), action, message));
        }

        public void Close()
        {
            if (!IsOpen)
                return;
            IsOpen = false;
            owner.room.Leave(player, this);
            coming.Enqueue((0, "disconnect", ""));
        }

        /// <summary>Cuts the line, with all that is on its way. The player can come back after some seconds.</summary>
        public void Lose(float seconds)
        {
            (IsOpen, backAt) = (false, owner.clock() + seconds);
            owner.room.Leave(player, this, isLost: true);
            coming.Clear();
            coming.Enqueue((0, "disconnect", ""));
        }

        public IEnumerator ComeBack(string room, int heard, SocketResponse response)
        {
            if (owner.clock() < backAt)
                response.error = SocketUtil.TimeoutError;
            else if (owner.room.Invite(player) is not null)
                response.error = SocketUtil.NoMemberError;
            else
                IsOpen = owner.room.Enter(owner.Describe(player).wait[player].roomPass, this, heard) == player;
            yield break;
        }

        public void Forget() => coming.Clear();

        public void Deliver()
        {
            while (HeldUntil <= owner.clock()
                && coming.TryPeek(out (double Due, string Action, string Text) next) && next.Due <= owner.clock())
            {
                coming.Dequeue();
                foreach ((_, Action<SocketResponse> callback) in listeners.FindAll(one => one.Action == next.Action))
                    callback(new SocketResponse { result = next.Text });
            }
        }
    }
}
