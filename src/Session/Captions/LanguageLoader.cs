using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Session;

/// <summary>The game's texts by key: its own, those of the server's world in their place, and changes that the server sends.</summary>
public sealed class LanguageLoader
{
    public const string LanguageVer = "TC";

    private static LanguageLoader? instance;

    private Dictionary<string, string>? data;

    static LanguageLoader() => Loop.AddReset(static () => instance = null);

    private LanguageLoader()
    {
        // With downloaded master data the launch loads the file once the archive is in place.
        if (SystemConfig.Get("isLocalStaticData") is "" or "true")
            InitLanguageFile();
    }

    public static LanguageLoader GetInstance() => instance ??= new LanguageLoader();

    public void InitLanguageFile()
    {
        string file = $"StaticData/{LanguageVer}.txt";
        data = null;
        // An older server has no words for what is new in this game.
        UpdateEntries(FileManager.BuiltInText(file));
        UpdateEntries(LocalDatabase.GetTable(file));
    }

    /// <summary>The text, or an empty one where there is none.</summary>
    public string GetCaption(string captionID) => data?.GetValueOrDefault(captionID) ?? "";

    /// <summary>Adds texts and replaces those that have the same key.</summary>
    public void UpdateEntries(string? json)
    {
        if (string.IsNullOrEmpty(json))
            return;
        if (!Json.TryRead(json, out Dictionary<string, string>? entries, out string problem))
        {
            Log.Warning($"New captions cannot be read: {problem}");
            return;
        }
        data ??= [];
        foreach ((string key, string text) in entries)
            data[key] = text;
    }
}
