using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// What can be chosen for a unit that stands on a cell: where it can walk, where its skill can be aimed, and whom it gets at. Whoever asks
/// only looks: neither the battle nor the unit changes.
/// </summary>
public sealed class Choices
{
    /// <summary>How many steps more a unit walks, if it can strike from clean ground there, or with no foe beside it.</summary>
    private const int Detour = 2;

    private readonly StageBattle battle;
    private readonly Unit? unit;
    private readonly Point standing;
    private readonly LitCells field;
    private readonly List<Point> reach = [], aims = [];

    /// <summary>Found when they are asked for: of a unit that is only looked at, nobody wants to know them.</summary>
    private Dictionary<Point, Point>? strikes;

    /// <param name="battle">The battle as it is now.</param>
    /// <param name="unit">The unit; null if there is nothing to choose.</param>
    /// <param name="standing">Where the player sees the unit. In the battle it may still be on its old cell.</param>
    /// <param name="selected">The selected skill. Without one, the unit strikes with its plain attack.</param>
    public Choices(StageBattle battle, Unit? unit, Point standing, EquipSkill? selected)
    {
        (this.battle, this.unit, this.standing) = (battle, unit, standing);
        field = new LitCells(battle.Board);
        if (unit is null)
            return;
        field.Place(battle.Units, battle.props);
        field.LightUpWay(unit, reach);
        Equipped = selected ?? UsualSkillOf(unit);
        if (selected is not null)
            LightAims(unit, standing, selected.skill, aims);
        CanHelpItself = selected?.skill.Has(Skill.Usage.Teammate) == true && aims.Contains(standing);
    }

    /// <summary>The skill that the unit would use: the selected one or its plain attack; null if it has none that is ready.</summary>
    public EquipSkill? Equipped { get; }

    /// <summary>The cells to which the unit can walk.</summary>
    public IReadOnlyList<Point> Reach => reach;

    /// <summary>The cells at which the selected skill can be aimed without a walk.</summary>
    public IReadOnlyList<Point> Aims => aims;

    /// <summary>The cells of possible targets, each with the cell from which the skill reaches it.</summary>
    public IReadOnlyDictionary<Point, Point> Strikes => strikes ??= FindStrikes();

    /// <summary>Whether the selected skill also helps the unit that uses it, which is never among its <see cref="Strikes"/>.</summary>
    public bool CanHelpItself { get; }

    /// <summary>Whether the skill gets at anybody.</summary>
    public bool HasTargets => Strikes.Count > 0 || CanHelpItself;

    /// <summary>The unit on a cell, with one of them on its assumed cell.</summary>
    public static Unit? UnitAt(StageBattle battle, Point cell, MovedUnitInfo? moved)
    {
        if (moved is var (unit, standing) && standing != unit.gridPos)
        {
            if (cell == standing)
                return unit;
            if (cell == unit.gridPos)
                return null;
        }
        return battle.GetUnit(cell) ?? battle.GetProp(cell);
    }

    /// <summary>The cells that the skill would hit when it is aimed at a cell; null if it would have no effect there.</summary>
    /// <param name="from">Where the unit would stand.</param>
    public List<Point>? HitsAt(Point target, Point from)
    {
        if (unit is null || Equipped?.GetAffectSkill(unit, from, target) is not { } skill)
            return null;
        List<Point> hits = [];
        MovedUnitInfo moved = new(unit, from);
        if (skill.IsSong)
            LightSong(skill, unit, from, hits);
        else if (!field.LightUpEffectCells(unit, target, skill, moved, hits) || hits.Count == 0
            || !(skill.IsBuffZone || skill.skillType == Skill.Type.Summon
                || hits.Exists(hit => UnitAt(battle, hit, moved) is { } other && StageBattle.IsMeantFor(skill, unit, other))))
            return null;
        return hits;
    }

    /// <summary>Whether the skill would have an effect at a cell without a walk.</summary>
    public bool CanAimAt(Point target) => aims.Contains(target) && HitsAt(target, standing) is not null;

    /// <summary>The cells over which the unit would walk to another one, both included; null if there is no way.</summary>
    public List<Point>? WayTo(Point goal) =>
        unit is null ? null : new GridAStar(battle.Board, field).Search(unit.gridPos, goal, unit.GetFaction(), unit);

