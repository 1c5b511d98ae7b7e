using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

/// <summary>A simple opponent to measure the computer player against: it takes the action with the highest immediate value.</summary>
internal sealed class GreedyPlayer(StageBattle battle)
{
    /// <summary>Value of a knock-out and of an effect on top of the damage, as shares of the target's full health.</summary>
    private const float WorthOfFall = 0.5f, WorthOfEffect = 0.12f;

    /// <summary>Units that have lost less than this share of their health are not healed.</summary>
    private const float Scratch = 0.15f;

    private readonly BattleInfo preview = new();
    private readonly LitCells field = new(battle.Board);
    private readonly List<Point> lit = [];

    /// <summary>The orders of one unit for one action, the last of which ends it.</summary>
    public List<StageCommand> Decide(Unit unit)
    {
        (Point cell, EquipSkill? skill, Point target) = Choose(unit);
        int turn = battle.gameState.TurnCount;
        List<StageCommand> orders = [];
        if (cell != unit.gridPos)
            orders.Add(StageCommand.BakeMoveCommand(unit.initIdx, cell, turn));
        orders.Add(skill is null
            ? StageCommand.BakeActivatedCommand(unit.initIdx, turn)
            : StageCommand.BakeSkillCommand(unit.initIdx, target, skill.skill.id, turn));
        return orders;
    }

    private (Point Cell, EquipSkill? Skill, Point Target) Choose(Unit unit)
    {
        (Point Cell, EquipSkill? Skill, Point Target) best = (unit.gridPos, null, unit.gridPos);
        LiveTactics song = battle.AliveTactics;
        bool isSinging = song.IsSungBy(unit);
        field.Place(battle.Units, battle.props);
        field.LightUpWay(unit, lit);
        List<Point> cells = [.. lit];
        float most = isSinging ? WorthOfSong(unit, song.SongSKill!) : 0;
        foreach (EquipSkill equipped in unit.Skills)
        {
            Skill skill = equipped.skill;
            if (unit.WhyNot(equipped) is not Obstacle.None || unit.IsSkillAICastRestriction(skill))
                continue;
            if (skill.IsSong)
            {
                Consider(unit.gridPos, unit.gridPos, song.isSinging ? 0 : WorthOfSong(unit, skill));
                continue;
            }
            foreach (Point cell in cells)
            {
                field.LightUpSkillCells(unit, cell, skill, lit);
                foreach (Point at in lit)
                {
                    if ((at == cell ? unit : field.GetUnit(at)) is { } other && (other != unit || at == cell) && CanHit(unit, other, skill))
                        Consider(cell, at, WorthOf(unit, skill, cell, other, at));
                }
            }

            void Consider(Point cell, Point at, float worth)
            {
                if (worth > most)
                    (most, best) = (worth, (cell, equipped, at));
            }
        }
        if (best.Skill is null && !isSinging && battle.Units.Exists(other => !unit.IsFriendly(other)))
            best.Cell = WayToFoes(unit, cells);
        return best;
    }

    private static bool CanHit(Unit unit, Unit other, Skill skill) =>
        skill.Has(unit.IsFriendly(other) ? Skill.Usage.Teammate : Skill.Usage.Enemy);

    private float WorthOf(Unit unit, Skill skill, Point from, Unit aimed, Point at)
    {
        float worth = WorthOf(unit, skill, from, aimed);
        if (!skill.IsAOE)
            return worth;
        List<Unit> counted = [aimed, unit];
        List<Point> hit = [];
        field.LightUpEffectCells(unit, at, skill, new MovedUnitInfo(unit, from), hit);
        foreach (Point cell in hit)
        {
            if (field.GetUnit(cell) is not { } other || counted.Contains(other) || !CanHit(unit, other, skill))
                continue;
            counted.Add(other);
            worth += WorthOf(unit, skill, from, other);
        }
        return worth;
    }

    private float WorthOf(Unit unit, Skill skill, Point from, Unit other)
    {
        int value = battle.Rules.ProbeResultValue(unit, from, other, other == unit ? from : other.gridPos, 1, skill, true, preview);
        if (preview.Result == BattleResult.Heal)
            return other.MaxHP - other.HP < Scratch * other.MaxHP ? 0 : Math.Min(value, other.MaxHP - other.HP);
        if (preview.isDealingDamage)
            return value + (value >= other.HP ? WorthOfFall * other.MaxHP : 0);
        int effects = battle.Rules.Tables.GetSkillProvideBuffIDList(skill).Count(buff => other.GetBuffStack(buff) == 0);
        return effects * WorthOfEffect * other.MaxHP;
    }

    private float WorthOfSong(Unit singer, Skill song) =>
        battle.Units.Where(other => other != singer && CanHit(singer, other, song)).Sum(static other => WorthOfEffect * other.MaxHP);

    private Point WayToFoes(Unit unit, List<Point> cells) =>
        cells.MinBy(cell => battle.Units.Where(other => !unit.IsFriendly(other)).Min(foe => cell.ManhattanDistance(foe.gridPos)));
}
