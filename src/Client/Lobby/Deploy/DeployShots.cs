using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Pictures of the pages before a stage.</summary>
public static class DeployShots
{
    [AddsShots]
    public static void Register()
    {
        Shots.AddPage("deploy", "/questpage/4/2", "set out");
        Shots.AddPage("deploy-five", static () =>
        {
            TeamArrangement team = TeamKind.Quests[ClientData.instance.userData, UserDataObject.Selected];
            TeamCommits.Set(TeamKind.Quests, UserDataObject.Selected, team.Put(2008, 4).Team);
            UIFrameManager.GoURL("/questpage/4/2");
        }, "set out");
        Shots.AddPage("deploy-away", static () =>
        {
            ClientData.instance.GetUnit(TeamKind.Quests[ClientData.instance.userData, UserDataObject.Selected][1])!.expedition = true;
            UIFrameManager.GoURL("/questpage/1/2");
        }, "set out");
        Shots.AddPage("quick-clear", "/questpage/1/2", "set out", "mop up");
        Shots.Add("quests-none", () => AppShots.OpenPage(static () => UIFrameManager.GoURL("/questpage/"), ["tab questtabpage_2"]));
        Shots.AddPage("quests-task", "/questpage/1/3+0", "task");
        Shots.AddPage("quest-info", "/questpage/4/2", "set out", "all about it");
        Shots.AddPage("quest-info-waves", "/questpage/5201/4", "skip", "set out", "all about it", "next wave");
        Shots.Add("quests-held", new Shot(() => ShowHeldArea([3, 1, -1, 0])) { IsSeasoned = true });
        Shots.Add("quests-chest", new Shot(() => ShowHeldArea([3, 1, 2, 0])) { IsSeasoned = true });
        Shots.Add("deploy-held", new Shot(() => ShowHeldArea([3, 1, -1, 0], "stage 2", "set out")) { IsSeasoned = true });
        Shots.Add("play-recovery", new Shot(ShowPlayRecovery) { IsSeasoned = true });
        Shots.AddPage("ally", "/questpage/4/2", "set out", "place 4");
        Shots.AddPage("deploy-short", static () => GoShortOfSkills("/questpage/4/2"), "set out");
        Shots.AddPage("supplies", static () => GoShortOfSkills("/questpage/4/2"), "set out", "supply");
        Shots.AddPage("supplies-on-the-way", static () => GoShortOfSkills("/questpage/4/2"), "set out", "to battle");
        Shots.AddPage("supplies-notes", static () => GoWithoutNotes("/questpage/1/2"), "set out", "mop up");
        Shots.AddPage("action-points", "/aprecoverpage/questpage/60");
    }

    /// <summary>Takes away all notes for quick clears.</summary>
    private static void GoWithoutNotes(string url)
    {
        ClientData.instance.userData!.items!.RemoveAll(
            static item => item.id == ClientData.GetConstValue(ConstDesignTable.ConstID.MopUpItemID));
        UIFrameManager.GoURL(url);
    }

    /// <summary>Gives all units learned skills that shops sell, with hardly any uses left.</summary>
    private static void GoShortOfSkills(string url)
    {
        UserDataObject account = ClientData.instance.userData!;
        int skill = 25;
        foreach (int id in account.GetTeamList(UserDataObject.Selected)!)
        {
            ClientData.instance.GetUnit(id)!.skill3 = ++skill;
            account.skills!.RemoveAll(one => one.id == skill);
        }
        UIFrameManager.GoURL(url);
    }

    /// <summary>Shows a stage that has reached its daily limit.</summary>
    private static IEnumerator ShowPlayRecovery()
    {
        yield return AppShots.EnterLobby();
        UIFrameManager.GoURL("/questpage/1/1+0");
        yield return Wait.Seconds(1);
        PlayRecoveryPage.Offer(1, new QuestObject
        {
            id = 1, playLogKey = "day", playLogLimit = 1, recoverPlayLogKey = "again", recoverPlayLogLimit = 3, weaponConsumeID = 1,
        });
    }

    /// <param name="holders">The teams that hold the stages, one entry for each stage.</param>
    private static IEnumerator ShowHeldArea(List<int> holders, params string[] buttons)
    {
        yield return AppShots.EnterLobby();
        UserDataObject account = ClientData.instance.userData!;
        account.suppressComplete = new() { ["5101"] = holders };
        (account.suppressTeam!["t1"], account.suppressTeam["t2"]) = ([2002, 2036], [2044]);
        AreaStory.KnowAll();
        UIFrameManager.GoURL("/questpage/5101");
        foreach (string button in buttons)
            yield return AppShots.Press(button);
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>Shows action points, which only a server would count.</summary>
    internal static void FillPoints(TopStatePage page, int points)
    {
        SceneObject[] state = [.. page.Object.FindBelow("state")!.Children];
        int button = Array.FindIndex(state, static part => part.Name == "action points");
        state[button + 1].Get<Label>()!.Text = $"{points} / 120";
        state[button + 2].Get<Label>()!.Text = "4:05";
        state[button + 3].Get<GlassBar>()!.Value = points / 120f;
    }
}
