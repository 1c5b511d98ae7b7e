using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Battle;

/// <summary>One order: what somebody decided, and nothing of what came of it. Players, computers, replays and peers all give these.</summary>
public sealed record StageCommand
{
    public CommandType type { get; init; }

    public int turn { get; init; } = -1;

    /// <summary>The acting unit by its <c>initIdx</c>.</summary>
    public int subUnitIdx { get; init; } = -1;

    public int sklID { get; init; } = -1;

    public int objCellX { get; init; }

    public int objCellY { get; init; }

    /// <summary>What the server does from the next turn on.</summary>
    public List<CommitMidBattleEffect>? effects { get; init; }

    public static StageCommand BakeMoveCommand(int unit, Point cell, int turn) =>
        new() { type = CommandType.Move, subUnitIdx = unit, objCellX = cell.X, objCellY = cell.Y, turn = turn };

    public static StageCommand BakeSkillCommand(int unit, Point cell, int skill, int turn) =>
        new() { type = CommandType.Skill, subUnitIdx = unit, objCellX = cell.X, objCellY = cell.Y, sklID = skill, turn = turn };

    public static StageCommand BakeActivatedCommand(int unit, int turn) =>
        new() { type = CommandType.Activated, subUnitIdx = unit, turn = turn };

    public enum CommandType
    {
        Move = 0,
        Skill = 1,
        Activated = 2,
        ChangeTurn = 3,
        PassiveSkill = 4,
        Buff = 5,
        RemoveUnit = 6,

        // Further orders that a whole record needs.
        UnitChange = 7,
        StopSinging = 8,
        SupportBuff = 9,

        ServerEffects = 10,

        /// <summary>After a defeat: once more from the first turn.</summary>
        Retry = 11,

        /// <summary>Wars of the legions: all strike once.</summary>
        Exchange = 12,
    }
}
