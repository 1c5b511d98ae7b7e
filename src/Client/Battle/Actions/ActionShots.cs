using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>Pictures of actions, each taken in a real battle.</summary>
public static class ActionShots
{
    [AddsShots]
    public static void Register()
    {
        Add("battle-strike", static () => Attack("Road Cut"));
        Add("battle-forecast", SeeForecast);
        Add("battle-melee", static () => SeeMelee(isAiming: false));
        Add("battle-melee-fells", static () => SeeMelee(isAiming: true));
        Add("battle-limits", SeeLimits);
        Add("battle-critical", static () => Attack("Road Cut", static (unit, _) => unit.criticalHit = Sure));
        Add("battle-cutin", static () => Attack("Tenth of a Hair", until: static _ => Stage.Hud.CutIn.IsShown(), after: 0.6f));
        foreach (int hero in Heroes)
            Add($"battle-cutin-{hero}", () => SeeCutIn(hero));
        Add("battle-combo", static () => Attack("Two for One", GatherFriends, static _ => Stage.Hud.Combo.IsShown(), after: 2.3f));
        Add("battle-chase", static () => Attack("Road Cut", LetChase, static _ => Stage.Hud.CutIn.IsShown(), after: 0.6f));
        Add("battle-quicker", static () => Attack("Road Cut", LetAnswerFirst, static _ => IsFirstHurt(), after: 0.03f));
        Add(
            "battle-thrown-back",
            static () =>
                Attack(
                    "Road Cut", static (_, foe) => Endure(foe).Rules.HandleBuff(foe, foe, MirrorPan), static _ => IsFirstHurt(),
                    after: 0.03f));
        Add("battle-partner", static () => Attack("Road Cut", LetPartnerFollow, static _ => Stage.Hud.CutIn.IsShown(), after: 1.5f));
        Add("battle-volley", SeeWar);
        Add("battle-magic", static () => Attack("Lantern Burst", after: 0.1f));
        Add(
            "battle-fall",
            static () => Attack("Road Cut", static (_, foe) => foe.HP = 1, static foe => Stage.FigureOf(foe) is null, after: 0.3f));
        Add("battle-heal", static () => Help("Soup for Everyone", 2.6f));
        Add("battle-buff", static () => Help("Form Up", 2.3f));
        Add("battle-song", static () => Help("Walking Song", 3, isClose: false));
        Add("battle-summon", static () => Help("Call Lampling", 2.3f, isOnFreeCell: true));
        Add("battle-zone", static () => Help("Warm Stones", 2.4f, isOnFreeCell: true));
        Add("battle-boss", SeeBoss);
        Add("battle-change", SeeChange);
        Add("battle-foes", SeeFoes);
    }

    /// <summary>Adds a picture that is taken during a movement, not after it.</summary>
    private static void Add(string name, Func<IEnumerator> pose) => Shots.Add(name, new Shot(pose) { Settle = 0.14f, IsSeasoned = true });

    /// <summary>The units whose gifts have scenes.</summary>
    private static readonly int[] Heroes = [2000, 2002, 2006, 2010, 2014, 2018, 2022, 2026, 2030, 2032, 2034, 2038, 2042, 2046, 2048];

    private const int MirrorPan = 26, LinkedArms = 33, War = 6201, Sure = 100000;

    private static SceneController Stage => SceneController.ins!;

    internal static IEnumerator GoTo(int area, int stage, Action<QuestObject>? prepare = null)
    {
        yield return AppShots.EnterLobby();
        prepare?.Invoke(QuestObject.GetQuestObject(stage, area)!);
        StageRoad.Enter(new StageVisit(new TestPlay(), area, stage));
        while (!SceneController.ins || !Stage.Input.IsListening)
        {
            SceneObject.Find("skip")?.Get<Button>()?.Click();
            yield return Wait.Seconds(0.3f);
        }
    }

    /// <summary>Places the player's first unit beside an enemy and has it use a skill.</summary>
    /// <param name="until">When to take the picture, by the enemy's battle id; by default once the enemy is hit.</param>
    private static IEnumerator Attack(string skill, Action<Unit, Unit>? prepare = null, Func<int, bool>? until = null, float after = 0.03f)
    {
        yield return GoTo(3, 2);
        Unit foe = First(3), unit = First(0);
        Put(unit, FreeBeside(foe.gridPos));
        // The attack must hit, whatever the dice say.
        (foe.dodge, foe.block, foe.counterAtk) = (0, 0, 0);
        prepare?.Invoke(unit, foe);
        int id = foe.UniqueBattleFieldID;
        if (Stage.FigureOf(id) is { } figure)
            (figure.Unit.HP, figure.Unit.MaxHP) = (foe.HP, foe.MaxHP);
        int health = foe.HP;
        yield return Use(unit, skill, foe.gridPos);
        yield return Wait.Until("the moment", () => until?.Invoke(id) ?? Stage.FigureOf(id) is not { } seen || seen.Unit.HP < health, 20);
        yield return Wait.Seconds(after);
    }

