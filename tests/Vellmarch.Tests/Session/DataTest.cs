using System.Collections;
using Vellmarch.Session.Storage;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Session;

/// <summary>Tests on small master tables that each test writes itself.</summary>
public abstract class DataTest : ClientTest
{
    private readonly Func<string, string?> texts = FileManager.BuiltInText;

    protected DataTest()
    {
        FileManager.BuiltInText = path => Tables.GetValueOrDefault(path);
    }

    /// <summary>The contents of the tables by path.</summary>
    protected Dictionary<string, string> Tables { get; } = [];

    protected static ClientData Data => ClientData.instance;

    public override void Dispose()
    {
        // A test writes only the tables that it needs.
        Complaints.RemoveAll(static line => line.EndsWith("it is missing", StringComparison.Ordinal));
        FileManager.BuiltInText = texts;
        base.Dispose();
    }

    /// <summary>Writes a table below "StaticData/".</summary>
    protected void Load(string path, string json)
    {
        Tables["StaticData/" + path] = json;
        ClientData.Tables.World.Clear();
    }

    protected void LoadUnits(string json) => Load("Unit.txt", json);

    protected void LoadClasses(string json) => Load("Class.txt", json);

    protected void LoadConstants(string json) => Load("Constant_C.json", json);

    protected void LoadCaptions(string json)
    {
        Tables["StaticData/TC.txt"] = json;
        LanguageLoader.GetInstance().InitLanguageFile();
    }

    /// <summary>Loads ninety levels that need 100 experience each.</summary>
    protected void LoadLevels() => Load(
        "LevelInfo.txt",
        $"[{string.Join(',', Enumerable.Range(1, 90).Select(level => $$"""{"Level":{{level}},"apLimit":{{20 + level}},"expType":[100],"rare":[{{level}},{{level * 2}}]}"""))}]");

    protected static UserDataObject Account(string json) => Data.UserData = Json.Read<UserDataObject>(json)!;

    protected static IEnumerator Until(Func<bool> condition)
    {
        while (!condition())
            yield return null;
    }
}
