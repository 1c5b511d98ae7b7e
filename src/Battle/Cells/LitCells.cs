using System.Runtime.InteropServices;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>A unit treated as if it stood on another cell.</summary>
public readonly record struct MovedUnitInfo(Unit unit, Point pos);

/// <summary>
/// Finds the cells a unit can go to, where a skill can be aimed and what it hits, in the order of the map, column by column. It reuses its
/// marks to avoid allocations: frequent callers keep their own instance.
/// </summary>
public sealed class LitCells(Board board)
{
    /// <summary>How much higher the next cell may be; things on it do not count.</summary>
    private const float Climb = 0.6f;

    private static readonly Point[] Straight = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];
    private static readonly Point[] Diagonal = [new(1, 1), new(1, -1), new(-1, -1), new(-1, 1)];

    private readonly Unit?[] units = new Unit?[board.Width * board.Depth];
    private readonly Unit?[] props = new Unit?[board.Width * board.Depth];
    private readonly bool[] lit = new bool[board.Width * board.Depth];
    private readonly int[] reached = new int[board.Width * board.Depth];
    private readonly List<Point> spread = [];
    private readonly List<Point> found = [];
    private int search;

    // The bounds of the marked cells.
    private Point lowest, highest;

    // The settings of the current search.
    private Faction side;
    private GridSelectionFlag option;
    private MovedUnitInfo? moved;

    /// <summary>Stores where units stand. Call it before any search, and again when a unit has moved or fallen.</summary>
    public void Place(List<Unit> field, List<Unit>? things = null)
    {
        Array.Clear(units);
        Array.Clear(props);
        foreach (Unit thing in things ?? [])
        {
            if (board.IsInside(thing.gridPos))
                props[board.IndexOf(thing.gridPos)] ??= thing;
        }
        foreach (Unit unit in field)
        {
            if (unit.HP < 1)
                continue;
            int reach = unit.size / 2;
            for (int x = -reach; x <= reach; x++)
            {
                for (int y = -reach; y <= reach; y++)
                {
                    Point cell = unit.gridPos + new Point(x, y);
                    if (board.IsInside(cell))
                        units[board.IndexOf(cell)] ??= unit;
                }
            }
        }
    }

    /// <summary>The living unit that covers a cell.</summary>
    public Unit? GetUnit(Point cell) => board.IsInside(cell) ? units[board.IndexOf(cell)] : null;

    public Unit? GetProp(Point cell) => board.IsInside(cell) ? props[board.IndexOf(cell)] : null;

    /// <summary>The cells within a distance of another one; the options say how the area spreads.</summary>
    /// <param name="range">The least and the largest distance.</param>
    /// <param name="team">The side that asks.</param>
    /// <param name="cells">Takes the cells in place of what it holds.</param>
    public void LightUpCells(Point origin, Point range, int team, GridSelectionFlag option, MovedUnitInfo? moved, List<Point> cells)
    {
        Ask(team, option, moved);
        Light(origin, range);
        Collect(cells, clearsMarks: true);
    }

    /// <summary>
    /// The cells on which a unit could end a walk now, its own among them. It walks once in an action, and not at all while it sings.
    /// </summary>
    /// <param name="cells">Takes the cells in place of what it holds.</param>
    public void LightUpWay(Unit unit, List<Point> cells)
    {
        if (unit.gridPos != unit.lastGridPos || unit.Rules.Battle.AliveTactics.IsSungBy(unit))
        {
            cells.Clear();
            cells.Add(unit.gridPos);
            return;
        }
        LightUpCells(unit.gridPos, new Point(0, unit.MOV), unit.Team, unit.GetMoveOptionFlag(), null, cells);
        cells.RemoveAll(cell => WillCollide(cell, unit));
    }

    /// <summary>The cells where a skill can be aimed by a unit that stands on a cell, or is treated as if it did.</summary>
    public void LightUpSkillCells(Unit user, Point from, Skill skill, List<Point> cells)
    {
        Point range = skill.GetRange();
        // Big units cover several cells, but a line begins at the middle one.
        if (user.size > 1 && (skill.GetOptionFlag() & (GridSelectionFlag.IsLine | GridSelectionFlag.IsSlash)) == 0)
            range.Y += user.size / 2;
        LightUpCells(from, range, user.Team, skill.GetOptionFlag(), new MovedUnitInfo(user, from), cells);
    }

    /// <summary>The cells that a skill hits when its user, on its own or its assumed cell, aims at another.</summary>
    /// <param name="cells">Takes the cells in place of what it holds; none when the skill cannot be aimed there.</param>
    public bool LightUpEffectCells(Unit caster, Point target, Skill skill, MovedUnitInfo? moved, List<Point> cells)
    {
        Ask(caster.Team, skill.GetOptionFlag(), moved);
        Point from = moved?.pos ?? caster.gridPos;
        bool isAimed = skill.IsSong || LightEffect(from, target, skill);
        if (isAimed)
            TrimToUnits(caster, target, skill);
        Collect(cells, clearsMarks: true);
        return isAimed;
    }

    /// <summary>The cells of all living units that a song or another effect on the whole field reaches.</summary>
    public void LightUpGlobalCells(Skill skill, Unit caster, List<Unit> field, List<Point> cells)
    {
        Ask(caster.Team, GridSelectionFlag.Ordinary, null);
        foreach (Unit unit in field)
        {
            if (unit.HP > 0 && skill.Has(unit.IsFriendly(caster) ? Skill.Usage.Teammate : Skill.Usage.Enemy)
                && board.IsInside(unit.gridPos))
                Mark(unit.gridPos);
        }
        Collect(cells, clearsMarks: true);
    }

    /// <summary>
    /// Whether a unit has no room on a cell. Big ones need even ground under all their cells, but can stay where they are.
    /// </summary>
    public bool WillCollide(Point cell, Unit unit)
    {
        if (GetUnit(cell) == unit && cell == unit.gridPos)
            return false;
        int reach = unit.size / 2;
        for (int x = -reach; x <= reach; x++)
        {
            for (int y = -reach; y <= reach; y++)
            {
                Point part = cell + new Point(x, y);
                if (!board.IsOpen(part) || (GetUnit(part) is { } other && other != unit) || GetProp(part) is not null
                    || (reach > 0 && board.HeightOf(part) != board.HeightOf(unit.gridPos)))
                    return true;
            }
        }
        return false;
    }

    private void Ask(int team, GridSelectionFlag option, MovedUnitInfo? moved)
    {
        (side, this.option, this.moved) = (Unit.ConvertToFaction(team), option, moved);
        (lowest, highest) = (new Point(board.Width, board.Depth), new Point(-1, -1));
    }

    private bool Has(GridSelectionFlag flag) => (option & flag) != 0;

    private void Mark(Point cell)
    {
        lit[board.IndexOf(cell)] = true;
        lowest = new Point(Math.Min(lowest.X, cell.X), Math.Min(lowest.Y, cell.Y));
        highest = new Point(Math.Max(highest.X, cell.X), Math.Max(highest.Y, cell.Y));
    }

    /// <summary>Replaces the cells of a list by the marked ones.</summary>
    private void Collect(List<Point> cells, bool clearsMarks)
    {
        cells.Clear();
        for (int x = lowest.X; x <= highest.X; x++)
        {
            for (int y = lowest.Y; y <= highest.Y; y++)
            {
                ref bool mark = ref lit[x * board.Depth + y];
                if (!mark)
                    continue;
                cells.Add(new Point(x, y));
                mark = !clearsMarks;
            }
        }
    }

    /// <summary>The unit on a cell, with the moved unit on its assumed cell.</summary>
    private Unit? StandingOn(Point cell, bool withProps)
    {
        Unit? unit = units[board.IndexOf(cell)];
        if (moved is { } imagined)
        {
            if (imagined.unit.Covers(imagined.pos, cell))
                return imagined.unit;
            if (unit == imagined.unit)
                unit = null;
        }
        return unit ?? (withProps ? props[board.IndexOf(cell)] : null);
    }

    /// <summary>Whether the area spreads from a cell to the next one.</summary>
    private bool LightCellsCondition(Point from, Point to)
    {
        if (!board.IsInside(to))
            return false;
        if (!Has(GridSelectionFlag.IgnoreGeoLimit) && (!board.IsOpen(to) || board.HeightOf(to) - board.HeightOf(from) > Climb))
            return false;
        if (!Has(GridSelectionFlag.IgnoreObstacle) && board.IsObstacle(to))
            return false;
        if (StandingOn(to, withProps: true) is not { } there || there == moved?.unit)
            return true;
        if (Has(there.isProp ? GridSelectionFlag.IsPropBlockable : GridSelectionFlag.IsUnitBlockable))
            return false;
        return Has(GridSelectionFlag.IgnoreEnemy) || (!there.isProp && there.GetFaction() == side);
    }

    private void Light(Point origin, Point range)
    {
        if (range.Max < 0 || !board.IsInside(origin))
            return;
        if (!Has(GridSelectionFlag.IsLine | GridSelectionFlag.IsSlash))
        {
            Spread(origin, range);
            return;
        }
        LightOne(origin, 0, range);
        foreach (Point way in Has(GridSelectionFlag.IsSlash) ? Diagonal : Straight)
        {
            if (LightCellsCondition(origin, origin + way))
                Ray(origin + way, way, 1, range);
            else
                LightEnd(origin + way, 1, range);
        }
    }

    /// <summary>Spreads step by step to all sides; each cell counts at its shortest distance.</summary>
    private void Spread(Point origin, Point range)
    {
        search++;
        spread.Clear();
        spread.Add(origin);
        reached[board.IndexOf(origin)] = search;
        for (int distance = 0, next = 0; distance <= range.Max && next < spread.Count; distance++)
        {
            for (int end = spread.Count; next < end; next++)
            {
                Point cell = spread[next];
                LightOne(cell, distance, range);
                if (distance == range.Max)
                    continue;
                foreach (Point way in Straight)
                {
                    Point neighbour = cell + way;
                    if (!board.IsInside(neighbour) || reached[board.IndexOf(neighbour)] == search)
                        continue;
                    if (LightCellsCondition(cell, neighbour))
                    {
                        reached[board.IndexOf(neighbour)] = search;
                        spread.Add(neighbour);
                    }
                    else
                    {
                        LightEnd(neighbour, distance + 1, range);
                    }
                }
            }
        }
    }

    /// <summary>Spreads straight on until an obstacle.</summary>
    private void Ray(Point cell, Point way, int distance, Point range)
    {
        for (; board.IsInside(cell) && distance <= range.Max; cell += way, distance++)
        {
            LightOne(cell, distance, range);
            if (LightCellsCondition(cell, cell + way))
                continue;
            LightEnd(cell + way, distance + 1, range);
            return;
        }
    }

    private void LightOne(Point cell, int distance, Point range)
    {
        if (distance < range.Min || distance > range.Max || !board.IsOpen(cell))
            return;
        if (!Has(GridSelectionFlag.ExcludeFriendly) || StandingOn(cell, withProps: false) is not { } there || there.GetFaction() != side)
            Mark(cell);
    }

    /// <summary>Marks the obstacle that stops a line, since it can be hit itself.</summary>
    private void LightEnd(Point cell, int distance, Point range)
    {
        if (Has(GridSelectionFlag.IncludeEndPoint) && distance >= range.Min && distance <= range.Max && board.IsOpen(cell))
            Mark(cell);
    }

    private bool LightEffect(Point from, Point target, Skill skill)
    {
        (Point range, Point effect) = (skill.GetRange(), skill.GetEffectRange());
        Point way = target - from;
        Point ahead = new(Math.Sign(way.X), Math.Sign(way.Y)), aside = new(Math.Abs(ahead.Y), Math.Abs(ahead.X));
        switch (skill.Pattern)
        {
            case Skill.AttackPattern.LineAE or Skill.AttackPattern.ExtendAE or Skill.AttackPattern.LineVAE
                when (way.X == 0) == (way.Y == 0):
            case Skill.AttackPattern.SlashAE when way.X == 0 || Math.Abs(way.X) != Math.Abs(way.Y):
                return false;

            case Skill.AttackPattern.LineAE:
                for (int row = 1 - effect.Y; row < effect.Y; row++)
                    Ray(from + row * aside, ahead, 0, range);
                return true;

            case Skill.AttackPattern.ExtendAE:
                Ray(target, aside, 0, effect);
                Ray(target, -1 * aside, 0, effect);
                return true;

            case Skill.AttackPattern.LineVAE:
                Ray(from, ahead, 0, range);
                Ray(from, ahead + aside, 0, range);
                Ray(from, ahead - aside, 0, range);
                return true;

            case Skill.AttackPattern.SlashAE:
                Slash(from + ahead, ahead, range, effect.Y);
                return true;

            case Skill.AttackPattern.BombXAE:
                foreach (Point diagonal in Diagonal)
                    Ray(target, diagonal, 0, effect);
                return true;

            case Skill.AttackPattern.BombCrossAE:
                foreach (Point straight in Straight)
                    Ray(target, straight, 0, effect);
                return true;

            case Skill.AttackPattern.BombSquareAE:
                Square(target, effect);
                return true;

            default:
                bool isSummons = skill.skillType == Skill.Type.Summon;
                bool isForSomebody = skill.Pattern == Skill.AttackPattern.Circle && !isSummons && !skill.IsBuffZone;
                if (!board.IsInside(target) || (isSummons && StandingOn(target, withProps: false) is not null)
                    || (isForSomebody && StandingOn(target, withProps: true) is null))
                    return false;
                Light(isSummons || skill.Pattern != Skill.AttackPattern.FlashAE ? target : from, effect);
                return true;
        }
    }

    /// <summary>Marks a diagonal line, and the ones beside it up to a width.</summary>
    private void Slash(Point first, Point ahead, Point range, int width)
    {
        Ray(first, ahead, 1, range);
        for (int i = 1; i < width; i++)
        {
            (int far, int near) = ((i + 1) / 2, i / 2);
            Beside(first + new Point(-ahead.X * far, ahead.Y * near));
            Beside(first + new Point(ahead.X * near, -ahead.Y * far));
        }

        void Beside(Point start)
        {
            if (LightCellsCondition(start, start))
                Ray(start, ahead, 1, range);
        }
    }

    /// <summary>Marks the cells around a middle from which the area could spread to them in one step.</summary>
    private void Square(Point middle, Point effect)
    {
        for (int x = -effect.Max; x <= effect.Max; x++)
        {
            for (int y = -effect.Max; y <= effect.Max; y++)
            {
                Point cell = middle + new Point(x, y);
                if (board.IsInside(cell) && (cell == middle || LightCellsCondition(middle, cell)))
                    LightOne(cell, 0, effect);
            }
        }
    }

    /// <summary>Extends the area to all cells of big units that are hit, except for the caster itself.</summary>
    private void TrimToUnits(Unit caster, Point target, Skill skill)
    {
        Collect(found, clearsMarks: false);
        foreach (Point cell in CollectionsMarshal.AsSpan(found))
        {
            if (StandingOn(cell, withProps: false) is not { size: > 1 } big)
                continue;
            if (big == caster && skill.Pattern is Skill.AttackPattern.LineAE or Skill.AttackPattern.SlashAE)
            {
                lit[board.IndexOf(cell)] = false;
                continue;
            }
            Point middle = moved is { } imagined && imagined.unit == big ? imagined.pos : big.gridPos;
            int reach = big.size / 2;
            for (int x = -reach; x <= reach; x++)
            {
                for (int y = -reach; y <= reach; y++)
                {
                    if (board.IsOpen(middle + new Point(x, y)))
                        Mark(middle + new Point(x, y));
                }
            }
        }
    }
}
