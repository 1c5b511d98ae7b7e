using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

public class QuestTests : PlayTest
{
    private const int Milk = 1, Stranger = 2001;

    [Fact]
    public void Without_oil_nobody_sets_out_until_the_lamps_are_filled()
    {
        EnterLobby(static account => (account.AP, account.items) = ("1", [new() { id = 0, num = 3 }]));
        PrepareNext();
        Player.Press("to battle");
        Player.Press("use");
        Player.WaitUntilGone("points");
        Player.Press("to battle");
        Player.Press("skip");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        Assert.Equal(2, ClientData.instance.GetItemNum(0));
    }

    [Fact]
    public void Whoever_has_no_oil_and_too_few_gems_finds_the_market()
    {
        EnterLobby(static account => (account.AP, account.gem, account.items) = ("1", 9, []));
        PrepareNext();
        Player.Press("to battle");
        Player.Press("to the shop");
        Player.Press("tab Shop_pages");
        Player.Press("back");
        Player.Find("march on");
    }

    [Fact]
    public void The_way_back_from_the_company_leads_to_its_stage()
    {
        EnterLobby();
        PrepareNext();
        Player.Find("to battle");
        Player.Tap(Keys.Back);
        Player.WaitUntilGone("to battle");
        Player.Press("set out");
        Player.Find("to battle");
    }

    [Fact]
    public void The_company_is_shown_at_the_levels_at_which_it_fights()
    {
        EnterLobby(static account => account.units!.ForEach(static unit => unit.exp = 100_000));
        PrepareNext();
        SceneObject page = UIFrameManager.GetPage<DeployPage>()!.Object;
        PortraitCard leader = page.FindBelow("place 0")!.Get<DeployPlace>()!.Card;
        Switch lowers = page.FindBelow("level bonus")!.Get<OptionRow>()!.Switch;
        string grown = leader.LevelText;
        Player.Press(lowers);
        Player.Press("yes");
        Player.WaitUntil("the lower level", () => leader.LevelText == "3");
        Pointer.MoveTo(leader);
        Player.WaitUntil("the slip about them", static () => DetailInfoPage.IsOpening);
        Assert.Contains(
            "Level 3 of",
            string.Join(' ', UIFrameManager.GetPage<DetailInfoPage>()!.Object.GetAllBelow<Label>().Select(static one => one.Text)));
        Player.Press(lowers);
        Player.WaitUntil("the old level", () => leader.LevelText == grown);
    }

    [Fact]
    public void Whoever_is_much_too_weak_can_read_how_to_grow_and_is_asked_before_the_company_is_left_to_itself()
    {
        EnterLobby(static account => account.items = [new() { id = ItemDataObject.AutoPlay, num = 1 }]);
        DeployPage.Open(4, 1, 0);
        Pointer.MoveTo(Player.Find("foes"));
        Player.WaitUntil("the advice", static () => DetailInfoPage.IsOpening);
        Player.Press(UIFrameManager.GetPage<DeployPage>()!.Object.FindBelow("auto play")!.Get<OptionRow>()!.Switch);
        Player.Press("to battle");
        Player.Find("yes");
        Assert.Equal(Caption.Get("UseAutoPlayHint"), Player.TextOf("text"));
    }

    /// <summary>The company has grown far beyond the stage, but fights it below its level.</summary>
    [Fact]
    public void Whoever_dares_a_stage_is_asked_before_the_company_is_left_to_itself()
    {
        EnterLobby(static account =>
        {
            account.units!.ForEach(static unit => unit.exp = 100_000);
            account.items = [new() { id = ItemDataObject.AutoPlay, num = 1 }];
        });
        QuestObject stage = QuestObject.GetQuestObject(1, 1)!;
        (stage.levels, stage.levelBonusThres) = ([12], [9]);
        DeployPage.Open(1, 1, 0);
        SceneObject page = UIFrameManager.GetPage<DeployPage>()!.Object;
        Assert.Equal("", AutoPlayChoice.WarningFor(stage, new StageVisit(new QuestStage(), 1, 1), [2007]));
        Player.Press(page.FindBelow("level bonus")!.Get<OptionRow>()!.Switch);
        Player.Press("yes");
        Player.Press(page.FindBelow("auto play")!.Get<OptionRow>()!.Switch);
        Player.Press("to battle");
        Player.Find("yes");
        Assert.Equal(Caption.Get("UseAutoPlayHint"), Player.TextOf("text"));
    }

    [Fact]
    public void Gems_fill_the_lamp_after_a_question()
    {
        EnterLobby(static account => (account.AP, account.gem, account.items) = ("1", 12, []));
        Player.Press("action points");
        Player.Press("use");
        Player.Press("yes");
        Player.WaitUntilGone("points");
        Assert.Equal(2, ClientData.instance.userData!.gem);
        PrepareNext();
        Player.Find("to battle");
    }

    [Fact]
    public void Oil_that_would_run_over_is_named_before_it_is_poured()
    {
        EnterLobby(static account => (account.AP, account.items) = ("5", [new() { id = 1, num = 1 }]));
        Player.Press("action points");
        Player.Press("use");
        Player.Find("yes");
        Assert.Equal(Caption.Get("ItemUse_waste", "Can of Oil", "60", "36"), Player.TextOf("text"));
    }

