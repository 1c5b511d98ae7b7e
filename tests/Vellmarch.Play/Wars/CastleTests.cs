using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Net;
using Vellmarch.Server.Guilds;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Play;

/// <summary>The war for the castles, from the guild's page to its end.</summary>
public class CastleTests : PlayTest
{
    protected override bool BelievesVictories => false;

    private static KnightGuildArena War => ClientData.Guild.Arena;

    private void FightOn()
    {
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle.Ready.Any() == true);
        SceneController.ins!.IsAuto = true;
        Player.WaitUntil("the end", () => Player.Sees("continue") || Scenes.Active.Name == "GuildArena");
        if (Player.Sees("continue"))
            Player.Press("continue");
        // How it ended has to be read.
        Player.Press("ok");
        Player.Find("attack");
    }

    /// <summary>Founds a guild with strong companions, and goes to its castles.</summary>
    private void GoToWar(int socks = 3)
    {
        EnterLobby();
        ChangeAccount(account =>
        {
            account.units!.ForEach(static unit => unit.exp = 100_000);
            account.gold = 100_000;
            account.items!.Add(new ObjectContainer { id = CastlePay.FreshSocks, num = socks });
        });
        Routine founding = CoroutineHub.GetInstance().StartRoutine(CellarShots.FoundGuild());
        Player.WaitUntil("the guild", () => founding.IsDone);
        UIFrameManager.GoURL(KnightsTabPage.Address + "castles");
        Player.Press("to the castles");
        Player.Limit = 900;

        Player.WaitUntil("the war", static () => War.ArenaLeftTime > 0);
    }

    private void Attack()
    {
        Player.Press("attack");
        Player.Press("send");
        Player.WaitUntil("the march", static () => War.IsAttacking);
    }

    [Fact]
    public void A_company_that_cannot_fight_comes_back_from_the_gate()
    {
        GoToWar();
        Attack();
        // They leave on an errand while they wait.
        ChangeAccount(static account => account.units!.ForEach(static unit => unit.expedition = true));
        ServerClock.More += TimeSpan.FromSeconds(6);
        Player.Press("ok");
        Player.WaitUntil("the company", static () => !War.IsAttacking);
        Player.Wait(10);
        Assert.False(Player.Sees("ok"));

        ChangeAccount(static account => account.units!.ForEach(static unit => unit.expedition = false));
        Attack();
    }

    [Theory, InlineData("nobody", 0), InlineData("fill 2", 1)]
    public void Free_places_are_filled_at_home_from_where_the_way_leads_back_to_the_war(string door, int company)
    {
        GoToWar();
        Player.Press("attack");
        Player.Press(Player.Find($"team {company + 1}").Object.FindShown(door)!.Get<Button>()!);
        Player.WaitUntil("the companies", static () => UIFrameManager.GetPage<EditTeamPage>().IsShown());
        Assert.Equal(company, TeamKind.GuildWar.Read(ClientData.instance.userData!).Current);
        Player.Press("back");
        Player.Find("attack");
    }

    [Fact]
    public void Whoever_lacks_socks_finds_the_stall_that_sells_them_and_the_way_back()
    {
        GoToWar(socks: 0);
        string guild = ClientData.instance.userData!.guildID!;
        Server.Parts.Database.Do(work =>
        {
            work.Find<CastleWar>(work.Get<CastleCamp>(guild).war)!.sides.ForEach(static side => side.wall /= 2);
            return true;
        });
        Player.WaitUntil("the hole", static () => War.OurArenaData is { } own && own.curDeffence < own.maxDeffence);
        Player.Step();
        Player.Press("mend");
        Player.Press("send");
        Player.WaitUntil("the company to rest", static () => !War.CheckTeamCanUse(0));
        Player.Press("mend");
        Player.Press("wake");
        Player.Press("yes");
        Player.WaitUntil("the socks", static () => ClientData.Shops.activityStoreList.Values.Any(
            static stall => stall.Exists(static one => one.id == CastlePay.FreshSocks)));
        Player.Press("back");
        Player.Press("to the castles");
        Player.Find("attack");
    }

    [Fact]
    public void One_player_plays_a_war_to_its_end()
    {
        GoToWar();
        Attack();
        ServerClock.More += TimeSpan.FromSeconds(6);
        // Nothing else tells how the battle ended, and who rests.
        SpoiltLine line = new(Trouble.Unheard)
        {
            Spoils = static path => path is "/AskArenaBattleResult" or "/AskArenaTeamCoolDown",
        };
        Transfer.Route(line);
        FightOn();
        Player.WaitUntil("the company to rest", static () => !War.CheckTeamCanUse(0));
        Assert.Equal(2, line.Spoilt.Count);

        // Somebody comes over the bridge, and a pair of socks wakes the company.
        for (int i = 0; i < 25 && War.EnemyNum == 0; i++)
        {
            ServerClock.More += TimeSpan.FromMinutes(1);
            Player.Wait(5);
        }
        string said = $"{ClientData.instance.AvatarData!.name}: Anybody hungry?";
        Player.Write("say", "Anybody hungry?");
        Player.Press("say it");
        Player.Find(said);
        Player.Press("face them");
        if (!War.CheckTeamCanUse(0))
        {
            Player.Press("wake");
            Player.Press("yes");
            Player.WaitUntil("them to wake", static () => War.CheckTeamCanUse(0));
        }
        Player.Press("send");
        FightOn();

        // The report is open again, and the talk lies behind it.
        Player.WaitUntil("the news", static () => War.OurArenaData is not null);
        Player.Wait(1);
        Assert.False(Player.Sees(said));
        Player.Press("War_talk");
        Player.Find(said);
        ServerClock.More += TimeSpan.FromMinutes(31);
        Player.Find("who won");
        Player.Press("home");
        Player.Find("to the castles");
        Player.WaitUntil("the pay", static () => ClientData.instance.userData!.respectPoint >= CastlePay.Defeat);
        Player.Press("results");
        Player.Press("ok");
        string guild = ClientData.instance.userData!.guildID!;
        Assert.True(Server.Parts.Database.Do(work => work.Find<CastleWar>(work.Get<CastleCamp>(guild).war)!.isPaid));
    }
}
