using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.Net;
using Vellmarch.Engine.Testing;
using Vellmarch.Server.Expeditions;
using Vellmarch.Server.Players;

namespace Vellmarch.Tests.Play;

/// <summary>Whatever happens during a quest: it is paid once, rewarded once, and the player can always go on.</summary>
public class QuestTroubleTests : QuestRoad
{
    private const int ErrandPrice = 20, Slip = 13, Slips = 3;

    /// <summary>A kind of quest: the player's steps, and the commands that the server gets.</summary>
    private sealed record Quest(Action<QuestTroubleTests> Walk, params string[] Orders);

    private static readonly Quest[] quests =
    [
        new(static test => test.WinStage(0, 1, 1, 1, price: 5), "CreateStage", "ConfirmCreateStage", "CommitBattleResult"),
        new(static test => test.WinStage(5, 5201, 4, 0, price: 4), "CreateStage", "ConfirmCreateStage", "CommitCQBattleResult"),
        new(static test => test.HoldArea(), "CreateStage", "ConfirmCreateStage", "CommitBattleResult", "AddGift"),
        new(static test => test.RunErrand(), "GoExpedition", "GetExpeditionResult"),
        new(static test => test.ClearQuickly(price: 5), "MopUpBattle"),
    ];

    public static TheoryData<Trouble> Troubles => [.. Enum.GetValues<Trouble>()];

    [Theory]
    [MemberData(nameof(Troubles))]
    public void Whatever_happens_to_each_request_every_quest_is_paid_once_and_rewarded_once(Trouble trouble)
    {
        EnterWith(static account =>
        {
            HoldMostOfAnArea(account);
            account.items = [new() { id = Slip, num = Slips }];
        });
        // Some replies take long.
        Player.Limit = 300;
        float usual = Player.Frame;
        if (trouble == Trouble.Late)
            Player.Patience = TimeSpan.FromMilliseconds(20);
        foreach (Quest quest in quests)
        {
            SpoiltLine line = new(trouble)
            {
                Spoils = path => trouble is not (Trouble.Late or Trouble.Restarted) || quest.Orders.Contains(path[1..]),
                Before = () => trouble == Trouble.Restarted
                    ? Task.Run(RestartServer) : Task.Run(() => Server.Parts.Sessions.CloseAll(ClientData.instance.LocalDataCache!.seqID)),
                GoesOn = isLate => Player.Frame = isLate ? 1 : usual,
            };
            Transfer.Route(line);
            quest.Walk(this);
            Assert.All(quest.Orders, order => Assert.Contains($"/{order}", line.Spoilt));
            Assert.Equal(Stored.gold, ClientData.instance.userData!.gold);
            Player.Press("home");
            Player.Find("march on");
        }
    }

    private void WinStage(int tab, int area, int stage, int difficulty, int price)
    {
        (int points, int gold) = (int.Parse(Stored.AP!), Stored.gold);
        ChooseStage(tab, area, stage, difficulty);
        int promised = Fight();
        UserDataObject after = Stored;
        Assert.Equal((points - price, gold + promised), (int.Parse(after.AP!), after.gold));
        Assert.True(after.QuestPassed(area, stage, difficulty));
        Assert.Null(after.stageCache);
    }

    private void HoldArea()
    {
        int presents = Own<GiftBox>().gifts.Count + ClientData.GetRewardInfo(ChestRewards)!.content!.Length;
        ChooseStage(2, HeldArea, 3, 0);
        Fight();
        PressTwice("open the chest");
        Insist("the companies to come home", static () => ClientData.instance.userData!.suppressComplete![$"{HeldArea}"] is [3, -1, -1, -1],
            "open the chest");
        Player.Press("ok");
        Assert.Equal(presents, Own<GiftBox>().gifts.Count);
    }