    private static IEnumerator Help(string skill, float after, bool isOnFreeCell = false, bool isClose = true)
    {
        yield return GoTo(2, 3);
        Unit unit = First(0);
        if (!isClose)
            Put(unit, FreeBeside(new Point(Stage.Field.Plan.Width / 2, Stage.Field.Plan.Depth / 4)));
        foreach (Unit friend in Stage.Battle.Units.Where(static one => one.Side == GameState.Turn.Player))
        {
            friend.HP /= 3;
            if (friend != unit && isClose)
                Put(friend, FreeBeside(unit.gridPos));
            Stage.FigureOf(friend.UniqueBattleFieldID)?.Unit.HP = friend.HP;
        }
        yield return Use(unit, skill, isOnFreeCell ? FreeBeside(unit.gridPos) : unit.gridPos);
        yield return Wait.Seconds(after);
    }

    /// <summary>Shows a hero acting the scene of a gift.</summary>
    private static IEnumerator SeeCutIn(int hero)
    {
        yield return GoTo(3, 2);
        Stage.Input.Stop();
        Stage.Hud.Tell("");
        Stage.SetUnitPanelVisbility(false);
        SeenUnit unit = new() { ID = 0, UnitID = hero };
        Stage.Hud.CutIn.Setup(
            CutsceneAction.Make($"Cut{hero}", unit, UnitCutScene.Window)!, unit.Row!.element, Caption.GetUnitTitle(hero),
                Caption.GetUnitName(hero));
        Stage.StartRoutine(Stage.Hud.CutIn.Play());
        yield return Wait.Seconds(1.25f);
    }

