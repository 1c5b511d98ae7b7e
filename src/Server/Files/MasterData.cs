using System.IO.Compression;
using System.Text;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Files;

/// <summary>
/// All tables, and the world's scenes and lines, in one archive, each enciphered as clients keep them. The same content always gives the
/// same bytes, so that clients download it only after a change.
/// </summary>
/// <param name="digest">Names the content of the tables. Clients find it among them, to compare it before a battle.</param>
/// <param name="dateTables">Returns the state at a date of the tables that change with the calendar, by path.</param>
public sealed class MasterData(
    ContentFolder content, WireKeys keys, TimeProvider clock, Func<string> digest, Func<DateTime, Dictionary<string, string>> dateTables)
{
    public const string Areas = "StaticData/QuestData/QuestInfo.txt", Banners = "StaticData/ActivityInfo.txt",
        Arena = "StaticData/Arena.txt", ConstantsFile = "Constant_C.json", Constants = "StaticData/" + ConstantsFile;

    private static readonly DateTimeOffset AnyTime = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Lock packing = new();
    private Packed? packed;
    private DateTime seen;

    private sealed record Packed(Dictionary<string, string> Dated, byte[] Archive, string Digest);

    public byte[] Archive => Present.Archive;

    public string Digest => Present.Digest;

    private Packed Present
    {
        get
        {
            // Everybody asks at each login, but a festival or season begins with a full minute.
            DateTime now = new ServerTime(clock.GetUtcNow()).Date, minute = now.AddTicks(-(now.Ticks % TimeSpan.TicksPerMinute));
            lock (packing)
            {
                if (packed != null && minute == seen)
                    return packed;
                Dictionary<string, string> dated = dateTables(now);
                if (packed?.Dated.SequenceEqual(dated) != true)
                {
                    byte[] archive = Pack(dated);
                    packed = new Packed(dated, archive, DeEncode.GetMd5Hash(archive));
                }
                seen = minute;
                return packed;
            }
        }
    }

    /// <summary>Packs a table for a reply.</summary>
    public WebMasterData Wrap(string path, string text) => new()
    {
        path = path,
        data = Convert.ToBase64String(Encoding.UTF8.GetBytes(Encipher(text, keys))),
    };

    private byte[] Pack(Dictionary<string, string> dated)
    {
        using MemoryStream memory = new();
        using (ZipArchive zip = new(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (string path in content.Tables)
                Add(path, dated.GetValueOrDefault(path) ?? content.Read(path)!);
            Add("StaticData/" + WorldTexts.FileName, Json.Write(WorldTexts.Of(content)));
            Add(PlayedRules.TablesFile, digest());

            void Add(string path, string text)
            {
                ZipArchiveEntry entry = zip.CreateEntry(path, CompressionLevel.Fastest);
                entry.LastWriteTime = AnyTime;
                using Stream stream = entry.Open();
                stream.Write(Encoding.UTF8.GetBytes(Encipher(text, keys)));
            }
        }
        return memory.ToArray();
    }

    private static string Encipher(string text, WireKeys keys) =>
        DeEncode.EncryptString(text, keys.SaveKey, keys.SaveVector)
            ?? throw new InvalidOperationException("The key for tables does not fit.");
}
