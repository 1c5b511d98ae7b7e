using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

/// <summary>Looks on while the computer plays a battle, and notes its blunders.</summary>
internal sealed class Witness(string title)
{
    /// <summary>Odds per cent on which players count.</summary>
    private const int Sure = 90;

    /// <summary>The share of a usual unit's health that makes a difference.</summary>
    private const float Notable = 0.15f;

    /// <summary>Where the units ended their last turns, the latest first.</summary>
    private readonly Dictionary<Unit, Point[]> past = [];

    private StageBattle battle = null!;

    public List<Blunder> Seen { get; } = [];

    public Dictionary<GameState.Turn, int> Turns { get; } = [];

    /// <summary>Whether the battle was won, or why it was lost.</summary>
    public string End
    {
        get
        {
            if (battle.HasWon)
                return "won";
            if (!battle.Units.Exists(static unit => unit is { HP: > 0, Side: GameState.Turn.Player }))
                return "lost: all fell";
            (QuestConditionType cause, _) = battle.questConditions.Conditions.FirstOrDefault(
                one => QuestCondition.CheckCondition(one.Type, one.Values, battle) == QuestCondition.Outcome.Lost);
            return cause switch
            {
                QuestConditionType.DefendVIP => "lost: a guest fell",
                QuestConditionType.DefendSpot => "lost: a foe took the cell",
                _ => "lost: time ran out",
            };
        }
    }

    private float NotableHealth => Notable * battle.Units.Select(static one => one.MaxHP).Order().ElementAt(battle.Units.Count / 2);

    /// <summary>Lets the computer lead a side.</summary>
    public Func<Unit, List<StageCommand>> Watch(StageBattle begun)
    {
        battle = begun;
        Sight sight = new(begun);
        Func<Unit, List<StageCommand>> lead = World.Computer(begun);
        return unit =>
        {
            List<StageCommand> orders = lead(unit);
            Turns[unit.Side] = Turns.GetValueOrDefault(unit.Side) + 1;
            // Whoever sings or is taunted has no choice.
            if (!battle.AliveTactics.IsSungBy(unit) && !unit.buffs.Exists(static buff => buff.type == Buff.Type.Taunt))
                Note(sight, unit, orders);
            return orders;
        };
    }

    private void Note(Sight sight, Unit unit, List<StageCommand> orders)
    {
        Point stand = orders[0].type == StageCommand.CommandType.Move ? orders[0].Cell : unit.gridPos;
        EquipSkill? used = orders[^1].type == StageCommand.CommandType.Skill
            ? unit.Skills.Find(one => one.skill.id == orders[^1].sklID) : null;
        if (used?.skill.IsSong == true)
            return;
        List<Deed> all = sight.Look(unit);
        Deed done = sight.Foresee(unit, stand, used, orders[^1].Cell);
        // Nobody has to take a greater risk.
        List<Deed> safe = all.FindAll(one => one.Danger <= done.Danger);
        IEnumerable<(string Kind, Deed? Better)> blunders = done.Skill is not null
            ? JudgeEffect(done, safe).Concat(JudgeStand(unit, done, safe))
            : IsKept(stand) || unit.MOV == 0 ? [] : JudgeIdling(sight, unit, done, safe, all.Exists(static one => one.Harm > 0));
        foreach ((string kind, Deed? better) in blunders.Concat(JudgeRoom(sight, unit, done, safe)))
        {
            string tale = $"{title}, turn {battle.gameState.TurnCount}: {unit.Row?.name} at {unit.gridPos} does {done}";
            Seen.Add(new Blunder(kind, unit.Side, better is null ? tale : $"{tale}; better {better}"));
        }
        past[unit] = [stand, .. past.GetValueOrDefault(unit, []).Take(2)];
    }

