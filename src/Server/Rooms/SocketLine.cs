using System.Buffers;
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using System.Threading.Channels;
using Vellmarch.Shared;

namespace Vellmarch.Server.Rooms;

/// <summary>
/// A socket.io connection over a web socket. Every packet is a text: a digit for its type, a second digit for the type of a message, then a
/// number if an answer is wanted, and the payload as JSON.
/// </summary>
public sealed class SocketLine(WebSocket socket)
{
    private const string Ping = "2", Pong = "3", Connect = "40", Disconnect = "41", Event = "42", Answer = "43";

    /// <summary>The largest message of a member, who may tell a whole battle, and of anybody else.</summary>
    private const int LargestMessage = 1 << 20, LargestOfStranger = 4 << 10;

    /// <summary>What a message costs of the speaker's allowance besides its letters, and how much of that comes back in a second.</summary>
    private const int PriceOfMessage = 4 << 10, Recovery = 32 << 10;

    /// <summary>The most bytes that wait to be sent: two of the largest messages.</summary>
    private const int MostWaiting = 2 * LargestMessage;

    private static readonly TimeSpan PingLimit = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan TimeToClose = TimeSpan.FromSeconds(2);

    /// <summary>The packets to send. A client that reads too slowly is disconnected instead of waited for.</summary>
    private readonly Channel<byte[]> outgoing = Channel.CreateBounded<byte[]>(new BoundedChannelOptions(2048) { SingleReader = true });

    /// <summary>A client that talks too much is disconnected, before those who listen fall behind.</summary>
    private readonly Allowance allowance = new(LargestMessage + PriceOfMessage, Recovery);

    private readonly CancellationTokenSource end = new();
    private long waiting, pinged = Stopwatch.GetTimestamp();

    /// <summary>The time between two pings.</summary>
    internal TimeSpan PingPause { get; init; } = TimeSpan.FromSeconds(20);

    /// <summary>Whether the client is a member of a room, and not just anybody.</summary>
    public bool IsTrusted { get; set; }

    /// <summary>A message from the client: a name, a payload, and the number for the answer if one is wanted.</summary>
    public sealed record Message(string Name, string Payload, string? AnswerNumber);

    /// <summary>Keeps the connection up until either side ends it.</summary>
    /// <returns>Whether it was ended properly, and not lost.</returns>
    public async Task<bool> Run(Action<Message> received, CancellationToken stopping)
    {
        using CancellationTokenRegistration stop = stopping.Register(CutOff);
        string id = Guid.NewGuid().ToString("N");
        Send("0" + Json.Write(new
        {
            sid = id,
            upgrades = Array.Empty<string>(),
            pingInterval = (int)PingPause.TotalMilliseconds,
            pingTimeout = (int)PingLimit.TotalMilliseconds,
            maxPayload = LargestMessage,
        }));
        Task writing = Write();
        try
        {
            while (await Read() is { } packet)
            {
                if (!allowance.Take(packet.Length + PriceOfMessage))
                    throw new InvalidDataException("The client says too much.");
                if (packet.StartsWith(Connect, StringComparison.Ordinal))
                    Send($$"""{{Connect}}{"sid":"{{id}}"}""");
                else if (packet.StartsWith(Event, StringComparison.Ordinal))
                    received(Parse(packet));
                else if (packet.StartsWith(Disconnect, StringComparison.Ordinal))
                    break;
                else if (packet == Ping)
                    Send(Pong);
            }
            // The client has closed its side and waits for ours.
            Close();
            end.CancelAfter(TimeToClose);
            await writing;
            return true;
        }
        catch (Exception problem) when (problem is WebSocketException or OperationCanceledException or InvalidDataException)
        {
            // The connection was lost or misused; it ends here in both cases.
            return false;
        }
        finally
        {
            CutOff();
            await writing;
        }
    }

    /// <summary>A message for clients. The same bytes can be sent over several lines, and lie in memory once.</summary>
    /// <param name="payload">JSON.</param>
    public static byte[] Pack(string name, string payload) => Encoding.UTF8.GetBytes($"""{Event}["{name}",{payload}]""");

    public void Reply(string answerNumber, string payload) => Send($"{Answer}{answerNumber}[{payload}]");

    /// <summary>Ends the connection once everything is sent.</summary>
    public void Close() => outgoing.Writer.TryComplete();

    /// <summary>Ends the connection now, without running code that waits for the end inside this call.</summary>
    private void CutOff() => _ = end.CancelAsync();

    private void Send(string packet) => Send(Encoding.UTF8.GetBytes(packet));

    public void Send(byte[] packet)
    {
        if (Interlocked.Add(ref waiting, packet.Length) > MostWaiting || !outgoing.Writer.TryWrite(packet))
            CutOff();
    }

    private async Task Write()
    {
        try
        {
            while (await Next() is { } packet)
                await socket.SendAsync(packet, WebSocketMessageType.Text, true, end.Token);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, end.Token);
        }
        catch (Exception problem) when (problem is WebSocketException or OperationCanceledException)
        {
            CutOff();
        }
    }

    /// <summary>The next packet to send; null when the connection is closed and everything is sent.</summary>
    private async Task<byte[]?> Next()
    {
        // Whoever only listens says nothing but the answers to pings, so these come however much else there is to send.
        TimeSpan rest = PingPause - Stopwatch.GetElapsedTime(pinged);
        if (rest > TimeSpan.Zero)
        {
            using CancellationTokenSource pause = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
            pause.CancelAfter(rest);
            try
            {
                byte[] packet = await outgoing.Reader.ReadAsync(pause.Token);
                Interlocked.Add(ref waiting, -packet.Length);
                return packet;
            }
            catch (OperationCanceledException) when (!end.IsCancellationRequested)
            {
            }
            catch (ChannelClosedException)
            {
                return null;
            }
        }
        pinged = Stopwatch.GetTimestamp();
        return Encoding.UTF8.GetBytes(Ping);
    }

    /// <summary>The next packet from the client; null when it has closed the connection.</summary>
    private async Task<string?> Read()
    {
        ArrayBufferWriter<byte> text = new(4096);
        using CancellationTokenSource silence = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
        silence.CancelAfter(PingPause + PingLimit);
        while (true)
        {
            ValueWebSocketReceiveResult part = await socket.ReceiveAsync(text.GetMemory(4096), silence.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            text.Advance(part.Count);
            if (text.WrittenCount > (IsTrusted ? LargestMessage : LargestOfStranger))
                throw new InvalidDataException("The message is too large.");
            if (part.EndOfMessage)
                return Encoding.UTF8.GetString(text.WrittenSpan);
        }
    }

    private static Message Parse(string packet)
    {
        int start = packet.IndexOf('[');
        if (start < 0)
            throw new InvalidDataException("The message has no payload.");
        string number = packet[Event.Length..start];
        try
        {
            using JsonDocument list = JsonDocument.Parse(packet.AsMemory(start));
            JsonElement root = list.RootElement;
            string payload = root.GetArrayLength() > 1 ? root[1].GetRawText() : "null";
            return new Message(root[0].GetString() ?? "", payload, number == "" ? null : number);
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or IndexOutOfRangeException)
        {
            throw new InvalidDataException("The message cannot be read.", problem);
        }
    }
}
