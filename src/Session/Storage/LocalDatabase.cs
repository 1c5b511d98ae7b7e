using System.Collections;
using System.Diagnostics;
using System.IO.Compression;
using System.Text;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;
using Vellmarch.Shared;

namespace Vellmarch.Session.Storage;

/// <summary>The progress of the master data update.</summary>
public enum InitialState
{
    None,
    CheckMD5,
    DownloadMasterData,
    DownloadMasterDataFailed,
    ExtraMasterData,
}

/// <summary>
/// The downloaded tables. Their archive is updated at launch; tables that the server sends in replies replace those of the archive until
/// the account is forgotten.
/// </summary>
public static class LocalDatabase
{
    private static readonly TimeSpan LongestWork = TimeSpan.FromMilliseconds(25);

    private const string localDataFileName = "local.zip";
    private const long LargestTable = 64 << 20;

    private static bool processing;
    private static Download? download;

    static LocalDatabase() => Loop.AddReset(static () =>
    {
        (processing, download, HasLocalCache, initialState) = (false, null, false, InitialState.None);
        (LastUpdateTime, ZipProgress) = (default, 0);
    });

    /// <summary>Tables that came inside replies: they were meant for the account that has received them.</summary>
    private sealed class SentTables : Dictionary<string, string>;

    private static SentTables serverAdd => ClientData.OfAccount<SentTables>();

    private static string dir => Folders.Data + "/localcache/";

    public static DateTime LastUpdateTime { get; private set; }

    public static float DownloadingProgress => download?.Progress ?? 0;

    public static bool HasLocalCache { get; private set; }

    public static float ZipProgress { get; private set; }

    public static InitialState initialState { get; private set; }

    public static bool IsInitialFinish() => !processing;

    private static string Archive => dir + localDataFileName;

    /// <summary>The digest of the archive; "" when there is none.</summary>
    private static string Digest => File.Exists(Archive) ? DeEncode.GetMd5Hash(File.ReadAllBytes(Archive)) : "";

    /// <summary>Asks whether the server has another archive by now.</summary>
    public static IEnumerator AskIfOld(Action old)
    {
        Reply<string> reply = new();
        yield return Server.AskQuietly(new GetClientDataMD5 { UID = LocalDataCacheObject.None }, reply);
        if (reply.IsGood && reply.Result != Digest)
            old();
    }

    /// <summary>Updates and unpacks the archive; afterwards <see cref="HasLocalCache"/> tells whether that succeeded.</summary>
    /// <param name="expected">The digest of the server's archive if it was asked for already.</param>
    public static IEnumerator _InitialDownload(string url, Reply<string>? expected = null)
    {
        if (processing)
            yield break;
        processing = true;
        HasLocalCache = false;
        try
        {
            initialState = InitialState.CheckMD5;
            if (expected is null)
                yield return Server.AskQuietly(new GetClientDataMD5 { UID = LocalDataCacheObject.None }, expected = new());
            if (expected.IsFailed)
                yield break;
            string local = Digest;
            if (local != expected.Result)
            {
                initialState = InitialState.DownloadMasterData;
                Log.Info($"Download master data: {url}");
                download = new Download(url);
                yield return download.Run(bytes =>
                {
                    string digest = DeEncode.GetMd5Hash(bytes);
                    if (digest != expected.Result
                        || !LocalFileHandler.instance.Write(localDataFileName, () => WholeFile.Write(Archive, bytes)))
                        return false;
                    local = digest;
                    return true;
                });
            }
            if (local != expected.Result)
            {
                initialState = InitialState.DownloadMasterDataFailed;
                yield break;
            }
            Log.Info("Extracting zip file");
            initialState = InitialState.ExtraMasterData;
            yield return ExtractZipFile(Archive, dir);
            if (!LocalFileHandler.instance.CanWrite)
                yield break;
            yield return null;
            LastUpdateTime = Clock.Now.LocalDateTime;
            HasLocalCache = true;
        }
        finally
        {
            processing = false;
        }
    }

    /// <summary>
    /// Unpacks an archive, for a moment in each frame. Entries that would lie outside the folder are skipped. It ends early when the disk
    /// is full.
    /// </summary>
    public static IEnumerator ExtractZipFile(string archiveFilenameIn, string outFolder)
    {
        int done = 0;
        ZipProgress = 0;
        long began = Stopwatch.GetTimestamp();
        using ZipArchive archive = ZipFile.Open(archiveFilenameIn, ZipArchiveMode.Read, Encoding.UTF8);
        foreach (ZipArchiveEntry entry in archive.Entries)
        {
            ZipProgress = ++done / (float)archive.Entries.Count;
            if (entry.FullName.EndsWith('/') || Folders.Below(outFolder, entry.FullName) is not { } path)
                continue;
            if (entry.Length > LargestTable)
            {
                Log.Error($"'{entry.FullName}' in the master data is too large and was left out.");
                continue;
            }
            bool isWritten = LocalFileHandler.instance.Write(entry.FullName, () =>
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                entry.ExtractToFile(path, overwrite: true);
            });
            if (!isWritten)
                yield break;
            if (Stopwatch.GetElapsedTime(began) < LongestWork)
                continue;
            yield return null;
            began = Stopwatch.GetTimestamp();
        }
    }

    public static void AddTable(string name, string table)
    {
        if (name != "")
            serverAdd[name] = table;
    }

    /// <summary>Stores a table that came inside a reply.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool AddTable(WebMasterData? table)
    {
        if (string.IsNullOrEmpty(table?.path) || string.IsNullOrEmpty(table.data))
            return false;
        byte[] text = new byte[table.data.Length];
        if (!Convert.TryFromBase64String(table.data, text, out int length))
        {
            Log.Error($"The table '{table.path}' came damaged and was left out.");
            return false;
        }
        AddTable(table.path, Encoding.UTF8.GetString(text, 0, length));
        return true;
    }

    /// <summary>A table's text; empty when there is none, null when it cannot be deciphered.</summary>
    public static string? GetTable(string tableName)
    {
        if (!serverAdd.TryGetValue(tableName, out string? stored))
        {
            string? path = Folders.Below(dir, tableName);
            if (path is null || !File.Exists(path))
            {
                Log.Info($"[LocalDatabase] Get Table Failed: {dir}{tableName} load nothing.");
                return "";
            }
            stored = File.ReadAllText(path);
        }
        return DeEncode.Decrypt(stored, WireKeys.Current.SaveKey, WireKeys.Current.SaveVector);
    }

    [FixedName]
    public static bool ServerTableExist(string tableName) => serverAdd.ContainsKey(tableName);

    /// <summary>A table from the server without deciphering; empty when there is none.</summary>
    [FixedName]
    public static string TryGetTableUnCiphered(string tableName)
    {
        if (serverAdd.TryGetValue(tableName, out string? stored))
            return stored;
        Log.Error($"Table not found: {tableName}");
        return "";
    }
}
