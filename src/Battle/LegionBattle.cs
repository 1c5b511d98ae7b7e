using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>A war of two legions. Nobody aims: in each exchange all strike, the quick before the slow.</summary>
public sealed class LegionBattle(IBattleData data, QuestObject quest, StageSettings settings) : StageBattle(data, quest, settings)
{
    protected override void GoOn() => CheckWinLoseCondition();

    protected override bool DoOther(StageCommand order)
    {
        if (order.type != StageCommand.CommandType.Exchange)
            return false;
        gameState.TurnCount++;
        Tell(new Happening.TurnBegan(gameState.CurrentTurn, gameState.TurnCount));
        foreach (var change in Rules.HandleBuffAndPassive())
        {
            if (change.Amount != 0)
                Tell(new Happening.HealthChanged(change.Unit.UniqueBattleFieldID, change.Amount, change.Unit.HP, change.Source, change.IsBuff));
        }

        foreach (var group in Units.GroupBy(static unit => unit.MOV).OrderByDescending(static group => group.Key).Select(static group => group.ToArray()).ToArray())
            Strike(Array.FindAll(group, static unit => unit.HP > 0));
        LetFall();
        GoOn();
        return true;
    }

    /// <summary>Equally quick units strike at the same moment, whatever happens to them in it.</summary>
    private void Strike(Unit[] group)
    {
        var health = Units.ToDictionary(static unit => unit, static unit => unit.HP);
        foreach (var unit in group)
        {
            if (unit.Skills is not [var equipped, ..] || Aim(unit, equipped.skill, health) is not { } target)
                continue;
            var info = Rules.GetResult(unit, target, equipped.Lv, equipped.skill);
            health[target] -= info.Damage;
            Rules.CaleMorale(info, unit, target);
            Tell(new Happening.Struck(unit.UniqueBattleFieldID, target.UniqueBattleFieldID, equipped.skill.id, info.Result, info.Damage, Math.Max(0, health[target]), info.IsCriticalHit, 0, info.extraFXName));
        }

        foreach (var (unit, left) in health)
            unit.HP = Math.Clamp(left, 0, unit.MaxHP);
    }

    /// <summary>Who strikes from afar reaches the rear line, everybody else the front.</summary>
    private Unit? Aim(Unit unit, Skill skill, Dictionary<Unit, int> health)
    {
        var foes = Units.Where(other => !unit.IsFriendly(other) && health[other] > 0);
        var fromFront = unit.GetFaction() == Faction.Player ^ (skill.Pattern is Skill.AttackPattern.Circle or Skill.AttackPattern.ExtendAE && skill.Range >= 2);
        return (fromFront ? foes.OrderBy(static other => other.gridPos.Y) : foes.OrderByDescending(static other => other.gridPos.Y)).ThenBy(static other => other.gridPos.X).FirstOrDefault();
    }
}
