using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>Brings onto the field who takes part, at the beginning and later.</summary>
public partial class StageBattle
{
    private void SetUp()
    {
        var team = new Queue<TeamMember>(Settings.Team);
        foreach (var slot in quest.allies ?? [])
        {
            if (slot.id < 0 && team.TryDequeue(out var member))
                Enter(member.UnitID, slot, GameState.Turn.Player, member.Level, member.Owner, Happening.Arrival.AtStart, member);
            else if (slot.id >= 0)
                EnterOther(slot, GameState.Turn.Guest, Happening.Arrival.AtStart);
        }

        EnterOthers(static slot => slot.turn < 1, Happening.Arrival.AtStart);
        if (Units.Find(static unit => unit.Team == (int)GameState.Turn.Player) is { } leader)
            leader.isLeader = true;
        foreach (var slot in quest.map_buffs ?? [])
        {
            var middle = new Point(slot.x, slot.y);
            if (Rules.Tables.GetPlaceZoneBuff(slot.id) is { } zone)
                Zones.Lay(zone, middle, Board.Cells.Where(cell => cell.ManhattanDistance(middle) <= zone.range), slot.dir);
        }

        Rules.UpdatePassive();
        TellTurn();
        StartPassives();
        HandleServerEffect();
    }

    private void StartPassives()
    {
        Rules.GiveStartBuffs();
        foreach (var unit in Rules.GetStartingUnits(quest, null))
        {
            Tell(new Happening.PassiveWorked(unit.UniqueBattleFieldID, unit.passiveSkills.id));
            Rules.TriggerPSkill(unit);
        }

        foreach (var unit in Units)
            Rules.TriggerDefenderPSkill(unit);
    }

    private void EnterOthers(Predicate<UnitSlot> which, Happening.Arrival how)
    {
        foreach (var slot in Array.FindAll(quest.enemys ?? [], which))
            EnterOther(slot, GameState.Turn.Enemy, how);
        foreach (var slot in Array.FindAll(quest.units ?? [], which))
            EnterOther(slot, slot.team < 0 ? GameState.Turn.Neutral : (GameState.Turn)slot.team, how);
    }

    private void EnterOther(UnitSlot slot, GameState.Turn side, Happening.Arrival how) =>
        Enter(slot.id, slot, side, slot.GetLevel(Settings.Difficulty, quest.levels), Unit.ComputerOwner, how);

    private Unit Enter(int id, UnitSlot slot, GameState.Turn side, int level, string? owner, Happening.Arrival how, TeamMember? member = null)
    {
        var unit = new Unit(Rules)
        {
            UnitID = id, Team = (int)side, Lv = level, ownerUID = owner, initIdx = unitHeadCount, UniqueBattleFieldID = 100 + unitHeadCount++,
        };
        unit.size = Math.Max(1, unit.Row?.size ?? 1);
        unit.gridPos = unit.lastGridPos = FindPlace(unit, new Point(slot.x, slot.y));
        Units.Add(unit);
        if (member is { Supporter: >= 0 })
            unit.supporterUnit = Stand(member.Supporter, unit);
        unit.InitUnit(false);
        foreach (var learned in member?.Skills ?? [])
        {
            if (Rules.Tables.GetSkill(learned) is { } skill)
                unit.Skills.Add(new EquipSkill(skill));
        }

        Tell(new Happening.Entered(unit.UniqueBattleFieldID, id, unit.Team, level, unit.gridPos, unit.HP, unit.MaxHP, how));
        Rules.HandleDebutPassive();
        return unit;
    }

    /// <summary>Puts a partner behind a unit.</summary>
    private Unit Stand(int kind, Unit front)
    {
        var partner = new Unit(Rules) { UnitID = kind, Team = front.Team, Lv = front.Lv, ownerUID = front.ownerUID, initIdx = unitHeadCount, UniqueBattleFieldID = 100 + unitHeadCount++, frontUnit = front };
        partner.InitUnit(false);
        return partner;
    }

    /// <summary>The cell that a unit is meant for, or one beside it when it is taken.</summary>
    private Point FindPlace(Unit unit, Point wanted)
    {
        var standing = Board.Place(Units);
        if (Board.Fits(unit, wanted, standing))
            return wanted;
        return Board.Cells.Where(cell => standing[Board.IndexOf(cell)] is null)
            .OrderByDescending(cell => Board.Fits(unit, cell, standing)).ThenBy(wanted.ManhattanDistance).First();
    }
}
