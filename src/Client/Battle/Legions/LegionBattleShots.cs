using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>Pictures of a legion battle.</summary>
public static class LegionBattleShots
{
    private const int Vernier = 2002, Napkin = 2036, Theirs = 2007, War = 6201;

    [AddsShots]
    public static void Register()
    {
        Shots.Add("legion-battle", new Shot(() => Fight(static _ => { })) { Settle = 0.14f, IsSeasoned = true });
        Shots.Add("legion-call", new Shot(() => Fight(static hud =>
        {
            hud.CutIn.Setup(
                Vernier, null, Caption.GetLegionSkillNameByUnitID(Vernier),
                $"{Caption.GetUnitName(Vernier)}, {Caption.GetUnitTitle(Vernier)}");
            hud.CutIn.Show();
        })) { Settle = 0.14f, IsSeasoned = true });
        Shots.Add("legion-result", new Shot(Win) { Settle = 9, IsSeasoned = true });
    }

    private static IEnumerator Fight(Action<LegionBattleHud> then)
    {
        yield return ActionShots.SeeWar();
        // Waits, since the numbers of the first exchange overlap.
        yield return Wait.Seconds(1.1f);
        SceneController.ins!.Hud.Hide();
        LegionBattleHud hud = Scenes.Active.Add(new LegionBattleHud());
        hud.Forces.Ours.Setup(Caption.Get("Legion_TeamName_0"), Vernier);
        hud.Forces.Theirs.Setup(Caption.GetQuestName(1, War), Theirs);
        hud.Forces.Ours.Show(2870, 3120, 3644, 42);
        hud.Forces.Theirs.Show(1904, 2510, 3480, 18);
        hud.Forces.TurnCount = 4;
        hud.Leader.Show(Vernier, 0, 30, 42, isCalled: true);
        hud.Adviser.Show(Napkin, 2, 0, 42, isCalled: false);
        hud.Keys.Speed = 0;
        SceneController.ins.View.Covered = () => hud.Bars;
        SceneController.ins.View.ShowAll(imm: true);
        then(hud);
    }

    /// <summary>Shows the usual result page, which also shows what is left of a stronghold.</summary>
    private static IEnumerator Win()
    {
        yield return ActionShots.SeeWar();
        SceneController stage = SceneController.ins!;
        stage.Visit.Kind.ShowResult(stage, new BattleGains
        {
            Stage = Caption.GetQuestName(1, War), Turns = 7, Gold = 380,
            Finds =
            [
                new(new DropItem { type = "item", value = 67, amount = 12 }, false),
                new(new DropItem { type = "item", value = 68, amount = 1 }, true),
            ],
            Bonuses =
            [
                new(GoalKind.Bonus, Caption.Get("LegionBattle_points"), "+10", Met.Yes),
                new(GoalKind.Bonus, Caption.Get("LegionBattle_standing"), "4 / 5", Met.Yes),
            ],
            Area = new(1 / 3f, 2 / 3f, Caption.Get("LegionBattle_broken", "1")),
            Company = [new(Vernier, 400, 3.2f, 4.6f), new(Napkin, 400, 2.7f, 4.1f)],
        });
    }
}