    private void RunErrand()
    {
        int gold = Stored.gold;
        Player.Press("quest");
        Player.Press("errands");
        Insist("the errands", () => Player.Sees($"send {Errand}") && !Player.Sees("ok"));
        Player.Press($"send {Errand}");
        Insist("somebody to be chosen", () => Player.Sees("send out"), "choose for me");
        PressTwice("send out");
        Insist("the way to be long", () => Player.Sees("rest"), "send out");
        Assert.Equal(gold - ErrandPrice, Stored.gold);
        ServerClock.More += TimeSpan.FromMinutes(30);
        Insist("all messages to be read", () => !Player.Sees("ok"));
        Player.Press("home");
        ClientData.GetApproxServerTime(forceSync: true);
        Player.Press("quest");
        Player.Press("errands");
        PressTwice($"send {Errand}");
        Insist("everybody to be home", static () => !ClientData.instance.userData!.units!.Exists(static unit => unit.expedition),
            $"send {Errand}");
        Player.Press("ok");
        Player.Wait(1);
        Insist("what they have brought to be seen", () => !Player.Sees("ok"));
        Journeys journeys = Own<Journeys>();
        Assert.Empty(journeys.away);
        Assert.Equal(gold - ErrandPrice + Assert.Single(journeys.past).rewards!.Where(static goods => goods.type == "gold")
            .Sum(static goods => goods.amount), Stored.gold);
    }

    private void ClearQuickly(int price)
    {
        const float quiet = 2;
        (int points, int gold) = (int.Parse(Stored.AP!), Stored.gold);
        ChooseStage(0, 1, 1, 0);
        Player.Press("mop up");
        PressTwice("yes");
        Insist("somebody to walk there", static () => ClientData.instance.GetItemNum(Slip) < Slips);
        for (float waited = 0; waited < quiet; waited = Player.Sees("ok") || Player.Sees("results") ? 0 : waited + 0.5f)
        {
            Answer("results");
            Player.Wait(0.5f);
        }
        Player.Press("back");
        Assert.Equal(Slips - 1, Stored.items!.Find(static item => item.id == Slip)!.num);
        Assert.Equal((points - price, gold + QuestObject.GetQuestObject(1, 1)!.rewardGolds![0]), (int.Parse(Stored.AP!), Stored.gold));
    }

    /// <summary>Plays from the last page before a battle to its end and back to the lobby.</summary>
    /// <returns>The total gold that the results promised.</returns>
    private int Fight()
    {
        PressTwice("to battle");
        Insist("the battle", static () => SceneController.ins?.Input.IsListening == true, "skip", "to battle");
        Dictionary<int, int> promised = [];
        for (float seconds = 0; IsBetweenWaves || !Player.Sees("outcome"); seconds += 0.2f)
        {
            Assert.True(seconds < 600, "The battle does not end.");
            if (!IsBetweenWaves && SceneController.ins is { } stage)
            {
                WeakenFoes(stage);
                if (stage.Battle.IsOver && ClientData.instance is { stageCache: { } cache, userData: { } account })
                    promised.TryAdd(stage.Visit.Stage, BattleGains.Of(stage.Battle, cache, account, lowersLevels: false).Gold);
            }
            Answer("skip");
            Player.Wait(0.2f);
        }
        GoHome();
        Assert.Equal(GlobalStates.Mode.LobbyMode, GlobalStates.currentMode);
        return promised.Values.Sum();
    }

    /// <summary>Tries again until the condition is met, as players do.</summary>
    private void Insist(string what, Func<bool> isDone, params string[] buttons)
    {
        for (int tries = 0; !isDone(); tries++)
        {
            Assert.True(tries < 100, $"Tried in vain for {what}. The screen shows:{Sight.Describe()}");
            Answer(buttons);
            Player.Wait(0.5f);
        }
    }

    /// <summary>Closes an open message, or else presses the first of the buttons that is visible.</summary>
    private void Answer(params string[] buttons)
    {
        // Whoever is asked whether to go on waiting does.
        if (PatienceQuestion.IsAsked)
            return;
        if (Array.Find([.. (string[])["ok", "yes"], .. buttons], Player.Sees) is { } button
            && SceneObject.Find(button)?.Get<Button>() is { Enabled: true } key)
            key.Click();
    }
}
