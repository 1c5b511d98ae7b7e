using System.IO.Compression;
using System.Text;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Files;

/// <summary>
/// All tables in one archive, each enciphered as clients keep them. The same content always gives the same bytes, so that
/// clients download it only after a change.
/// </summary>
public sealed class MasterData(ContentFolder content, WireKeys keys)
{
    private static readonly DateTimeOffset AnyTime = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Lazy<byte[]> archive = new(() => Pack(content, keys));

    public byte[] Archive => archive.Value;

    public string Digest => field ??= DeEncode.GetMd5Hash(Archive);

    /// <summary>A table as it travels inside a reply.</summary>
    public WebMasterData Wrap(string path, string text) => new()
    {
        path = path,
        data = Convert.ToBase64String(Encoding.UTF8.GetBytes(Encipher(text, keys))),
    };

    private static byte[] Pack(ContentFolder content, WireKeys keys)
    {
        using MemoryStream memory = new();
        using (ZipArchive zip = new(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (string path in content.Tables)
            {
                ZipArchiveEntry entry = zip.CreateEntry(path, CompressionLevel.Fastest);
                entry.LastWriteTime = AnyTime;
                using Stream stream = entry.Open();
                stream.Write(Encoding.UTF8.GetBytes(Encipher(content.Read(path)!, keys)));
            }
        }
        return memory.ToArray();
    }

    private static string Encipher(string text, WireKeys keys) =>
        DeEncode.EncryptString(text, keys.SaveKey, keys.SaveVector)
            ?? throw new InvalidOperationException("The key for tables does not fit.");
}