    /// <summary>The cells that the unit could attack this turn.</summary>
    public HashSet<Point> FindDanger()
    {
        HashSet<Point> danger = [];
        List<Point> cells = [];
        foreach (Point from in Equipped is null ? [] : reach)
        {
            LightAims(unit!, from, Equipped!.skill, cells);
            danger.UnionWith(cells);
        }
        return danger;
    }

    /// <summary>
    /// The unit's own plain attack with the longest range. One that the unit has used so far stays as long as it is ready. Units of
    /// other sides use whatever they have.
    /// </summary>
    private static EquipSkill? UsualSkillOf(Unit unit) =>
        unit.defAtkSkill is { } usual && unit.WhyNot(usual) is Obstacle.None
            ? usual
            : unit.Skills.Where(one => one.skill is { IsAOE: false, IsSong: false } && one.skill.Has(Skill.Usage.Damage)
                && (unit.Side != GameState.Turn.Player || unit.Row?.fixedSkill?.Contains(one.skill.id) == true)
                && unit.WhyNot(one) is Obstacle.None)
                .MaxBy(static one => one.skill.Range);

    /// <summary>Finds the cells at which a skill can be aimed from a given cell.</summary>
    private void LightAims(Unit user, Point from, Skill skill, List<Point> lit)
    {
        // A song can be started by pointing at any unit that it would affect.
        if (skill.IsSong)
            LightSong(skill, user, from, lit);
        else
            field.LightUpSkillCells(user, from, skill, lit);
    }

    /// <summary>Finds everybody whom a song reaches. Singers who have walked are among them where the player sees them.</summary>
    private void LightSong(Skill song, Unit singer, Point from, List<Point> lit)
    {
        field.LightUpGlobalCells(song, singer, battle.Units, lit);
        if (from != singer.gridPos && lit.Remove(singer.gridPos))
            lit.Add(from);
    }

    /// <summary>
    /// Finds the targets of a skill, each from the current cell if possible, else from the nearest one whose ground does the unit no harm
    /// and that is beside no foe, unless that is much farther.
    /// </summary>
    private Dictionary<Point, Point> FindStrikes()
    {
        Dictionary<Point, Point> found = [];
        if (unit is not { } user || Equipped?.skill is not { IsSong: false, IsBuffZone: false, skillType: not Skill.Type.Summon } skill)
            return found;
        List<Unit> foes = battle.Units.FindAll(other => other.HP > 0 && !other.IsFriendly(user));
        List<Point> cells = [];
        foreach (Point from in reach.Append(standing).OrderBy(cell => cell != standing).ThenBy(Cost).ThenBy(IsHarmful)
            .ThenByDescending(Safety).ThenBy(FoesBeside).ThenByDescending(WayToAll))
        {
            LightAims(user, from, skill, cells);
            foreach (Point cell in cells)
            {
                if ((battle.GetUnit(cell) ?? battle.GetProp(cell)) is { } other && other != user
                    && StageBattle.IsMeantFor(skill, user, other))
                    found.TryAdd(cell, from);
            }
        }
        return found;

        // Whoever has to stand beside a foe makes no detour, since it would end beside that foe, too.
        int Cost(Point cell) =>
            cell.ManhattanDistance(user.gridPos) + (IsHarmful(cell) ? Detour : 0) + (Safety(cell) == 1 ? Detour : 0);

        // How far the nearest foe is: a shot needs none beside it.
        int Safety(Point cell) => foes.Select(foe => foe.DistanceTo(foe.gridPos, cell)).DefaultIfEmpty().Min();

        // A blow needs no other one there.
        int FoesBeside(Point cell) => foes.Count(foe => foe.DistanceTo(foe.gridPos, cell) == 1);

        // The farther the others are, the fewer of them get at the unit.
        int WayToAll(Point cell) => foes.Sum(foe => foe.DistanceTo(foe.gridPos, cell));

        bool IsHarmful(Point cell) => battle.HasGround(cell, buff => buff.effectType == Buff.EffectType.debuff
            && (buff.type != Buff.Type.InvalidateSkillType || user.Skills.Exists(one => Unit.Bans(buff, one.skill))));
    }
}
