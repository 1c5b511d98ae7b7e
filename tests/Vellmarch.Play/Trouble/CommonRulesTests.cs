using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Tests.Server;

namespace Vellmarch.Tests.Play;

/// <summary>A server whose world or program changes while somebody plays.</summary>
public sealed class CommonRulesTests : PlayTest
{
    private string? world;

    protected override string ContentFolder => world ??= WorldCopy.Make(Path.Combine(Folders.Data, "world"));

    private void ChangeWorld(string table = "StaticData/QuestData/1.txt")
    {
        File.AppendAllText(Path.Combine(ContentFolder, table), "\n");
        RestartServer();
    }

    [Fact]
    public async Task Whoever_has_played_on_another_device_sees_how_things_stand_before_setting_out()
    {
        EnterLobby();
        Give(static account => account.gem = 500);
        LocalDataCacheObject own = ClientData.instance.LocalDataCache!;
        using TestClient other = await new TestClient(Server.Address, Server.Keys) { UID = own.seqID, Secret = own.deviceID }.Login();
        Assert.Null((await other.Call("ExpandSlots", new { tables = Server.Parts.Referee.Rules.tables })).Refusal);
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 1, 1)));
        Player.WaitUntil("the words", () => Player.TextOf("text") == Caption.Get(Request.OtherDevice));
        Player.WaitUntil("the gems", () => ClientData.instance.userData!.gem == Stored.gem);
    }

    [Fact]
    public void Nobody_pays_for_a_battle_by_former_tables_and_the_game_fetches_the_new_ones()
    {
        EnterLobby();
        string? oil = Stored.AP;
        ChangeWorld();
        MarchOn();
        Player.WaitUntil("the words", () => Player.TextOf("text") == Caption.Get("Rules_newTables"));
        Assert.Equal(oil, Stored.AP);
        Player.Press("ok");
        Player.Press("begin");
        MarchOn();
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle.Ready.Any() == true);
    }

    [Fact]
    public void Whoever_has_former_tables_hears_it_before_the_others_set_out_without_them()
    {
        EnterLobby();
        ChangeWorld();
        Player.Press("raid");
        Player.Press("skip");
        Player.Press("tab Raid_open");
        Player.Press("create");
        Player.WaitUntil("the words", () => Player.TextOf("text") == Caption.Get("Rules_newTables"));
    }

    /// <summary>A shop may sell something else in the same place at the same price, and only the server has its table.</summary>
    [Theory, InlineData("StaticData/Constant_C.json"), InlineData("Server/Shop.json")]
    public void No_order_is_carried_out_at_prices_that_its_player_has_not_seen(string table)
    {
        EnterLobby();
        int gems = Stored.gem;
        ChangeWorld(table);
        Orders.Send(new BuyUnitCap());
        Player.WaitUntil("the words", () => Player.TextOf("text") == Caption.Get("Rules_newTables"));
        Assert.Equal(gems, Stored.gem);
        Player.Press("ok");
        Player.Press("begin");
        Player.Find("way on");
        Orders.Send(new BuyUnitCap());
        Player.WaitUntil("the purchase", () => Stored.gem < gems);
    }

    [Fact]
    public void Whoever_plays_on_a_server_with_another_build_is_told_once()
    {
        EnterLobby();
        PlayedRules theirs = new(LocalDatabase.GetTable(PlayedRules.TablesFile)!, "another build");
        int agreed = 0;
        Check(theirs);
        Player.Press("no");
        Player.WaitUntilGone("no");
        Assert.Equal(0, agreed);
        Check(theirs);
        Player.Press("yes");
        Player.WaitUntil("the answer", () => agreed == 1);
        Check(theirs);
        Check(theirs with { code = BattleRules.Code });
        Check(null);
        Player.WaitUntil("the others", () => agreed == 4);

        void Check(PlayedRules? rules) => CoroutineHub.GetInstance().StartRoutine(Open(rules));

        // As on the way into a battle, where nothing else can be pressed.
        IEnumerator Open(PlayedRules? rules)
        {
            using IDisposable wait = Waiting.Cover();
            yield return CommonRules.Check(rules, () => agreed++);
        }
    }
}
