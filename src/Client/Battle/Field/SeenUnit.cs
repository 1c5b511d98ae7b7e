using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Field;

/// <summary>A unit as the player currently sees it. The battle itself may already be further on.</summary>
public sealed class SeenUnit
{
    /// <summary>The unit's battle id.</summary>
    public required int ID { get; init; }

    /// <summary>The unit's kind.</summary>
    public required int UnitID { get; set; }

    /// <summary>Whether it is a thing that can be attacked, such as a crate. Its kind is a row of another table then.</summary>
    public bool IsProp { get; init; }

    public int Team { get; init; }

    public int Lv { get; init; } = 1;

    /// <summary>For the figure of a player: how that player looks.</summary>
    public AvatarObject? Look { get; set; }

    /// <summary>The weapon that it fights with; null for the one of its model.</summary>
    public WeaponObject? Weapon { get; set; }

    /// <summary>The kind of the partner behind it, for whom some look different; -1 for none.</summary>
    public int Partner { get; set; } = -1;

    public Point Cell { get; set; }

    public int HP { get; set; }

    public int MaxHP { get; set; }

    public bool IsActived { get; set; }

    /// <summary>The chase points left until the unit can be chased.</summary>
    public int ChasePoint { get; set; }

    public int MaxChasePoint { get; init; }

    public IReadOnlyList<Happening.Buffed> Buffs { get; set; } = [];

    public UnitDataObject? Row => IsProp ? ClientData.GetPropData(UnitID) : ClientData.GetUnitData(UnitID);

    /// <summary>The number of cells per side. The unit's cell is the middle one.</summary>
    public int Size => Math.Max(1, Row?.size ?? 1);

    public bool Covers(Point cell) => Math.Max(Math.Abs(cell.X - Cell.X), Math.Abs(cell.Y - Cell.Y)) <= Size / 2;

    public GameState.Turn Side => (GameState.Turn)Team;

    public bool IsFoe => Unit.ConvertToFaction(Team) == Faction.Enemy;

    public bool IsFriendly(SeenUnit other) => Unit.ConvertToFaction(Team) == Unit.ConvertToFaction(other.Team);

    /// <summary>Reads a unit of a battle that is already running.</summary>
    public static SeenUnit Of(Unit unit)
    {
        List<Happening.Buffed> buffs = [];
        unit.Rules.GetShownBuffs(unit, buffs);
        return new SeenUnit
        {
            ID = unit.UniqueBattleFieldID, UnitID = unit.UnitID, IsProp = unit.isProp, Team = unit.Team, Lv = unit.Lv,
            Cell = unit.gridPos, HP = unit.HP, MaxHP = unit.MaxHP, IsActived = unit.IsActived,
            ChasePoint = unit.chasePoint, MaxChasePoint = unit.maxChasePoint, Buffs = buffs,
        };
    }

    /// <summary>Takes over the unit's state after an order.</summary>
    public void Update(Happening.Seen look) =>
        (Cell, HP, MaxHP, IsActived, ChasePoint, Buffs) = (look.Cell, look.HP, look.MaxHP, look.IsActived, look.ChasePoint, look.Buffs);
}
