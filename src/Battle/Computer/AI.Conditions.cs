using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Battle.Computer;

/// <summary>Conditions about the acting unit itself; summoning and singing.</summary>
public sealed partial class AI
{
    /// <summary>The number of manners that a moody unit can take.</summary>
    private const int AITypeCount = 8;

    /// <summary>The distance used when there is no limit.</summary>
    private const int NoLimit = 999;

    // The skills still to be tried one by one, the preferred ones first.
    private readonly Queue<int> indexOfconditionByEachSkillList = new();
    private int indexOfConditionByEachSkill = -1;

    private static bool ReturnTrue(Unit ego) => true;

    private static bool ConditionEndIfNoSkill(Unit ego) => ego.Skills.Count == 0;

    private static EvaluationDelegate Is(BehaviourType type) => ego => ego.HasMoveType(type);

    private static EvaluationDelegate Has(Skill.SkillBehaviour behaviour) =>
        ego => ego.Skills.Exists(equipped => equipped.skill.HasBehaviour(behaviour));

    private EvaluationDelegate Is(params AIType[] types) => ego => types.Contains(TypeOf(ego));

    private EvaluationDelegate IsNextFor(Skill.SkillBehaviour behaviour) =>
        ego => ego.Skills[indexOfConditionByEachSkill].skill.HasBehaviour(behaviour);

    /// <summary>
    /// The manner of a unit. The player's own units use each skill as it is meant, but for whoever has a cell to take. Moody ones
    /// change their manner each turn, and foes who wait do so until somebody hurts them.
    /// </summary>
    private AIType TypeOf(Unit ego)
    {
        int turn = battle.gameState.TurnCount;
        if (ego.Side == GameState.Turn.Player)
            return currentNote.targetCells.Count > 0 ? AIType.Driven : AIType.SkillBySkillType;
        if (ego is { aiType: AIType.Passive, Side: GameState.Turn.Enemy } && ego.HP < ego.MaxHP)
            return AIType.Aggresive;
        return ego.aiRandom && turn > 1
            ? (AIType)Draws.For($"mood {battle.Settings.randTableSeed} {turn} {ego.initIdx}").Next(AITypeCount)
            : ego.aiType;
    }

    private void ListSkills(Unit ego)
    {
        List<int> usable = [];
        foreach (int index in GetSkills(ego, equipped => IsReady(ego, equipped)))
        {
            int place = usable.FindIndex(other => ego.Skills[index].skill.ComparePriority(ego.Skills[other].skill) > 0);
            usable.Insert(place < 0 ? usable.Count : place, index);
        }
        indexOfconditionByEachSkillList.Clear();
        usable.ForEach(indexOfconditionByEachSkillList.Enqueue);
    }

    /// <summary>Goes on to the next skill; true when there is none left.</summary>
    private bool ConditionByEachSkillIsEmpty(Unit ego) => !indexOfconditionByEachSkillList.TryDequeue(out indexOfConditionByEachSkill);

    /// <summary>How many of its skills a unit considers. A unit that goes by its health uses more of them once it is hurt.</summary>
    private int CountSkills(Unit ego)
    {
        if (TypeOf(ego) != AIType.SkillByHPRate)
            return ego.Skills.Count;
        return Math.Min(ego.Skills.Count, HPRate(ego) switch { < 0.3f => 3, < 0.7f => 2, _ => 1 });
    }

    private bool ConditionShouldSummon(Unit ego)
    {
        int index = ego.Skills.FindIndex(0, CountSkills(ego), equipped => CanCall(ego, equipped));
        return index >= 0 && FindPlaceFor(ego, ego.Skills[index].skill).IsValid;
    }

    /// <summary>Plans to summon a unit; a unit with several summoning skills uses them in turn.</summary>
    private void SummonMinion(Unit ego)
    {
        int count = CountSkills(ego);
        for (int i = 0; i < count; i++)
        {
            int index = (i + battle.gameState.TurnCount) % count;
            if (!CanCall(ego, ego.Skills[index]))
                continue;
            if (FindPlaceFor(ego, ego.Skills[index].skill) is { IsValid: true } cell)
                Plan(new Strike(cell, index, 0));
            return;
        }
    }

    private bool CanCall(Unit ego, EquipSkill equipped) => equipped.skill.skillType == Skill.Type.Summon && IsReady(ego, equipped);

    /// <summary>The free cell for a summoned unit that is nearest to where the caster will stand.</summary>
    private Point FindPlaceFor(Unit ego, Skill summons)
    {
        Point stand = StandOf(ego);
        Point nearest = Point.None;
        field.LightUpSkillCells(ego, stand, summons, lit);
        foreach (Point cell in lit)
        {
            if (GetUnit(ego, stand, cell) is null && field.GetProp(cell) is null
                && (!nearest.IsValid || cell.ManhattanDistance(stand) < nearest.ManhattanDistance(stand)))
                nearest = cell;
        }
        return nearest;
    }

    /// <summary>Plans to sing where fewest enemies reach, since a wound ends the song; not while an ally is singing.</summary>
    private void StartSinging(Unit ego)
    {
        int index = ego.Skills.FindIndex(static equipped => equipped.skill.IsSong);
        if (index < 0 || !IsReady(ego, ego.Skills[index]) || (battle.AliveTactics.isSinging && ego.IsFriendly(battle.AliveTactics.UseUnit)))
            return;
        currentNote.ClearSkill();
        currentNote.moveTo = GetMoveCells(ego)[0];
        field.LightUpGlobalCells(ego.Skills[index].skill, ego, battle.Units, lit);
        if (lit is [var cell, ..])
            Plan(new Strike(cell == ego.gridPos ? StandOf(ego) : cell, index, 0));
    }

    /// <summary>Whether a distance is too great to consider a skill that is used after a move.</summary>
    private bool IsOutOfMaxPredictRange(int moveDist, Skill skill)
    {
        int reach = skill.Range;
        if (skill.Pattern is not (Skill.AttackPattern.Circle or Skill.AttackPattern.FlashAE or Skill.AttackPattern.ExtendAE))
            reach += skill.GetEffectRange().Y;
        return moveDist + reach > Limit(battle.quest.maxPredictRange, ConstID.MaxPredictRange)
            && moveDist > Limit(battle.quest.maxPredictMoveRange, ConstID.MaxPredictMoveRange);
    }

    private int Limit(int ofStage, ConstID usual)
    {
        if (ofStage > 0)
            return ofStage;
        return battle.Rules.Data.GetConstValue(usual) is > 0 and var limit ? limit : NoLimit;
    }
}
