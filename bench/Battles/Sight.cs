using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

/// <summary>What a player sees who tries every cell: all that a unit could do, and what would come of it.</summary>
internal sealed class Sight(StageBattle battle)
{
    private readonly LitCells field = new(battle.Board);
    private readonly BattleInfo preview = new();
    private readonly List<Point> stands = [], aims = [], cells = [];
    private readonly Dictionary<Point, int> danger = [];
    private readonly Dictionary<(Skill, Point, Unit), (int Value, int Odds)> foretold = [];

    /// <summary>Counts a foe on each cell on which it could strike next.</summary>
    public static void AddReach(LitCells field, Unit foe, Dictionary<Point, int> danger)
    {
        List<Point> stands = [];
        int range = foe.Skills.Select(static one => one.skill).Where(static skill => skill.Has(Skill.Usage.Damage))
            .Select(static skill => skill.Range).DefaultIfEmpty().Max();
        field.LightUpCells(foe.gridPos, new Point(0, foe.MOV), foe.Team, foe.GetMoveOptionFlag(), null, stands);
        foreach (Point cell in stands.SelectMany(stand => EnemyAI.GetRawPosInRange(stand, range, 1)).Distinct())
            danger[cell] = danger.GetValueOrDefault(cell) + 1;
    }

    /// <summary>All that a unit could do now.</summary>
    public List<Deed> Look(Unit unit)
    {
        field.Place(battle.Units, battle.props);
        foretold.Clear();
        danger.Clear();
        foreach (Unit foe in FoesOf(unit))
            AddReach(field, foe, danger);
        List<Deed> all = [];
        field.LightUpWay(unit, stands);
        foreach (Point stand in stands.ToArray())
        {
            all.Add(Foresee(unit, stand, null, default));
            foreach (EquipSkill equipped in unit.Skills.Where(one => unit.WhyNot(one) is Obstacle.None && !one.skill.IsSong))
            {
                field.LightUpSkillCells(unit, stand, equipped.skill, aims);
                Point[] targets = equipped.skill.Pattern == Skill.AttackPattern.FlashAE ? [stand] : [.. aims];
                all.AddRange(targets.Select(target => Foresee(unit, stand, equipped, target)).Where(static deed => deed.Hits.Count > 0));
            }
        }
        return all;
    }

    /// <summary>What should come of something that a unit does.</summary>
    public Deed Foresee(Unit unit, Point stand, EquipSkill? equipped, Point target)
    {
        List<Deed.Hit> hits = [];
        if (equipped?.GetAffectSkill(unit, stand, target) is { } skill
            && field.LightUpEffectCells(unit, target, skill, new MovedUnitInfo(unit, stand), cells))
        {
            IEnumerable<Unit> subjects = cells.Where(cell => unit.Covers(stand, cell) || field.GetUnit(cell) != unit)
                .Select(cell => unit.Covers(stand, cell) ? unit : field.GetUnit(cell)).OfType<Unit>().Distinct()
                .Where(other => StageBattle.IsMeantFor(equipped.skill, unit, other));
            // A charge stops at the first unit in its way.
            int most = skill.SelfMove > 0 ? 1 : int.MaxValue;
            hits.AddRange(subjects.Take(most).Select(other => Foresee(unit, stand, equipped, skill, other)));
        }
        int beside = FoesOf(unit).Count(foe => foe.DistanceTo(foe.gridPos, stand) == 1);
        return new Deed(stand, equipped, target, hits, danger.GetValueOrDefault(stand), beside);
    }

    private Deed.Hit Foresee(Unit unit, Point stand, EquipSkill equipped, Skill skill, Unit other)
    {
        bool isFoe = !other.IsFriendly(unit);
        if (!skill.Has(Skill.Usage.Damage) && !BattleLogic.isHealing(skill))
            return new Deed.Hit(other, isFoe, 0, 100);
        if (!foretold.TryGetValue((skill, stand, other), out (int Value, int Odds) known))
        {
            BattleLogic.Foretold blow = battle.Rules.Foretell(unit, stand, other, equipped.Lv, skill, preview);
            foretold[(skill, stand, other)] = known = (preview.isSuddenDeath ? other.HP : blow.Value * skill.Hits, blow.Hits);
        }
        return new Deed.Hit(other, isFoe, Math.Min(known.Value, isFoe ? other.HP : other.MaxHP - other.HP), known.Odds);
    }

    /// <summary>Whether a unit could strike somebody in this turn, if another one stood on a certain cell.</summary>
    public bool CanStrike(Unit unit, Unit other, Point cell)
    {
        field.LightUpCells(
            unit.gridPos, new Point(0, unit.MOV), unit.Team, unit.GetMoveOptionFlag(), new MovedUnitInfo(other, cell), stands);
        return stands.Exists(stand => stand != cell && IsFree(unit, stand, other) && HasTarget(unit, stand));
    }

    /// <summary>Whether a unit could come to where it can strike somebody, in any number of turns and without passing anybody.</summary>
    public bool HasWay(Unit unit)
    {
        field.LightUpCells(
            unit.gridPos, new Point(0, battle.Board.Width * battle.Board.Depth), unit.Team,
            unit.GetMoveOptionFlag() | GridSelectionFlag.IsUnitBlockable, new MovedUnitInfo(unit, unit.gridPos), stands);
        return stands.Exists(stand => stand != unit.gridPos && IsFree(unit, stand, unit) && HasTarget(unit, stand));
    }

    private bool IsFree(Unit unit, Point stand, Unit leaving) =>
        !field.WillCollide(stand, unit) || field.GetUnit(stand) == leaving;

    private bool HasTarget(Unit unit, Point stand)
    {
        foreach (EquipSkill equipped in unit.Skills.Where(one => one.skill.Has(Skill.Usage.Damage) && unit.WhyNot(one) is Obstacle.None))
        {
            field.LightUpSkillCells(unit, stand, equipped.skill, aims);
            if (aims.Exists(aim => field.GetUnit(aim) is { } other && !other.IsFriendly(unit)))
                return true;
        }
        return false;
    }

    private IEnumerable<Unit> FoesOf(Unit unit) => battle.Units.Where(other => other.HP > 0 && !other.IsFriendly(unit));
}
