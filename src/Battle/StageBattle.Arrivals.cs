using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Whereabouts = Vellmarch.Battle.UnitSaveData.Whereabouts;

namespace Vellmarch.Battle;

/// <summary>Brings units onto the field, at the beginning and later.</summary>
public partial class StageBattle
{
    /// <summary>Yaws by the digit of a keypad seen from above, modulo 9.</summary>
    private static readonly int[] Yaws = [-45, 135, 90, 45, -180, -45, 0, -135, -90];

    /// <summary>The stories of the quest already played, by their index; each plays once.</summary>
    private readonly HashSet<int> toldStories = [];

    /// <summary>Units that arrive later; their partners follow from the settings.</summary>
    private readonly List<UnitSaveData> unitsToDeploy = [];

    /// <summary>The last number given to a unit.</summary>
    private int unitHeadCount;

    /// <summary>The last battle id; a counter of its own, since units from an earlier wave keep theirs.</summary>
    private int lastBattleID;

    /// <summary>The yaw for a digit of a keypad.</summary>
    public static int RotationFromDir(int dirNumber) => dirNumber % 9 is >= 0 and var digit ? Yaws[digit] : 0;

    /// <summary>Places all units, props and zones that the settings and the quest name.</summary>
    private void SetupFromStageSetting()
    {
        skillStocks = Settings.playerData.ConvertAll(static player => Copy(player.skillNumList));
        itemStocks = Settings.playerData.ConvertAll(static player => Copy(player.itemNumList));
        foreach (StageSettingData.Morale side in Settings.Morales)
            morale[side.force] = Math.Clamp(side.morale, 0, MostMorale);
        Chests.AddRange(Settings.Chests);

        // Buffs from an earlier wave may refer to units that are not here, and no other unit may get their id.
        lastBattleID = Settings.units
            .SelectMany(static unit => unit.buffs.Select(static buff => buff.UniqueBattleFieldIDFrom).Append(unit.UniqueBattleFieldID))
            .DefaultIfEmpty().Max();
        foreach (UnitSlot slot in quest.props ?? [])
            AddProp(slot);

        Unit?[] made = new Unit?[Settings.units.Count];
        for (int i = 0; i < made.Length; i++)
        {
            UnitSaveData data = Settings.units[i];
            if (data.where == Whereabouts.Coming)
                unitsToDeploy.Add(data);
            else if (data.where != Whereabouts.Behind)
                made[i] = Arrive(data, data.supporter < 0 ? null : made[data.supporter] ??= MakePartner(data), Happening.Arrival.AtStart);
        }
        numNonEnemyDeath = Settings.fallenBefore;
        TieForms(Settings.units, made);
        Rules.HandleDebutPassive();
        SetPlaceSceneBuffProp();
    }

    /// <summary>Handles the events at the start of a side's turn: reinforcements, then stories.</summary>
    private void CheckEvent(GameState.Turn side)
    {
        int now = gameState.TurnCount;
        foreach (UnitSaveData slot in unitsToDeploy.ToArray())
        {
            if ((slot.arrivesWith ?? (GameState.Turn)slot.team) != side || now < slot.turn
                || !(now == slot.turn || (slot.rec > 0 && (now - slot.turn) % slot.rec == 0)))
                continue;
            if (Arrive(slot, MakePartner(slot), Happening.Arrival.Reinforcement) is not null)
                Rules.HandleDebutPassive();
            if (slot.rec < 0)
                unitsToDeploy.Remove(slot);
        }
        for (int i = 0; i < quest.events?.Length && (Settings.leavesOut & StageParts.Events) == 0; i++)
        {
            if (quest.events[i] is { } story && story.onTurn == now && story.team == (int)side && toldStories.Add(i))
                Tell(new Happening.StoryDue(story.eventID));
        }
    }

