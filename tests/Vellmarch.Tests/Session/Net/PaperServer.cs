/*
 * Plays the server inside an HTTP message handler, so that tests run the client's own encryption
 * and JSON without a network. SendAsync takes the command from the last part of the address,
 * decrypts the parameters, records both in Heard and turns the text from Answer into a reply.
 * CreateSession is handled here without asking Answer: it adds an id to sessions, and a request
 * whose id is not in that list gets the error 401.
 */
using System.Net;
using System.Text;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Session.Net;

/// <summary>Uses the server's message format and answers each command as the test defines.</summary>
internal sealed class PaperServer : HttpMessageHandler
{
    private const string Key = "kQ7z/+9Zb";

    private readonly List<string> sessions = [];

    /// <summary>All requests: the command and its decrypted parameters.</summary>
    public List<(string Command, Dictionary<string, object?> Param)> Heard { get; } = [];

    /// <summary>Returns the text of the reply, or an error code after a "!". Null never answers, "~" loses the reply.</summary>
    public Func<string, Dictionary<string, object?>, string?> Answer { get; set; } = static (_, _) => "";

    public void ForgetSessions() => sessions.Clear();

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        string command = request.RequestUri!.Segments[^1];
        Dictionary<string, object?> body = Json.Read<Dictionary<string, object?>>(await request.Content!.ReadAsStringAsync(cancel))!;
        string? session = body.GetValueOrDefault("sessionID") as string;
        string cipher = (string)body["param"]!;
        // Without a session both sides use the key and vector from WireKeys. A request that
        // carries a sessionID is encrypted with the key that CreateSession handed out.
        string plain = session is null
            ? DeEncode.Decrypt(cipher, WireKeys.Current.SessionKey, WireKeys.Current.SessionVector)!
            : DeEncode.DecryptFast(cipher, Key, false);
        Dictionary<string, object?> param = Json.Read<Dictionary<string, object?>>(plain)!;
        string? answer;
        // Requests can overlap, so recording, the session check and Answer share one lock. The
        // waiting comes after it, because C# allows no await inside a lock.
        lock (Heard)
        {
            Heard.Add((command, param));
            answer = session != null && !sessions.Contains(session) ? "!401" : command == "CreateSession" ? "" : Answer(command, param);
        }
        // The delay ends just by cancellation, which throws, so a null answer does not get past
        // this point.
        if (answer is null)
            await Task.Delay(Timeout.Infinite, cancel);

        if (answer == "~")
            throw new HttpRequestException("cut");

        // A leading "?" sends the rest without enciphering it, which gives tests a reply that the
        // client cannot read.
        ServerUtil.RESTResponse outer = new();
        if (answer!.StartsWith('!'))
            outer.error = answer[1..];
        else if (answer.StartsWith('?'))
            outer.result = answer[1..];
        else
            outer.result = Encipher(command, answer, session);
        return new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(Json.Write(outer)) };
    }

    private string Encipher(string command, string answer, string? session)
    {
        ServerUtil.RESTResponse.Inner inner = new() { output = ToBase64(answer) };
        if (command == "CreateSession")
        {
            // The count starts again after ForgetSessions; the Guid keeps a forgotten id from
            // becoming valid once more.
            string id = $"session {sessions.Count + 1} {Guid.NewGuid()}";
            sessions.Add(id);
            (inner.sessionID, inner.sessionKey) = (ToBase64(id), Key);
        }
        // The reply uses the keys of its request. For CreateSession the session is still null, so
        // the client can read the new key with the one it already has.
        string text = Json.Write(inner);
        return session is null
            ? DeEncode.EncryptString(text, WireKeys.Current.SessionKey, WireKeys.Current.SessionVector)!
            : DeEncode.EncryptFast(text, Key, false);
    }

    private static string ToBase64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
}
