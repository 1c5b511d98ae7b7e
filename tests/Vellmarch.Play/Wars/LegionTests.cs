using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Engine.World;
using Vellmarch.Server.Legion;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

/// <summary>The legions, from the home page to the battle and back, on a server that replays all battles.</summary>
public class LegionTests : PlayTest
{
    private const int DrumSkin = 67;

    protected override bool BelievesVictories => false;

    private static UserDataObject Account => ClientData.instance.userData!;

    [Fact]
    public void A_new_player_hires_troops_places_them_and_brings_drum_skins_home()
    {
        EnterLobby();
        Player.Press("legion");
        Player.Press("to war");
        Player.Press("To the troops");
        Player.Press("unlock 1");
        Player.WaitUntil("the first troops", static () => Account.corpsData is [{ id: 1 }]);
        Player.Press("hire 1");
        Player.Press("yes");
        Player.WaitUntil("a soldier", static () => Account.corpsData![0].amount == 1);
        Player.Press("hire 1");
        for (int i = 0; i < 3; i++)
            Player.Press(Player.Find("amount").Object.FindBelow("PlusThick")!.Get<Button>()!);
        Player.Press("yes");
        Player.WaitUntil("four more", static () => Account.corpsData![0].amount == 5);
        Assert.Equal(30 - 13, ClientData.instance.GetItemNum(DrumSkin));

        Player.Press("edit legions");
        Player.Press("place troops");
        for (int i = 0; i < 5; i++)
            Player.Press("PlusThick");
        Player.Press("take over");
        Player.WaitUntil("the legion", static () => Account.GetCorpsOfLegion(0)?.corps?.Count == 5);
        // The way back leads to the camp first, not home at once.
        Player.Tap(Key.Escape);
        Player.Find("to war");

        Player.Press("see missions");
        Player.Press("fight 11");
        Player.Press("confirm");
        Fight();
        Player.WaitUntil("the Drum Skins", static () => ClientData.instance.GetItemNum(DrumSkin) == 30 - 13 + 10);
        Player.WaitUntil("the march", static () => ClientData.Legion.legionStatus!.legionPoint == 80);
        Player.Find("Somebody Left the Gate Open");
    }

    [Fact]
    public void The_country_of_the_war_is_given_up_while_nobody_sees_it()
    {
        EnterLobby();
        Player.Press("legion");
        Player.Find("to war");
        SceneObject country = SceneObject.Find("war country")!;
        Assert.NotNull(Land());
        Player.Tap(Key.Escape);
        Player.Wait(70);
        Assert.Null(Land());
        Player.Press("legion");
        Player.Find("to war");
        Assert.NotNull(Land());

        LandRenderer? Land() => country.GetBelow<LandRenderer>(hiddenToo: true);
    }

    [Fact]
    public void A_legion_with_reserves_has_one_health_on_all_pages()
    {
        EnterLobby();
        MakeLegion(soldiers: 7, level: 1);
        Player.Press("legion");
        Player.Press("edit legions");
        string health = Player.TextOf("power");
        Player.Find(Caption.Get("Legion_reserves", "2"));
        Player.Press("place troops");
        Assert.Equal(health, Player.Find("Legion_power").Object.GetBelow<ValueRow>()!.Value);
        Player.Press("leave");
        Player.Press("see missions");
        Player.Press("fight 11");
        Assert.Equal(health, Player.TextOf("health"));
    }

