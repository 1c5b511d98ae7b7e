using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Storage;

/// <summary>
/// Loads everything that is identified by a path: pictures, icons, templates, effects, sounds, and the texts of the master data. The result
/// for missing files is null, or an empty text.
/// </summary>
public static class FileManager
{
    private static readonly HashSet<object> battleCache = [];
    private static bool cacheAssetInBattle;

    static FileManager() => Loop.AddReset(static () =>
    {
        cacheAssetInBattle = false;
        battleCache.Clear();
    });

    /// <summary>Reads texts that are neither downloaded nor packed, by their path; the program sets the source.</summary>
    public static Func<string, string?> BuiltInText { get; set; } = static path => AssetStore.Load<TextAsset>(path)?.Text;

    public static T? LoadAsset<T>(string path) where T : class
    {
        T? asset = AssetStore.Load<T>(path);
        if (asset != null && cacheAssetInBattle)
            battleCache.Add(asset);
        return asset;
    }

    public static T? LoadBuiltInAsset<T>(string path) where T : class => LoadAsset<T>("BuiltIn/" + path);

    public static Texture? LoadBG(string fileName) => fileName.Contains('/')
        ? LoadAsset<Texture>(fileName)
        : LoadTexture("eventbg", fileName) ?? LoadAsset<Texture>("UI/BG/" + fileName);

    public static Texture? LoadTexture(string bundleName, string fileName) => AssetStore.LoadFrom<Texture>(bundleName, fileName);

    /// <summary>The icons of an atlas; those with names that begin with "ext" are in packages, others are built in.</summary>
    public static SpriteAtlas? LoadIcon(string name)
    {
        if (name == "")
            return null;
        return name.StartsWith("ext", StringComparison.Ordinal) ? FromPackage<SpriteAtlas>(name) : LoadBuiltInAsset<SpriteAtlas>(name);
    }

    /// <summary>The template of an effect.</summary>
    public static Template? LoadFX(string name) =>
        name == "" ? null : Templates.Find(name) ?? Templates.Find("BuiltIn/" + name) ?? Templates.Find("FX/" + name);

    /// <summary>The template of a panel or card.</summary>
    public static Template? LoadPrefab(string name) =>
        name == "" ? null : Templates.Find(name) ?? Templates.Find("UIPrefab/" + name);

    public static Sound? LoadSFX(string name) => name == "" ? null : LoadAsset<Sound>(SFXPath(name));

    /// <summary>The full path of a sound, whose folder may be missing in the name.</summary>
    public static string SFXPath(string name) => name.Contains("SFX/", StringComparison.OrdinalIgnoreCase) ? name : "SFX/" + name;

    public static Sound? LoadBGM(string name) => name == "" ? null : LoadAsset<Sound>(name.Contains('/') ? name : "BGM/" + name);

    /// <summary>A text of the master data: from the server or the downloaded archive, else the one that came with the program.</summary>
    public static string LoadText(string path)
    {
        if (IsDialog(path))
        {
            if ((LoadAsset<TextAsset>(path)?.Text ?? WorldText(path)) is { } dialog)
                return dialog;
            Log.Warning($"Load {path} failed.");
            return "";
        }
        if (!path.Contains(".txt") && !path.Contains(".json"))
            path += ".txt";
        return LocalDatabase.GetTable(path) is { Length: > 0 } table ? table : BuiltInText(path) ?? "";
    }

    /// <summary>A story's text; a path without a folder refers to the events.</summary>
    public static TextAsset? LoadTextAsset(string path)
    {
        if (!path.Contains('/'))
            path = "Event/" + path;
        return AssetStore.LoadFrom<TextAsset>(path[..path.IndexOf('/')], path[(path.LastIndexOf('/') + 1)..]) ?? LoadAsset<TextAsset>(path)
            ?? (WorldText(path) is { } text ? new TextAsset(path, text) : null);
    }

    /// <summary>A scene or lines as the server has them, else as they came with the program; null for none.</summary>
    private static string? WorldText(string path) =>
        ClientData.Tables.World.One<WorldTexts>()?.Find(path + ".json") ?? BuiltInText(path + ".json");

    public static bool IsDialog(string path) =>
        path.Contains("BaseDialog") || path.Contains("BattleDialog") || path.Contains("GreetingDialog") || path.Contains("StoryDialog");

    /// <summary>Keeps everything that is loaded from now on until the battle is over.</summary>
    public static void StartCacheAssetInBattle() => cacheAssetInBattle = true;

    public static void StopCacheAssetInBattle() => cacheAssetInBattle = false;

    public static void ClearCacheAssetInBattle() => battleCache.Clear();

    public static void ClearAllCache()
    {
        battleCache.Clear();
        AssetStore.ReleaseUnused();
    }

    /// <summary>Releases assets that are no longer in use.</summary>
    public static void PurgeLobbyBundles() => AssetStore.ReleaseUnused();

    private static T? FromPackage<T>(string name) where T : class
    {
        int slash = name.LastIndexOf('/');
        return slash < 0 ? null : AssetStore.LoadFrom<T>(name[..slash], name[(slash + 1)..]) ?? LoadAsset<T>(name);
    }
}
