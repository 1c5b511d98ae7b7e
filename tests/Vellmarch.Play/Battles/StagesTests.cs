/*
 * Plays whole battles through the client and checks how they end, what passes from one wave to the
 * next and what reaches the account. The tests enter the lobby before they start a visit, then
 * follow the battle through the static `SceneController.ins`, where a different object means that
 * another stage has begun. To get an outcome quickly they change the numbers of the units
 * themselves: `LetWin` strengthens one side once, while the tests with waves call `WeakenFoes`
 * again and again until the scene changes.
 */
using System.Globalization;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;

namespace Vellmarch.Tests.Play;

public class StagesTests : PlayTest
{
    /// <summary>The stages of the world that are fought by a team of units, not by troops.</summary>
    internal static IEnumerable<(int Area, QuestObject Quest)> StagesOf(string content) =>
        from file in Directory.GetFiles(Path.Combine(content, "StaticData", "QuestData")).Order()
        where int.TryParse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture, out _)
        from quest in Json.Read<QuestObject[]>(File.ReadAllText(file))!
        where quest.allies?.Any(static slot => slot.id == UnitSlot.TeamMember) == true
        select (int.Parse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture), quest);

    /// <summary>
    /// Lost stages are gathered and asserted together at the end, so one run names them all. A
    /// battle that runs over its turns fails at once instead.
    /// </summary>
    [Fact]
    public void A_strong_company_wins_every_stage()
    {
        EnterLobby();
        List<string> lost = [];
        foreach ((int area, QuestObject quest) in StagesOf(ContentFolder))
        {
            // From the second stage on, the controller of the last one may still be set, so the
            // wait below needs a different object and not merely one that exists.
            SceneController? before = SceneController.ins;
            StageRoad.Enter(new StageVisit(new TestPlay(), area, quest.id));
            Player.WaitUntil($"stage {quest.id} of area {area}", () => SceneController.ins is { } now && now != before);
            SceneController stage = SceneController.ins!;
            LetWin(stage);
            while (!Player.Sees("outcome"))
            {
                // One turn beyond the limit is allowed: with a `MaxTurn` of 10, turn 11 passes and
                // turn 12 fails.
                Assert.True(stage.Battle.gameState.TurnCount <= quest.MaxTurn + 1, $"The battle of {area}.{quest.id} does not end.");
                Player.Wait(1);
            }
            if (Player.TextOf("outcome") != "The lamps are lit")
                lost.Add($"{area}.{quest.id} in turn {stage.Battle.gameState.TurnCount}");
        }
        Assert.Empty(lost);
    }

    [Fact]
    public void A_fight_in_waves_goes_on_with_the_health_and_the_people_that_are_left()
    {
        EnterLobby();
        // Copied before the fight, as the gains are later checked against the difference.
        UserDataObject account = Json.Copy(Stored);
        SceneController? before = SceneController.ins;
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 5201, 4)));
        Dictionary<int, int> left = [];
        foreach (int wave in (int[])[4, 5, 6])
        {
            Player.WaitUntil($"wave {wave}", () => SceneController.ins is { } now && now != before && now.Visit.Stage == wave);
            // Moving `before` along makes the next wait ignore this wave's controller.
            SceneController stage = before = SceneController.ins!;
            // The first wave loses a unit on purpose, so the later comparisons also show that the
            // fallen stay away.
            if (wave == 4)
                Fell(stage.Battle.Units.First(static unit => unit.Side == GameState.Turn.Player));
            else
                Assert.Equal(left, HealthOf(stage));
            while (SceneController.ins == stage && !Player.Sees("outcome"))
            {
                // Read on every round, since the controller may be replaced during the wait; the
                // last reading is what the next wave must begin with.
                left = HealthOf(stage);
                WeakenFoes(stage);
                Player.Wait(0.1f);
            }
        }
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));

        // The result shows the rewards of all waves together.
        BattleGains gains = SceneObject.Find("result")!.Get<UIBattleResult>()!.Gains;
        Assert.Equal(account.gold + gains.Gold, Stored.gold);
        foreach (BattleGains.Find find in gains.Finds.Where(static find => find.Goods.Kind == GoodsKind.Item))
            Assert.True(Stored.items!.Find(item => item.id == find.Goods.Id)!.num >= find.Goods.Amount);
        // The finds must cover the whole growth in items: if the account goes from 10 to 13, the
        // result has to show at least 3.
        int CountOf(UserDataObject of) => of.items!.Sum(static item => item.num);
        Assert.True(gains.Finds.Where(static find => find.Goods.Kind == GoodsKind.Item)
            .Sum(static find => find.Goods.Amount) >= CountOf(Stored) - CountOf(account));
    }

    [Fact]
    public void Whoever_gives_up_after_a_won_wave_hears_what_it_has_brought()
    {
        EnterLobby();
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 5201, 4)));
        Player.WaitUntil("the first wave", static () => SceneController.ins?.Battle.Ready.Any() == true);
        SceneController first = SceneController.ins!;
        while (SceneController.ins == first)
        {
            WeakenFoes(first);
            Player.Wait(0.1f);
        }
        // Waits for a unit that is ready in stage 5, so that the retreat falls into a running
        // second wave.
        Player.WaitUntil("the second wave", static () => SceneController.ins is { Visit.Stage: 5, Battle: { IsOver: false } battle }
            && battle.Ready.Any());
        SceneController.ins!.Ending.Retreat();
        Player.Find(Caption.Get("ContinuousQuestInvisibleRewardTitle"));
    }

    [Fact]
    public void Waves_that_the_client_does_not_know_are_neither_fought_nor_paid_for()
    {
        EnterLobby();
        string? oil = Stored.AP;
        // Breaks the chain at stage 5 only, while the visit starts at stage 4. The refusal must
        // therefore come before the first battle and before any AP is taken.
        QuestObject.GetQuestObject(5, 5201)!.continuous = 0;
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 5201, 4)));
        Player.Find(Caption.Get("ContinuousQuestDataError"));
        Assert.Null(SceneController.ins);
        Assert.Equal(oil, Stored.AP);
    }

    /// <summary>
    /// Leaves out units without HP, so a death shows as a missing key and not as a zero.
    /// </summary>
    private static Dictionary<int, int> HealthOf(SceneController stage) =>
        stage.Battle.Units.Where(static unit => unit is { Team: 0, HP: > 0 })
            .ToDictionary(static unit => unit.UnitID, static unit => unit.HP);

    private static void Fell(Unit unit)
    {
        unit.HP = 0;
        unit.Death();
    }

    private static void LetWin(SceneController stage)
    {
        // Strong enough for any dice, including the units to protect.
        foreach (Unit unit in stage.Battle.Units.Where(static unit => unit.Side != GameState.Turn.Enemy))
        {
            // `MaxHP` is multiplied first and its result assigned to `HP`, which also heals: 120
            // of 200 becomes 10,000 of 10,000.
            unit.HP = unit.MaxHP *= 50;
            unit.attack *= 20;
            unit.magicPower *= 20;
        }
        stage.IsAuto = true;
        Clock.Scale = 16;
    }
}
