using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Battle;

/// <summary>A battle between two orders, as plain records.</summary>
public sealed class StageSaveData
{
    /// <summary>The settings at the start; with <see cref="stageCommands"/> they describe the whole battle so far.</summary>
    public StageSettingData settings { get; set; } = new();

    public List<StageCommand> stageCommands { get; set; } = [];
    public int TurnCount { get; set; }

    /// <summary>The turns of earlier tries; buffs and songs count them.</summary>
    public int earlierTurns { get; set; }

    public GameState.Turn CurrentTurn { get; set; }
    public int playerActionRemain { get; set; }

    /// <summary>
    /// All units that have taken part, and where they are now: on the field, fallen, partners, other forms and props, each in their order.
    /// </summary>
    public List<UnitSaveData> Units { get; set; } = [];

    /// <summary>The units that have not arrived yet, by their index in the settings.</summary>
    public List<int> unitDep { get; set; } = [];

    public List<int> toldStories { get; set; } = [];
    public List<Point> Chests { get; set; } = [];
    public int OpenedChest { get; set; }
    public List<ZoneBuffObject> ZoneBuffs { get; set; } = [];
    public int unitPlaceBuffId { get; set; }

    /// <summary>The morale, by side.</summary>
    public int[] Morales { get; set; } = [];

    /// <summary>In wars: the skills called for the next exchange, and those not ready yet.</summary>
    public List<RegisterLegionSkillData> registerLegionSkillTable { get; set; } = [];

    public List<LegionSkillCDTime> legionSkillCDTimeTable { get; set; } = [];

    public AliveSongSave? AliveTactics { get; set; }

    // The remaining skills and items of each player.
    public List<List<ObjectContainer>> skills { get; set; } = [];
    public List<List<ObjectContainer>> items { get; set; } = [];

    public List<CommitMidBattleEffect> serverEffectWhenStartOfTurn { get; set; } = [];
    public int numNonEnemyDeath { get; set; }
    public int randomIndex { get; set; }
    public int unitHeadCount { get; set; }
    public int lastBattleID { get; set; }
    public long buffClock { get; set; }
    public bool isOver { get; set; }
    public bool hasWon { get; set; }

    public sealed class AliveSongSave
    {
        public int SongSkill { get; set; } = -1;

        /// <summary>The singer's battle id.</summary>
        public int UseUnit { get; set; }

        public Point UseUnitPoint { get; set; }
        public int ActiveTurn { get; set; } = -1;
    }

    public sealed class ZoneBuffObject
    {
        /// <summary>The zone's row.</summary>
        public int buffId { get; set; }

        /// <summary>The id of this zone.</summary>
        public int unitPlaceId { get; set; }

        public int x { get; set; }
        public int y { get; set; }

        /// <summary>Turns left.</summary>
        public int during { get; set; }

        public List<Point> cells { get; set; } = [];
    }
}