    private IEnumerable<(string Kind, Deed? Better)> JudgeEffect(Deed done, List<Deed> safe)
    {
        if (done.Felled.Any())
        {
            if (!done.IsPlain && done.Hits is [var felled] && safe.Find(
                one => one.IsPlain && one.Felled.Any(hit => hit.Unit == felled.Unit && hit.Odds >= felled.Odds)) is { } plain)
                yield return ("fells with a rare skill instead of a plain one", plain);
        }
        else if (safe.Find(static one => one.Felled.Any(static hit => hit.Odds >= Sure)) is { } felling)
        {
            yield return ("fells nobody, though it could", felling);
        }
        else if (done.Harm > 0 && safe.Find(one => one.Harm > 2 * done.Harm && one.Harm > done.Harm + NotableHealth) is { } harder)
        {
            yield return ("strikes half as hard as it could", harder);
        }
        if (done.Harm == 0 && done.Help > 0 && done.Help < NotableHealth / 2)
            yield return ("heals next to nothing", null);
    }

    private IEnumerable<(string Kind, Deed? Better)> JudgeStand(Unit unit, Deed done, List<Deed> safe)
    {
        if (done.Beside > 0 && IsShooter(unit) && safe.Find(one => one.Beside == 0 && one.IsLike(done)) is { } farther)
            yield return ("shoots beside a foe", farther);
        if (IsHarmful(done.Stand) && safe.Find(one => !IsHarmful(one.Stand) && one.IsLike(done)) is { } clean)
            yield return ("acts on harmful ground", clean);
    }

    private IEnumerable<(string Kind, Deed? Better)> JudgeIdling(Sight sight, Unit unit, Deed done, List<Deed> safe, bool canStrike)
    {
        // Foes with a goal pass others on purpose, and some wait until somebody comes.
        if (unit.aiType != AIType.Driven && safe.Find(one => one.Harm > NotableHealth) is { } blow)
            yield return ("does nothing, though a foe is in reach", blow);
        bool isWaiting = unit.Side != GameState.Turn.Player && unit.aiType is AIType.Passive or AIType.HealerDefense;
        if (!isWaiting && !canStrike && done.Stand.ManhattanDistance(unit.gridPos) < 2 && sight.HasWay(unit))
            yield return ("waits, though a way to a foe is open", null);
        if (done.Beside > 0 && IsShooter(unit))
            yield return ("stands helpless beside a foe", null);
        if (past.GetValueOrDefault(unit) is [var last, var before, var first] && last == first && before == done.Stand && last != before)
            yield return ("walks to and fro", null);
    }

    private IEnumerable<(string Kind, Deed? Better)> JudgeRoom(Sight sight, Unit unit, Deed done, List<Deed> safe)
    {
        // Whoever falls is no target for others.
        if (done.Felled.Any() || done.Stand == unit.gridPos)
            yield break;
        List<Deed> alike = safe.FindAll(one => one.IsLike(done) && one.Stand.ManhattanDistance(done.Stand) < 3);
        foreach (Unit friend in battle.Ready.Where(one => one != unit))
        {
            if (!sight.CanStrike(friend, unit, unit.gridPos) || sight.CanStrike(friend, unit, done.Stand)
                || alike.Find(one => sight.CanStrike(friend, unit, one.Stand)) is not { } aside)
                continue;
            yield return ("stands in a friend's way", aside);
            yield break;
        }
    }

    private static bool IsShooter(Unit unit) =>
        unit.Skills.TrueForAll(static one => !one.skill.Has(Skill.Usage.Damage) || one.skill.GetRange().Min > 1);

    private bool IsHarmful(Point cell) => battle.Zones.GetBuffs(cell).Any(
        id => battle.Rules.Tables.GetBuff(id) is { effectType: Buff.EffectType.debuff });

    /// <summary>Whether the stage is about who stands on the cell.</summary>
    private bool IsKept(Point cell) => battle.questConditions.Conditions.Any(one =>
        one.Type is QuestConditionType.OccupySpot or QuestConditionType.DefendSpot && QuestCondition.Cells(one.Values).Contains(cell));
}
