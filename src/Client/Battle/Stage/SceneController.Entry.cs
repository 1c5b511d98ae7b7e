using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Starts or resumes a battle, and puts the units onto the field.</summary>
public sealed partial class SceneController
{
    private static readonly Vector3 SpotSign = new(0, 0.5f, 0);

    private readonly Dictionary<int, UnitFigure> figures = [];
    private readonly List<SceneObject?> goals = [];

    /// <summary>The chests that have not been found yet, by their cells.</summary>
    private readonly Dictionary<Point, SceneObject?> chests = [];

    /// <summary>The figures of the units on the field.</summary>
    public IReadOnlyCollection<UnitFigure> Figures => figures.Values;

    public UnitFigure? FigureOf(int unit) => figures.GetValueOrDefault(unit);

    /// <summary>The unit or the partner with a battle id, also one that has fallen.</summary>
    public Unit? UnitOf(int id) => Battle.GetUnitFromUniqueBattleFeildID(id, includeDead: true, includeSupporter: true);

    /// <summary>The figure on a cell.</summary>
    public UnitFigure? FigureAt(Point cell) => figures.Values.FirstOrDefault(figure => figure.Unit.Covers(cell));

    /// <summary>Opens the saved or the chosen battle. Without one, returns null and goes back to the lobby.</summary>
    public static SceneController? Enter(StageMode mode)
    {
        ClientBattleData data = new(ClientData.instance);
        string save = ClientData.instance.saveString;
        ClientData.instance.saveString = "";
        if (SavedBattle.Parse(save) is { } left)
            return Resume(mode, data, left.Save);
        if (QuestPassData.Visit is { } visit && visit.FindQuest() is { } quest)
        {
            // A shared battle that is already running was rebuilt, and continues.
            return visit.Shared is { Battle: { } running }
                ? new SceneController(mode, visit, running, [], isResumed: true)
                : Begin(mode, data, visit, quest);
        }
        MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
        return null;
    }

    private static SceneController Begin(StageMode mode, ClientBattleData data, StageVisit visit, QuestObject quest)
    {
        if (visit.Shared is null && RecordedBattle.Find() is { Settings: { } recorded } record
            && QuestObject.GetQuestObject(recorded.stageID, recorded.areaID) is { } stage)
        {
            StageBattle again = StageBattle.Begin(data, stage, recorded, out IReadOnlyList<Happening> start);
            visit = new StageVisit(new TestPlay(), recorded.areaID, recorded.stageID, recorded.difficulty) { WayBack = visit.WayBack };
            return new SceneController(mode, visit, again, start) { record = record };
        }
        StageSettingData settings = SettingsOf(data, visit, quest);
        RecordedBattle.Keep(settings);
        visit.Waves?.isGoingNextWave = false;
        StageBattle battle = StageBattle.Begin(data, quest, settings, out IReadOnlyList<Happening> opening);
        visit.Shared?.Begin(battle);
        return new SceneController(mode, visit, battle, opening);
    }

    private static StageSettingData SettingsOf(ClientBattleData data, StageVisit visit, QuestObject quest) =>
        visit.Kind.Counts && ClientData.instance.stageCache?.setup is { } setup
            ? Packed.Read<StageSettingData>(setup)
            : LayOut(data, visit, quest);

    /// <summary>Sets up a battle without the server, such as the prologue.</summary>
    private static StageSettingData LayOut(ClientBattleData data, StageVisit visit, QuestObject quest)
    {
        StageSettingData settings = StageSetUp.Make(data, quest, visit.Kind.Muster(visit, quest, data));
        (settings.noEnemyPassive, settings.noFriendPassive) = ClientData.GetMasterData() is { } world
            ? (world.noEnemyPassive, world.noFriendPassive)
            : default;
        return settings;
    }

