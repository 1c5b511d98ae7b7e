using System.Collections;
using System.Globalization;
using System.Text.Json;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;
using SocketResponse = Vellmarch.Session.Net.SocketUtil.SocketResponse;

namespace Vellmarch.Session.Net;

/// <summary>
/// One member's connection to the room of a co-op raid: authenticates with the room's token, sends requests and waits for their answers,
/// and passes pushed events to their subscribers. Subscriptions outlast a connection.
/// </summary>
public sealed class RoomConnection : IRoomConnection
{
    private const string Lost = "disconnect";
    private const float TokenLimit = 5;
    private const float ConnectLimit = 20;

    private readonly List<ActionObject> list = [];
    private WireKeys keys = new();
    private RoomLine? line;
    private SocketResponse? errorResult;
    private bool isConnected;

    private sealed record ActionObject(string action, Action<SocketResponse> res);

    public bool IsConnected => line != null && isConnected;

    /// <summary>Connects and waits until the room's token is accepted or something goes wrong.</summary>
    /// <param name="room">The room's description from its server.</param>
    /// <param name="account">The member, as the room knows it.</param>
    /// <param name="wire">The server's keys.</param>
    /// <param name="result">Receives the outcome.</param>
    public IEnumerator Connecting(RoomObject room, string account, WireKeys wire, SocketResponse result)
    {
        line?.Dispose();
        (errorResult, isConnected, keys) = (null, false, wire);
        line = new RoomLine((action, cipher) =>
        {
            if (action == "connect")
                CoroutineHub.GetInstance().StartRoutine(CheckRoomToken(room, account));
            else if (action == Lost)
                isConnected = false;
            else if (action == "error")
                errorResult = new SocketResponse();
            Hear(action, cipher);
        });
        string protocol = ServerUtil.GetServerProtocol() == "https" ? "wss" : "ws";
        string place = string.Create(CultureInfo.InvariantCulture, $"{room.address}:{room.port}");
        line.Connect($"{protocol}://{place}/socket.io/?EIO=4&transport=websocket");
        float began = Clock.RealTime;
        while (!IsConnected && errorResult is null)
        {
            if (Clock.RealTime - began > ConnectLimit)
                errorResult = new SocketResponse();
            yield return null;
        }
        if (errorResult != null)
        {
            Log.Warning($"There is no line to the room: {errorResult.result}");
            line.Dispose();
            (result.error, result.result) = errorResult.error == 0
                ? (SocketUtil.TimeoutError, "Request Timeout")
                : (errorResult.error, errorResult.result);
        }
        Log.Info($"Connecting result:{result.error} {result.result}");
    }

    public void Close()
    {
        if (!IsConnected)
            return;
        line!.Dispose();
        isConnected = false;
        Loop.Post(() => Hear(Lost, null));
    }

    public void AddAction(string action, Action<SocketResponse> callback) => list.Add(new ActionObject(action, callback));

    public void RemoveAction(string action, Action<SocketResponse> callback)
    {
        if (list.Find(subscription => subscription.res == callback) is { } found)
            list.Remove(found);
    }

    public IEnumerator Call(string action, Dictionary<string, string> param, SocketResponse response)
    {
        if (line is not { } current)
        {
            response.error = SocketUtil.DisconnectedError;
            yield break;
        }
        bool waiting = true;
        current.Emit(action, DeEncode.EncryptFast(Json.Write(param), keys.RoomKey, false), cipher =>
        {
            ReadAnswer(cipher, response);
            waiting = false;
        });
        while (waiting && current.IsOpen)
            yield return null;
        if (waiting)
            response.error = SocketUtil.DisconnectedError;
    }

    private IEnumerator CheckRoomToken(RoomObject room, string account)
    {
        SocketResponse answer = new();
        if (room.wait.GetValueOrDefault(account) is not { } self)
        {
            answer.error = SocketUtil.NoMemberError;
            errorResult = answer;
            yield break;
        }
        Dictionary<string, string> param = new() { ["roomToken"] = self.roomPass, ["roomUID"] = room.roomUID };
        IEnumerator call = Call("SendRoomToken", param, answer);
        float began = Clock.RealTime;
        while (call.MoveNext())
        {
            if (Clock.RealTime - began > TokenLimit)
            {
                Log.Warning("connect fail");
                errorResult = new SocketResponse { error = SocketUtil.TokenTimeoutError };
                yield break;
            }
            yield return call.Current;
        }
        Log.Info($"send room token res:{Json.Write(answer)}");
        if (answer.error == 0)
            isConnected = true;
        else
            errorResult = answer;
    }

    /// <summary>Passes an event to its subscribers; one that cannot be deciphered is dropped.</summary>
    private void Hear(string action, string? cipher)
    {
        if ((string.IsNullOrEmpty(cipher) ? "" : Decipher(cipher)) is not { } text)
            return;
        foreach (ActionObject subscription in list.FindAll(subscription => subscription.action == action))
            subscription.res(new SocketResponse { result = text });
    }

    private void ReadAnswer(string? cipher, SocketResponse response)
    {
        try
        {
            using JsonDocument answer = JsonDocument.Parse(Decipher(cipher ?? "") ?? "");
            JsonElement root = answer.RootElement;
            if (root.TryGetProperty("error", out JsonElement error) && error.ValueKind != JsonValueKind.Null)
                response.error = int.Parse(error.ToString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
            if (root.TryGetProperty("result", out JsonElement result))
                response.result = result.GetRawText();
        }
        catch (Exception problem) when (problem is JsonException or FormatException or OverflowException or InvalidOperationException)
        {
            Log.Error($"The room's answer cannot be read: {problem.Message}");
            response.error = SocketUtil.BadAnswerError;
        }
    }

    private string? Decipher(string cipher)
    {
        try
        {
            return DeEncode.DecryptFast(cipher, keys.RoomKey, false);
        }
        catch (FormatException)
        {
            Log.Error("A message of the room cannot be deciphered.");
            return null;
        }
    }
}
