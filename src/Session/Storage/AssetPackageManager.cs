using System.Collections;
using System.Globalization;
using System.IO.Compression;
using System.Text;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Storage;

/// <summary>A line of the server's file list.</summary>
public sealed class AssetPackageFileInfo
{
    public string filename = "";
    public long size;
    public long crc;
}

/// <summary>
/// Updates the asset packages. Those that came with the program are used as they are; newer versions on the server are downloaded once and
/// kept.
/// </summary>
public static class AssetPackageManager
{
    private static string m_BaseDownloadingURL = "";
    private static List<ServerPackage>? m_AssetPackageManifest;
    private static Download? running;

    static AssetPackageManager() => Loop.AddReset(static () =>
    {
        (m_BaseDownloadingURL, m_AssetPackageManifest, running, Problem) = ("", null, null, null);
        (needToUpdateFileCount, needToUpdateFileSize, DownloadingMax, DownloadingCurrent) = (0, 0, 0, 0);
    });

    /// <summary>The server's version of a package.</summary>
    private sealed class ServerPackage
    {
        public string Name = "";
        public string Hash = "";
    }

    public static int needToUpdateFileCount { get; private set; }

    public static long needToUpdateFileSize { get; private set; }

    /// <summary>The number of packages to prepare.</summary>
    public static int DownloadingMax { get; private set; }

    /// <summary>The number of finished packages.</summary>
    public static int DownloadingCurrent { get; private set; }

    /// <summary>The progress of the current download, from 0 to 1.</summary>
    public static float DownloadingCurrentProg => running?.Progress ?? 0;

    /// <summary>The error of the last step; null when it succeeded.</summary>
    public static string? Problem { get; private set; }

    public static string GetPlatformName => OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "osx" : "linux";

    private static string KeptFolder => Path.Combine(Folders.Data, "packages");

    public static void SetSourceAssetPackageURL(string absolutePath) => m_BaseDownloadingURL = $"{absolutePath}{GetPlatformName}/";

    public static bool isInitDone() => m_AssetPackageManifest != null;

    /// <summary>Fetches the list of the server's packages.</summary>
    public static IEnumerator Initialize()
    {
        m_AssetPackageManifest = null;
        yield return Fetch(GetPlatformName, bytes =>
        {
            if (!IsWhole(bytes))
                return false;
            string list = Path.Combine(KeptFolder, "list.zip");
            File.WriteAllBytes(list, bytes);
            using AssetPackage? package = AssetPackage.Open(list);
            return package is { Manifest.Assets: [var names, ..] }
                && Json.TryRead(Encoding.UTF8.GetString(package.Read(names)), out m_AssetPackageManifest);
        });
    }

    /// <summary>Calculates the size of the download, if there is anything to download.</summary>
    public static IEnumerator FileSizeFetch()
    {
        List<ServerPackage> missing = m_AssetPackageManifest?.FindAll(static package => !IsHere(package)) ?? [];
        (needToUpdateFileCount, needToUpdateFileSize) = (missing.Count, 0);
        if (missing.Count == 0)
            yield break;
        List<AssetPackageFileInfo>? files = null;
        yield return Fetch("filelist", bytes => Json.TryRead(Encoding.UTF8.GetString(bytes), out files));
        needToUpdateFileSize = missing.Sum(package => files?.Find(file => file.filename == package.Name)?.size ?? 0);
        Log.Info($"[Total Size]:{SizeText(needToUpdateFileSize)} [count]:{needToUpdateFileCount}");
    }

    /// <summary>Downloads and mounts all packages. <see cref="Problem"/> tells whether that succeeded.</summary>
    public static IEnumerator PrepareAllAssetPackage()
    {
        Problem = null;
        (DownloadingMax, DownloadingCurrent) = (m_AssetPackageManifest?.Count ?? 0, 0);
        foreach (ServerPackage package in m_AssetPackageManifest ?? [])
        {
            if (!IsMounted(package) && !MountKept(package))
            {
                yield return Fetch(package.Name, bytes => Keep(package, bytes) && MountKept(package));
                if (Problem != null)
                    yield break;
            }
            DownloadingCurrent = Math.Min(DownloadingCurrent + 1, DownloadingMax - 1);
        }
        DeleteUnused();
    }

