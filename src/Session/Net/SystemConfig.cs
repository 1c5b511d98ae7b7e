using System.Collections;
using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>
/// The client's configuration: the game server's address, timeouts and developer switches, as a small dictionary of texts that is fetched
/// at launch.
/// </summary>
public sealed class SystemConfig
{
    private const string LocalFile = "Global.txt";

    private Dictionary<string, string> values = [];

    static SystemConfig() => Loop.AddReset(Reset);

    private SystemConfig() => Force();

    public static SystemConfig instance { get; private set; } = new();

    /// <summary>Whether the configuration is downloaded; otherwise it is the file "Global.txt" in the player's folder.</summary>
    public static bool LoadFromURL { get; set; } = true;

    /// <summary>The folder above "config/", with a "/" at its end.</summary>
    public static string FolderAddress { get; set; } = "";

    public static bool isLoadConfigSuccess { get; private set; } = true;

    /// <summary>Whether the last try failed because the server's certificate is not trusted here.</summary>
    public static bool IsDistrusted { get; private set; }

    private static string loadedURLConfig = "";

    public bool isLoad_ { get; private set; }

    public Dictionary<string, string> global
    {
        get
        {
            if (!isLoad_)
                Load();
            return values;
        }
    }

    /// <summary>A value as text, empty when there is none.</summary>
    public static string Get(string key) => instance.global.GetValueOrDefault(key) ?? "";

    public static bool IsOn(string key) => Get(key) == "true";

    public static float Seconds(string key, float otherwise)
    {
        string text = Get(key);
        if (text == "")
            return otherwise;
        if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds))
            return seconds;
        Log.Error($"The configuration value '{key}' is not a number: {text}");
        return otherwise;
    }

    /// <summary>Clears the configuration, so that another server can be chosen.</summary>
    public static void Reset()
    {
        instance = new SystemConfig();
        loadedURLConfig = "";
        isLoadConfigSuccess = true;
    }

    /// <summary>Downloads the configuration, and retries until it succeeds. The log tells each reason once.</summary>
    public static IEnumerator LoadConfigFromURL()
    {
        string told = "";
        while (LoadFromURL)
        {
            string url = $"{FolderAddress}config/{GetPath("", "")}";
            Transfer transfer = Transfer.Get(url, limit: 10);
            yield return transfer;
            if (transfer.Error is null && Read(transfer.Text) is { } text)
            {
                loadedURLConfig = text;
                isLoadConfigSuccess = true;
                instance.isLoad_ = false;
                Log.Info($"Download Config Success ! {text}, url: {url}");
                yield return null;
                yield break;
            }
            string reason = transfer.Error ?? "it cannot be read";
            if (reason != told)
                Log.Warning($"Download Config Failed From !{url} product_id:{Release.Product} ({reason})");
            told = reason;
            (isLoadConfigSuccess, IsDistrusted) = (false, transfer.IsDistrusted);
            transfer.DropLine();
            yield return Wait.RealSeconds(Random.Shared.Next(3, 5));
        }
        isLoadConfigSuccess = true;
    }

    public void Load()
    {
        string text = LoadFromURL ? loadedURLConfig : LocalFileHandler.instance.Load(LocalFile);
        if (text == "" && LoadFromURL)
            Log.Info("get from loadedurl global_ IsNullOrEmpty");
        else if (text == "")
            LocalFileHandler.instance.Save(text = Json.Write(GenerateConfig("ios")), LocalFile);
        if (text != "" && Json.TryRead(text, out Dictionary<string, string>? read))
        {
            values = read;
            isLoad_ = true;
        }
        Force();
    }

    /// <summary>The scrambled name of the configuration file.</summary>
    public static string GetPath(string game_version, string product_id)
    {
        if (game_version == "" || product_id == "")
            (game_version, product_id) = (Release.Version, Release.Product);
        return Release.ConfigFileName(WireKeys.Current, game_version, product_id);
    }

    /// <summary>A preset for a kind of server.</summary>
    public static Dictionary<string, string> GenerateConfig(string settingName)
    {
        Dictionary<string, string> config = [];
        if (settingName is "dev" or "qc" or "review" or "ob" or "ios")
        {
            config["game_server_address"] = "127.0.0.1";
            config["game_server_port"] = settingName is "dev" or "qc" ? "12326" : "12321";
            config["isRecordMode"] = "false";
            config["isOfflineState"] = "false";
            config["isMockServerFileStatic"] = "true";
            config["canRecordSameFunction"] = "false";
            config["isUseAssetPackage"] = settingName == "dev" ? "false" : "true";
            config["isLocalStaticData"] = settingName == "dev" ? "true" : "false";
        }
        config["game_server_protocol"] = "http";
        config["timeout_retry_time"] = settingName == "ob" ? "60" : "40";
        config["timeout_create_session"] = settingName == "ob" ? "60" : "40";
        config["timeout_no_response"] = settingName == "ob" ? "60" : "20";
        return config;
    }

    /// <summary>The plain text of a downloaded configuration; null when it is invalid.</summary>
    private static string? Read(string scrambled)
    {
        try
        {
            string text = DeEncode.DecryptFast(scrambled, WireKeys.Current.ConfigKey, false);
            return Json.TryRead(text, out Dictionary<string, string>? _) ? text : null;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    private void Force()
    {
        values["product_id"] = Release.Product;
        values["game_server_version"] = Release.Version;
    }
}
