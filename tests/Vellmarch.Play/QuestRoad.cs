using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Tests.Play;

/// <summary>Leads from the home page to stages, during a festival and with a team that can win.</summary>
public abstract class QuestRoad : PlayTest
{
    protected const int Errand = 1, HeldArea = 5101, ChestRewards = 51010;

    protected override DateTime Begin => new(2027, 2, 10, 12, 0, 0, DateTimeKind.Utc);

    protected void EnterWith(Action<UserDataObject> change)
    {
        EnterLobby(account =>
        {
            account.units!.ForEach(static unit => unit.exp = 500_000);
            // More action points than the tank holds, so that none return by themselves.
            account.AP = "200";
            change(account);
        });
        // The stories that introduce areas count as seen.
        AreaStory.KnowAll();
        Player.Find("march on");
    }

    /// <summary>Lets two teams hold a stage each, so that one stage of the area is left.</summary>
    protected static void HoldMostOfAnArea(UserDataObject account)
    {
        account.units!.AddRange([new() { id = 2001 }, new() { id = 2044 }, new() { id = 2008 }]);
        account.HasWon(1, 2, 3);
        (account.suppressTeam!["t1"], account.suppressTeam["t2"]) = ([2044], [2008]);
        account.suppressComplete = new() { [$"{HeldArea}"] = [3, 1, 2] };
    }

    protected void SendOut(int errand)
    {
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {errand}");
        Player.Press("choose for me");
        Player.Press("send out");
        Player.Find("rest");
    }

    protected void ChooseStage(int tab, int area, int stage, int difficulty)
    {
        Player.Press("quest");
        Player.Press($"tab questtabpage_{tab}");
        Player.Press($"area {area}");
        Player.Press($"stage {stage}");
        Player.Press($"difficulty {difficulty}");
        Player.Press("set out");
    }
}
