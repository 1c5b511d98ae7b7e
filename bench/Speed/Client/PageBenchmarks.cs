using BenchmarkDotNet.Attributes;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Ui.Pages;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Server;
using Vellmarch.Skin;

namespace Vellmarch.Bench.Client;

/// <summary>The player's pages with the real data and all units. Each must open and be drawn in under 30 ms.</summary>
[MemoryDiagnoser]
[ShortRunJob]
public class PageBenchmarks
{
    [GlobalSetup]
    public void Prepare()
    {
        Loop.Reset();
        AssetStore.MountAll(ShippedFolders.Assets);
        Game.Prepare(new ContentFolder(ShippedFolders.Content));
        GameSkin.Register();
        ClientData.Tables.SetupMasterData();
        ClientData.instance.UserData = new UserDataObject
        {
            teamCap = 5,
            team = new() { ["t0"] = [2000, 2001, 2002, 2003] },
            units = [.. ClientData.GetUnitDataList()!.Where(static row => row.order > 0).Select(static (row, i) => new UnitObject
            {
                id = row.id, exp = i * 731,
            })],
        };
        UIFrameManager router = Scenes.Active.Add(new UIFrameManager());
        QuestPage.AddTo(router);
        TeamUnitListPage.AddTo(router);
    }

    [Benchmark(Description = "the quests open")]
    public void OpenQuests() => Open("/questpage/");

    [Benchmark(Description = "the company of eighty opens")]
    public void OpenUnits() => Open("/teampage/");

    private static void Open(string url)
    {
        UIFrameManager.GoURL(url);
        Loop.Step(1 / 60f);
        Composition.Build();
        UIFrameManager.CloseURL(url);
    }
}
