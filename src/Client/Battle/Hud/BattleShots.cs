using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Pictures of moments in a battle that are hard to reach by hand.</summary>
public static class BattleShots
{
    private static readonly string[] Road = ["march on", "set out", "to battle", "skip"];

    [AddsShots]
    public static void Register()
    {
        foreach ((string name, string[] buttons) in ((string, string[])[])[("battle", []), ("battle-aim", ["skill 1"]),
            ("battle-menu", ["menu"]),
            ("battle-help", ["help"]), ("battle-effects", ["all effects"]), ("battle-effects-all", ["help", "every effect"])])
            Shots.Add(name, () => Enter(buttons));
        Add("battle-fight", static stage => stage.IsAuto = true, 6);
        Shots.Add("hud-boss", static () => FightBoss());
        Add("hud-result", static stage => stage.Visit.Kind.ShowResult(stage, Sample), 9);
        Add("hud-result-wave", static stage => stage.StartRoutine(stage.Ending.ShowWave(Sample with
        {
            Area = null, Wave = new(1, 3), Bonuses = [],
            Company = [.. Sample.Company.Select(static one => one with { Experience = 0, After = one.Before })],
        })), 9);
        Add("hud-result-waves", static stage => stage.Visit.Kind.ShowResult(stage, AfterWaves), 9);
        Add("hud-result-comes", static stage => stage.Visit.Kind.ShowResult(stage, Sample), 2.1f);
        Add("hud-newcomer", static stage => stage.Visit.Kind.ShowResult(stage, Sample with
        {
            Gold = 0, Finds = [new(Goods.Unit(2008), true)],
        }), 2);
        Add("hud-won", static stage =>
        {
            stage.Input.Stop();
            foreach (UnitFigure foe in stage.Figures.Where(static figure => figure.Unit.IsFoe))
                foe.IsVisible = false;
            stage.Hud.Tell("");
            stage.StartRoutine(VictoryScene.Play(stage));
        }, 2);
        Add("hud-defeat", static stage => stage.Ending.AskForAnotherTry(), 2);
        Add("hud-speech", static stage => stage.Speech.Remark(Vellmarch.Battle.Rules.SpeakEvent.stage), 0.5f);
    }

    private static void Add(string name, Action<SceneController> moment, float wait) =>
        Shots.Add(name, new Shot(() => Show(moment, wait)) { Settle = 0 });

    private static BattleGains Sample => new()
    {
        Stage = Caption.Get("Quest_1_3"), Turns = 5, Gold = 390, IsUnhurt = true,
        Finds =
        [
            new(Goods.Item(14), false), new(Goods.Item(17, 2), false), new(Goods.Skill(1, 3), true),
            new(Goods.Gem(3), true), new(Goods.Item(0), true),
            new(Goods.Unit(2008), true),
        ],
        Bonuses = [.. StageGoals.BonusesOf(QuestObject.GetQuestObject(3, 1)!, 0, new(IsLow: false, IsFast: true, IsUnhurt: true, 92, []))],
        Company =
        [
            new(UserDataObject.GetMainUnitID(ClientData.instance.userData!), 92, 3.2f, 4.6f), new(2036, 92, 2.7f, 4.1f),
            new(2032, 92, 3.1f, 3.9f), new(2001, 92, 5, 5.4f),
        ],
        Area = new(0.34f, 0.39f, Caption.Get("Result_area", "100", $"{Goods.Gem(40).AsPrice}, {Goods.Item(10).AsPrice}")),
    };

    private static BattleGains AfterWaves => (Sample with
    {
        Finds = [.. Sample.Finds.SkipLast(1), .. Enumerable.Range(3, 6)
            .Select(static ink => new BattleGains.Find(Goods.Item(ink, 2), false))],
    }).After(Sample.ToLoot() with { Finds = [.. Sample.Finds.SkipLast(1)] });

    private static IEnumerator Show(Action<SceneController> moment, float wait)
    {
        yield return Enter([]);
        moment(SceneController.ins!);
        yield return Wait.Seconds(wait);
    }

    private static IEnumerator FightBoss()
    {
        yield return AppShots.EnterLobby();
        StageRoad.Enter(new StageVisit(new TestPlay(), 1, 6));
        yield return Wait.Until("orders", static () => SceneController.ins?.Input.IsListening == true, 30);
        SceneController.ins!.Hud.CloseMenu();
    }

    /// <summary>Enters the first battle and waits until the player can give orders.</summary>
    private static IEnumerator Enter(string[] buttons)
    {
        yield return AppShots.VisitPage(Road);
        yield return Wait.Until("the goals", static () => SceneController.ins?.Hud.IsMenuOpen == true, 30);
        SceneController.ins!.Hud.CloseMenu();
        yield return Wait.Until("orders", static () => SceneController.ins!.Input.IsListening, 30);
        yield return AppShots.Walk(buttons, fromTitle: false);
    }
}