    /// <summary>Places the units that are on the field from the start.</summary>
    private void PlaceThoseWhoStand()
    {
        for (int side = 0; side < shownMorale.Length; side++)
        {
            shownMorale[side] = isResumed
                ? Battle.GetMorale(side)
                : Battle.Settings.Morales.Find(one => one.force == side)?.morale ?? 0;
        }
        if (isResumed)
        {
            foreach (Unit unit in Battle.Units.Concat(Battle.props))
                Appear(SeenUnit.Of(unit), unit.facing);
            ShowZonesAndSong();
        }
        foreach (Happening.Entered entered in opening.OfType<Happening.Entered>().Where(static one => one.How == Happening.Arrival.AtStart))
            Appear(entered);
        foreach (Point cell in Battle.Chests)
            chests[cell] = FX.Spark("FX/Item", Field.PlaceOf(cell));
        MarkGoals();
    }

    internal UnitFigure? Appear(Happening.Entered entered) => Appear(new SeenUnit
    {
        ID = entered.Unit, UnitID = entered.Kind, IsProp = Battle.props.Exists(prop => prop.UniqueBattleFieldID == entered.Unit),
        Team = entered.Team, Lv = entered.Level, Cell = entered.Cell, HP = entered.HP, MaxHP = entered.MaxHP,
        MaxChasePoint = UnitOf(entered.Unit)?.maxChasePoint ?? 0,
    }, entered.Facing);

    /// <summary>The look of the player whose figure a unit is; null for all other units.</summary>
    internal AvatarObject? LookOf(int id) => UnitOf(id) is { } unit ? Battle.LookOf(unit) : null;

    private UnitFigure? Appear(SeenUnit unit, float facing)
    {
        if (MakeFigure(unit) is not { } figure)
            return null;
        figures[unit.ID] = figure;
        figure.Panel.Player = Hud.PlayerOf(unit);
        figure.Object.EulerAngles = new Vector3(0, facing, 0);
        figure.Object.Spawn();
        figure.Refresh();
        return figure;
    }

    /// <summary>Builds the figure of a unit, with its player's look and its own weapon.</summary>
    internal UnitFigure? MakeFigure(SeenUnit unit)
    {
        unit.Look = LookOf(unit.ID);
        // Friends' units have their owners' weapons, which the player's account does not know.
        unit.Weapon = UnitOf(unit.ID)?.weapon;
        unit.Partner = UnitOf(unit.ID)?.supporterUnit?.UnitID ?? -1;
        return UnitFigure.Make(unit, Field, signs);
    }

    /// <summary>Marks the units to defeat or to protect, and the cells to reach or to hold.</summary>
    private void MarkGoals()
    {
        RemoveGoals();
        foreach ((QuestConditionType type, int[] values) in Battle.questConditions.Conditions)
        {
            if (type is QuestConditionType.OccupySpot or QuestConditionType.DefendSpot)
                goals.AddRange(values.Chunk(2).Select(cell => FX.Spark(
                    type == QuestConditionType.OccupySpot ? "FX/Target3" : "FX/Target4",
                    Field.PlaceOf(new Point(cell[0], cell[1])) + SpotSign)));
            else if (type is QuestConditionType.Assassinate or QuestConditionType.DefendVIP)
                goals.AddRange(values.Select(id => QuestCondition.UnitsMeant(Battle, type, id).FirstOrDefault()).OfType<Unit>()
                    .Select(unit => FigureOf(unit.UniqueBattleFieldID)).OfType<UnitFigure>().Select(figure => MarkUnit(figure, type)));
        }
    }

    internal void RemoveGoals()
    {
        foreach (SceneObject? sign in goals)
            sign?.Destroy();
        goals.Clear();
    }

    private static SceneObject? MarkUnit(UnitFigure figure, QuestConditionType type)
    {
        SceneObject? sign = FX.Spark(type == QuestConditionType.DefendVIP ? "FX/Target2" : "FX/Target", default);
        sign?.Parent = figure.Object;
        sign?.LocalPosition = new Vector3(0, Math.Max(0.3f, figure.Height - 1.1f), 0);
        return sign;
    }
}
