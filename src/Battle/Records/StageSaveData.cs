using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Battle;

/// <summary>A battle between two orders, as plain records.</summary>
public sealed class StageSaveData
{
    /// <summary>How it began, with <see cref="stageCommands"/> the whole way to here.</summary>
    public StageSettingData settings { get; set; } = new();

    public List<StageCommand> stageCommands { get; set; } = [];
    public int TurnCount { get; set; }
    public GameState.Turn CurrentTurn { get; set; }
    public int playerActionRemain { get; set; }

    /// <summary>
    /// All units that have taken part, with where they are now: those on the field, the fallen, partners, other forms and things, each in
    /// their order.
    /// </summary>
    public List<UnitSaveData> Units { get; set; } = [];

    /// <summary>The units that are still to come, by their place in the settings.</summary>
    public List<int> unitDep { get; set; } = [];

    public List<int> toldStories { get; set; } = [];
    public List<Point> Chests { get; set; } = [];
    public int OpenedChest { get; set; }
    public List<ZoneBuffObject> ZoneBuffs { get; set; } = [];
    public int unitPlaceBuffId { get; set; }

    /// <summary>By side.</summary>
    public int[] Morales { get; set; } = [];

    /// <summary>In wars: the skills that are called for the next exchange, and those that rest.</summary>
    public List<RegisterLegionSkillData> registerLegionSkillTable { get; set; } = [];

    public List<LegionSkillCDTime> legionSkillCDTimeTable { get; set; } = [];

    public AliveSongSave? AliveTactics { get; set; }

    // What is left of each player's skills and items.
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

        /// <summary>The number of this zone.</summary>
        public int unitPlaceId { get; set; }

        public int x { get; set; }
        public int y { get; set; }

        /// <summary>Turns left.</summary>
        public int during { get; set; }

        public List<Point> cells { get; set; } = [];
    }
}
