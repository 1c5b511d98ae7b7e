using System.Collections;
using System.Numerics;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Brings onto the field who takes part, at the beginning and later.</summary>
public sealed partial class SceneController
{
    private static readonly Vector3 SpotSign = new(0, 0.5f, 0);

    private readonly List<SceneObject?> goals = [];

    private void SetUp()
    {
        string? uid = ClientData.instance.userData?.UID;
        Queue<int> team = new(Company);
        foreach (UnitSlot slot in quest.allies ?? [])
        {
            if (slot.id == UnitSlot.TeamMember && team.TryDequeue(out int member))
                Enter(member, slot, GameState.Turn.Player, ClientData.instance.GetUnit(member)?.GetLv() ?? 1, uid);
            else if (slot.id >= 0)
                EnterOther(slot, GameState.Turn.Guest);
        }
        Unpack();
        EnterOthers(static slot => slot.turn < 1);
        if (Units.Find(static unit => unit.Team == (int)GameState.Turn.Player) is { } leader)
            leader.isLeader = true;
        foreach (BuffSlot slot in quest.map_buffs ?? [])
        {
            Point middle = new(slot.x, slot.y);
            if (rules.Tables.GetPlaceZoneBuff(slot.id) is { } zone)
                Zones.Lay(new GroundZones.GridBuff(zone, middle, [.. Field.Cells.Where(cell => cell.ManhattanDistance(middle) <= zone.range)]) { buffTurn = slot.dir });
        }
        MarkGoals();
        gameState.TurnBegun = _ => rules.UpdatePassive();
        rules.UpdatePassive();
    }

    /// <summary>Hangs signs over those who are to fall or to be kept safe, and over the cells that are to be reached or held.</summary>
    private void MarkGoals()
    {
        foreach (SceneObject? sign in goals)
            sign?.Destroy();
        goals.Clear();
        foreach ((QuestConditionType type, int[] values) in conditions.Conditions)
        {
            if (type is QuestConditionType.OccupySpot or QuestConditionType.DefendSpot)
                goals.AddRange(values.Chunk(2).Select(cell => Spark(type == QuestConditionType.OccupySpot ? "FX/Target3" : "FX/Target4", Field.PlaceOf(new Point(cell[0], cell[1])) + SpotSign)));
            else if (type is QuestConditionType.Assassinate or QuestConditionType.DefendVIP)
                goals.AddRange(values.Select(id => figures.Values.FirstOrDefault(figure => figure.Unit.UnitID == id)).OfType<UnitFigure>().Select(figure => MarkUnit(figure, type)));
        }
    }

    private static SceneObject? MarkUnit(UnitFigure figure, QuestConditionType type)
    {
        SceneObject? sign = Spark(type == QuestConditionType.DefendVIP ? "FX/Target2" : "FX/Target", default);
        sign?.Parent = figure.Object;
        sign?.LocalPosition = new Vector3(0, Math.Max(0.3f, figure.Height - 1.1f), 0);
        return sign;
    }

    /// <summary>Those whom the computer leads: foes, and whoever else the stage has.</summary>
    private void EnterOthers(Predicate<UnitSlot> which)
    {
        foreach (UnitSlot slot in Array.FindAll(quest.enemys ?? [], which))
            EnterOther(slot, GameState.Turn.Enemy);
        foreach (UnitSlot slot in Array.FindAll(quest.units ?? [], which))
            EnterOther(slot, slot.team < 0 ? GameState.Turn.Neutral : (GameState.Turn)slot.team);
    }

    private void EnterOther(UnitSlot slot, GameState.Turn side) =>
        Enter(slot.id, slot, side, slot.GetLevel(QuestPassData.difficulty, quest.levels), Unit.ComputerOwner);

    private Unit Enter(int id, UnitSlot slot, GameState.Turn side, int level, string? owner)
    {
        UnitSaveData data = new() { Lv = level, team = (int)side, UniqueBattleFieldID = lastID++ };
        if (owner != Unit.ComputerOwner && ClientData.instance.userData is { } account)
            data.BakeFromUserData(rules.Data, account, id);
        (data.ID, data.ownerUID) = (id, owner);
        Unit unit = data.Make(rules);
        unit.size = Math.Max(1, unit.Row?.size ?? 1);
        foreach (UnitSaveData.EquipSkillData skill in data.skillIDs)
        {
            if (rules.Tables.GetSkill(skill.id) is { } row)
                unit.Skills.Add(new EquipSkill(row, skill.num, GetSkillLv(unit, skill.id)));
        }
        Place(unit, new Point(slot.x, slot.y));
        unit.InitUnit(false);
        Appear(unit);
        return unit;
    }

    /// <summary>Puts somebody onto a cell, or beside it when it is taken.</summary>
    private void Place(Unit unit, Point wanted)
    {
        unit.gridPos = unit.lastGridPos = Field.Cells.Where(cell => GetUnit(cell) is null)
            .OrderByDescending(cell => Field.Fits(unit, cell, GetUnit)).ThenBy(wanted.ManhattanDistance).First();
        Units.Add(unit);
    }

    private void Appear(Unit unit)
    {
        rules.HandleDebutPassive();
        if (UnitFigure.Make(unit, Field, signs) is not { } figure)
            return;
        figures[unit] = figure;
        figure.Object.EulerAngles = new Vector3(0, unit.GetFaction() == Faction.Enemy ? 180 : 0, 0);
        figure.Object.Spawn();
        figure.Refresh();
    }

    /// <summary>Brings in those who come in this turn.</summary>
    private IEnumerator LetJoin()
    {
        int count = Units.Count;
        EnterOthers(slot => slot.EntersIn(gameState.TurnCount));
        foreach (Unit newcomer in Units.Skip(count).ToArray())
        {
            view.LookAt(Field.PlaceOf(newcomer.gridPos));
            page.Tell(Caption.Get("Battle_joins", Caption.GetUnitName(newcomer.UnitID)));
            figures.GetValueOrDefault(newcomer)?.Arrive();
            yield return Wait.Seconds(0.7f);
        }
        page.Tell("");
    }
}
