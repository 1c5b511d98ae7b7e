using System.Collections;
using System.Text;
using Vellmarch.Engine;
using Vellmarch.Engine.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>
/// Sends all requests to the game server. A caller runs <see cref="RESTCall(Request, ServerResponseObject)"/> to its end and then reads the
/// outcome; nothing is thrown for failures of network or server.
/// </summary>
public static partial class ServerUtil
{
    /// <summary>Replies of so many letters are read by another thread, since a hundred friends take a tenth of a second.</summary>
    private const int LongReply = 100_000;

    private const int MostResends = 3, Forbidden = 403;
    private const string CreateSession = "CreateSession", Token = "token", Proof = "checkTransferID";

    /// <summary>The field of an order that names the tables by which the player has decided.</summary>
    internal const string SeenTables = "tables";

    /// <summary>The results for unreadable replies, and for servers that no longer know the session.</summary>
    internal const string Unreadable = "error_JsonParse";
    private const string NoSession = "401";

    /// <summary>The host of the last call.</summary>
    public static string Gateway { get; private set; } = "";

    private static int TOKEN, underWay, drops;

    /// <summary>Why the last request got no answer; empty if it got one. The log tells it once, not with each new try.</summary>
    private static string trouble = "";

    /// <summary>Whether any answer is still pending.</summary>
    public static bool IsBusy => underWay > 0;

    /// <summary>Ends all requests that are under way, as if the server could not be reached.</summary>
    public static void DropAll() => drops++;

    /// <summary>Sends a request for callers that read the reply themselves; all others use <see cref="Server"/>.</summary>
    public static IEnumerator RESTCall(Request request, ServerResponseObject output) =>
        RESTCall(Request.NameOf(request.GetType()), request.Parameters(), output);

    /// <summary>
    /// Sends a command to the game server, with the fields that all commands carry. They are added to the parameters: who sends the same
    /// ones again repeats the command under its former number.
    /// </summary>
    public static IEnumerator RESTCall(string functionName, Dictionary<string, object?> param, ServerResponseObject output)
    {
        param.TryAdd("UID", ClientData.instance.LocalDataCache?.seqID ?? "");
        if (SystemConfig.Get("game_server_version") is { Length: > 0 } version)
            param.TryAdd("ClientVersion", version);
        if (ClientData.instance.TransferID is { Length: > 0 } transferID && param["UID"] is string { Length: > 0 })
            param[Proof] = transferID;
        Gateway = GetDefaultGateWay();
        return RESTCall(Gateway, functionName, param, output);
    }

    /// <summary>Sends a command to a host unchanged, and creates a session when there is none.</summary>
    public static IEnumerator RESTCall(string host, string functionName, Dictionary<string, object?> param, ServerResponseObject output)
    {
        for (bool renewed = false; ; renewed = true)
        {
            if (GetSession(host) is null && functionName != CreateSession)
            {
                ServerResponseObject opened = new();
                yield return OpenSession(host, opened);
                if (opened.IsFailed)
                {
                    output.FailLike(opened);
                    yield break;
                }
            }
            if (!param.ContainsKey(Token))
                param[Token] = TokenFor(functionName, param);
            if (SystemConfig.IsOn("isOfflineState"))
            {
                yield return RESTCallFake(host, functionName, param, output);
                if (!output.IsFailed)
                    yield break;
            }
            long began = Expect(functionName, param);
            yield return Exchange(host, functionName, param, output);
            Remember(functionName, param, output, began);
            if (output.Status?.error != NoSession || renewed || functionName == CreateSession)
                yield break;
            // The server no longer knows the session: create a new one and repeat the command once with the same token.
            RemoveSession(host);
            output.Init();
        }
    }

    /// <summary>Answers a call from the recorded replies.</summary>
    public static IEnumerator RESTCallFake(string host, string functionName, Dictionary<string, object?> param, ServerResponseObject output)
    {
        string recorded = ServerRecorder.Get(functionName, JsonBuilder(Masked(param)));
        if (recorded == "" || !Json.TryRead(recorded, out ServerResponseObject? reply))
        {
            output.IsFailed = true;
            yield break;
        }
        yield return Wait.Seconds(0.1f);
        (output.IsFailed, output.Result, output.Status) = (reply.IsFailed, reply.Result, reply.Status);
    }

