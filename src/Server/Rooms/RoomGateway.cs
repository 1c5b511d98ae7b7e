using System.Globalization;
using System.Net.WebSockets;
using System.Runtime.CompilerServices;
using System.Threading.RateLimiting;
using Vellmarch.Server.Gateway;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Rooms;

/// <summary>Connects clients to their rooms, and forwards their messages.</summary>
public sealed class RoomGateway(ServerParts server)
{
    public const string Path = "/socket.io/";

    /// <summary>Result codes of requests; 0 is success.</summary>
    private const int BadMessage = 1, NotInvited = 2, NotInRoom = 3, NotAllowed = 4;

    private static readonly TimeSpan TokenLimit = TimeSpan.FromSeconds(10);

    /// <summary>What the members of a room hear, packed once for all: much of it may wait for those who read slowly.</summary>
    private readonly ConditionalWeakTable<string, byte[]> packed = [];

    private sealed record Payload(string? res);

    private sealed record Answer(string? error, object? result);

    private sealed record Entrance(string? roomToken, string? roomUID, int heard);

    public async Task Handle(HttpContext context)
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        Visitor visitor = new(server, new SocketLine(socket), Limits.SourceOf(context), packed);
        using Timer limit = new(_ => visitor.LeaveUnlessIn(), null, TokenLimit, Timeout.InfiniteTimeSpan);
        bool isEnded = false;
        try
        {
            isEnded = await visitor.Line.Run(visitor.Hear, context.RequestAborted);
        }
        finally
        {
            visitor.Leave(isLost: !isEnded);
        }
    }

    /// <summary>A connected client, who becomes a member of a room by sending its token.</summary>
    private sealed class Visitor(ServerParts server, SocketLine line, string source, ConditionalWeakTable<string, byte[]> packed)
        : IRoomLine
    {
        private Room? room;
        private string? account;
        private bool isListening;

        public SocketLine Line => line;

        public void Push(string action, string message) =>
            line.Send(packed.GetValue(message, text => SocketLine.Pack(action, Wrap(text))));

        public void Close() => line.Close();

        public void LeaveUnlessIn()
        {
            if (room is null && !isListening)
                line.Close();
        }

        public void Leave(bool isLost)
        {
            server.Listeners.Leave(this);
            room?.Leave(account!, this, isLost);
        }

        public void Hear(SocketLine.Message message)
        {
            int error = Read(message.Payload) is { } parameters ? Act(message.Name, parameters) : BadMessage;
            if (message.AnswerNumber is { } number)
                line.Reply(number, Wrap(Json.Write(new Answer(error == 0 ? null : error.ToString(CultureInfo.InvariantCulture), ""))));
        }

        private int Act(string action, string parameters)
        {
            if (action != RoomWords.Enter)
                return room is null ? NotInRoom : Say(room, action, parameters) ? 0 : NotAllowed;
            if (!Json.TryRead(parameters, out Entrance? entrance))
                return NotInvited;
            if (entrance.roomUID == Requests.Listen.News && room is null)
            {
                isListening = server.Listeners.Enter(entrance.roomToken ?? "", this) is not null;
                return isListening ? 0 : NotInvited;
            }
            if (isListening || server.Rooms.Find(entrance.roomUID ?? "") is not { } wanted)
                return NotInvited;
            if (room != null)
                return room == wanted ? 0 : NotAllowed;
            account = wanted.Enter(entrance.roomToken ?? "", this, entrance.heard);
            if (account is null)
                return NotInvited;
            server.Rooms.LeaveAll(account, but: wanted);
            (room, line.IsTrusted) = (wanted, true);
            return 0;
        }

        private bool Say(Room room, string action, string parameters)
        {
            using RateLimitLease place = server.Limits.Talk.AttemptAcquire(source, parameters.Length);
            return place.IsAcquired ? room.Say(account!, action, parameters)
                : throw new InvalidDataException("Too much is said from there.");
        }

        private string Wrap(string text) => Json.Write(new Payload(DeEncode.EncryptFast(text, server.Keys.RoomKey, false)));

        private string? Read(string payload)
        {
            try
            {
                return Json.TryRead(payload, out Payload? wrapped) && wrapped.res != null
                    ? DeEncode.DecryptFast(wrapped.res, server.Keys.RoomKey, false)
                    : null;
            }
            catch (FormatException)
            {
                return null;
            }
        }
    }
}
