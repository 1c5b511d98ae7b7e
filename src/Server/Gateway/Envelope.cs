using System.Buffers;
using System.Buffers.Text;
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Gateway;

/// <summary>The wrapping of requests and replies: a JSON object around an enciphered one.</summary>
public static class Envelope
{
    /// <summary>
    /// The largest request, unpacked. The longest battle takes a third of it; reading it needs some twenty times its size.
    /// </summary>
    private const int LargestMessage = 256 << 10;

    /// <summary>The most values, names and brackets in a request. Small ones need far more time and memory than their text.</summary>
    private const int MostValues = 10_000;

    /// <summary>The bytes of an answer that are written at a time.</summary>
    private const int PieceLength = 3 << 12;

    /// <summary>The outer body of a request.</summary>
    public sealed record Request(string? sessionID, string? param);

    private sealed record Reply(string? result, string code, string? error);

    private sealed record Opened(string output, string sessionID, string sessionKey);

    /// <summary>The parameters of a request inside a session, or null when they cannot be read.</summary>
    /// <param name="packed">Whether they were compressed; the answer is then compressed as well.</param>
    public static JsonElement? Read(string? param, Session session, out bool packed)
    {
        packed = false;
        try
        {
            byte[] bytes = Convert.FromBase64String(param ?? "");
            DeEncode.Turn(bytes, session.Key, back: true);
            packed = bytes is [0x1f, 0x8b, ..];
            return packed ? Unpack(bytes) : Parse(bytes);
        }
        catch (Exception problem) when (problem is FormatException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>
    /// Unpacks parameters in a buffer that is used again and again. With new ones, a flood of large requests would have the memory tidied
    /// up all the time, while everybody waits.
    /// </summary>
    private static JsonElement? Unpack(byte[] packed)
    {
        byte[] buffer = ArrayPool<byte>.Shared.Rent(LargestMessage + 1);
        try
        {
            using GZipStream zip = new(new MemoryStream(packed), CompressionMode.Decompress);
            int length = zip.ReadAtLeast(buffer, LargestMessage + 1, throwOnEndOfStream: false);
            return length > LargestMessage ? null : Parse(buffer.AsSpan(0, length));
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    /// <summary>The parameters of a request that opens a session.</summary>
    public static JsonElement? ReadOpening(string? param, WireKeys keys) =>
        DeEncode.Decrypt(param ?? "", keys.SessionKey, keys.SessionVector) is { } text ? Parse(Encoding.UTF8.GetBytes(text)) : null;

    /// <summary>The reply to a command. It may hold a hundred accounts, so it is written piece by piece.</summary>
    public static byte[] Write(string output, Session session, bool packed)
    {
        using MemoryStream whole = new();
        Stream inner = packed ? new GZipStream(whole, CompressionMode.Compress, leaveOpen: true) : whole;
        inner.Write("{\"output\":\""u8);
        WriteBase64(output, inner);
        inner.Write("\"}"u8);
        if (packed)
            inner.Dispose();
        Span<byte> bytes = whole.GetBuffer().AsSpan(0, (int)whole.Length);
        DeEncode.Turn(bytes, session.Key, back: false);
        return Quote("{\"result\":\""u8, bytes, "\",\"code\":\"0\",\"error\":null}"u8);
    }

    private static void WriteBase64(string text, Stream to)
    {
        Span<byte> piece = stackalloc byte[PieceLength], coded = stackalloc byte[PieceLength / 3 * 4];
        Encoder encoder = Encoding.UTF8.GetEncoder();
        ReadOnlySpan<char> rest = text;
        int held = 0;
        for (bool isLast = false; !isLast; )
        {
            encoder.Convert(rest, piece[held..], flush: true, out int read, out int length, out isLast);
            rest = rest[read..];
            held += length;
            // All but the last piece have whole groups of three bytes.
            Base64.EncodeToUtf8(piece[..held], coded, out int used, out int written, isLast);
            to.Write(coded[..written]);
            piece[used..held].CopyTo(piece);
            held -= used;
        }
    }

    public static byte[] WriteOpening(Session session, WireKeys keys)
    {
        Opened opened = new("", Convert.ToBase64String(Encoding.UTF8.GetBytes(session.Id)), session.Key);
        return Write(new Reply(DeEncode.EncryptString(Json.Write(opened), keys.SessionKey, keys.SessionVector), "0", null));
    }

    public static byte[] WriteError(string word) => Write(new Reply(null, "1", word));

    private static byte[] Write(Reply reply) => JsonSerializer.SerializeToUtf8Bytes(reply, Json.Options);

    /// <summary>Bytes in Base64 between two texts.</summary>
    private static byte[] Quote(ReadOnlySpan<byte> before, ReadOnlySpan<byte> bytes, ReadOnlySpan<byte> after)
    {
        byte[] whole = new byte[before.Length + Base64.GetMaxEncodedToUtf8Length(bytes.Length) + after.Length];
        before.CopyTo(whole);
        Base64.EncodeToUtf8(bytes, whole.AsSpan(before.Length), out _, out int length);
        after.CopyTo(whole.AsSpan(before.Length + length));
        return whole;
    }

    private static JsonElement? Parse(ReadOnlySpan<byte> json)
    {
        try
        {
            Utf8JsonReader values = new(json);
            for (int count = 0; values.Read(); count++)
            {
                if (count == MostValues)
                    return null;
            }
            JsonElement root = JsonElement.Parse(json);
            return root.ValueKind == JsonValueKind.Object ? root : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