    /// <summary>The game server's address: protocol, host and port from the configuration, with a "/" at the end.</summary>
    public static string GetDefaultGateWay() =>
        $"{GetServerProtocol()}://{SystemConfig.Get("game_server_address")}:{SystemConfig.Get("game_server_port")}/";

    public static string GetServerProtocol() =>
        SystemConfig.Get("game_server_protocol") is { Length: > 0 } protocol ? protocol : "http";

    /// <summary>Whether there is a live session with the game server.</summary>
    public static bool IsLogin() => GetSession(GetDefaultGateWay())?.ID is not null;

    /// <summary>The number of the next call. The server answers a repeated number with the first answer.</summary>
    public static int GenToken() => TOKEN = TOKEN == 0 ? Random.Shared.Next(int.MaxValue) : unchecked(TOKEN + 1);

    public static string JsonBuilder(Dictionary<string, object?> param) => Json.Write(param);

    /// <summary>Sends one request, and reads its reply or why there is none.</summary>
    private static IEnumerator Exchange(string host, string functionName, Dictionary<string, object?> param, ServerResponseObject output)
    {
        Session? session = GetSession(host);
        if (trouble == "")
            Log.Info($"[API] {host}{functionName} {JsonBuilder(ForLog(param))}");
        byte[] body = Encoding.UTF8.GetBytes(JsonBuilder(Envelope(JsonBuilder(param), session)));
        Transfer transfer = null!;
        double started = 0;
        yield return Send(host, functionName, body, sent => (transfer, started) = (sent, Clock.RealTime));
        string time = $"{Clock.RealTime - started:0.##} s";
        if (transfer.Error is { } problem)
        {
            if (trouble != problem)
                Log.Warning($"{host} cannot be reached: {problem} ({functionName}, {time})");
            trouble = problem;
            Fail(transfer, output);
            yield break;
        }
        Log.Info($"{(trouble == "" ? "Done" : "The server is back")}: {functionName}: {time}");
        trouble = "";
        yield return Read(functionName, session, transfer.Text, output);
        if (output is { IsFailed: true, Result: Unreadable })
            RemoveSession(host);
        if (!output.IsFailed && SystemConfig.IsOn("isRecordMode"))
            ServerRecorder.Add(functionName, JsonBuilder(Masked(param)), Json.Write(output));
    }

    /// <summary>Sends a request, and again when it stalls.</summary>
    /// <param name="sent">Receives each transfer as it begins; the last one is done in the end.</param>
    private static IEnumerator Send(string host, string functionName, byte[] body, Action<Transfer> sent)
    {
        Dictionary<string, string> headers = new()
        {
            ["X-Application-Id"] = WireKeys.Current.ApplicationId,
            ["X-REST-API-Key"] = WireKeys.Current.RestKey,
            ["Content-Type"] = "application/json;charset=utf-8",
        };
        int before = drops;
        Transfer? transfer = null;
        underWay++;
        try
        {
            for (int resends = 0; transfer is not { IsDone: true };)
            {
                yield return Wait.EndOfFrame;
                yield return null;
                sent(transfer = Transfer.Post(host + functionName, body, headers));
                StallWatch watch = new(Clock.RealTime);
                while (!transfer.IsDone)
                {
                    if (before != drops)
                        transfer.Drop();
                    bool stalled = watch.Look(
                        Clock.RealTime, Clock.RealDelta, transfer.Progress, StallLimit(functionName),
                        SystemConfig.Seconds("timeout_no_response", 10));
                    if (stalled && resends < MostResends && before == drops)
                    {
                        resends++;
                        transfer.DropLine();
                        Log.Warning($"Retry: {functionName}: {watch.SinceProgress(Clock.RealTime):0.#} s, silent {watch.Silence:0.#} s");
                        // A dropped transfer may be done at once, and would pass for an answer.
                        transfer = null;
                        break;
                    }
                    yield return null;
                }
            }
        }
        finally
        {
            underWay = Math.Max(0, underWay - 1);
            if (transfer is { IsDone: false })
                transfer.Drop();
        }
    }

