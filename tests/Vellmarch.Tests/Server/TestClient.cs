using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Server;

/// <summary>Talks to a server as the game does, but lets a test send any values.</summary>
public sealed class TestClient(Uri server, WireKeys keys) : IDisposable
{
    private readonly HttpClient http = new();
    private Uri home = server;
    private string? session;
    private string key = "";
    private int token = Random.Shared.Next();

    public string Secret { get; init; } = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));

    public string UID { get; set; } = "";

    public string TransferID { get; set; } = "";

    public bool Packed { get; init; }

    public HttpRequestHeaders Headers => http.DefaultRequestHeaders;

    /// <summary>The text of a reply, which for a refusal is its word. Error is null after a good one.</summary>
    public readonly record struct Reply(string? Error, string Text)
    {
        /// <summary>A value of the reply's record.</summary>
        public JsonElement this[string key] => Read<JsonElement>().GetProperty(key);

        /// <summary>The word of a refusal; the few that answer with a record carry it there.</summary>
        public string? Refusal =>
            Error ?? (Json.TryRead(Text, out Verdict? verdict) && verdict.error is { Length: > 0 } word ? word : null);

        public T Read<T>() => Error is null ? Json.Read<T>(Text)! : throw new InvalidOperationException($"The server refused: {Error}");
    }

    private sealed record Outer(string? result, string? code, string? error);

    private sealed record Inner(string? output, string? sessionID, string? sessionKey);

    /// <summary>Makes an account and logs in.</summary>
    public async Task<TestClient> Join()
    {
        UID = (await Call("GetFreeAcountID", new { deviceID = Secret, platform = 11 }))["newID"].GetString()!;
        return await Login();
    }

    public async Task<TestClient> Login()
    {
        await Call("Login", new { UID, password = Secret, pushID = (string?)null });
        TransferID = (await Call("GetTransferID", new { deviceID = Secret })).Text;
        return this;
    }

    /// <summary>Goes on at another address, after the server was started again.</summary>
    public Task<TestClient> Follow(Uri address)
    {
        (home, session) = (address, null);
        return Login();
    }

    /// <summary>Sends a command in a session, which is opened if there is none or the server has forgotten it.</summary>
    public async Task<Reply> Call(string command, object? parameters = null, int? repeated = null)
    {
        if (session is null)
            await OpenSession();
        string text = Parameters(parameters, repeated ?? ++token);
        Reply reply = await Send(command, text);
        if (reply.Error != "401")
            return reply;
        await OpenSession();
        return await Send(command, text);
    }

    /// <summary>Sends a request as the game does. A refusal fails the test.</summary>
    /// <returns>The answer; null where the server has nothing to say.</returns>
    public async Task<T> Ask<T>(Request<T> request) where T : class
    {
        Reply reply = await Send(request);
        if (reply.Refusal is { } word)
            throw new InvalidOperationException($"The server refused {request}: {word}");
        return reply.Text is T text ? text : reply.Text == "" ? null! : reply.Read<T>();
    }

    /// <summary>Sends a request that the server must refuse.</summary>
    /// <returns>The word of the refusal.</returns>
    public async Task<string> Refused(Request request) =>
        (await Send(request)).Refusal ?? throw new InvalidOperationException($"The server did not refuse {request}.");

    private Task<Reply> Send(Request request) => Call(Request.NameOf(request.GetType()), request.Parameters());

    public async Task OpenSession()
    {
        string? param = DeEncode.EncryptString("""{"token":1}""", keys.SessionKey, keys.SessionVector);
        Outer outer = await Post("CreateSession", new { param });
        Inner inner = Json.Read<Inner>(DeEncode.Decrypt(outer.result!, keys.SessionKey, keys.SessionVector)!)!;
        (session, key) = (Encoding.UTF8.GetString(Convert.FromBase64String(inner.sessionID!)), inner.sessionKey!);
    }

    /// <summary>Sends any text as parameters, valid or not.</summary>
    public Task<Reply> Send(string command, string parameters) => SendPacked(command, Pack(parameters));

    /// <summary>Enciphers parameters, which can then be sent several times.</summary>
    public string Pack(string parameters) => DeEncode.EncryptFast(parameters, key, Packed);

    public async Task<Reply> SendPacked(string command, string param)
    {
        Outer outer = await Post(command, new { sessionID = session, param });
        if (outer.error != null)
            return new Reply(outer.error, outer.error);
        Inner inner = Json.Read<Inner>(DeEncode.DecryptFast(outer.result!, key, Packed))!;
        return new Reply(null, Encoding.UTF8.GetString(Convert.FromBase64String(inner.output ?? "")));
    }

    public async Task<HttpResponseMessage> PostRaw(string command, HttpContent content, bool withKeys = true)
    {
        if (withKeys)
        {
            content.Headers.ContentType = new MediaTypeHeaderValue("application/json") { CharSet = "utf-8" };
            content.Headers.Add("X-Application-Id", keys.ApplicationId);
            content.Headers.Add("X-REST-API-Key", keys.RestKey);
        }
        // A server that refuses a large body does so before it is sent.
        using HttpRequestMessage request = new(HttpMethod.Post, new Uri(home, command))
        {
            Content = content, Headers = { ExpectContinue = true },
        };
        return await http.SendAsync(request);
    }

    public Task<byte[]> Get(string address) => http.GetByteArrayAsync(new Uri(home, address));

    public void Dispose() => http.Dispose();

    private async Task<Outer> Post(string command, object body)
    {
        using HttpResponseMessage response = await PostRaw(command, new StringContent(Json.Write(body)));
        response.EnsureSuccessStatusCode();
        return Json.Read<Outer>(await response.Content.ReadAsStringAsync())!;
    }

    private string Parameters(object? own, int number)
    {
        Dictionary<string, object?> all = own is null ? [] : Json.Read<Dictionary<string, object?>>(Json.Write(own))!;
        all.TryAdd("UID", UID);
        all["token"] = number;
        if (TransferID != "")
            all["checkTransferID"] = TransferID;
        return Json.Write(all);
    }
}
