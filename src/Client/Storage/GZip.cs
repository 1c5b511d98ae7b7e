using System.IO.Compression;
using System.Text;

namespace Vellmarch.Client.Storage;

/// <summary>Packs long texts for requests.</summary>
public static class GZip
{
    public static string CompressString(string? rawString) =>
        string.IsNullOrEmpty(rawString) ? "" : Convert.ToBase64String(Compress(Encoding.UTF8.GetBytes(rawString)));

    public static string DecompressString(string? zippedString) =>
        string.IsNullOrEmpty(zippedString) ? "" : Encoding.UTF8.GetString(Decompress(Convert.FromBase64String(zippedString)));

    public static byte[] Compress(byte[] rawData)
    {
        using MemoryStream memory = new();
        using (GZipStream zip = new(memory, CompressionLevel.Optimal, leaveOpen: true))
            zip.Write(rawData);
        return memory.ToArray();
    }

    public static byte[] Decompress(byte[] zippedData)
    {
        using GZipStream zip = new(new MemoryStream(zippedData), CompressionMode.Decompress);
        using MemoryStream memory = new();
        zip.CopyTo(memory);
        return memory.ToArray();
    }
}
