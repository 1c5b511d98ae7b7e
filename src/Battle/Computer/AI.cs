using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>
/// The computer player of a battle. It only reads the battle and returns the orders for a unit. It keeps nothing from one decision to the
/// next, so a resumed battle is played exactly like one without a break.
/// </summary>
public sealed partial class AI
{
    private readonly StageBattle battle;
    private readonly DecisionTree TestAI;

    public AI(StageBattle battle)
    {
        this.battle = battle;
        field = new LitCells(battle.Board);
        paths = new GridAStar(battle.Board, field);
        TestAI = SetupAIs();
    }

    /// <summary>Whether units of the player's side may also use skills with limited uses.</summary>
    public bool autoUseSkill { get; set; } = true;

    /// <summary>The current plan; after a decision, the last one.</summary>
    public AINoteToSelf currentNote { get; } = new();

    /// <summary>The orders for the next unit.</summary>
    /// <param name="first">The unit that comes first; the others follow in their order. Null for the usual one.</param>
    public List<StageCommand> DecideNext(Unit? first = null)
    {
        int start = first is null ? 0 : Math.Max(0, battle.Units.IndexOf(first));
        Unit unit = battle.Ready.FirstOrDefault(one => battle.Units.IndexOf(one) >= start) ?? battle.Ready.First();
        List<StageCommand> orders = Decide(unit);
        if (battle.WhyNot(orders[0]) is not { } problem)
            return orders;
        // A faulty plan must not stop the battle.
        Log.Error($"The computer's order for {unit.Row?.name} was refused: {problem}");
        return [StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount)];
    }

    /// <summary>The orders of one unit for one action; the last one ends it.</summary>
    /// <param name="ego">A unit whose turn it is.</param>
    /// <param name="passed">Takes the names of the questions that led to the plan.</param>
    public List<StageCommand> Decide(Unit ego, ICollection<string>? passed = null)
    {
        // A song lasts as long as its singer does nothing else.
        if (battle.AliveTactics.IsSungBy(ego))
            return [StageCommand.BakeActivatedCommand(ego.initIdx, battle.gameState.TurnCount)];
        field.Place(battle.Units, battle.props);
        ClearTempData();
        currentNote.Clear();
        // Whoever has to stay on a cell plans as always, but only from there.
        Point post = FindPost(ego);
        if (post.IsValid)
            moveCells.Add(post);
        SetupAITargets(ego);
        TestAI.Evaluate(ego, passed);
        if (post.IsValid && !currentNote.HasMoveTarget)
            currentNote.moveTo = post;
        if (!currentNote.HasSkillTarget && TypeOf(ego) is not (AIType.Passive or AIType.HealerDefense))
            BreakThrough(ego);
        return GetOrders(ego);
    }

    private List<StageCommand> GetOrders(Unit ego)
    {
        List<StageCommand> orders = [];
        int turn = battle.gameState.TurnCount;
        Skill? skill = currentNote.HasSkillTarget ? ego.Skills[currentNote.skillToUseIndex].skill : null;
        if (skill is not null && !HitsAnything(ego, skill))
            skill = null;

        if (StandOf(ego) != ego.gridPos)
            orders.Add(StageCommand.BakeMoveCommand(ego.initIdx, StandOf(ego), turn));
        orders.Add(skill is null
            ? StageCommand.BakeActivatedCommand(ego.initIdx, turn)
            : StageCommand.BakeSkillCommand(ego.initIdx, currentNote.skillTarget, skill.id, turn));
        return orders;
    }

    private bool HitsAnything(Unit ego, Skill skill)
    {
        (Point stand, Point target) = (StandOf(ego), currentNote.skillTarget);
        return skill.IsSong || GetSkillAOEPosition(ego, battle.Rules.GetSwitchSkill(skill, ego, stand, target), stand, target).Length > 0;
    }

    /// <summary>Where the unit will stand when it uses a skill.</summary>
    private Point StandOf(Unit ego) => currentNote.HasMoveTarget ? currentNote.moveTo : ego.gridPos;
}
