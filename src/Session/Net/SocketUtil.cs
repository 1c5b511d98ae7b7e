using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>The player's own connection to a room.</summary>
public static class SocketUtil
{
    public const int TimeoutError = 408;
    public const int TokenTimeoutError = 10001;
    public const int BadAnswerError = 10002;
    public const int NoMemberError = 10003;
    public const int DisconnectedError = 10004;

    static SocketUtil() => Loop.AddReset(Current.Forget);

    /// <summary>The outcome of a call, a connection or a pushed event; 0 is good.</summary>
    public sealed class SocketResponse
    {
        public string result = "";
        public int error;
    }

    public static RoomConnection Current { get; } = new();

    public static bool IsConnected() => Current.IsConnected;

    /// <summary>Connects and waits until the room's token is accepted or something goes wrong.</summary>
    public static IEnumerator Connecting(RoomObject room, SocketResponse result) =>
        Current.Connecting(room, ClientData.instance.LocalDataCache?.seqID ?? "", WireKeys.Current, result);

    /// <summary>Ends the connection. Remaining subscribers are notified as of any other end.</summary>
    public static void Close() => Current.Close();

    /// <summary>Subscribes to an event that the server pushes, or to the end of the connection, "disconnect".</summary>
    public static void AddAction(string action, Action<SocketResponse> callback) => Current.AddAction(action, callback);

    /// <summary>Removes the first subscription of a callback, whatever its event.</summary>
    public static void RemoveAction(string action, Action<SocketResponse> callback) => Current.RemoveAction(action, callback);

    /// <summary>Sends a request and waits for its answer, or for the end of the connection.</summary>
    public static IEnumerator Call(string action, Dictionary<string, string> param, SocketResponse response) =>
        Current.Call(action, param, response);
}
