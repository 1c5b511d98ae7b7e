using System.Buffers.Text;
using System.Text;
using System.Text.Json;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Gateway;

/// <summary>The wrapping of requests and replies: a JSON object around an enciphered one.</summary>
public static class Envelope
{
    private const int LargestMessage = 8 << 20;

    /// <summary>The outer body of a request.</summary>
    public sealed record Request(string? sessionID, string? param);

    private sealed record Reply(string? result, string code, string? error);

    private sealed record Opened(string output, string sessionID, string sessionKey);

    /// <summary>The parameters of a request inside a session, or null when they cannot be read.</summary>
    /// <param name="packed">Whether they came compressed; the answer then goes out compressed as well.</param>
    public static JsonElement? Read(string? param, Session session, out bool packed)
    {
        packed = false;
        try
        {
            byte[] bytes = Convert.FromBase64String(param ?? "");
            DeEncode.Turn(bytes, session.Key, back: true);
            packed = bytes is [0x1f, 0x8b, ..];
            return Parse(packed ? DeEncode.Decompress(bytes, LargestMessage) : bytes);
        }
        catch (Exception problem) when (problem is FormatException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>The parameters of the request for a session.</summary>
    public static JsonElement? ReadOpening(string? param, WireKeys keys) =>
        DeEncode.Decrypt(param ?? "", keys.SessionKey, keys.SessionVector) is { } text ? Parse(Encoding.UTF8.GetBytes(text)) : null;

    public static string Write(string output, Session session, bool packed)
    {
        byte[] text = Encoding.UTF8.GetBytes(output);
        byte[] inner = new byte[Base64.GetMaxEncodedToUtf8Length(text.Length) + 13];
        "{\"output\":\""u8.CopyTo(inner);
        Base64.EncodeToUtf8(text, inner.AsSpan(11), out _, out int length);
        "\"}"u8.CopyTo(inner.AsSpan(11 + length));
        if (packed)
            inner = DeEncode.Compress(inner);
        DeEncode.Turn(inner, session.Key, back: false);
        return Json.Write(new Reply(Convert.ToBase64String(inner), "0", null));
    }

    public static string WriteOpening(Session session, WireKeys keys)
    {
        Opened opened = new("", Convert.ToBase64String(Encoding.UTF8.GetBytes(session.Id)), session.Key);
        return Json.Write(new Reply(DeEncode.EncryptString(Json.Write(opened), keys.SessionKey, keys.SessionVector), "0", null));
    }

    public static string WriteError(string word) => Json.Write(new Reply(null, "1", word));

    private static JsonElement? Parse(byte[] json)
    {
        try
        {
            JsonElement root = JsonElement.Parse(json);
            return root.ValueKind == JsonValueKind.Object ? root : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
