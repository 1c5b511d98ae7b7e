using System.Collections;
using System.Text;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;
using SocketResponse = Vellmarch.Session.Net.SocketUtil.SocketResponse;

namespace Vellmarch.Session.Net;

/// <summary>
/// Lets several kinds of message share the one event over which members of a room talk. Each listener has its own instance, and only
/// receives the messages for which it has a handler.
/// </summary>
public sealed class CustomAction(IRoomConnection line)
{
    private readonly Dictionary<string, Action<SocketResponse>> dict = [];

    /// <summary>The fields that are read from a message of the room.</summary>
    private sealed record Response(string? msg);

    /// <summary>Starts or stops listening.</summary>
    public void Enable(bool isOn)
    {
        if (isOn)
            line.AddAction(RoomWords.Talk, OnAction);
        else
            line.RemoveAction(RoomWords.Talk, OnAction);
    }

    /// <summary>Sets the handler for a kind of message. The first one stays.</summary>
    public void Add(string name, Action<SocketResponse> handler) => dict.TryAdd(name, handler);

    /// <summary>Sends a message to the whole room with the first step, and waits until the room has accepted it.</summary>
    /// <param name="name">The kind of message.</param>
    /// <param name="fields">The fields of the message. The entry "msg" is overwritten.</param>
    /// <param name="response">Receives the outcome.</param>
    public IEnumerator Call(string name, Dictionary<string, string> fields, SocketResponse response)
    {
        Dictionary<string, string> packed = new() { [RoomWords.Kind] = name };
        foreach ((string key, string value) in fields)
            packed[key] = value;
        fields["msg"] = ToJsonBase64(packed);
        return line.Call(RoomWords.Talk, fields, response);
    }

    public static string ToJsonBase64(object record) => Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(record)));

    /// <summary>The decoded record; null when the text holds none.</summary>
    public static T? FromJsonBase64<T>(string? text) where T : class
    {
        byte[] bytes = new byte[text?.Length ?? 0];
        return Convert.TryFromBase64String(text ?? "", bytes, out int length)
            && Json.TryRead(Encoding.UTF8.GetString(bytes, 0, length), out T? record) ? record : null;
    }

    private void OnAction(SocketResponse response)
    {
        if (!Json.TryRead(response.result, out Response? said)
            || FromJsonBase64<Dictionary<string, string>>(said.msg) is not { } message
            || !message.Remove(RoomWords.Kind, out string? name) || !dict.TryGetValue(name, out Action<SocketResponse>? handler))
            return;
        // Passes a new object, since other listeners get the same response.
        handler(new SocketResponse { result = Json.Write(message) });
    }
}
