using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>The units of the battle, and how to find one.</summary>
public partial class StageBattle
{
    /// <summary>The units on the field, in the order of their arrival.</summary>
    public List<Unit> Units { get; } = [];

    /// <summary>Partners, which stand behind other units and cover no cell.</summary>
    public List<Unit> SupportUnits { get; } = [];

    /// <summary>The fallen units, in the order in which they fell.</summary>
    public List<Unit> DeadUnits { get; } = [];

    public List<Unit> CurrentTurnDeadUnits { get; } = [];

    /// <summary>The former forms of changed units, the latest last, by battle id.</summary>
    public Dictionary<int, List<Unit>> BeforeUnits { get; } = [];

    /// <summary>Props that can be attacked.</summary>
    public List<Unit> props { get; } = [];

    /// <summary>The cells with chests.</summary>
    public List<Point> Chests { get; } = [];

    /// <summary>The players who have left a shared battle.</summary>
    private readonly HashSet<string> absent = [];

    public bool HasLeft(string? player) => player is not null && absent.Contains(player);

    /// <summary>The unit on a cell. Big ones cover several.</summary>
    public Unit? GetUnit(Point cell)
    {
        foreach (Unit unit in Units)
        {
            if (unit.HP > 0 && unit.Covers(cell))
                return unit;
        }
        return null;
    }

    public Unit? GetProp(Point cell) => props.Find(prop => prop.gridPos == cell);

    public Unit? GetUnitWithInitIdx(int index) => index < 0 ? null : Units.Find(unit => unit.initIdx == index);

    [FixedName]
    public Unit? GetUnitWithID(int id) => Units.Find(unit => unit.UnitID == id);

    [FixedName]
    public int GetUnitIndex(Unit unit) => Units.IndexOf(unit);

    public Unit? GetUnitFromUniqueBattleFeildID(int uid, bool includeDead, bool includeSupporter) =>
        Units.Find(unit => unit.UniqueBattleFieldID == uid)
        ?? (includeDead ? DeadUnits.Find(unit => unit.UniqueBattleFieldID == uid) : null)
        ?? (includeSupporter ? SupportUnits.Find(unit => unit.UniqueBattleFieldID == uid) : null);

    /// <summary>The living units that do not belong to a faction.</summary>
    /// <param name="faction">The faction to leave out.</param>
    /// <param name="area">Only units on these cells, in their order; one that covers several is listed several times.</param>
    public List<Unit> GetUnitsExcluFac(Faction faction, IEnumerable<Point>? area = null) =>
        [.. Living(area).Where(unit => unit.GetFaction() != faction)];

    public List<Unit> GetUnitsIncluFac(Faction faction, IEnumerable<Point>? area = null) =>
        [.. Living(area).Where(unit => unit.GetFaction() == faction)];

    /// <summary>The height of a cell, including the prop on it.</summary>
    public float GetGridHeight(Point cell) => Board.HeightOf(cell) + (GetProp(cell)?.Height ?? 0);

    public bool IsStandable(Point cell) => Board.IsOpen(cell);

    private IEnumerable<Unit> Living(IEnumerable<Point>? area) =>
        area is null ? Units.Where(static unit => unit.HP > 0) : area.Select(GetUnit).OfType<Unit>();
}