    /// <summary>Tells a refusal by the server from a line that doesn't reach it.</summary>
    private static void Fail(Transfer transfer, ServerResponseObject output)
    {
        if (transfer.Status == 0)
            transfer.DropLine();
        // A refusal without these words comes from something between the game and its server.
        if (transfer.Status == Forbidden && Json.TryRead(transfer.Text, out RESTResponse? refusal) && refusal.error is { Length: > 0 } word)
        {
            output.Fail(word, refusal);
            return;
        }
        output.Fail("errorConnectFail");
        output.IsDisconnect = true;
    }

    /// <summary>Reads a reply; a long one on another thread.</summary>
    private static IEnumerator Read(string functionName, Session? session, string reply, ServerResponseObject output)
    {
        if (reply.Length < LongReply)
        {
            ReadReply(functionName, session, reply, output);
            yield break;
        }
        Task reading = Task.Run(() =>
        {
            ReadReply(functionName, session, reply, output);
            output.ReadAhead();
        });
        BackgroundWork.Run(() => reading);
        while (!reading.IsCompleted)
            yield return null;
        reading.GetAwaiter().GetResult();
    }

    private static Dictionary<string, object?> Envelope(string message, Session? session) => session is null
        ? new() { ["param"] = DeEncode.EncryptString(message, WireKeys.Current.SessionKey, WireKeys.Current.SessionVector) }
        : new() { ["sessionID"] = session.ID, ["param"] = DeEncode.EncryptFast(message, session.Key, SystemConfig.IsOn("compress")) };

    private static void ReadReply(string functionName, Session? session, string reply, ServerResponseObject output)
    {
        if (!Json.TryRead(reply, out RESTResponse? outer))
        {
            output.Fail(Unreadable);
            return;
        }
        if (outer.error != null)
        {
            Log.Warning($"error:{(IsWord(outer.error) ? outer.error : "in words")} ({functionName})");
            output.Fail(outer.error, outer);
            return;
        }
        if (Decipher(outer.result, session) is not { } plain || !Json.TryRead(plain, out RESTResponse.Inner? inner)
            || FromBase64(inner.output) is not { } text || FromBase64(inner.sessionID) is not { } sessionID)
        {
            output.Fail(Unreadable, outer);
            return;
        }
        output.IsFailed = false;
        if (functionName == CreateSession)
            output.Result = Json.Write(new Session { ID = sessionID, Key = inner.sessionKey ?? "" });
        else if (text != "")
            output.Result = text;
    }

    /// <summary>The inner reply, "{}" when there is none, null when it cannot be deciphered.</summary>
    private static string? Decipher(string? result, Session? session)
    {
        if (string.IsNullOrEmpty(result))
            return "{}";
        try
        {
            return session is null
                ? DeEncode.Decrypt(result, WireKeys.Current.SessionKey, WireKeys.Current.SessionVector)
                : DeEncode.DecryptFast(result, session.Key, SystemConfig.IsOn("compress"));
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            Log.Warning($"A reply could not be deciphered: {error.Message}");
            return null;
        }
    }

    /// <summary>Decodes a Base64 text: empty when there is none, null when it is damaged.</summary>
    private static string? FromBase64(string? text)
    {
        byte[] bytes = new byte[text?.Length ?? 0];
        return Convert.TryFromBase64String(text ?? "", bytes, out int length) ? Encoding.UTF8.GetString(bytes, 0, length) : null;
    }

    private static float StallLimit(string functionName) =>
        SystemConfig.Seconds(functionName == CreateSession ? "timeout_create_session" : "timeout_retry_time", 20);

    /// <summary>The parameters for the log: numbers only, since a text may be a letter, a gift code or a secret.</summary>
    private static Dictionary<string, object?> ForLog(Dictionary<string, object?> param) => param
        .Where(static pair => pair.Value is IConvertible and not string or IEnumerable<int>)
        .ToDictionary();

    /// <summary>Whether a refusal is a word or a number for the log. Others are sentences for the player, which may name people.</summary>
    private static bool IsWord(string refusal) => refusal.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');

    /// <summary>The parameters for records, with secrets replaced by asterisks.</summary>
    private static Dictionary<string, object?> Masked(Dictionary<string, object?> param) => param.ToDictionary(
        pair => pair.Key,
        pair => pair.Key is "UID" or "password" or "deviceID" or "checkTransferID" or "transferID" or "pushID" ? "****" : pair.Value);
}
