using System.Collections;
using SocketResponse = Vellmarch.Session.Net.SocketUtil.SocketResponse;

namespace Vellmarch.Session.Net;

/// <summary>What a member of a room can do on the line. The room passes on what members say, to the speaker too.</summary>
public interface IRoomConnection
{
    /// <summary>Subscribes to an event that the server pushes, or to the end of the connection, "disconnect".</summary>
    void AddAction(string action, Action<SocketResponse> callback);

    /// <summary>Drops the first subscription of a callback, whatever its event.</summary>
    void RemoveAction(string action, Action<SocketResponse> callback);

    /// <summary>Sends a request with the first step, and waits for its answer or for the end of the connection.</summary>
    IEnumerator Call(string action, Dictionary<string, string> param, SocketResponse response);

    /// <summary>Ends the connection. Whoever still listens hears of it as of any other end.</summary>
    void Close();
}