    [Fact]
    public void A_drill_is_fought_against_the_troops_on_its_card()
    {
        EnterLobby();
        MakeLegion(soldiers: 5, level: 20);
        Player.Press("legion");
        Player.Press("see errands");
        Player.Find("journeys");
        Player.Press("back");
        Player.Press("see drills");
        Player.Press("fight U1");
        Player.Press("confirm");
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle is not null);
        Assert.Equal(
            [3101, 3101, 3101], SceneController.ins!.Battle.Units.Where(static unit => unit.Side == GameState.Turn.Enemy)
                .Select(static unit => unit.UnitID));
        Fight();
        Player.WaitUntil("the victory", static () => ClientData.Legion.legionStatus!.todayDrillWin == 1);
        Player.Find("fight U1");
    }

    [Fact]
    public void The_fallen_stay_down_until_the_legion_comes_home()
    {
        GoToWar(soldiers: 7, level: 1);
        March(left: 2);
        Assert.Equal(25, ClientData.instance.GetItemNum(DrumSkin));
        March(left: 0);
        Assert.Equal(23, ClientData.instance.GetItemNum(DrumSkin));
        Player.Find("Nobody left standing");

        Player.Press("retreat");
        Player.Press("yes");
        // At home everybody gets up again, and may go back at once.
        Player.Press("to war");
        Player.Find("legion 0");
        Assert.False(Legion.isWar);

        void March(int left)
        {
            Player.Press("march");
            Player.Press("go");
            Player.WaitUntilGone("march");
            Player.WaitUntil("the way back", () => Player.Sees("go home") || Player.Sees("retreat"));
            if (Player.Sees("go home"))
                Player.Press("go home");
            Player.Find("retreat");
            Player.WaitUntil("the fallen", () => Legion.corpsHP!.Count(static health => health > 0) == left);
        }
    }

    [Fact]
    public void Whoever_has_taken_a_stronghold_finds_the_next_one_chosen()
    {
        GoToWar(soldiers: 5, level: 20);
        string first = Player.TextOf("stronghold");
        Server.Parts.Database.Do(static work => work.Get<War>("war 101").strongholds[0].breakCount = 1);
        Player.Press("march");
        Player.Press("go");
        Player.Press("skip");
        Player.Press("yes");
        Player.Find("It is ours.");
        Player.Press("continue");
        Player.Find("march");
        Assert.NotEqual(first, Player.TextOf("stronghold"));
    }

    [Fact]
    public void An_item_that_cheers_a_stronghold_up_shows_its_effect_and_the_next_one_need_not_wait_for_it()
    {
        const int bugle = 68;
        GoToWar(soldiers: 5, level: 20);
        Give(static account => account.items!.Add(new ObjectContainer { id = bugle, num = 2 }));
        Player.Press("items");
        Cheer();
        Player.WaitUntil("its effect", static () => SceneObject.Find("screen effect") is not null);
        Cheer();
        Assert.NotNull(SceneObject.Find("screen effect"));
        Player.Find("20 of 100 now");
        Player.WaitUntil("the end of both", static () => SceneObject.Find("screen effect") is null);

        void Cheer()
        {
            Player.Press("use");
            Player.Press("yes");
        }
    }

    [Fact]
    public void Whatever_others_have_changed_is_told_when_the_player_marches()
    {
        GoToWar(soldiers: 5, level: 20);
        Server.Parts.Database.Do(static work =>
        {
            War war = work.Get<War>("war 101");
            war.strongholds[0].breakCount = 0;
            war.strongholds.Add(new QuestStatus { questID = 2, breakCount = 3, forceList = [], moraleList = [] });
            return war;
        });
        March();
        Player.Find("Ours");

        // The week ends.
        EndWeek();
        Player.Press("stronghold 2");
        March();
        Player.Find("to war");
        Player.WaitUntil("the legion at home", static () => !Legion.isWar);

        // It ends while the player looks round the camp.
        Player.Press("ok");
        Player.Press("to war");
        Player.Press("legion 0");
        Player.Press("confirm");
        Player.Find("march");
        Player.Tap(Key.Escape);
        Player.Find("to war");
        Player.Wait(1);
        EndWeek();
        Player.Press("to war");
        Player.WaitUntil("the news", () => Player.Sees("ok") || Player.Sees("march"));
        Assert.False(Player.Sees("march"));

        void EndWeek() => ChangeAccount(static account => account.corpsOfLegion![0].isWar = false);

        void March()
        {
            Player.Press("march");
            Player.Press("go");
            Player.Press("ok");
        }
    }

    private static CorpsOfLegionData Legion => Account.GetCorpsOfLegion(0)!;

    /// <summary>Opens the map of the war with a legion of one kind.</summary>
    private void GoToWar(int soldiers, int level)
    {
        EnterLobby();
        MakeLegion(soldiers, level);
        Player.Press("legion");
        Player.Press("to war");
        Player.Press("legion 0");
        Player.Press("confirm");
        Player.Find("march");
    }

    private void MakeLegion(int soldiers, int level)
    {
        ChangeAccount(account =>
        {
            account.corpsData = [new CorpsData { id = 1, level = level, amount = soldiers }];
            account.corpsOfLegion = [new CorpsOfLegionData { formation = 1, corps = [.. Enumerable.Repeat(1, soldiers)], corpsHP = [] }];
        });
        CoroutineHub.GetInstance().StartRoutine(AccountRefresh.Run(force: true, withGuild: false, withNotices: false));
        Player.WaitUntil("the troops", () => Account.corpsData is [{ } troops] && troops.amount == soldiers);
    }

    /// <summary>Watches the battle to its end, and returns to the legions.</summary>
    private void Fight()
    {
        Player.Find("outcome");
        // The first press shows all rewards at once.
        Player.Tap(Key.Space);
        Player.Press("continue");
    }
}
