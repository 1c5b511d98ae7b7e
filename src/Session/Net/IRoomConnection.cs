using System.Collections;
using Vellmarch.Shared.Wire;
using SocketResponse = Vellmarch.Session.Net.SocketUtil.SocketResponse;

namespace Vellmarch.Session.Net;

/// <summary>A member's connection to a room. The room forwards messages to all members, including the sender.</summary>
public interface IRoomConnection
{
    /// <summary>Subscribes to an event that the server pushes, or to the end of the connection, "disconnect".</summary>
    void AddAction(string action, Action<SocketResponse> callback);

    /// <summary>Removes the first subscription of a callback, whatever its event.</summary>
    void RemoveAction(string action, Action<SocketResponse> callback);

    /// <summary>Sends a request with the first step, and waits for its answer or for the end of the connection.</summary>
    IEnumerator Call(string action, Dictionary<string, string> param, SocketResponse response);

    /// <summary>Connects again to a room after the line was lost. The room then repeats what has not arrived of its battle.</summary>
    /// <param name="room">The number of the room.</param>
    /// <param name="heard">
    /// The number of messages since the start of the battle that have arrived, or <see cref="RoomWords.StillWaiting"/>.
    /// </param>
    /// <param name="response">
    /// Receives the outcome: <see cref="SocketUtil.NoMemberError"/> if the player has lost the place there, and
    /// <see cref="SocketUtil.DisconnectedError"/> if the connection was closed or led elsewhere meanwhile.
    /// </param>
    IEnumerator ComeBack(string room, int heard, SocketResponse response);

    /// <summary>Ends the connection. Remaining subscribers are notified as of any other end.</summary>
    void Close();
}
