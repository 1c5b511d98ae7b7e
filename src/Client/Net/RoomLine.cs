using System.Text.Json.Serialization;
using SocketIOClient;
using SocketIOClient.Transport;
using Vellmarch.Engine;

namespace Vellmarch.Client.Net;

/// <summary>A connection that carries scrambled texts by event name. All its callbacks come on the main thread.</summary>
public interface IRoomLine : IDisposable
{
    event Action? Connected;

    event Action? Disconnected;

    event Action<string>? Failed;

    /// <summary>False once the connection has ended.</summary>
    bool IsOpen { get; }

    void Connect(string url);

    void On(string action, Action<string?> handler);

    void Off(string action, Action<string?> handler);

    void Emit(string action, string cipher, Action<string?> answered);
}

/// <summary>The line as socket.io speaks it.</summary>
public sealed class SocketIoLine : IRoomLine
{
    private readonly Dictionary<string, List<Action<string?>>> handlers = [];
    private SocketIOClient.SocketIO? socket;

    public event Action? Connected;

    public event Action? Disconnected;

    public event Action<string>? Failed;

    public bool IsOpen { get; private set; }

    /// <summary>What travels: one scrambled text.</summary>
    private sealed record Payload([property: JsonPropertyName("res")] string? Res);

    public void Connect(string url)
    {
        Uri address = new(url);
        socket = new SocketIOClient.SocketIO($"http://{address.Authority}", new SocketIOOptions
        {
            Transport = TransportProtocol.WebSocket,
            Reconnection = false,
            ConnectionTimeout = TimeSpan.FromSeconds(15),
        });
        IsOpen = true;
        socket.OnConnected += (_, _) => Loop.Post(() => Connected?.Invoke());
        socket.OnDisconnected += (_, _) => Loop.Post(End);
        socket.OnError += (_, text) => Loop.Post(() => Fail(text));
        socket.OnAny((action, response) =>
        {
            string? cipher = response.Count > 0 ? response.GetValue<Payload>().Res : null;
            Loop.Post(() => Hand(action, cipher));
        });
        _ = Open(socket);
    }

    public void On(string action, Action<string?> handler)
    {
        if (!handlers.TryGetValue(action, out List<Action<string?>>? list))
            handlers[action] = list = [];
        list.Add(handler);
    }

    public void Off(string action, Action<string?> handler) => handlers.GetValueOrDefault(action)?.Remove(handler);

    public void Emit(string action, string cipher, Action<string?> answered)
    {
        if (socket is null)
            return;
        _ = socket.EmitAsync(action, response =>
        {
            string? answer = response.Count > 0 ? response.GetValue<Payload>().Res : null;
            Loop.Post(() => answered(answer));
        }, new Payload(cipher));
    }

    public void Dispose()
    {
        IsOpen = false;
        if (socket is not { } closing)
            return;
        socket = null;
        _ = Task.Run(async () =>
        {
            await closing.DisconnectAsync();
            closing.Dispose();
        });
    }

    private async Task Open(SocketIOClient.SocketIO opening)
    {
        try
        {
            await opening.ConnectAsync();
        }
        catch (Exception problem)
        {
            Loop.Post(() => Fail(problem.Message));
        }
    }

    private void Hand(string action, string? cipher)
    {
        foreach (Action<string?> handler in handlers.GetValueOrDefault(action)?.ToArray() ?? [])
            handler(cipher);
    }

    private void Fail(string text)
    {
        IsOpen = false;
        Failed?.Invoke(text);
    }

    private void End()
    {
        IsOpen = false;
        Disconnected?.Invoke();
    }
}
