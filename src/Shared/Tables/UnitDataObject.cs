using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>
/// A row of StaticData/Unit.txt or StaticData/Props.txt: a kind of unit with its growth, equipment and looks. Stats are given at level 90
/// with the curve on which they grow.
/// </summary>
public sealed partial class UnitDataObject
{
    /// <summary>Ids below 2000 are the player's own figures, those below 1000 the female ones.</summary>
    public int id { get; set; }

    /// <summary>The internal name, by which devotion is stored. The displayed name is the caption "unit_" and the id.</summary>
    public string? name { get; set; }

    /// <summary>Whether it can be on a stage only once.</summary>
    public bool isEpic { get; set; }

    public int _class { get; set; }
    public int[]? race { get; set; }

    /// <summary>The rarity, from 1 upward.</summary>
    public int rare { get; set; }

    /// <summary>Not used: the highest level follows from <see cref="rare"/>.</summary>
    public int levelCap { get; set; }

    public int gender { get; set; }
    public int passiveSkill { get; set; }

    /// <summary>Its position in the library; -1 for monsters.</summary>
    public int order { get; set; }

    /// <summary>The unit that this variant follows in the library.</summary>
    public int origID { get; set; }

    /// <summary>A passive skill that works in legion war.</summary>
    public int legionSkill { get; set; } = -1;

    public int element { get; set; }
    public UnitChangeData? change { get; set; }
    public NaturalSkill? naturalSkill { get; set; }
    public int UnitType { get; set; }

    /// <summary>Name of the devotion table.</summary>
    public string? talent { get; set; }

    public bool isProp { get; set; }
    public bool noTurn { get; set; }
    public int Height { get; set; }
    public int move { get; set; }
    public int curveHP { get; set; }
    public int curveAtk { get; set; }
    public int curveDef { get; set; }
    public int curveMag { get; set; }
    public int curveDod { get; set; }
    public int curveHit { get; set; }
    public int curveCri { get; set; }
    public int curveExp { get; set; }
    public int maxHP { get; set; }
    public int maxAtk { get; set; }
    public int maxDef { get; set; }
    public int maxMag { get; set; }
    public int maxDod { get; set; }
    public int maxHit { get; set; }
    public int maxCri { get; set; }
    public int block { get; set; }
    public int counter { get; set; }

    /// <summary>The <see cref="Property"/> numbers that the unit adds to as a supporter.</summary>
    public int[]? DefenderProperty { get; set; }

    /// <summary>The id of a supporter, and the model shown while it stands behind this unit.</summary>
    public string[]? DefenderModelChange { get; set; }

    public int ChaseSkill { get; set; } = -1;
    public int[]? BreakBuff { get; set; }
    public int DefenderBuff { get; set; } = -1;
    public int maxChasePoint { get; set; } = 5;

    /// <summary>Skills that always fill the first slots.</summary>
    public int[]? fixedSkill { get; set; }

    public string? model { get; set; }

    // Not used.
    public object? extraModel { get; set; }
    public object? extraFunction { get; set; }

    /// <summary>The voice bank; -1 for none.</summary>
    public int CV { get; set; }

    public int CV_Dialog { get; set; }

    /// <summary>The portrait; -1 for none.</summary>
    public int image { get; set; }

    // Another unit whose stories this one shares; -1 for its own.
    public int copyStoryID { get; set; } = -1;
    public int copyPlotID { get; set; } = -1;
    public int copyBranchID { get; set; } = -1;

    public bool dismiss { get; set; }

    /// <summary>Cells per side; 1 in rows without a size.</summary>
    public int size
    {
        get => Math.Max(1, field);
        set;
    }

    /// <summary>Weapon design shown as the unit's own.</summary>
    public int weapon { get; set; }

    /// <summary>The <see cref="WeaponType"/> numbers that the unit can use.</summary>
    public int[]? weapon_type { get; set; }

    /// <summary>The frame of the unit's cards, one of the borders in ExtIcons.txt; -1 for the metal of its rarity.</summary>
    public int border { get; set; } = -1;

    /// <summary>A sign on the unit's page, one of the extra tags in ExtIcons.txt; -1 for none.</summary>
    public int extraTag { get; set; } = -1;
}

/// <summary>The other form of a unit, and the price of the change.</summary>
public sealed class UnitChangeData
{
    public int itemID { get; set; } = -1;
    public int itemNum { get; set; }
    public int unitID { get; set; } = -1;

    /// <summary>Turns until it turns back.</summary>
    public int turn { get; set; }

    public string FXName { get; set; } = "";
    public int firstFXAnimationTime { get; set; }
    public int lastFXAnimationTime { get; set; }

    /// <summary>The picture on the key for the change, from ExtIcons.txt; -1 for the usual sign.</summary>
    public int iconID { get; set; } = -1;

    /// <summary>The picture among the effects on the changed unit, from ExtIcons.txt; -1 for the usual sign.</summary>
    public int statusIconID { get; set; } = -1;

    /// <summary>Whether the other form has the same cool-down.</summary>
    public bool shareCD { get; set; }

    public int firstCDTime { get; set; } = -1;
    public int CDTime { get; set; } = -1;
}

/// <summary>A skill that costs an item each time.</summary>
public sealed class NaturalSkill
{
    public int itemID { get; set; } = -1;
    public int itemNum { get; set; }
    public int skillID { get; set; } = -1;
    public bool invisible { get; set; }
}
