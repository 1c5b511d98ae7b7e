using System.Text.Json.Serialization;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Battle;

/// <summary>
/// One order: what a player decided, without its results. Clicks, the computer, replays and other machines all create these.
/// </summary>
public sealed record StageCommand
{
    public CommandType type { get; init; }

    public ExecTime time { get; init; } = ExecTime.Invalid;

    /// <summary>The turn in which it was given.</summary>
    public int turn { get; init; } = -1;

    /// <summary>The acting unit by its <c>initIdx</c>; for <see cref="CommandType.ChangeTurn"/> the side.</summary>
    public int subUnitIdx { get; init; } = -1;

    public int sklID { get; init; } = -1;

    /// <summary>Whether the skill is the unit's natural one.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool isGift { get; init; }

    /// <summary>Whether a unit rests because its player ends the turn. It gives up all its actions, and the stage counts none.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool endsTurn { get; init; }

    public int objUnitIdx { get; init; } = -1;

    public int objCellX { get; init; }

    public int objCellY { get; init; }

    /// <summary>The server's effects from the next turn on.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public List<CommitMidBattleEffect>? effects { get; init; }

    [JsonIgnore]
    public Point Cell => new(objCellX, objCellY);

    public static StageCommand BakeMoveCommand(int unit, Point cell, int turn) =>
        new() { type = CommandType.Move, time = ExecTime.OnAction, subUnitIdx = unit, objCellX = cell.X, objCellY = cell.Y, turn = turn };

    public static StageCommand BakeSkillCommand(int unit, Point cell, int skill, int turn) => new()
    {
        type = CommandType.Skill, time = ExecTime.OnAction, subUnitIdx = unit, sklID = skill, objCellX = cell.X, objCellY = cell.Y,
        turn = turn,
    };

    /// <param name="commander">0 for the leader, 1 for the adviser.</param>
    public static StageCommand BakeLegionSkillCommand(int commander, int turn) =>
        new() { type = CommandType.LegionSkill, time = ExecTime.OnAction, objUnitIdx = commander, turn = turn };

    /// <summary>The order that ends a unit's action, wherever it stands.</summary>
    public static StageCommand BakeActivatedCommand(int unit, int turn) =>
        new() { type = CommandType.Activated, time = ExecTime.OnAction, subUnitIdx = unit, turn = turn };

    /// <param name="player">The place among the players of the settings.</param>
    /// <param name="turn">The turn in which the other players go on.</param>
    public static StageCommand BakeLeaveCommand(int player, int turn) =>
        new() { type = CommandType.PlayerLeft, objUnitIdx = player, turn = turn };

    public enum CommandType
    {
        Move = 0,

        /// <summary>Uses a skill, which ends the unit's action.</summary>
        Skill = 1,
        Activated = 2,

        // Never carried out; kept because other programs may know them.
        ChangeTurn = 3,
        PassiveSkill = 4,
        Buff = 5,
        RemoveUnit = 6,

        UnitChange = 7,
        StopSinging = 8,

        /// <summary>Takes the buff offered by the partner.</summary>
        SupportBuff = 9,

        /// <summary>The server's answer to <see cref="Happening.AsksServer"/>.</summary>
        ServerEffects = 10,

        /// <summary>Restarts from the first turn after a defeat.</summary>
        Retry = 11,

        /// <summary>In wars of the legions: all units attack once.</summary>
        Exchange = 12,

        /// <summary>Calls the skill of the commander <see cref="objUnitIdx"/> for the next exchange, or cancels the call.</summary>
        LegionSkill = 13,

        /// <summary>A player of a shared battle has left, and the computer leads their units; the object is the player's place.</summary>
        PlayerLeft = 14,

        /// <summary>The stage's time has run out. The battle has no clock, so the stage that shows it says so.</summary>
        TimeUp = 15,
    }

    public enum ExecTime
    {
        OnStageStart = 0,
        OnTurnStart = 1,
        OnAction = 2,
        OnTurnEnd = 3,
        OnActedUpon = 4,
        Invalid = 5,
    }
}

/// <summary>Orders on their way between the players of a shared battle.</summary>
public sealed class PlayerCmdBatch
{
    /// <summary>How many orders the battle had when these were given. They are only valid at that point.</summary>
    public int at { get; set; }

    /// <summary>The sender.</summary>
    public string? from { get; set; }

    /// <summary>The player who gives orders next.</summary>
    public string? to { get; set; }

    public List<StageCommand> cmds { get; set; } = [];
}
