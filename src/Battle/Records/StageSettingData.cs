using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>
/// All that a battle begins with besides its quest and the tables. The same settings and orders give the same battle on every machine, so
/// nothing here may refer to an account: the data of units and players is copied in.
/// </summary>
public sealed class StageSettingData
{
    public int randTableSeed { get; set; } = -1;

    public int randTableSize { get; set; } = RandomTable.UsualSize;

    /// <summary>All units that take part, in the order of their arrival; the quest's props are not among them.</summary>
    public List<UnitSaveData> units { get; set; } = [];

    /// <summary>The players, the one who set the stage up first.</summary>
    public List<MultiPlayUserData> playerData { get; set; } = [];

    public int areaID { get; set; } = -1;

    public int stageID { get; set; } = -1;

    public GameMode mode { get; set; } = GameMode.MainQuest;

    public int difficulty { get; set; }

    /// <summary>The sides that begin with morale.</summary>
    public List<Morale> Morales { get; set; } = [];

    /// <summary>The bonuses of the sides from guilds and legions, by <see cref="GameState.Turn"/>; a missing side has none.</summary>
    public List<SideBonuses> sides { get; set; } = [];

    /// <summary>In a war: the support of the player's troops, then that of the enemy's.</summary>
    public List<LegionSide> legions { get; set; } = [];

    /// <summary>The cells with chests.</summary>
    public List<Point> Chests { get; set; } = [];

    /// <summary>The handicaps of the player in stages that have them.</summary>
    public List<int> questInhibitList { get; set; } = [];

    /// <summary>A later one of several waves: effects at the start of a battle are not repeated.</summary>
    public bool isNotFirstWave { get; set; }

    /// <summary>How many of the player's own units fell in earlier waves.</summary>
    public int fallenBefore { get; set; }

    // The world's switches for passive skills at the start.
    public bool noEnemyPassive { get; set; }
    public bool noFriendPassive { get; set; }

    public StageParts leavesOut { get; set; }

    public sealed class Morale
    {
        /// <summary>The side.</summary>
        public int force { get; set; }

        public int morale { get; set; }
    }
}

/// <summary>The parts of a stage that a test can leave out.</summary>
[Flags]
public enum StageParts
{
    None = 0,
    Events = 1,
    ServerEffects = 2,
    StartPassives = 4,
}

/// <summary>A player of a battle, with the account data that several of their units share.</summary>
public sealed class MultiPlayUserData
{
    public string UID { get; set; } = "";

    /// <summary>Levels of the skills that the player's units have.</summary>
    public List<SkillObject> skillLvList { get; set; } = [];

    /// <summary>How often each of them can be used.</summary>
    public List<ObjectContainer> skillNumList { get; set; } = [];

    public AvatarObject? avatarData { get; set; }

    /// <summary>
    /// The player's sympathies, of which units get different shares. Other forms of a unit need them in the middle of a battle.
    /// </summary>
    public List<SympathyStatus> sympathy { get; set; } = [];

    /// <summary>Items needed for natural skills and changes of form.</summary>
    public List<ObjectContainer> itemNumList { get; set; } = [];

    /// <summary>Adds the skills in the slots of a unit.</summary>
    public void BakeFromUserData(IBattleData data, UserDataObject? udo, int unitID)
    {
        if (udo?.GetUnitObjByID(unitID) is not { } unit)
        {
            Log.Warning("Invalid UserData!");
            return;
        }
        foreach (int id in unit.SkillIds)
            AddSkill(data, udo, id);
    }

    /// <summary>Adds all skills that a unit can use, and the items needed for them.</summary>
    public void AddSkills(IBattleData data, UserDataObject udo, UnitSaveData unit)
    {
        BakeFromUserData(data, udo, unit.ID);
        foreach (UnitSaveData.EquipSkillData skill in unit.skillIDs)
            AddSkill(data, udo, skill.id);
        if (unit.wo is { } weapon)
            AddSkill(data, udo, data.GetBattleWeapon(weapon).skill);

        UnitDataObject? kind = data.GetUnitData(unit.ID);
        if (kind?.naturalSkill is { } natural)
            AddSkill(data, udo, natural.skillID);
        if (kind?.change is { unitID: >= 0 and var form })
            AddSkillsOfForm(data, udo, kind.fixedSkill ?? [], data.GetUnitData(form)?.fixedSkill ?? []);
        AddItems(data, udo, unit.ID);
    }

    /// <summary>Adds the items that a unit needs, be it the player's own or lent to them.</summary>
    public void AddItems(IBattleData data, UserDataObject udo, int unitID)
    {
        UnitDataObject? kind = data.GetUnitData(unitID);
        foreach (int item in (int[])[kind?.naturalSkill?.itemID ?? -1, kind?.change?.itemID ?? -1])
        {
            if (item >= 0 && !itemNumList.Exists(known => known.id == item))
                itemNumList.Add(new ObjectContainer { id = item, num = udo.GetItemCount(item) });
        }
    }

    /// <summary>Nobody learns what only another form can do: it is as good as the skill in whose place it comes.</summary>
    private void AddSkillsOfForm(IBattleData data, UserDataObject udo, int[] own, int[] theirs)
    {
        foreach ((int usual, int skill) in own.Zip(theirs))
        {
            AddSkill(data, udo, usual);
            if (skillLvList.Find(known => known.id == usual) is { } known && !skillLvList.Exists(other => other.id == skill))
                skillLvList.Add(new SkillObject { id = skill, lv = known.lv, exp = known.exp });
        }
    }

    private void AddSkill(IBattleData data, UserDataObject udo, int id)
    {
        if (udo.skillObjs?.Find(skill => skill.id == id) is { } skill && !skillLvList.Exists(known => known.id == id))
            skillLvList.Add(new SkillObject { id = id, lv = data.GetLevel(skill), exp = skill.exp });
        if (udo.skills?.Find(stock => stock.id == id) is { } stock && !skillNumList.Exists(known => known.id == id))
            skillNumList.Add(new ObjectContainer { id = id, num = stock.num });
    }
}
