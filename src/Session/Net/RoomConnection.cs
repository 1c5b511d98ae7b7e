using System.Collections;
using System.Globalization;
using System.Text.Json;
using Vellmarch.Engine;
using Vellmarch.Engine.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;
using SocketResponse = Vellmarch.Session.Net.SocketUtil.SocketResponse;

namespace Vellmarch.Session.Net;

/// <summary>
/// One member's connection to the room of a co-op raid: authenticates with the room's token, sends requests and waits for their answers,
/// and passes pushed events to their subscribers. Subscriptions outlast a connection.
/// </summary>
public sealed class RoomConnection : IRoomConnection
{
    private const float TokenLimit = 5;
    private const float ConnectLimit = 20;

    private readonly List<ActionObject> list = [];

    /// <summary>Lost connections. They are ended after the player has come back: before, the room would take that for a farewell.</summary>
    private readonly List<RoomLine> lost = [];
    private WireKeys keys = new();
    private RoomLine? line;
    private SocketResponse? errorResult;
    private bool isConnected;

    /// <summary>
    /// Whether the way back has begun. The room then repeats over the next line what has not been heard until now, also what the former
    /// one still brings.
    /// </summary>
    private bool isSearching;

    private sealed record ActionObject(string action, Action<SocketResponse> res);

    public bool IsConnected => line != null && isConnected;

    /// <summary>Connects and waits until the room's token is accepted or something goes wrong.</summary>
    /// <param name="room">The room's description from its server.</param>
    /// <param name="account">The member, as the room knows it.</param>
    /// <param name="wire">The server's keys.</param>
    /// <param name="result">Receives the outcome.</param>
    public IEnumerator Connecting(RoomObject room, string account, WireKeys wire, SocketResponse result)
    {
        End();
        yield return Open(room, account, wire, result, RoomWords.StillWaiting);
        if (result.error is not (0 or SocketUtil.DisconnectedError))
            End();
    }

    private IEnumerator Open(RoomObject room, string account, WireKeys wire, SocketResponse result, int heard)
    {
        (errorResult, isConnected, isSearching, keys) = (null, false, false, wire);
        RoomLine opened = null!;
        line = opened = new RoomLine((action, cipher) =>
        {
            if (line != opened || isSearching)
                return;
            if (action == "connect")
                CoroutineHub.GetInstance().StartRoutine(CheckRoomToken(opened, room, account, heard));
            else if (action == RoomWords.Lost)
                (isConnected, errorResult) = (false, errorResult ?? new SocketResponse());
            else if (action == "error")
                errorResult = new SocketResponse();
            Hear(action, cipher);
        });
        string protocol = ServerUtil.GetServerProtocol() == "https" ? "wss" : "ws";
        string place = string.Create(CultureInfo.InvariantCulture, $"{room.address}:{room.port}");
        opened.Connect($"{protocol}://{place}/socket.io/?EIO=4&transport=websocket");
        double began = Clock.RealTime;
        while (line == opened && !IsConnected && errorResult is null)
        {
            if (Clock.RealTime - began > ConnectLimit)
                errorResult = new SocketResponse();
            yield return null;
        }
        if (line != opened)
        {
            result.error = SocketUtil.DisconnectedError;
            yield break;
        }
        if (errorResult != null)
        {
            Log.Warning($"There is no line to the room: {errorResult.result}");
            (result.error, result.result) = errorResult.error == 0
                ? (SocketUtil.TimeoutError, "Request Timeout")
                : (errorResult.error, errorResult.result);
        }
        Log.Info($"Connecting result:{result.error} {result.result}");
    }

    public IEnumerator ComeBack(string room, int heard, SocketResponse response)
    {
        RoomLine? former = line;
        isSearching = true;
        // The other connections are as dead as this one.
        Transfer.Renew();
        Reply<RoomObject> invited = new();
        yield return Server.AskQuietly(new JoinRoom { roomUID = room }, invited);
        if (line != former)
        {
            response.error = SocketUtil.DisconnectedError;
            yield break;
        }
        if (invited.Value is not { } about)
        {
            response.error = invited.Ending == Ending.Refused ? SocketUtil.NoMemberError : SocketUtil.TimeoutError;
            yield break;
        }
        if (former is not null)
            lost.Add(former);
        yield return Open(about, ClientData.instance.LocalDataCache?.seqID ?? "", keys, response, heard);
        if (response.error == 0)
            EndLost();
    }

    public void Close()
    {
        bool wasConnected = IsConnected;
        End();
        if (!wasConnected)
            return;
        Loop.Post(() => Hear(RoomWords.Lost, null));
    }

    /// <summary>Forgets the connection and all who listen to it. The room takes it for lost, as when a game is closed.</summary>
    internal void Forget()
    {
        list.Clear();
        lost.Clear();
        (line, isConnected) = (null, false);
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

    private void End()
    {
        EndLost();
        line?.Dispose();
        (line, isConnected) = (null, false);
    }

    private void EndLost()
    {
        lost.ForEach(static former => former.Dispose());
        lost.Clear();
    }

    private IEnumerator CheckRoomToken(RoomLine opened, RoomObject room, string account, int heard)
    {
        SocketResponse answer = new();
        if (room.wait.GetValueOrDefault(account) is not { } self)
        {
            answer.error = SocketUtil.NoMemberError;
            errorResult = answer;
            yield break;
        }
        Dictionary<string, string> param = new()
        {
            ["roomToken"] = self.roomPass, ["roomUID"] = room.roomUID, ["heard"] = string.Create(CultureInfo.InvariantCulture, $"{heard}"),
        };
        IEnumerator call = Call(RoomWords.Enter, param, answer);
        double began = Clock.RealTime;
        while (call.MoveNext())
        {
            if (line != opened)
                yield break;
            if (Clock.RealTime - began > TokenLimit)
            {
                Log.Warning("connect fail");
                errorResult = new SocketResponse { error = SocketUtil.TokenTimeoutError };
                yield break;
            }
            yield return call.Current;
        }
        if (line != opened)
            yield break;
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
