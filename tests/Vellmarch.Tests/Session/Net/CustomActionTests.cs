/*
 * Checks CustomAction, which packs a named message into the msg field of a room call and hands
 * incoming ones to the handler registered under their name. The nested Echo takes the place of the
 * connection: it keeps what it is given in Said and returns it at once to its listeners. A message
 * is thus packed and unpacked in one step, and the test compares the two ends.
 */
using System.Collections;
using System.Text;
using Vellmarch.Session.Net;
using SocketResponse = Vellmarch.Session.Net.SocketUtil.SocketResponse;

namespace Vellmarch.Tests.Session.Net;

/// <summary>The form in which members of a room send their messages. Server and other clients rely on it.</summary>
public class CustomActionTests
{
    /// <summary>Returns each message to its sender.</summary>
    private sealed class Echo : IRoomConnection
    {
        private Action<SocketResponse>? heard;

        public Dictionary<string, string> Said { get; private set; } = [];

        public void AddAction(string action, Action<SocketResponse> callback) => heard += callback;

        public void RemoveAction(string action, Action<SocketResponse> callback) => heard -= callback;

        /// <summary>
        /// The body of an iterator does not run before MoveNext, which is why the test advances its
        /// calls once.
        /// </summary>
        public IEnumerator Call(string action, Dictionary<string, string> param, SocketResponse response)
        {
            Said = param;
            heard?.Invoke(new SocketResponse { result = Json.Write(param) });
            yield break;
        }

        public IEnumerator ComeBack(string room, int heard, SocketResponse response) => throw new NotSupportedException();

        public void Close()
        {
        }
    }

    [Fact]
    public void A_message_reaches_the_first_handler_of_its_name_with_the_fields_that_were_said()
    {
        Echo line = new();
        CustomAction talk = new(line);
        List<string> heard = [];
        talk.Enable(true);
        talk.Add("selectUnit", response => heard.Add(response.result));
        talk.Add("selectUnit", static _ => Assert.Fail("The first handler stays."));

        talk.Call("selectUnit", new() { ["UID"] = "A", ["msg"] = "7" }, new SocketResponse()).MoveNext();
        // Nothing is registered under this name, so heard keeps its one entry. The message is sent
        // all the same, and Said shows its form: the name as __DefinedType before the fields, in
        // Base64.
        talk.Call("unknown", new() { ["UID"] = "A" }, new SocketResponse()).MoveNext();
        Assert.Equal(["""{"UID":"A","msg":"7"}"""], heard);
        Assert.Equal("""{"__DefinedType":"unknown","UID":"A"}""", Encoding.UTF8.GetString(Convert.FromBase64String(line.Said["msg"])));
        Assert.Equal("A", line.Said["UID"]);

        talk.Enable(false);
        talk.Call("selectUnit", [], new SocketResponse()).MoveNext();
        Assert.Single(heard);
    }
}