    [Fact]
    public void Somebody_runs_an_errand_and_brings_something_back()
    {
        EnterLobby(static account =>
        {
            account.gold = 100;
            account.units!.Add(new() { id = Stranger });
        });
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Milk}");
        Player.Press("choose for me");
        Player.Press("send out");
        Player.WaitUntil("the party to leave", static () => ClientData.instance.GetUnit(Stranger)!.expedition);
        Player.Find("rest");
        Assert.Equal(80, ClientData.instance.userData!.gold);
    }

    [Fact]
    public void Another_company_goes_when_its_number_is_pressed()
    {
        EnterLobby(static account =>
        {
            account.units!.Add(new() { id = Stranger });
            (account.teamCap, account.team) = (2, new() { ["t0"] = account.team!["t0"], ["t1"] = [Stranger] });
        });
        PrepareNext();
        Player.Press("Tab_1");
        Player.Press("to battle");
        Player.Press("skip");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        Assert.Contains(SceneController.ins!.Figures, static figure => figure.Unit.UnitID == Stranger);
    }

    [Fact]
    public void A_stage_that_the_server_refuses_says_why_and_opens_no_battle()
    {
        EnterLobby();
        PrepareNext();
        Player.Find("to battle");
        ChangeAccount(static account => account.AP = "0");
        Player.Press("to battle");
        Player.Find("ok");
        Player.Find(Caption.Get("not_enough_ap"));
        Assert.Null(SceneController.ins);
    }

    [Fact]
    public void Whoever_belongs_to_a_company_can_leave_it_for_an_errand()
    {
        EnterLobby();
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Milk}");
        int unit = ClientData.instance.userData!.team!["t0"]![1];
        Player.Press($"unit {unit}");
        Player.Press("yes");
        Player.Press("send out");
        Player.WaitUntil("the party to leave", () => ClientData.instance.GetUnit(unit)!.expedition);
        Assert.DoesNotContain(unit, ClientData.instance.userData!.team!["t0"]!);
    }

    [Theory]
    [InlineData("to battle")]
    [InlineData("supply")]
    public void What_the_company_runs_short_of_is_offered_before_it_sets_out(string key)
    {
        const int cut = 26, push = 27;
        EnterLobby(static account =>
        {
            // The leader cannot learn other skills.
            int[] learners = [.. account.team!["t0"]!.Skip(1).Take(2)];
            foreach ((int who, int skill) in learners.Zip([cut, push]))
                account.units!.Find(unit => unit.id == who)!.skill3 = skill;
            (account.AP, account.gold, account.skills) = ("50", 200, [new() { id = cut, num = 9 }, new() { id = push, num = 9 }]);
        });
        PrepareNext();
        Player.Find(Caption.Get("Deploy_supplyNote", "2"));
        Player.Press(key);
        Player.Find("40 Gold missing");
        Player.Press($"supply {push}");
        Player.Press("yes");
        if (key == "supply")
        {
            // After a purchase with the supply key, the player has to confirm the departure.
            Player.Find(Caption.Get("SupplySuccess"));
            Player.Press("yes");
        }
        Player.Press("skip");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        Assert.Equal(45, ClientData.instance.userData!.GetAP());
        Assert.Equal((10, 9, 80),
            (ClientData.instance.GetSkillNum(cut), ClientData.instance.GetSkillNum(push), ClientData.instance.userData!.gold));
    }

    [Fact]
    public void Whoever_has_too_little_oil_for_a_quick_clear_is_shown_where_there_is_some()
    {
        EnterLobby(static account =>
        {
            (account.AP, account.items) = ("1", [new() { id = 13, num = 3 }, new() { id = 0, num = 3 }]);
            (account.questProgress, account.questComplete) = (new() { ["1"] = 1 }, new() { ["1"] = [1, 1] });
        });
        Player.Press("quest");
        Player.Press("stage 1");
        Player.Press("set out");
        Player.Press("mop up");
        Player.Press("use");
        Player.WaitUntilGone("points");
        Player.Press("mop up");
        Player.Press("yes");
        Player.WaitUntil("the errand", static () => ClientData.instance.GetItemNum(13) == 2);
    }

    [Fact]
    public void Somebody_else_walks_a_stage_for_slips_that_the_shop_has()
    {
        const int Slip = 13;
        EnterLobby(static account =>
        {
            (account.gold, account.items, account.AP) = (5000, [], "100");
            (account.questProgress, account.questComplete) = (new() { ["1"] = 1 }, new() { ["1"] = [1, 1] });
        });
        Player.Press("quest");
        Player.Press("stage 1");
        Player.Press("set out");
        Player.Press("mop up");
        Player.Press("yes");
        Player.WaitUntil("the slips", static () => ClientData.instance.GetItemNum(Slip) == 100);
        // After the purchase, the player is asked again whether to send the party.
        Player.Press("yes");
        Player.WaitUntil("the errand", static () => ClientData.instance.GetItemNum(Slip) == 99);
        Assert.Equal(95, ClientData.instance.userData!.GetAP());
        // The window with the finds only opens if there are any, and rare ones are unpacked first.
        Player.Wait(2);
        foreach (string way in (string[])["results", "welcome", "ok"])
            if (Player.Sees(way))
            {
                Player.Press(way);
                Player.Wait(1);
            }

        Assert.Contains("9", Player.TextOf("mop up note"));
    }
}
