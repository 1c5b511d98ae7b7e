using System.IO.Compression;
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;

namespace Vellmarch.Shared.Wire;

/// <summary>The ciphers and digests for transfer and storage: an AES text cipher, a light scrambler, checksums.</summary>
public static class DeEncode
{
    private const string Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    private const byte NotInAlphabet = 255;

    private static readonly byte[] Values = MakeValues();

    /// <summary>Receives the reason why a text could not be enciphered or deciphered; for the log.</summary>
    public static Action<string> Failed { get; set; } = static _ => { };

    // ---- The scrambler: each byte is rotated by a few bits that depend on the key.

    public static string EncryptFast(string text, string key, bool isCompress)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        if (isCompress)
            bytes = Compress(bytes);
        Turn(bytes, key, back: false);
        return Convert.ToBase64String(bytes);
    }

    /// <exception cref="FormatException">The text was not scrambled this way.</exception>
    /// <exception cref="InvalidDataException">The content is damaged.</exception>
    public static string DecryptFast(string text, string key, bool isCompress)
    {
        byte[] bytes = Convert.FromBase64String(text);
        Turn(bytes, key, back: true);
        return Encoding.UTF8.GetString(isCompress ? Decompress(bytes) : bytes);
    }

    /// <summary>Rotates every byte by the key, or back again.</summary>
    public static void Turn(Span<byte> bytes, string key, bool back)
    {
        int[] turns = new int[key.Length * 2];
        for (int i = 0; i < turns.Length; i++)
            turns[i] = back ? -GetHalfBase64(key, i) : GetHalfBase64(key, i);
        for (int i = 0, next = 0; i < bytes.Length; i++)
        {
            bytes[i] = byte.RotateLeft(bytes[i], turns[next]);
            next = next + 1 == turns.Length ? 0 : next + 1;
        }
    }

    /// <summary>The scrambled form, using only characters allowed in file names and addresses.</summary>
    public static string EncryptFastForConfigFileName(string text, string key, bool isCompress) =>
        EncryptFast(text, key, isCompress)
            .Replace("+", "plus").Replace(" ", "space").Replace("/", "slash").Replace("?", "question")
            .Replace("%", "percent").Replace("#", "sharp").Replace("&", "and").Replace("=", "equal");

    public static byte GetBase64Byte(char ch) => ch < Values.Length ? Values[ch] : NotInAlphabet;

    /// <summary>The number of bits by which byte idx is rotated; each letter of the key serves two bytes.</summary>
    public static int GetHalfBase64(string str64, int idx)
    {
        byte value = GetBase64Byte(str64[idx / 2 % str64.Length]);
        return (idx % 2 == 0 ? value : value >> 3) & 7;
    }

    // ---- The text cipher

    /// <summary>Enciphers a text; null for an invalid key.</summary>
    public static string? EncryptString(string message, string ck, string civ)
    {
        try
        {
            using Aes aes = Aes.Create();
            aes.Key = Encoding.UTF8.GetBytes(ck);
            return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(message), Encoding.UTF8.GetBytes(civ)));
        }
        catch (CryptographicException error)
        {
            Failed($"A Cryptographic error occurred: {error.Message}");
            return null;
        }
        catch (ArgumentException error)
        {
            Failed($"An error occurred: {error.Message}");
            return null;
        }
    }

    /// <summary>Deciphers a text; null when it was enciphered with another key.</summary>
    public static string? Decrypt(string cipherData, string ck, string civ)
    {
        try
        {
            using Aes aes = Aes.Create();
            aes.Key = Encoding.UTF8.GetBytes(ck);
            byte[] plain = aes.DecryptCbc(Convert.FromBase64String(cipherData), Encoding.UTF8.GetBytes(civ));
            ReadOnlySpan<byte> text = plain;
            return Encoding.UTF8.GetString(text.StartsWith(Encoding.UTF8.Preamble) ? text[3..] : text);
        }
        catch (Exception error) when (error is CryptographicException or ArgumentException or FormatException)
        {
            Failed($"A Cryptographic error occurred: {error.Message}");
            return null;
        }
    }

    // ---- Packing

    public static byte[] Compress(byte[] data)
    {
        using MemoryStream memory = new();
        using (GZipStream zip = new(memory, CompressionMode.Compress, leaveOpen: true))
            zip.Write(data);
        return memory.ToArray();
    }

    /// <param name="limit">The largest result allowed: a small message can unpack to a very large one.</param>
    /// <exception cref="InvalidDataException">The bytes are damaged, or there are too many.</exception>
    public static byte[] Decompress(byte[] data, long limit = long.MaxValue)
    {
        using GZipStream zip = new(new MemoryStream(data), CompressionMode.Decompress);
        using MemoryStream memory = new();
        CopyTo(zip, memory, limit);
        return memory.ToArray();
    }

    /// <returns>The number of bytes.</returns>
    public static long CopyTo(Stream source, Stream destination, long limit = long.MaxValue)
    {
        Span<byte> buffer = stackalloc byte[2048];
        long count = 0;
        for (int read; (read = source.Read(buffer)) > 0; destination.Write(buffer[..read]))
        {
            count += read;
            if (count > limit)
                throw new InvalidDataException($"There are more than {limit} bytes.");
        }
        return count;
    }

    // ---- Digests

    public static string GetMd5Hash(byte[] bytes) => ByteArrayToString(MD5.HashData(bytes));

    public static string GetMd5Hash(string input) => GetMd5Hash(Encoding.UTF8.GetBytes(input));

    public static bool VerifyMd5Hash(string input, string hash) =>
        string.Equals(GetMd5Hash(input), hash, StringComparison.OrdinalIgnoreCase);

    public static uint GetCRC32Hash(byte[] data) => Crc32.HashToUInt32(data);

    public static string ByteArrayToString(byte[] ba) => Convert.ToHexStringLower(ba);

    [FixedName]
    public static string ByteToString(byte b) => ByteArrayToString([b]);

    private static byte[] MakeValues()
    {
        byte[] values = new byte[128];
        Array.Fill(values, NotInAlphabet);
        for (int i = 0; i < Alphabet.Length; i++)
            values[Alphabet[i]] = (byte)i;
        return values;
    }
}
