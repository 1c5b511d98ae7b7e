using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>A war of two legions. Nobody aims: in each exchange all strike, the quick before the slow.</summary>
public sealed class LegionBattle(IBattleData data, QuestObject quest, StageSettingData settings) : StageBattle(data, quest, settings)
{
    public override string? WhyNot(StageCommand order)
    {
        if (IsOver)
            return "The war is over.";
        return order.type is StageCommand.CommandType.Exchange or StageCommand.CommandType.TimeUp ? null : "Legions only know exchanges.";
    }

    protected override void GoOn() => CheckWinLoseCondition();

    protected override void CarryOut(StageCommand order)
    {
        if (order.type != StageCommand.CommandType.Exchange)
        {
            base.CarryOut(order);
            return;
        }

        gameState.TurnCount++;
        Tell(new Happening.TurnBegan(gameState.CurrentTurn, gameState.TurnCount));
        HandleBuffAndPassive();
        foreach (var group in Units.GroupBy(static unit => unit.MOV).OrderByDescending(static group => group.Key).Select(static group => group.ToArray()).ToArray())
            Strike(Array.FindAll(group, static unit => unit.HP > 0));
    }

    /// <summary>Equally quick units strike at the same moment, whatever happens to them in it.</summary>
    private void Strike(Unit[] group)
    {
        List<(Unit Unit, Unit Target, Skill Skill, BattleInfo Info)> blows = [];
        var health = Units.ToDictionary(static unit => unit, static unit => unit.HP);
        foreach (var unit in group)
        {
            if (unit.Skills is not [var equipped, ..] || Aim(unit, equipped.skill, health) is not { } target)
                continue;
            var info = Rules.GetResult(unit, target, equipped.Lv, equipped.skill);
            health[target] -= info.Damage;
            blows.Add((unit, target, equipped.skill, info));
        }

        Tell(new Happening.Volley(blows.Count));
        foreach (var (unit, target, skill, info) in blows)
        {
            Rules.CaleMorale(info, unit, target);
            Wounding(info, unit, target, skill);
        }

        LetFall();
    }

    /// <summary>Who strikes from afar reaches the rear line, everybody else the front.</summary>
    private Unit? Aim(Unit unit, Skill skill, Dictionary<Unit, int> health)
    {
        var foes = Units.Where(other => !unit.IsFriendly(other) && health[other] > 0);
        var fromFront = unit.GetFaction() == Faction.Player ^ (skill.Pattern is Skill.AttackPattern.Circle or Skill.AttackPattern.ExtendAE && skill.Range >= 2);
        return (fromFront ? foes.OrderBy(static other => other.gridPos.Y) : foes.OrderByDescending(static other => other.gridPos.Y))
            .ThenBy(static other => other.gridPos.X).FirstOrDefault();
    }
}