    /// <summary>Puts a unit on the field; null when there is no room at all.</summary>
    private Unit? Arrive(UnitSaveData data, Unit? partner, Happening.Arrival how)
    {
        Unit unit = MakeUnit(data);
        if (unit.Row is null)
            return null;
        if (data.where is Whereabouts.Field or Whereabouts.Coming)
        {
            if ((GetVacantCellAroundPos(data.gridPos, unit: unit) ?? GetVacantCellAroundPos(data.gridPos)) is not { } cell)
                return null;
            unit.gridPos = unit.lastGridPos = cell;
            partner?.frontUnit = unit;
        }
        unit.supporterUnit = partner;
        Number(unit);
        unit.InitUnit(false);
        data.OverwriteUnit(unit);
        List<Unit>? list = ListOf(data.where, unit);
        list?.Add(unit);
        if (list == Units)
            TellArrival(unit, how);
        return unit;
    }

    /// <summary>The partner behind a unit. It is set up first, since the unit takes over some of its values.</summary>
    private Unit? MakePartner(UnitSaveData front)
    {
        if (front.supporter < 0)
            return null;
        Unit partner = MakeUnit(Settings.units[front.supporter]);
        Number(partner);
        partner.InitUnit(false);
        Settings.units[front.supporter].OverwriteUnit(partner);
        SupportUnits.Add(partner);
        return partner;
    }

    private void Number(Unit unit)
    {
        unit.initIdx = ++unitHeadCount;
        if (unit.UniqueBattleFieldID < 1)
            unit.UniqueBattleFieldID = ++lastBattleID;
    }

    /// <summary>Creates a unit from its record, without a number and not yet set up.</summary>
    protected Unit MakeUnit(UnitSaveData data)
    {
        Unit unit = data.Make(Rules);
        unit.multiPlayDataIdx = Settings.playerData.FindIndex(player => player.UID == data.ownerUID);
        foreach (UnitSaveData.EquipSkillData skill in data.skillIDs)
        {
            if (Rules.Tables.GetSkill(skill.id) is { } row)
                unit.Skills.Add(new EquipSkill(row, skill.num, skill.lv == EquipSkill.Unlearned ? GetSkillLv(unit, skill.id) : skill.lv));
        }
        return unit;
    }

    /// <summary>Adds a prop; props have no number and belong to no side.</summary>
    private void AddProp(UnitSlot slot)
    {
        Point cell = new(slot.x, slot.y);
        Unit prop = new(Rules)
        {
            isProp = true, UnitID = slot.id, UniqueBattleFieldID = ++lastBattleID, Team = (int)GameState.Turn.Neutral,
            gridPos = cell, lastGridPos = cell, facing = RotationFromDir(slot.dir),
            udOverride = new UnitOverride { maxHP = slot.hp is { Length: > 0 } health ? health.At(Settings.difficulty) : -1 },
        };
        if (prop.Row is not { } row || !Board.IsInside(prop.gridPos))
            return;
        prop.Height = row.Height;
        prop.InitUnit(false);
        props.Add(prop);
        TellArrival(prop, Happening.Arrival.AtStart);
    }

    private void TellArrival(Unit unit, Happening.Arrival how)
    {
        looks.Remove(unit.UniqueBattleFieldID);
        Tell(new Happening.Entered(
            unit.UniqueBattleFieldID, unit.UnitID, unit.Team, unit.Lv, unit.gridPos, unit.facing, unit.HP, unit.MaxHP,
            unit.supporterUnit?.UniqueBattleFieldID ?? 0, how));
    }

    /// <summary>Adds the zones that are on the map from the start.</summary>
    private void SetPlaceSceneBuffProp()
    {
        foreach (BuffSlot slot in quest.map_buffs ?? [])
        {
            Point middle = new(slot.x, slot.y);
            if (gameState.TurnCount < slot.dir && Rules.Tables.GetPlaceZoneBuff(slot.id) is { } zone)
                LayZone(zone, middle, CellsAround(middle, zone.range), slot.dir - gameState.TurnCount + 1);
        }
    }

    public void SummonUnit(Unit caster, Skill skill, Point cell)
    {
        int side = caster.Side == GameState.Turn.Player && !skill.IsReverseDamage ? (int)GameState.Turn.Guest : caster.Team;
        UnitSaveData data = new()
        {
            ID = skill.Power, team = side, Lv = caster.Lv, gridPos = cell, eularAngle = [0, caster.facing, 0],
            aiType = AIType.SkillBySkillType, ownerUID = Unit.ComputerOwner, isSummoned = true,
        };
        if (Arrive(data, null, Happening.Arrival.Called) is not null)
            Rules.HandleDebutPassive();
    }
}
