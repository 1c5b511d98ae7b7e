using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Battle;

/// <summary>Victory, defeat, and retries.</summary>
public partial class StageBattle
{
    public bool IsOver { get; private set; }

    public bool HasWon { get; private set; }

    /// <summary>How many of the player's own units have fallen, in earlier waves as well, and in a raid in earlier tries.</summary>
    public int numNonEnemyDeath { get; set; }

    /// <summary>How often the battle was lost and tried again.</summary>
    public int Retries => stageCommands.Count(static order => order.type == StageCommand.CommandType.Retry);

    public int OpenedChest { get; private set; }

    /// <param name="uid">The player whose skills and items are reported; null for the first one.</param>
    public BattleReport GetReport(string? uid = null)
    {
        int player = uid is null ? 0 : Settings.playerData.FindIndex(one => one.UID == uid);
        return new BattleReport
        {
            won = HasWon, turnCount = gameState.TurnCount, hpList = GetAllRemainedHPList(),
            skillLog = Copy(skillStocks.ElementAtOrDefault(player) ?? []), itemLog = Copy(itemStocks.ElementAtOrDefault(player) ?? []),
            openedCount = OpenedChest, numNonEnemyDeath = numNonEnemyDeath, settings = Settings, stageCommands = [.. stageCommands],
        };
    }

    public List<RemainedHP> GetAllRemainedHPList() =>
        Units.ConvertAll(static unit => new RemainedHP { UnitID = unit.UnitID, HP = unit.HP, Team = unit.GetFaction() });

    /// <summary>The short log in the form that servers take.</summary>
    /// <param name="uid">The player who writes it.</param>
    public string GetLogStr(string? uid) => BattleLog.GetLogStr(Rules.Data, quest, Settings, stageCommands, uid);

    /// <summary>Checks whether the battle is decided; true from then on.</summary>
    protected bool CheckWinLoseCondition()
    {
        if (!IsOver && questConditions.CheckConditions(this, out SpeakEvent remark) is not QuestCondition.Outcome.GoingOn and var outcome)
            End(outcome == QuestCondition.Outcome.Won, remark);
        return IsOver;
    }

    protected void End(bool hasWon, SpeakEvent remark)
    {
        (IsOver, HasWon) = (true, hasWon);
        Tell(new Happening.Ended(hasWon, remark));
    }

    /// <summary>
    /// Restarts from the first turn. The player's side is revived with full health and all its skills; the enemies stay as they
    /// were. Players of a shared battle do not get back what they have spent.
    /// </summary>
    private void RestartQuest()
    {
        gameState.StartAgain();
        IsOver = false;
        SetTeamMemberActive(Turn.Enemy);
        SetTeamMemberActive(Turn.Neutral);
        if (IsCoOp)
        {
            gameState.ChangeTurn(Turn.Player);
            ReviveDead(static unit => unit is { Side: Turn.Player, aiTakeOver: false } && unit.ownerUID != Unit.ComputerOwner);
            foreach (Unit unit in Units.Where(static unit => unit.Side == Turn.Player))
                unit.HP = unit.MaxHP;
            return;
        }
        gameState.SetPlayerActionData(quest.playerAction > 0 ? quest.playerAction : GameState.NoLimit, quest.actionRestorePerTurn);
        numNonEnemyDeath = Settings.fallenBefore;
        skillStocks = Settings.playerData.ConvertAll(static player => Copy(player.skillNumList));
        gameState.CurrentTurn = Turn.Player;
        gameState.BeginTurn();
        ReviveDead(unit => (unit.GetFaction() == Faction.Player && !unit.isSummoned) || IsWantedAlive(unit));
        foreach (Unit unit in Units.Concat(OtherForms))
            Refresh(unit);
        if (AliveTactics.isSinging)
            AliveTactics.StopSinging();
        ClearSpots();
        PSkillActive();
        Rules.HandleDebutPassive();
    }

    /// <summary>Whether the battle cannot be won without the unit.</summary>
    private bool IsWantedAlive(Unit unit) =>
        questConditions.Conditions.Any(one => one.Type == QuestConditionType.DefendVIP && one.Values.Contains(unit.UnitID));

    private void ReviveDead(Predicate<Unit> who)
    {
        foreach (Unit unit in DeadUnits.FindAll(who))
            RespawnUnit(unit);
        Units.Sort(static (one, other) => one.initIdx.CompareTo(other.initIdx));
    }

    /// <summary>Revives a fallen unit in its first form, as near to its last cell as there is room.</summary>
    public void RespawnUnit(Unit fallen)
    {
        if (!DeadUnits.Remove(fallen))
            return;
        CurrentTurnDeadUnits.Remove(fallen);
        Unit unit = fallen;
        if (BeforeUnits.Remove(fallen.UniqueBattleFieldID, out List<Unit>? forms) && forms is [var first, ..])
            unit = first;
        (fallen.isDead, unit.isDead, unit.HP) = (false, false, unit.MaxHP);
        if (GetVacantCellAroundPos(fallen.lastGridPos, unit: unit) is { } cell)
            unit.gridPos = unit.lastGridPos = cell;
        unit.GetReady();
        Units.Add(unit);
        TellArrival(unit, Happening.Arrival.Again);
    }

    private void Refresh(Unit unit)
    {
        // Time may have run out while the unit was on its way.
        unit.lastGridPos = unit.gridPos;
        unit.RemoveAllBuff();
        unit.ClearCDTimeAll();
        // Guests and whoever has to be protected get up like the company, or the next try would begin half lost.
        if (unit.GetFaction() == Faction.Player || IsWantedAlive(unit))
            (unit.HP, unit.isDead) = (unit.MaxHP, false);
        if (unit.Side != Turn.Player)
            return;
        unit.GetReady();
        unit.ResetChasePoint();
        foreach (EquipSkill equipped in unit.Skills)
        {
            if (equipped.Num != EquipSkill.Unlimited)
                equipped.Num = GetUsesAtStart(unit, equipped.skill.id);
        }
    }

    /// <summary>Before a restart, moves units off the cells that no enemy may reach.</summary>
    private void ClearSpots()
    {
        IEnumerable<(QuestConditionType Type, int[] Values)> defended = questConditions.Conditions.Where(
            static one => one.Type == QuestConditionType.DefendSpot);
        List<Point> spots = [.. defended.SelectMany(static one => QuestCondition.Cells(one.Values))];
        foreach (Unit unit in spots.Select(GetUnit).OfType<Unit>().Distinct())
        {
            if (GetVacantCellAroundPos(unit.gridPos, minRad: 1, unit: unit) is { } cell && !spots.Contains(cell))
                unit.gridPos = unit.lastGridPos = cell;
            else
                unit.Death();
        }
    }
}
