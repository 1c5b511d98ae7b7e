using System.Text.Json;
using System.Text.Json.Serialization;
using SocketIOClient;
using SocketIOClient.Transport;
using Vellmarch.Engine;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>
/// A connection that carries scrambled texts by event name. Events arrive on the main thread; "connect", "disconnect" and "error" are about
/// the connection itself. After disposal, no more events arrive.
/// </summary>
internal sealed class RoomLine(Action<string, string?> heard) : IDisposable
{
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(10);

    /// <summary>The longest silence of a server that is still there: it sends a ping every 20 seconds.</summary>
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);

    /// <summary>Completed when no more answers can come.</summary>
    private readonly TaskCompletionSource ended = new();
    private SocketIOClient.SocketIO? socket;
    private long heardAt;

    /// <summary>
    /// Like all other requests, the line takes no proxy of the system: that would not find a server on this machine. The library for it
    /// has no such option and asks for the proxy of the whole program.
    /// </summary>
    static RoomLine() => HttpClient.DefaultProxy = new System.Net.WebProxy();

    /// <summary>False once the connection has ended.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The payload of a message: one scrambled text.</summary>
    private sealed record Payload([property: JsonPropertyName("res")] string? Res);

    public void Connect(string url)
    {
        SocketIOClient.SocketIO opening = socket = new SocketIOClient.SocketIO(
            new Uri(url).GetLeftPart(UriPartial.Authority), new SocketIOOptions
        {
            Transport = TransportProtocol.WebSocket,
            Reconnection = false,
            ConnectionTimeout = TimeSpan.FromSeconds(15),
        });
        IsOpen = true;
        TaskCompletionSource isConnected = new();
        opening.OnConnected += (_, _) =>
        {
            Hear("connect");
            isConnected.TrySetResult();
            _ = Watch();
        };
        opening.OnDisconnected += (_, _) =>
        {
            ended.TrySetResult();
            End(RoomWords.Lost);
        };
        opening.OnError += (_, text) => Fail(text);
        opening.OnPing += (_, _) => NoteLife();
        opening.OnAny((action, response) =>
        {
            NoteLife();
            Hear(action, Read(response));
        });
        BackgroundWork.Run(() => Open(opening, isConnected.Task));
    }

    public void Emit(string action, string cipher, Action<string?> answered)
    {
        if (socket is not { } open)
            return;
        // Begins on this thread: the library mixes up the answers to messages that begin at the same time.
        Task sending = Emit(open, action, cipher, answered);
        BackgroundWork.Run(() => sending);
    }

    public void Dispose()
    {
        IsOpen = false;
        ended.TrySetResult();
        if (socket is not { } closing)
            return;
        socket = null;
        _ = Task.Run(async () =>
        {
            await closing.DisconnectAsync();
            closing.Dispose();
        });
    }

    private async Task Emit(SocketIOClient.SocketIO open, string action, string cipher, Action<string?> answered)
    {
        TaskCompletionSource hasAnswer = new();
        long saidAt = Environment.TickCount64;
        try
        {
            await open.EmitAsync(action, response =>
            {
                NoteLife();
                Post(() => answered(Read(response)));
                hasAnswer.TrySetResult();
            }, new Payload(cipher)).ConfigureAwait(false);
            await Task.WhenAny(hasAnswer.Task, ended.Task).WaitAsync(AnswerLimit).ConfigureAwait(false);
        }
        catch (Exception problem)
        {
            Log.Info($"The room does not answer '{action}': {problem.Message}");
            if (Volatile.Read(ref heardAt) < saidAt)
                Lose();
        }
    }

    private async Task Open(SocketIOClient.SocketIO opening, Task connected)
    {
        try
        {
            await opening.ConnectAsync();
            await connected.WaitAsync(AnswerLimit);
        }
        catch (Exception problem)
        {
            Fail(problem.Message);
        }
    }

    private void NoteLife() => Volatile.Write(ref heardAt, Environment.TickCount64);

    /// <summary>Ends a line that seems open, but carries nothing any more, as after a change of the network.</summary>
    private async Task Watch()
    {
        NoteLife();
        while (IsOpen)
        {
            await Task.Delay(TimeSpan.FromSeconds(1));
            if (Environment.TickCount64 - Volatile.Read(ref heardAt) < LongestSilence.TotalMilliseconds)
                continue;
            Lose();
            return;
        }
    }

    private void Lose()
    {
        ended.TrySetResult();
        End(RoomWords.Lost);
    }

    /// <summary>The scrambled text, or null when the message holds none.</summary>
    private static string? Read(SocketIOResponse response)
    {
        try
        {
            return response.Count > 0 ? response.GetValue<Payload>().Res : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private void Fail(string text)
    {
        Log.Warning($"error:{text}");
        End("error");
    }

    private void End(string action) => Post(() =>
    {
        IsOpen = false;
        heard(action, null);
    });

    private void Hear(string action, string? cipher = null) => Post(() => heard(action, cipher));

    private void Post(Action action) => Loop.Post(() =>
    {
        if (socket != null)
            action();
    });
}
