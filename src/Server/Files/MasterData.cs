using System.IO.Compression;
using System.Text;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Files;

/// <summary>
/// All tables in one archive, each enciphered as clients keep them. The same content always gives the same bytes, so that
/// clients download it only after a change.
/// </summary>
/// <param name="describeAreas">Gives the table of areas as it is at the moment, since festivals come and go.</param>
public sealed class MasterData(ContentFolder content, WireKeys keys, Func<string> describeAreas)
{
    public const string Areas = "StaticData/QuestData/QuestInfo.txt";

    private static readonly DateTimeOffset AnyTime = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Lock packing = new();
    private Packed? packed;

    private sealed record Packed(string Areas, byte[] Archive, string Digest);

    public byte[] Archive => Present.Archive;

    public string Digest => Present.Digest;

    private Packed Present
    {
        get
        {
            string areas = describeAreas();
            lock (packing)
            {
                if (packed?.Areas == areas)
                    return packed;
                byte[] archive = Pack(areas);
                return packed = new Packed(areas, archive, DeEncode.GetMd5Hash(archive));
            }
        }
    }

    /// <summary>A table as it travels inside a reply.</summary>
    public WebMasterData Wrap(string path, string text) => new()
    {
        path = path,
        data = Convert.ToBase64String(Encoding.UTF8.GetBytes(Encipher(text, keys))),
    };

    private byte[] Pack(string areas)
    {
        using MemoryStream memory = new();
        using (ZipArchive zip = new(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (string path in content.Tables)
            {
                ZipArchiveEntry entry = zip.CreateEntry(path, CompressionLevel.Fastest);
                entry.LastWriteTime = AnyTime;
                using Stream stream = entry.Open();
                stream.Write(Encoding.UTF8.GetBytes(Encipher(path == Areas ? areas : content.Read(path)!, keys)));
            }
        }
        return memory.ToArray();
    }

    private static string Encipher(string text, WireKeys keys) =>
        DeEncode.EncryptString(text, keys.SaveKey, keys.SaveVector)
            ?? throw new InvalidOperationException("The key for tables does not fit.");
}
