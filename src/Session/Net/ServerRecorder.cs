using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Session.Net;

/// <summary>Replies recorded by developers, which let the client run without a server.</summary>
public static class ServerRecorder
{
    private const string FILE = "serverrecords.txt";

    private static List<Record>? records;

    static ServerRecorder() => Loop.AddReset(static () => records = null);

    public sealed class Record
    {
        public string function = "";
        public string param = "";
        public string result = "";
    }

    public static void Load()
    {
        string text = SystemConfig.IsOn("isOfflineState") && SystemConfig.IsOn("isMockServerFileStatic")
            ? FileManager.LoadText("StaticData/FakeData/" + FILE)
            : LocalFileHandler.instance.Load(FILE);
        records = text != "" && Json.TryRead(text, out List<Record>? read) ? read : [];
    }

    public static void Save() => LocalFileHandler.instance.Save(Json.Write(records), FILE);

    /// <summary>The recorded reply for exactly this call, else the first one for the command, else an empty text.</summary>
    public static string Get(string function, string param)
    {
        if (records is null)
            Load();
        Record? found = records!.Find(record => record.function == function && record.param == param)
            ?? records.Find(record => record.function == function);
        return found?.result ?? "";
    }

    public static void Add(string function, string param, string result)
    {
        if (SystemConfig.Get("canRecordSameFunction") != "false" && Get(function, param) != "")
            return;
        if (records is null)
            Load();
        records!.Add(new Record { function = function, param = param, result = result });
        Save();
    }
}
