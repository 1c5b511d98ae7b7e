using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>Pictures of the windows that the yard opens.</summary>
public static class YardWindowShots
{
    private const int Vernier = 2002;

    [AddsShots]
    public static void Register()
    {
        AddCompany("yard-company", TeamMode.Open);
        AddCompany("yard-selector", UISelectorChar.Open);
        AddCompany("yard-selector-next", static () =>
        {
            UISelectorChar.Open();
            for (int i = 0; i < 7; i++)
                UIFrameManager.GetPage<UISelectorChar>()!.Object.GetBelow<PropertyKey>()!.Clicked!();
        });
        AddCompany("yard-library", UISelectorChar.OpenCharLibrary);
        AddCompany("yard-status", static () => UIStatusView.Open(ShownUnit.Own(Vernier)!, [2001, Vernier, 2003]));
        AddCompany("yard-status-library", static () => UIStatusView.Open(ShownUnit.AtFirst(Vernier)!, [2001, Vernier, 2003]));
        AddCompany("yard-teams", UISelectTeam.Open);
        AddCompany("yard-place", static () => UISelectTeam.Open(ShownUnit.Own(2003)));
        AddCompany("yard-team", TeamPanel.Open);
        AddCompany("yard-team-all", static () =>
        {
            TeamPanel.Open();
            UIFrameManager.GetPage<TeamPanel>()!.Object.GetBelow<ChoiceRow<Chip>>()!.Choose(1);
        });
        AddCompany("yard-unit", static () => UnitDetailInfo.Open(ShownUnit.Own(Vernier)!, [2001, Vernier, 2003]));
        AddQuests("yard-quests");
        AddQuests("yard-quest-stages", "chapter 3");
        AddQuests("yard-quest-difficulty", "chapter 3", "quest 2", "harder");
        AddQuests("yard-quest-friend", "chapter 3", "quest 2", "choose ally", "entries");
        AddQuests("yard-quest-ally", "chapter 3", "quest 2", "choose ally");
        Shots.AddPage("yard-items", static () => ItemPanel.Open());
        Shots.AddPage("yard-items-oil", static () => ItemPanel.Open(isForActionPoints: true));
        Shots.AddPage("yard-items-market", static () => ItemPanel.Open(), "Place_market");
        Shots.AddPage("yard-items-goodwill", static () => ItemPanel.Open(), "Karma");
        Shots.AddPage("yard-items-ink", static () => ItemPanel.Open(), "item 3");
        Shots.AddPage("yard-buy", static () => ItemPanel.Open(), "Place_market", "item 14");
        Shots.AddPage("yard-skills", UIFrameManager.Open<UISelectorSkill>);
        Shots.AddPage("yard-skill-place", static () => SkillSelector.Open(ClientData.instance.GetUnit(2001)!, slot: 2));
        Shots.AddPage("yard-bells", UIFrameManager.Open<LotteryPanel>);
        Shots.AddPage("yard-talk", static () =>
        {
            UIFrameManager.Open<SNSPanel>();
            UIFrameManager.GetPage<SNSPanel>()!.Post("Has anybody seen a bridge? It was here yesterday.");
        });
        Shots.AddPage("yard-friends", UIFrameManager.Open<SNSPanel>, "friend list");
        Shots.AddPage("yard-room", UIFrameManager.Open<SNSPanel>, "change room");
        Shots.AddPage("yard-words", UIFrameManager.Open<SNSPanel>, "write");
        Shots.AddPage("yard-arena", UIFrameManager.Open<PVPSelectorPanel>);
        Shots.AddPage("yard-raids", UIFrameManager.Open<RaidPanel>);
        Shots.AddPage("yard-gifts", UIFrameManager.Open<GiftPanel>);
    }

    private static void AddCompany(string name, Action open) => Shots.Add(name, () => ShowCompany(open));

    private static IEnumerator ShowCompany(Action open)
    {
        UnitShots.Open();
        open();
        yield return null;
    }

    private static void AddQuests(string name, params string[] buttons) =>
        Shots.Add(name, new Shot(() => ShowQuests(buttons)) { IsSeasoned = true });

    private static IEnumerator ShowQuests(string[] buttons)
    {
        yield return AppShots.EnterLobby();
        UIFrameManager.GetOrAddPage<QuestPanel>()?.openMainQuest();
        foreach (string button in buttons)
            yield return AppShots.Press(button);
        yield return Wait.Seconds(1.5f);
    }
}
