using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// A fighter or a thing on the battle map, as the rules know it. Its model, if it has one, only shows what stands here:
/// whether the unit has acted, which buffs it carries, where it is.
/// </summary>
public sealed partial class Unit(BattleLogic battle)
{
    /// <summary>The owner of units that the computer commands.</summary>
    public const string ComputerOwner = "AI";

    private UnitDataObject? row;
    private ClassObject? classRow;

    /// <summary>The rules that the unit lives by.</summary>
    public BattleLogic Battle { get; } = battle;

    private IBattleStage Stage => Battle.Stage;

    /// <summary>Names the unit throughout a battle; both forms of a transforming unit share it. -1 until the set-up draws it.</summary>
    public int UniqueBattleFieldID { get; set; } = -1;

    /// <summary>The number by which recorded commands name the unit.</summary>
    public int initIdx { get; set; } = -1;

    /// <summary>The kind of the unit: its row in the table of units, or of props.</summary>
    public int UnitID { get; set; } = -1;

    public int Lv { get; set; } = 1;

    /// <summary>A thing such as a barrel or a wall rather than a fighter.</summary>
    public bool isProp { get; set; }

    /// <summary>The account that owns the unit.</summary>
    public string? ownerUID { get; set; }

    /// <summary>A name that the stage gives the unit in place of its own.</summary>
    public string nameOverride { get; set; } = "";

    /// <summary>The figure shown in place of the unit's own, for the main unit of another player.</summary>
    public AvatarObject? aoOverride { get; set; }

    /// <summary>Values that the quest gives the unit in place of its own.</summary>
    public UnitOverride? udOverride { get; set; }

    public bool isLeader { get; set; }

    /// <summary>Lent by a friend for this battle.</summary>
    public bool isBorrowed { get; set; }

    public bool isSummoned { get; set; }

    /// <summary>In a shared battle: the owner has left, and the computer leads the unit.</summary>
    public bool aiTakeOver => Stage.HasLeft(ownerUID);

    /// <summary>The place of the unit's player among those of the battle; -1 without one.</summary>
    public int multiPlayDataIdx { get; set; } = -1;

    /// <summary>Marks that travel with the unit through saves.</summary>
    public MiscFlag miscFlag { get; set; }

    /// <summary>How the computer plays the unit.</summary>
    public AIType aiType { get; set; }

    /// <summary>It picks another manner after each action.</summary>
    public bool aiRandom { get; set; }

    /// <summary>-1 asks the set-up for full health.</summary>
    public int HP { get; set; } = -1;

    public int MaxHP { get; set; } = 15;

    /// <summary>Cells per side; the unit's cell is the middle one.</summary>
    public int size { get; set; } = 1;

    /// <summary>Whether the unit takes up a cell while it stands on its own.</summary>
    public bool Covers(Point cell) => Math.Max(Math.Abs(cell.X - gridPos.X), Math.Abs(cell.Y - gridPos.Y)) <= size / 2;

    /// <summary>The cell the unit stands on, a move that can still be taken back included.</summary>
    public Point gridPos { get; set; }

    /// <summary>The cell where the unit's current action began.</summary>
    public Point lastGridPos { get; set; }

    /// <summary>Where the unit looks, as a yaw in degrees. Only views care.</summary>
    public float facing { get; set; }

    /// <summary>The unit is gone, and everybody who reacts to that has done so.</summary>
    public bool isDead { get; set; }

    /// <summary>Never null: a unit without a passive skill has one without effects.</summary>
    public PassiveSkill passiveSkills { get; set; } = NoPassiveSkill;

    public WeaponObject? weapon
    {
        get;
        set
        {
            field = value;
            Arms = value is null ? null : Battle.Data.GetBattleWeapon(value);
        }
    }

    /// <summary>What the weapon does.</summary>
    public BattleWeapon? Arms { get; private set; }

    /// <summary>How devoted its owner is to units of this kind.</summary>
    public Talent? talent { get; set; }

    /// <summary>The row of the unit's kind; null for an id without one.</summary>
    public UnitDataObject? Row => row ??= isProp ? Battle.Data.GetPropData(UnitID) : Battle.Data.GetUnitData(UnitID);

    public ClassObject? ClassRow => classRow ??= Row is { } kind ? Battle.Data.GetClassData(kind._class) : null;

    public int gender => Row?.gender ?? 0;

    public int UnitClass => Row?._class ?? -1;

    public int UnitCluster => ClassRow?.cluster ?? -1;

    /// <summary>The races of the unit.</summary>
    public int[] Races { get; set; } = [];

    private static PassiveSkill NoPassiveSkill { get; } = new() { id = 0 };

    public bool IsRace(int race) => Array.IndexOf(Races, race) >= 0;

    /// <summary>A second record of the unit for trying something out; lists and other units are shared.</summary>
    public Unit CloneData() => (Unit)MemberwiseClone();

    [Flags]
    public enum MiscFlag
    {
        None = 0,

        /// <summary>Skills that run out are not taken from the player's stock.</summary>
        OwnSkillStock = 1,
    }
}
