using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>
/// One stage, as stored in StaticData/QuestData/: its map, units, rewards and conditions. Lists "by difficulty" have one entry for each
/// difficulty that the stage offers.
/// </summary>
public sealed partial class QuestObject : PlayLogLimit
{
    public int id { get; set; }

    /// <summary>The action points it costs.</summary>
    public int cost { get; set; }

    /// <summary>Caption of the name.</summary>
    public string? name { get; set; }

    /// <summary>The name itself, if it has no caption.</summary>
    public string? nameOR { get; set; }

    /// <summary>Not used.</summary>
    public string? seriesName { get; set; }

    /// <summary>Folder of the tiles.</summary>
    public string? theme { get; set; }

    /// <summary>Not used.</summary>
    public string? BG { get; set; }

    public string? BGM { get; set; }
    public int width { get; set; }
    public int height { get; set; }

    /// <summary>The height code of each cell: cell (x, y) stands at y + x * <see cref="height"/>.</summary>
    public int[]? map { get; set; }

    public PropSlot[]? replace_tiles { get; set; }

    /// <summary>The object on each cell, in the order of <see cref="map"/>.</summary>
    public int[]? map_element { get; set; }

    public PropSlot[]? map_decors { get; set; }
    public BuffSlot[]? map_buffs { get; set; }
    public int[]? rewardGolds { get; set; }

    /// <summary>Rewards for the first victory, by difficulty.</summary>
    public int[]? firstRewards { get; set; }

    /// <summary>The level of the enemies by difficulty; its length is the number of difficulties.</summary>
    public int[]? levels { get; set; }

    public UnitSlot[]? enemys { get; set; }
    public SympathyStatus[]? enemySympathy { get; set; }

    /// <summary>The player's side; see the special ids in <see cref="UnitSlot"/>.</summary>
    public UnitSlot[]? allies { get; set; }

    public UnitSlot[]? units { get; set; }
    public int Exp { get; set; }
    public int[]? exps { get; set; }

    /// <summary>
    /// The owner of enemies who belong to another player: the part of the account that tells what they bring into a battle.
    /// </summary>
    public UserDataObject? enemyAccount { get; set; }

    // The enemy's guild buildings, legion and avatar.
    public KnightsGuildBuilding[] enemyGuildBuildings { get; set; } = [];
    public int[] enemyLegionTeam { get; set; } = [];
    public int enemyLegionFormation { get; set; } = -1;
    public AvatarObject? enemyAvatarObject { get; set; }
    public LegionBuildingStatus[] enemyLegionBuildings { get; set; } = [];

    /// <summary>Props that can be attacked.</summary>
    public UnitSlot[]? props { get; set; }

    public Event[]? events { get; set; }

    /// <summary>Stages of the same area that must be cleared first.</summary>
    public int[]? prevQuests { get; set; }

    /// <summary>-1: links cannot lead here.</summary>
    public int forceSwitch { get; set; }

    /// <summary>The turns for defeating the enemy when no other condition is set.</summary>
    public int MaxTurn { get; set; } = 6;

    // How far the computer player looks ahead; -1 to use the general limit.
    public int maxPredictRange { get; set; } = -1;
    public int maxPredictMoveRange { get; set; } = -1;

    /// <summary>Whether links, such as the way back from a battle, stop at the list of stages once this one was won.</summary>
    public bool backToSelectStage { get; set; } = true;

    public int[]? extraHintID { get; set; }
    public bool showUseAutoPlayHint { get; set; }

    /// <summary>What there is to notice on the field, told before the stage has been won.</summary>
    public string failedHint { get; set; } = "";

    /// <summary>What decides the stage, told after a defeat. Without it, the other hint is told again.</summary>
    public string defeatHint { get; set; } = "";

    public bool isAutoPlay { get; set; }
    public bool isAutoUseSkill { get; set; } = true;

    // In percent.
    public float stageDamageRatio { get; set; } = 100;
    public float knightGuildBuildingRatio { get; set; } = 100;
    public float legionBuildingRatio { get; set; } = 100;

    public int[]? inhibitList { get; set; }
    public int[]? legionTrapList { get; set; }
    public int[]? legionTrapRatio { get; set; }

    // Wars of the legions.
    public int maxBreakCount { get; set; }
    public int warPoint { get; set; }
    public int[]? nextPointID { get; set; }
    public bool useServerEffect { get; set; }

    // Stages that follow each other without a rest.
    public int continuous { get; set; }
    public int moraleInherit { get; set; }
    public int continuousLevelNumber { get; set; }

    /// <summary>Actions that the player has for the whole battle; 0 for no limit.</summary>
    public int playerAction { get; set; }

    public int actionRestorePerTurn { get; set; }
    public MiscFlag miscFlag { get; set; }

    /// <summary>-1 for none.</summary>
    public int timeLimitSec { get; set; } = -1;

    public QuestConditionType[]? conditionTypes { get; set; }

    /// <summary>The numbers of each condition.</summary>
    public QuestConditionContent[]? conditions { get; set; }

    // Bonuses by difficulty; 0 for none.
    public int[]? turnBonusThres { get; set; }
    public int[]? levelBonusThres { get; set; }
    public int[]? turnBonusRewardIDs { get; set; }
    public int[]? levelBonusRewardIDs { get; set; }

    // The units whose passive skills work when the battle begins.
    public IntermissionSwitch playerIntermission { get; set; } = IntermissionSwitch.OnlyLeader;
    public IntermissionSwitch friendIntermission { get; set; } = IntermissionSwitch.None;
    public IntermissionSwitch enemyIntermission { get; set; } = IntermissionSwitch.All;
    public IntermissionSwitch naturalIntermission { get; set; } = IntermissionSwitch.All;

    // Clearing the stage without a battle.
    public bool canMopUp { get; set; }
    public int mopUpLimit { get; set; }

    /// <summary>Not used.</summary>
    public int mopUpTimes { get; set; }

    public bool isMission { get; set; }

    [Flags]
    public enum MiscFlag
    {
        None = 0,
        NoRetry = 1,
        NoSaveLoad = 2,
        NoAutoPlay = 4,
        SaveAnyTime = 32,
    }

    public enum IntermissionSwitch
    {
        None = 0,
        OnlyLeader = 1,
        All = 2,
    }
}
