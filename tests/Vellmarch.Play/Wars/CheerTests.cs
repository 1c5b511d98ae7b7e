using System.Text.Json.Nodes;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Tests.Server;

namespace Vellmarch.Tests.Play;

/// <summary>A world in which every attack of a legion is cheered on.</summary>
public sealed class CheerTests : PlayTest
{
    private const int Missions = 6203, Mission = 11, DrumSkin = 67, Latch = 2000, Soldier = 3101;

    private string? world;

    protected override bool BelievesVictories => false;

    protected override string ContentFolder => world ??= MakeLoud(WorldCopy.Make(Path.Combine(Folders.Data, "world")));

    [Fact]
    public void A_legion_is_cheered_on_by_its_troops_from_the_second_turn_on_and_its_victory_counts()
    {
        EnterLobby(static account => LegionFightTests.GiveLegion(account, level: 12, soldiers: 5, Latch));
        int skins = ClientData.instance.GetItemNum(DrumSkin);
        StageVisit visit = new(new LegionStage(LegionMissionType.Mission, legion: 0, Mission), Missions, 1);
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(visit));
        Player.WaitUntil("the battle", static () => SceneController.ins?.Hud.Keys.IsShown() == true);
        Player.Tap(Key.Left);
        Player.Find($"{Caption.GetUnitName(Soldier)} cheers us on: +10 Spirit");
        JsonNode words = JsonNode.Parse(File.ReadAllText(Path.Combine(ContentFolder, "BattleDialog", $"{Soldier}.json")))!;
        Assert.Contains(Player.TextOf("deed"), words["beforeAttack"]!.AsArray().Select(static line => line!.GetValue<string>()));
        // The turn after the one that is shown.
        Assert.Equal(3, SceneController.ins!.Battle.gameState.TurnCount);

        // The battle can be paused meanwhile, with the keys alone as well as with the pointer.
        Player.Tap(Key.Space);
        Assert.True(SceneController.ins.Legions!.isPause);
        Player.Press("auto");
        Assert.True(!SceneController.ins.Legions.isPause && SceneController.ins.Hud.CutIn.IsShown());
        Player.Press("skip");
        Player.Press("yes");
        Player.Press("continue");
        Player.WaitUntil("the drum skins", () => ClientData.instance.GetItemNum(DrumSkin) > skins);
    }

    private static string MakeLoud(string content)
    {
        string table = Path.Combine(content, "StaticData", "BattleRate.txt");
        JsonNode rates = JsonNode.Parse(File.ReadAllText(table))!;
        rates["LegionCorpsAttackCutSceneProbability"] = 1000;
        File.WriteAllText(table, rates.ToJsonString());
        return content;
    }
}
