using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Server.Legion;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

/// <summary>Much can be done on a page and in a window of the yard: both ask the same before it.</summary>
public class BothDoorsTests : PlayTest
{
    /// <summary>The question that is open.</summary>
    private string Question => Player.Find("message").Object.FindBelow("text")!.Get<Label>()!.Text;

    [Fact]
    public void An_item_names_what_would_be_wasted()
    {
        const int biscuits = 12, ink = 17, skill = 1;
        EnterLobby(static account => (account.items, account.skills) =
            ([new() { id = biscuits, num = 3 }, new() { id = ink, num = 3 }], [new() { id = skill, num = 5 }]));
        int most = ClientData.instance.GetSkill(skill).GetLevelExp(Vellmarch.Shared.Tables.Battle.Skill.GetSkill(skill)!.MaxLevel);
        Give(account => account.skillObjs = [new SkillObject { id = skill, exp = most - 5 }]);
        Server.Parts.Database.Do(static work => work.Get<LegionState>(ClientData.instance.LocalDataCache!.seqID).points = 90);

        ItemPanel.Open();
        Player.Press($"item {ink}");
        Player.Press($"skill {skill}");
        Assert.EndsWith("there is room for 5. The rest is lost. Use it all the same?", Question);
        Player.Press("no");
        Player.Press("Bag_items");
        Player.Press($"item {biscuits}");
        string asked = Question;
        Assert.EndsWith("there is room for 10. The rest is lost. Use it all the same?", asked);
        Player.Press("no");
        Player.Press("close");

        UIFrameManager.GoURL("/backpackpage/item");
        Player.Press($"item {biscuits}");
        Player.Press("main");
        Assert.Equal(asked, Question);
        Player.Press("yes");
        // The next one would bring nothing at all.
        Player.Find(Caption.Get("error_LegionPointFull"));
    }

    [Fact]
    public void A_raid_asks_before_it_starts_with_neighbours_and_before_its_room_is_left()
    {
        EnterLobby();
        UIFrameManager.Open<RaidPanel>();
        Player.Press("create");
        (string Start, string Leave) yard = Ask("close");
        Player.Press("yes");
        Player.Find("create");
        Player.Press("close");

        Player.Press("raid");
        Player.Press("skip");
        Player.Press("tab Raid_open");
        Player.Press("create");
        Assert.Equal(yard, Ask("back"));

        (string, string) Ask(string wayOut)
        {
            Player.Press("start");
            string start = Question;
            Player.Press("no");
            Player.WaitUntilGone("message");
            Player.Press(wayOut);
            return (start, Question);
        }
    }

    [Fact]
    public void A_stage_can_be_fought_at_the_lower_level_that_earns_more()
    {
        EnterLobby(static account => account.units!.ForEach(static unit => unit.exp = 100_000));
        PrepareNext();
        string page = Take(UIFrameManager.GetPage<DeployPage>()!);
        QuestDiffPanel.Ask(1, QuestObject.GetQuestObject(1, 1)!);
        Assert.Equal(page, Take(UIFrameManager.GetPage<QuestDiffPanel>()!));
        Player.Press("go");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        Assert.True(SceneController.ins!.Visit.LowersLevels);

        string Take(UIFramePage before)
        {
            Player.Press(before.Object.FindBelow("level bonus")!.Get<OptionRow>()!.Switch);
            string question = Question;
            Player.Press("yes");
            Player.WaitUntilGone("message");
            return question;
        }
    }

    [Fact]
    public void A_company_that_can_go_is_chosen_for_a_stage()
    {
        EnterLobby();
        string[] chosen = [.. new Action[] { OpenWindow, OpenPage }.Select(open =>
        {
            TeamCommits.Select(TeamKind.Quests, 2);
            open();
            return $"{TeamKind.Quests.Read(ClientData.instance.userData!).Current}";
        })];
        Assert.Equal(["0", "0"], chosen);

        void OpenWindow()
        {
            UIFrameManager.GetOrAddPage<QuestPanel>()!.openMainQuest();
            Player.Press("chapter 1");
            Player.Press("quest 1");
            Assert.Equal("Company 1", Player.TextOf("company"));
            Player.Press("close");
        }

        void OpenPage()
        {
            DeployPage.Open(1, 1, 0);
            Player.Find("to battle");
        }
    }
}
