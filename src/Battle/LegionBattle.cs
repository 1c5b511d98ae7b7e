using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Shared.Tables.Battle.Skill;

namespace Vellmarch.Battle;

/// <summary>A war of two legions. Units choose no targets: in each exchange all of them attack once, the quick before the slow.</summary>
public sealed partial class LegionBattle(IBattleData data, QuestObject quest, StageSettingData settings)
    : StageBattle(data, quest, settings)
{
    /// <summary>Columns that a broad attack covers.</summary>
    private const int Columns = 5;

    /// <summary>Health after the attacks already decided; it may fall below 0.</summary>
    private readonly Dictionary<Unit, int> currentHP = [];

    /// <summary>The events of an exchange that are shown together.</summary>
    private readonly List<Happening> volley = [];

    public override string? WhyNot(StageCommand order)
    {
        if (IsOver)
            return "The war is over.";
        return order.type switch
        {
            StageCommand.CommandType.Exchange or StageCommand.CommandType.ServerEffects => null,
            StageCommand.CommandType.TimeUp => WhyTimeIsNotUp,
            StageCommand.CommandType.LegionSkill => GetCasters(Faction.Player).ElementAtOrDefault(order.objUnitIdx) is { } commander
                && CanCastLegionSkill(commander.ID, Faction.Player) ? null : $"Commander {order.objUnitIdx} cannot be called now.",
            _ => "Legions only know exchanges and the skills of their commanders.",
        };
    }

    protected override void StageStart()
    {
        HandleTrapEffectWhenStartStage();
        HandleQuestInhibitEffect();
        TriggerLegionSkillForAll(PassiveSkill.TriggerTime.Intermission);
        TriggerFormationForAll();
    }

    protected override void GoOn() => CheckWinLoseCondition();

    protected override void CarryOut(StageCommand order)
    {
        switch (order.type)
        {
            case StageCommand.CommandType.Exchange:
                Exchange();
                break;
            case StageCommand.CommandType.LegionSkill:
                RegisterLegionSkill(GetCasters(Faction.Player).ElementAt(order.objUnitIdx).ID);
                break;
            default:
                base.CarryOut(order);
                break;
        }
    }

    private void Exchange()
    {
        Tell(new Happening.TurnBegan(GameState.Turn.Player, gameState.TurnCount));
        gameState.TurnCount++;
        HandleServerEffectWhenStartOfTurn();
        currentHP.Clear();
        HandleBuffAndPassive();
        HandleUseLegionSkill();

        // Commanders may have defeated units: empty places are not attacked.
        (Unit[] Ours, Unit[] Theirs) lines = (Ours: GetLines(isOurs: true), Theirs: GetLines(isOurs: false));
        foreach (Unit unit in Units)
            currentHP[unit] = unit.HP;
        if (lines is { Ours: not [], Theirs: not [] })
        {
            Cheer(Faction.Player);
            Cheer(Faction.Enemy);
        }
        int attacks = told.Count;
        IOrderedEnumerable<IGrouping<int, Unit>> groups = Units.Where(static unit => unit.HP > 0).GroupBy(static unit => unit.MOV)
            .OrderByDescending(static group => group.Key);
        foreach (IGrouping<int, Unit> group in groups.ToArray())
            Strike([.. group.Where(unit => currentHP[unit] > 0)], lines.Ours, lines.Theirs);

        // What the attacks have brought besides, such as buffs, is shown after them.
        told.InsertRange(attacks, [new Happening.Volley(volley.Count), .. volley]);
        volley.Clear();
        RemoveFallen();
        ExcuteCD();
    }

    private void RemoveFallen()
    {
        foreach (Unit unit in Units.FindAll(static unit => unit.HP < 1))
        {
            numNonEnemyDeath += unit.GetFaction() == Faction.Player ? 1 : 0;
            RemoveUnit(unit);
            PlayDeath(unit);
        }
    }

    /// <summary>Equally quick units attack at the same moment, whatever happens to them in it.</summary>
    private void Strike(Unit[] group, Unit[] ours, Unit[] theirs)
    {
        foreach (Unit unit in group)
        {
            if (unit.Skills is not [var equipped, ..])
                continue;
            bool isOurs = unit.GetFaction() == Faction.Player;
            List<Unit> targets = GetSkillTargetList(isOurs, equipped.skill, isOurs ? theirs : ours);
            List<Point> cells = targets.ConvertAll(static target => target.gridPos);
            Point aim = cells.Count > 0 ? cells[0] : unit.gridPos;
            volley.Add(new Happening.Acted(
                unit.UniqueBattleFieldID, equipped.skill.id, equipped.skill.id, equipped.Lv, aim, [.. cells], Happening.Role.Own));
            foreach (Unit target in targets)
            {
                BattleInfo info = Rules.GetResult(unit, target, equipped.Lv, equipped.skill);
                currentHP[target] -= info.Result == BattleInfo.BattleResult.Heal ? -info.Damage : info.Damage;
                AddMorale(unit.Team, info.OwnMorale);
                AddMorale((int)(unit.Side == GameState.Turn.Player ? GameState.Turn.Enemy : GameState.Turn.Player), info.TargetMorale);
                volley.Add(Blow(info, unit, target, equipped.skill, Math.Clamp(currentHP[target], 0, target.MaxHP)));
            }
        }
        foreach ((Unit unit, int health) in currentHP)
            unit.HP = Math.Clamp(health, 0, unit.MaxHP);
    }

    private void AddMorale(int team, int change)
    {
        if (change != 0)
            SetMorale(team, GetMorale(team) + change);
    }

    /// <summary>One side, the row that faces the other side first.</summary>
    private Unit[] GetLines(bool isOurs) =>
    [
        .. Units.Where(unit => unit.GetFaction() == Faction.Player == isOurs)
            .OrderBy(unit => isOurs ? -unit.gridPos.Y : unit.gridPos.Y).ThenBy(static unit => unit.gridPos.X),
    ];

    /// <summary>The units that a skill hits. One that covers several cells may be hit several times.</summary>
    private List<Unit> GetSkillTargetList(bool isOurs, Skill skill, Unit[] foes)
    {
        if (skill.Pattern == AttackPattern.FlashAE)
            return Units.FindAll(IsFoe);
        // Shots reach the rear line.
        bool isFar = skill is { Pattern: AttackPattern.Circle or AttackPattern.ExtendAE, Range: >= 2 };
        Unit? main = isFar ? RearLine(foes) : Array.Find(foes, IsStanding);
        if (main is null)
            return [];
        int forward = isOurs ? 1 : -1;
        (int column, int row) = (main.gridPos.X, main.gridPos.Y);
        switch (skill.Pattern)
        {
            case AttackPattern.Circle:
                return [main];
            case AttackPattern.LineAE:
                return [.. Enumerable.Range(0, skill.Range).Select(i => GetUnit(new Point(column, row + i * forward))).OfType<Unit>()];
            case AttackPattern.ExtendAE:
                int step = isFar ? -forward : forward;
                IEnumerable<int> places = Enumerable.Range(0, skill.EffectedRange * Columns);
                return [.. places.Select(i => GetUnit(new Point(i % Columns, row + i / Columns * step))).OfType<Unit>().Where(IsFoe)];
            default:
                Log.Error($"Doesn't implement this skill pattern:{skill.Pattern}");
                return [];
        }

        bool IsFoe(Unit unit) => unit.GetFaction() == Faction.Player != isOurs;
    }

    private bool IsStanding(Unit unit) => currentHP.GetValueOrDefault(unit, unit.HP) > 0;

    /// <summary>The first unit of the last row in which one still stands.</summary>
    private Unit? RearLine(Unit[] foes) => foes.LastOrDefault(IsStanding) is { } last
        ? Array.Find(foes, unit => unit.gridPos.Y == last.gridPos.Y && IsStanding(unit))
        : null;
}
