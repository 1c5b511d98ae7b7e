using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Vellmarch.Session.Storage;

namespace Vellmarch.Bench.Data;

/// <summary>All master tables, read for the first time in their process, as at launch. They may take 300 ms.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 10, iterationCount: 1)]
public class MasterDataBench
{
    [GlobalSetup]
    public void Setup()
    {
        FileManager.BuiltInText = path => SampleTables.Read(path["StaticData/".Length..]);
        // By then the launch has read its settings.
        Json.Read<Dictionary<string, string>>("{}");
    }

    [Benchmark]
    public void Read()
    {
        if (!ClientData.Tables.SetupMasterData())
            throw new InvalidDataException(ClientData.Tables.MasterDataProblem);
    }
}

/// <summary>An account with 500 units, 500 skills and 800 weapons, as many replies contain one. Reading it may take 20 ms.</summary>
[ShortRunJob]
public class AccountBench
{
    private string text = "";

    [GlobalSetup]
    public void Setup() => text = SampleTables.ReadAccount();

    [Benchmark]
    public UserDataObject? Read() => ClientData.instance.UserData = Json.Read<UserDataObject>(text);
}
