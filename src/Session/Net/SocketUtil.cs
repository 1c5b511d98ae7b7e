using System.Collections;
using System.Globalization;
using System.Text.Json;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>
/// The line to the room of a co-op raid: it proves membership with the room's token, sends requests and waits for their
/// answers, and hands pushed events to whoever subscribed to them.
/// </summary>
public static class SocketUtil
{
    public const int TimeoutError = 408;
    public const int TokenTimeoutError = 10001;
    public const int BadAnswerError = 10002;
    public const int NoMemberError = 10003;
    public const int DisconnectedError = 10004;

    private const string Lost = "disconnect";
    private const float TokenLimit = 5;
    private const float ConnectLimit = 20;

    private static readonly List<ActionObject> list = [];
    private static RoomLine? line;
    private static RoomObject? room;
    private static SocketResponse? errorResult;
    private static bool isConnected;

    /// <summary>How a call, a connection or a pushed event turned out; 0 is good.</summary>
    public sealed class SocketResponse
    {
        public string result = "";
        public int error;
    }

    private sealed record ActionObject(string action, Action<SocketResponse> res);

    public static bool IsConnected() => line != null && isConnected;

    /// <summary>Connects and waits until the room's token is accepted or something goes wrong.</summary>
    public static IEnumerator Connecting(RoomObject target, SocketResponse result)
    {
        errorResult = null;
        isConnected = false;
        Renew("connect", OnConnected);
        Renew(Lost, OnDisconnected);
        Renew("error", OnError);
        room = target;
        string protocol = ServerUtil.GetServerProtocol() == "https" ? "wss" : "ws";
        Connect($"{protocol}://{target.address}:{target.port.ToString(CultureInfo.InvariantCulture)}/socket.io/?EIO=4&transport=websocket");
        float began = Clock.RealTime;
        while (!IsConnected() && errorResult is null)
        {
            if (Clock.RealTime - began > ConnectLimit)
                errorResult = new SocketResponse();
            yield return null;
        }
        if (errorResult != null)
        {
            Log.Error("SocketUTIL:Error");
            line?.Dispose();
            (result.error, result.result) = errorResult.error == 0
                ? (TimeoutError, "Request Timeout")
                : (errorResult.error, errorResult.result);
        }
        Log.Info($"Connecting result:{result.error} {result.result}");
    }

    public static void Connect(string url)
    {
        line?.Dispose();
        line = new RoomLine(Hear);
        line.Connect(url);
    }

    /// <summary>Ends the connection. Whoever still listens hears of it as of any other end.</summary>
    public static void Close()
    {
        if (!IsConnected())
            return;
        line!.Dispose();
        isConnected = false;
        Loop.Post(static () => Hear(Lost, null));
    }

    /// <summary>Subscribes to an event that the server pushes, or to the end of the connection, "disconnect".</summary>
    public static void AddAction(string action, Action<SocketResponse> callback) => list.Add(new ActionObject(action, callback));

    /// <summary>Drops the first subscription of a callback, whatever its event.</summary>
    public static void RemoveAction(string action, Action<SocketResponse> callback)
    {
        if (list.Find(subscription => subscription.res == callback) is { } found)
            list.Remove(found);
    }

    /// <summary>Sends a request and waits for its answer, or for the end of the connection.</summary>
    public static IEnumerator Call(string action, Dictionary<string, string> param, SocketResponse response)
    {
        if (line is not { } current)
        {
            response.error = DisconnectedError;
            yield break;
        }
        bool waiting = true;
        current.Emit(action, DeEncode.EncryptFast(Json.Write(param), WireKeys.Current.RoomKey, false), cipher =>
        {
            ReadAnswer(cipher, response);
            waiting = false;
        });
        while (waiting && current.IsOpen)
            yield return null;
        if (waiting)
            response.error = DisconnectedError;
    }

    public static IEnumerator CheckRoomToken()
    {
        SocketResponse answer = new();
        if (room?.wait.GetValueOrDefault(ClientData.instance.LocalDataCache?.seqID ?? "") is not { } self)
        {
            answer.error = NoMemberError;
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
                errorResult = new SocketResponse { error = TokenTimeoutError };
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

    private static void OnConnected(SocketResponse response) => CoroutineHub.GetInstance().StartRoutine(CheckRoomToken());

    private static void OnDisconnected(SocketResponse response) => isConnected = false;

    private static void OnError(SocketResponse response) => errorResult = response;

    private static void Renew(string action, Action<SocketResponse> callback)
    {
        RemoveAction(action, callback);
        AddAction(action, callback);
    }

    /// <summary>Hands an event to its subscribers; one that cannot be deciphered is dropped.</summary>
    private static void Hear(string action, string? cipher)
    {
        if ((string.IsNullOrEmpty(cipher) ? "" : Decipher(cipher)) is not { } text)
            return;
        foreach (ActionObject subscription in list.FindAll(subscription => subscription.action == action))
            subscription.res(new SocketResponse { result = text });
    }

    private static void ReadAnswer(string? cipher, SocketResponse response)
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
            response.error = BadAnswerError;
        }
    }

    private static string? Decipher(string cipher)
    {
        try
        {
            return DeEncode.DecryptFast(cipher, WireKeys.Current.RoomKey, false);
        }
        catch (FormatException)
        {
            Log.Error("A message of the room cannot be deciphered.");
            return null;
        }
    }
}
