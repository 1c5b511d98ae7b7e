using System.Text;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Storage;

/// <summary>Packs long texts for requests.</summary>
[FixedName]
public static class GZip
{
    public static string CompressString(string? rawString) =>
        string.IsNullOrEmpty(rawString) ? "" : Convert.ToBase64String(Compress(Encoding.UTF8.GetBytes(rawString)));

    public static string DecompressString(string? zippedString) =>
        string.IsNullOrEmpty(zippedString) ? "" : Encoding.UTF8.GetString(Decompress(Convert.FromBase64String(zippedString)));

    public static byte[] Compress(byte[] rawData) => DeEncode.Compress(rawData);

    public static byte[] Decompress(byte[] zippedData) => DeEncode.Decompress(zippedData);
}
