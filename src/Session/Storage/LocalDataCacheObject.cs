using Vellmarch.Session.Net;
using Vellmarch.Shared;

namespace Vellmarch.Session.Storage;

/// <summary>The account with which this device logs in again. Its credential is never stored in the file itself.</summary>
public sealed class LocalDataCacheObject
{
    internal const string FileName = "userDataCache";

    private const string RecordedFile = "StaticData/ConfigData/userDataCache.txt";

    /// <summary>The account id while the device has no account.</summary>
    public const string None = "none";

    public string seqID { get; set; } = None;

    public string deviceID { get; set; } = "";

    public string publicID { get; set; } = "";

    /// <summary>
    /// Reads the file; null when the device has no account or the file cannot be read. Where recorded replies take the server's place,
    /// their account comes with the tables.
    /// </summary>
    public static LocalDataCacheObject? Load()
    {
        if (SystemConfig.IsOn("isOfflineState"))
            return Json.TryRead(FileManager.LoadText(RecordedFile), out LocalDataCacheObject? recorded) ? recorded : null;
        string text = LocalFileHandler.instance.Load(FileName);
        if (text == "" || Json.TryRead(text, out LocalDataCacheObject? cache) is false)
            return null;
        if (cache.deviceID == "")
            cache.deviceID = Credential.Load();
        else
            cache.Save();
        return cache;
    }

    /// <summary>Whether the device has an account whose file can't be read.</summary>
    public static bool IsDamaged => !SystemConfig.IsOn("isOfflineState") && LocalFileHandler.instance.Load(FileName) is { Length: > 0 } text
        && !Json.TryRead<LocalDataCacheObject>(text, out _);

    /// <summary>
    /// Whether the device's secret has outlived the file with its account. Whoever has removed the account has left an empty file.
    /// </summary>
    public static bool HasOnlySecret =>
        (IsDamaged || !LocalFileHandler.instance.FileExsist(FileName)) && Credential.Load() != "";

    /// <summary>Whether the device has had an account, which its player may have removed since.</summary>
    public static bool HasHadOne => LocalFileHandler.instance.FileExsist(FileName);

    /// <summary>Keeps the account's files under other names, so that it can be brought back when another one has taken its place.</summary>
    public static void KeepFormer()
    {
        LocalFileHandler.instance.KeepCopy(FileName);
        LocalFileHandler.instance.KeepCopy(Credential.FileName);
    }

    /// <summary>The account from the file, or a blank one for "no account yet".</summary>
    public static LocalDataCacheObject LoadOrNew() => Load() ?? new LocalDataCacheObject();

    /// <returns>Whether the account was saved for the next start.</returns>
    public bool Save() => Credential.Save(deviceID)
        && LocalFileHandler.instance.Save(Json.Write(new LocalDataCacheObject { seqID = seqID, publicID = publicID }), FileName);

    /// <summary>Removes the account from the device.</summary>
    public void Clear()
    {
        (seqID, publicID) = (None, "");
        LocalFileHandler.instance.Save("", FileName);
    }
}
