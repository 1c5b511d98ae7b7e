using System.Collections;
using System.Globalization;
using System.Text.Json;
using Vellmarch.Client.Data;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Net;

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

    private const float TokenLimit = 5;
    private const float ConnectLimit = 20;

    private static readonly List<ActionObject> list = [];
    private static IRoomLine? line;
    private static RoomObject? room;
    private static SocketResponse? errorResult;
    private static bool isConnected;

    /// <summary>Makes the line; a test may put its own in place.</summary>
    public static Func<IRoomLine> MakeLine { get; set; } = static () => new SocketIoLine();

    /// <summary>How a call, a connection or a pushed event turned out; 0 is good.</summary>
    public sealed class SocketResponse
    {
        public string result = "";
        public int error;
    }

    private sealed record ActionObject(string action, Action<string?> func, Action<SocketResponse> res);

    public static bool IsConnected() => line != null && isConnected;

    /// <summary>Connects and waits until the room's token is accepted or something goes wrong.</summary>
    public static IEnumerator Connecting(RoomObject target, SocketResponse result)
    {
        errorResult = null;
        isConnected = false;
        room = target;
        Connect($"ws://{target.address}:{target.port.ToString(CultureInfo.InvariantCulture)}/socket.io/?EIO=4&transport=websocket");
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
            (result.error, result.result) = errorResult.error == 0
                ? (TimeoutError, "Request Timeout")
                : (errorResult.error, errorResult.result);
        }
        Log.Info($"Connecting result:{result.error} {result.result}");
    }

    public static void Connect(string url)
    {
        line?.Dispose();
        IRoomLine next = line = MakeLine();
        next.Connected += () => CoroutineHub.GetInstance().StartRoutine(CheckRoomToken());
        next.Disconnected += () =>
        {
            if (line == next)
                isConnected = false;
        };
        next.Failed += text =>
        {
            Log.Error($"error:{text}");
            if (line == next)
                errorResult = new SocketResponse { result = text };
        };
        foreach (ActionObject subscription in list)
            next.On(subscription.action, subscription.func);
        next.Connect(url);
    }

    public static void Close()
    {
        if (IsConnected())
            line!.Dispose();
        isConnected = false;
    }

    /// <summary>Subscribes to an event that the server pushes.</summary>
    public static void AddAction(string action, Action<SocketResponse> callback)
    {
        ActionObject subscription = new(action, cipher => Deliver(cipher, callback), callback);
        list.Add(subscription);
        line?.On(action, subscription.func);
    }

    /// <summary>Drops the first subscription of a callback, whatever its event.</summary>
    public static void RemoveAction(string action, Action<SocketResponse> callback)
    {
        if (list.Find(subscription => subscription.res == callback) is not { } found)
            return;
        list.Remove(found);
        line?.Off(found.action, found.func);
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

    private static void Deliver(string? cipher, Action<SocketResponse> callback)
    {
        SocketResponse response = new();
        if (!string.IsNullOrEmpty(cipher))
        {
            if (Decipher(cipher) is not { } text)
                return;
            response.result = text;
        }
        callback(response);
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
