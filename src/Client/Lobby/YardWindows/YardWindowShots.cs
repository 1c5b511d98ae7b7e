using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>Pictures of the yard's windows, which the yard opens.</summary>
public static class YardWindowShots
{
    private const int Vernier = 2002;

    [AddsShots]
    public static void Register()
    {
        AddCompany("older-company", TeamMode.Open);
        AddCompany("older-selector", UISelectorChar.Open);
        AddCompany("older-selector-next", static () =>
        {
            UISelectorChar.Open();
            for (int i = 0; i < 7; i++)
                UIFrameManager.GetPage<UISelectorChar>()!.Object.GetBelow<PropertyKey>()!.Clicked!();
        });
        AddCompany("older-library", UISelectorChar.OpenCharLibrary);
        AddCompany("older-status", static () => UIStatusView.Open(ShownUnit.Own(Vernier)!, [2001, Vernier, 2003]));
        AddCompany("older-status-library", static () => UIStatusView.Open(ShownUnit.AtFirst(Vernier)!, [2001, Vernier, 2003]));
        AddCompany("older-teams", UISelectTeam.Open);
        AddCompany("older-place", static () => UISelectTeam.Open(ShownUnit.Own(2003)));
        AddCompany("older-team", TeamPanel.Open);
        AddCompany("older-team-all", static () =>
        {
            TeamPanel.Open();
            UIFrameManager.GetPage<TeamPanel>()!.Object.GetBelow<ChoiceRow<Chip>>()!.Choose(1);
        });
        AddCompany("older-unit", static () => UnitDetailInfo.Open(ShownUnit.Own(Vernier)!, [2001, Vernier, 2003]));
        AddQuests("older-quests");
        AddQuests("older-quest-stages", "chapter 3");
        AddQuests("older-quest-difficulty", "chapter 3", "quest 2", "harder");
        AddQuests("older-quest-friend", "chapter 3", "quest 2", "choose ally", "entries");
        AddQuests("older-quest-ally", "chapter 3", "quest 2", "choose ally");
        Shots.AddPage("older-items", static () => ItemPanel.Open());
        Shots.AddPage("older-items-oil", static () => ItemPanel.Open(isForActionPoints: true));
        Shots.AddPage("older-buy", static () => ItemPanel.Open(), "Place_market", "item 14");
        Shots.AddPage("older-skills", UIFrameManager.Open<UISelectorSkill>);
        Shots.AddPage("older-skill-place", static () => SkillSelector.Open(ClientData.instance.GetUnit(2001)!, slot: 2));
        Shots.AddPage("older-bells", UIFrameManager.Open<LotteryPanel>);
        Shots.AddPage("older-talk", static () =>
        {
            UIFrameManager.Open<SNSPanel>();
            UIFrameManager.GetPage<SNSPanel>()!.Post("Has anybody seen a bridge? It was here yesterday.");
        });
        Shots.AddPage("older-friends", UIFrameManager.Open<SNSPanel>, "friend list");
        Shots.AddPage("older-room", UIFrameManager.Open<SNSPanel>, "change room");
        Shots.AddPage("older-words", UIFrameManager.Open<SNSPanel>, "write");
        Shots.AddPage("older-arena", UIFrameManager.Open<PVPSelectorPanel>);
        Shots.AddPage("older-raids", UIFrameManager.Open<RaidPanel>);
        Shots.AddPage("older-gifts", UIFrameManager.Open<GiftPanel>);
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