    /// <summary>Aims at an enemy that is surrounded by friends.</summary>
    private static IEnumerator SeeForecast()
    {
        yield return GoTo(3, 2);
        (Unit unit, Unit foe) = (First(0), First(3));
        Put(unit, FreeBeside(foe.gridPos));
        GatherFriends(unit, foe);
        Stage.Input.SelectUnitBypass(unit);
        Stage.Input.SelectSkill(unit.Skills[0]);
        Stage.Input.CellClicked(foe.gridPos);
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Shows everybody on the field in a knot around a foe who is all but beaten.</summary>
    /// <param name="isAiming">Whether the selected unit aims at this foe.</param>
    private static IEnumerator SeeMelee(bool isAiming)
    {
        yield return GoTo(3, 2);
        Unit foe = First(3), unit = First(0);
        Put(foe, new Point(Stage.Field.Plan.Width / 2, Stage.Field.Plan.Depth / 2));
        foreach (Unit other in Stage.Battle.Units.Where(other => other != foe).OrderBy(static other => other.initIdx % 3).ToArray())
            Put(other, FreeBeside(foe.gridPos));
        foe.HP = 90;
        Stage.FigureOf(foe.UniqueBattleFieldID)!.Unit.HP = foe.HP;
        Stage.FigureOf(foe.UniqueBattleFieldID)!.Refresh();
        Stage.Input.SelectUnitBypass(unit);
        Stage.Speech.Remark(SpeakEvent.stage);
        if (isAiming)
            Stage.Input.CellClicked(foe.gridPos);
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>Shows what stages can have besides: a prop, a time limit, and a limit of actions.</summary>
    private static IEnumerator SeeLimits() => GoTo(2, 3, static quest =>
        (quest.props, quest.timeLimitSec, quest.playerAction, quest.actionRestorePerTurn) =
            ([new UnitSlot { id = 1, x = quest.width / 2, y = quest.height / 2 }], 95, 3, 2));

    private static IEnumerator SeeBoss()
    {
        yield return GoTo(1, 6);
        Unit boss = Stage.Battle.Units.First(static unit => unit.size > 1);
        Unit unit = First(0);
        Put(unit, FreeBeside(boss.gridPos));
        yield return Use(unit, "Road Cut", Stage.Field.Cells.First(cell => boss.Covers(cell) && cell.ManhattanDistance(unit.gridPos) == 1));
        yield return Wait.Until("the blow", () => Stage.FigureOf(boss.UniqueBattleFieldID)!.Unit.HP < boss.MaxHP, 20);
        yield return Wait.Seconds(0.03f);
    }

    /// <summary>Shows a unit changing into another form.</summary>
    private static IEnumerator SeeChange()
    {
        const int Perhaps = 2026, Definitely = 2058;
        yield return GoTo(2, 3);
        Unit unit = First(0);
        int id = unit.UniqueBattleFieldID;
        Stage.Change(Stage.FigureOf(id)!, new Happening.Changed(id, Perhaps, unit.HP, unit.MaxHP, IsBack: false));
        Stage.StartRoutine(Stage.Actions.UnitChangeAction(new Happening.Changed(id, Definitely, unit.HP, unit.MaxHP, IsBack: false)));
        yield return Wait.Seconds(2);
    }

    /// <summary>Shows the enemy's turn, with the key that skips it.</summary>
    private static IEnumerator SeeFoes()
    {
        yield return GoTo(1, 5);
        Stage.Input.EndTurn();
        yield return AppShots.Press("yes");
        yield return Wait.Until("a foe who strikes", static () => Stage.ShownTurn == GameState.Turn.Enemy && Stage.Actions.IsRunning, 60);
        yield return Wait.Seconds(1.2f);
    }

    /// <summary>A battle of two equal legions.</summary>
    public sealed class EvenLegions : TestPlay
    {
        /// <summary>By how many levels the player's legion is stronger, for a certain victory.</summary>
        public int Lead { get; init; }

        public override StageParty Muster(StageVisit visit, QuestObject quest, ClientBattleData data) =>
            MusterLegion(quest, ClientData.instance.userData, Lead) with { randTableSeed = 1 };
    }

    private static IEnumerator SeeWar()
    {
        yield return AppShots.EnterLobby();
        StageRoad.Enter(new StageVisit(new EvenLegions(), War, 1));
        yield return Wait.Until(
            "a blow", static () => SceneController.ins?.Figures.Any(static figure => figure.Unit.HP < figure.Unit.MaxHP) == true, 60);
        yield return Wait.Seconds(0.1f);
    }

    private static bool IsFirstHurt() => Stage.FigureOf(First(0).UniqueBattleFieldID) is { } figure && figure.Unit.HP < figure.Unit.MaxHP;

    private static Unit Endure(Unit unit)
    {
        unit.HP = unit.MaxHP = 5000;
        return unit;
    }

    private static void LetAnswerFirst(Unit unit, Unit foe)
    {
        Endure(foe).counterAtk = Sure;
        foe.passiveSkills = new PassiveSkill
        {
            id = foe.passiveSkills.id,
            property = [new PassiveSkill.Effect
            {
                faction = Faction.Player, timing = PassiveSkill.TriggerTime.InBattle, effectType = PassiveSkill.Type.Special,
                param = [(int)PassiveSkill.Special.Sente],
            }],
        };
    }

    private static void LetPartnerFollow(Unit unit, Unit foe)
    {
        Endure(foe);
        unit.supporterUnit ??= Stage.Battle.Units.First(one => one.Side == GameState.Turn.Player && one != unit);
        unit.Rules.HandleBuff(unit, unit, LinkedArms);
    }

    private static void LetChase(Unit unit, Unit foe)
    {
        Endure(foe).chasePoint = 0;
        unit.supporterUnit ??= Stage.Battle.Units.First(one => one.Side == GameState.Turn.Player && one != unit);
    }

    private static void GatherFriends(Unit unit, Unit foe)
    {
        Endure(foe);
        foreach (Unit friend in Stage.Battle.Units.Where(one => one.Side == GameState.Turn.Player && one != unit))
            Put(friend, FreeBeside(foe.gridPos));
    }

    private static Unit First(int team) => Stage.Battle.Units.First(unit => unit.Team == team);

    private static Point FreeBeside(Point cell) =>
        Stage.Field.Cells.Where(other => Stage.Battle.GetUnit(other) is null).MinBy(other => other.ManhattanDistance(cell));

    private static void Put(Unit unit, Point cell)
    {
        unit.gridPos = unit.lastGridPos = cell;
        Stage.FigureOf(unit.UniqueBattleFieldID)?.Place(cell);
    }

    private static IEnumerator Use(Unit unit, string skill, Point target)
    {
        EquipSkill equipped = new(Stage.Battle.Rules.Tables.Skills.First(row => row.IDName == skill));
        unit.Skills.Add(equipped);
        Stage.Input.SelectUnitBypass(unit);
        Stage.Input.SelectSkill(equipped);
        Stage.Input.CellClicked(target);
        yield return Wait.Seconds(0.5f);
        Stage.Input.CellClicked(target);
    }
}
