using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// A fighter or a prop on the battle map, as the rules know it. Its model, if it has one, only shows this state: whether the unit has
/// acted, its buffs and its place.
/// </summary>
public sealed partial class Unit(BattleLogic rules)
{
    /// <summary>The owner of units that the computer commands.</summary>
    public const string ComputerOwner = "AI";

    private UnitDataObject? row;
    private ClassObject? classRow;

    /// <summary>The rules of the unit's battle.</summary>
    public BattleLogic Rules { get; } = rules;

    private IBattle Battle => Rules.Battle;

    /// <summary>
    /// The id of the unit throughout a battle; both forms of a transforming unit share it. -1 until the set-up assigns it.
    /// </summary>
    public int UniqueBattleFieldID { get; set; } = -1;

    /// <summary>The number by which recorded commands name the unit.</summary>
    public int initIdx { get; set; } = -1;

    /// <summary>The kind of the unit: its row in the table of units, or of props.</summary>
    public int UnitID { get; set; } = -1;

    public int Lv { get; set; } = 1;

    /// <summary>Whether it is a prop, such as a barrel or a wall, rather than a fighter.</summary>
    public bool isProp { get; set; }

    /// <summary>The account that owns the unit.</summary>
    public string? ownerUID { get; set; }

    /// <summary>A name that the stage sets in place of the unit's own.</summary>
    public string nameOverride { get; set; } = "";

    /// <summary>The figure shown in place of the unit's own, for the main unit of another player.</summary>
    public AvatarObject? aoOverride { get; set; }

    /// <summary>Values that the quest sets in place of the unit's own.</summary>
    public UnitOverride? udOverride { get; set; }

    public bool isLeader { get; set; }

    /// <summary>Whether a friend lent the unit for this battle.</summary>
    public bool isBorrowed { get; set; }

    public bool isSummoned { get; set; }

    /// <summary>Whether the computer leads the unit because its owner has left a shared battle.</summary>
    public bool aiTakeOver => Battle.HasLeft(ownerUID);

    /// <summary>The index of the unit's player among those of the battle; -1 without one.</summary>
    public int multiPlayDataIdx { get; set; } = -1;

    /// <summary>Flags of the unit that saves keep.</summary>
    public MiscFlag miscFlag { get; set; }

    /// <summary>How the computer plays the unit.</summary>
    public AIType aiType { get; set; }

    /// <summary>Whether the manner changes after each action.</summary>
    public bool aiRandom { get; set; }

    /// <summary>The health; -1 makes the set-up fill it.</summary>
    public int HP { get; set; } = -1;

    public int MaxHP { get; set; } = 15;

    /// <summary>Cells per side; the unit's cell is the middle one.</summary>
    public int size { get; set; } = 1;

    /// <summary>Whether the unit covers a cell from where it stands.</summary>
    public bool Covers(Point cell) => Covers(gridPos, cell);

    /// <summary>Whether the unit would cover a cell if it stood on another one.</summary>
    public bool Covers(Point from, Point cell) => Math.Max(Math.Abs(cell.X - from.X), Math.Abs(cell.Y - from.Y)) <= size / 2;

    /// <summary>How far a cell is from the nearest one that the unit would cover if it stood on another.</summary>
    public int DistanceTo(Point from, Point cell) =>
        Math.Max(0, Math.Abs(cell.X - from.X) - size / 2) + Math.Max(0, Math.Abs(cell.Y - from.Y) - size / 2);

    /// <summary>The cell the unit stands on, including a move that can still be taken back.</summary>
    public Point gridPos { get; set; }

    /// <summary>The cell where the unit's current action began.</summary>
    public Point lastGridPos { get; set; }

    /// <summary>The direction the unit faces, as a yaw in degrees. Only views use it.</summary>
    public float facing { get; set; }

    /// <summary>Whether the unit is gone and all reactions to its death have run.</summary>
    public bool isDead { get; set; }

    /// <summary>The passive skill; never null: a unit without one has one without effects.</summary>
    public PassiveSkill passiveSkills { get; set; } = NoPassiveSkill;

    public WeaponObject? weapon
    {
        get;
        set
        {
            field = value;
            Arms = value is null ? null : Rules.Data.GetBattleWeapon(value);
        }
    }

    /// <summary>The effects of its weapon.</summary>
    public BattleWeapon? Arms { get; private set; }

    /// <summary>The owner's devotion to units of this kind.</summary>
    public Talent? talent { get; set; }

    /// <summary>The row of the unit's kind; null for an id without one.</summary>
    public UnitDataObject? Row => row ??= isProp ? Rules.Data.GetPropData(UnitID) : Rules.Data.GetUnitData(UnitID);

    public ClassObject? ClassRow => classRow ??= Row is { } kind ? Rules.Data.GetClassData(kind._class) : null;

    public int gender => Row?.gender ?? 0;

    public int UnitClass => Row?._class ?? -1;

    public int UnitCluster => ClassRow?.cluster ?? -1;

    /// <summary>The races of the unit.</summary>
    public int[] Races { get; set; } = [];

    private static PassiveSkill NoPassiveSkill { get; } = new() { id = 0 };

    public bool IsRace(int race) => Array.IndexOf(Races, race) >= 0;

    /// <summary>A copy of the unit for previews; lists and other units are shared.</summary>
    public Unit CloneData() => (Unit)MemberwiseClone();

    /// <summary>A copy for previews of a moment to come. It can get buffs of which the unit in the battle knows nothing.</summary>
    /// <param name="isAfterSong">Whether the song on the field is over by then.</param>
    internal Unit Imagine(bool isAfterSong)
    {
        Unit copy = CloneData();
        (copy.buffs, copy.buffPropertyDic, copy.buffSkillBanDic) = ([.. buffs], new(buffPropertyDic), new(buffSkillBanDic));
        copy.HearsNoSong = isAfterSong;
        return copy;
    }

    internal bool HearsNoSong { get; set; }

    [Flags]
    public enum MiscFlag
    {
        None = 0,

        /// <summary>Skills with limited uses are not taken from the player's stock.</summary>
        OwnSkillStock = 1,
    }
}