    /// <summary>Deletes what the server no longer has, as after its update to what the game has itself.</summary>
    private static void DeleteUnused()
    {
        if (m_AssetPackageManifest is null || !Directory.Exists(KeptFolder))
            return;
        HashSet<string> used = [.. m_AssetPackageManifest.Select(KeptFile)];
        foreach (string file in Directory.GetFiles(KeptFolder, "*-*.zip").Where(file => !used.Contains(file)))
            Delete(file);
    }

    /// <summary>Deletes what was downloaded; the next start fetches it again.</summary>
    public static void ClearKept()
    {
        if (!Directory.Exists(KeptFolder))
            return;
        foreach (string file in Directory.EnumerateFiles(KeptFolder).ToArray())
            Delete(file);
    }

    /// <summary>Deletes a file that nobody needs any more. Windows keeps those that are still open, such as a package in use.</summary>
    private static void Delete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{file} could not be deleted: {error.Message}");
        }
    }

    /// <summary>"1.5 KB" for 1536.</summary>
    public static string SizeText(long bytes)
    {
        string[] units = ["B", "KB", "MB", "GB", "TB"];
        double size = bytes;
        int unit = 0;
        for (; size >= 1024 && unit < units.Length - 1; unit++)
            size /= 1024;
        return string.Format(CultureInfo.InvariantCulture, "{0:0.##} {1}", size, units[unit]);
    }

    private static bool IsMounted(ServerPackage package) => AssetStore.FindPackage(package.Name)?.Manifest.Hash == package.Hash;

    private static bool IsHere(ServerPackage package) => IsMounted(package) || File.Exists(KeptFile(package));

    /// <summary>Replaces an older package by the downloaded one; false when there is no readable download.</summary>
    private static bool MountKept(ServerPackage package)
    {
        if (!File.Exists(KeptFile(package)) || AssetPackage.Open(KeptFile(package)) is not { } newer)
            return false;
        if (AssetStore.FindPackage(package.Name) is { } older)
            AssetStore.Replace(older, newer);
        else
            AssetStore.Mount(newer);
        return true;
    }

    private static string KeptFile(ServerPackage package) =>
        Folders.Below(KeptFolder, $"{KeptName(package)}-{package.Hash}.zip") ?? Path.Combine(KeptFolder, "unnamed.zip");

    /// <summary>The package's name as part of a file's, which leads to no other folder on any system.</summary>
    private static string KeptName(ServerPackage package) => package.Name.Replace('/', '_').Replace('\\', '_');

    /// <summary>Stores a package if it matches the server's list, and deletes its former versions.</summary>
    private static bool Keep(ServerPackage package, byte[] bytes)
    {
        if (!IsWhole(bytes))
            return false;
        string file = KeptFile(package);
        File.WriteAllBytes(file + ".new", bytes);
        using (AssetPackage? received = AssetPackage.Open(file + ".new"))
        {
            if (received?.Manifest.Hash != package.Hash)
                return false;
        }
        foreach (string old in Directory.EnumerateFiles(KeptFolder, $"{KeptName(package)}-*.zip"))
            Delete(old);
        WholeFile.Replace(file + ".new", file);
        return true;
    }

    /// <summary>Whether every file in the archive is undamaged.</summary>
    private static bool IsWhole(byte[] bytes)
    {
        try
        {
            using ZipArchive archive = new(new MemoryStream(bytes));
            return archive.Entries.All(static entry =>
            {
                using MemoryStream content = new();
                using (Stream stream = entry.Open())
                    stream.CopyTo(content);
                return DeEncode.GetCRC32Hash(content.ToArray()) == entry.Crc32;
            });
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    private static IEnumerator Fetch(string name, Func<byte[], bool> accept)
    {
        running = new Download(m_BaseDownloadingURL + name);
        yield return running.Run(bytes => Takes(accept, name, bytes));
        Problem = running.Problem;
        running = null;
    }

    private static bool Takes(Func<byte[], bool> accept, string name, byte[] bytes)
    {
        bool isGood = false;
        return LocalFileHandler.instance.Write(name, () =>
        {
            Directory.CreateDirectory(KeptFolder);
            isGood = accept(bytes);
        }) && isGood;
    }
}
