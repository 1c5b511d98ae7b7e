using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;
using Whereabouts = Vellmarch.Battle.UnitSaveData.Whereabouts;

namespace Vellmarch.Battle;

/// <summary>Fills the places of a quest: with the units it names, the player's team, allies and opponents.</summary>
public sealed partial class StageSetUp
{
    /// <summary>How often borrowed units can use each of their skills.</summary>
    private const int BorrowedUses = 10;

    /// <summary>How often other players' units, as enemies, can use each of the skills that they have learned.</summary>
    private const int EnemyUses = 3;

    /// <summary>The turn in which a stranger arrives to help, where the stage names none.</summary>
    private const int AllyTurn = 2;

    private readonly IBattleData data;
    private readonly QuestObject quest;
    private readonly StageParty party;
    private readonly StageSettingData settings;

    /// <summary>Kinds of units already placed: none is placed twice.</summary>
    private readonly HashSet<int> placed = [];

    private StageSetUp(IBattleData data, QuestObject quest, StageParty party)
    {
        (this.data, this.quest, this.party) = (data, quest, party);
        settings = new StageSettingData
        {
            randTableSeed = party.randTableSeed, areaID = party.areaID, stageID = quest.id,
            mode = party.mode, difficulty = party.difficulty,
            sides = party.sides, leavesOut = party.leavesOut, questInhibitList = [.. party.account?.questInhibitList ?? []],
        };
    }

    public static StageSettingData Make(IBattleData data, QuestObject quest, StageParty party)
    {
        StageSetUp setUp = new(data, quest, party);
        if (party.account is { } account)
            setUp.AddPlayer(account, party.avatar);
        setUp.GoOnFromLastWave();
        foreach (UnitSlot slot in quest.enemys ?? [])
            setUp.PlaceSlot(slot, Turn.Enemy);
        foreach (UnitSlot slot in quest.units ?? [])
            setUp.PlaceSlot(slot, slot.team < 0 ? Turn.Neutral : (Turn)slot.team);
        setUp.PlaceAllies();
        if (party.legion is { } legion)
            setUp.CallCommanders(legion);
        setUp.ScatterChests();
        return setUp.settings;
    }

    private void PlaceAllies()
    {
        (int next, bool hasAlly) = (0, false);
        for (int i = 0; i < quest.allies?.Length; i++)
        {
            UnitSlot slot = quest.allies[i];
            switch (slot.id)
            {
                case UnitSlot.TeamMember when party.account is { } account:
                    while (next < party.team.Count && !CanJoin(party.team[next]))
                        next++;
                    PlaceOneOfUs(account, next++, slot);
                    break;
                case UnitSlot.Friend when !hasAlly:
                    hasAlly = true;
                    // A stranger who has not arrived in the last wave comes in this one.
                    if (!TakeAlong(FindCarriedAlly(), slot, party.allyIsFriend ? Turn.Player : Turn.Guest) && party.ally is { } ally)
                        PlaceAlly(ally, slot);
                    break;
                case UnitSlot.Troops when party.corps.TryGetValue(i, out UnitSaveData? troops) && troops.HP != 0:
                    PutOn(slot, troops, Turn.Player);
                    Degrade(troops);
                    Add(troops);
                    break;
                case >= 0:
                    PlaceNamed(slot);
                    break;
            }
        }
    }

    /// <summary>Places a member of the player's team or, after the last of them, a unit of another player in the same battle.</summary>
    private void PlaceOneOfUs(UserDataObject account, int number, UnitSlot slot)
    {
        if (number >= party.team.Count)
        {
            if (number - party.team.Count < party.fellows.Count)
                PlaceFellow(party.fellows[number - party.team.Count], slot);
        }
        else if (lastWave is null)
        {
            PlaceMember(account, number, slot);
        }
        else
        {
            TakeAlong(FindCarried(party.team[number], Turn.Player), slot, Turn.Player);
        }
    }

    /// <summary>Places the unit that the quest names, with its state from the last wave if it was there.</summary>
    private void PlaceNamed(UnitSlot slot)
    {
        Turn side = slot.team < 0 ? Turn.Player : (Turn)slot.team;
        bool isMain = UnitDataObject.IsMyMainUnit(slot.id) && party.account is not null;
        int id = isMain ? UserDataObject.GetMainUnitID(party.account!) : slot.id;
        if (data.GetUnitData(id) is not { } kind || (kind.isEpic && placed.Contains(id)))
            return;
        placed.Add(id);
        if (!TakeAlong(FindCarried(id, side), slot, side))
            PlaceSlot(slot, side, id);
    }

    private bool CanJoin(int id) => data.GetUnitData(id) is not null && placed.Add(id);

    private void PlaceMember(UserDataObject account, int place, UnitSlot slot)
    {
        UnitSaveData unit = FromAccount(account, party.team[place], slot, Turn.Player, null);
        unit.isLeader = slot.isLeader || place == 0;
        Add(unit, PartnerOf(account, party.subTeam, place, slot, Turn.Player));
    }

    /// <summary>Places the unit of another player. Its kind may already be there.</summary>
    private void PlaceFellow(StageParty.Other fellow, UnitSlot slot)
    {
        AddPlayer(fellow.account, fellow.avatar);
        UnitSaveData unit = FromAccount(fellow.account, fellow.team[0], slot, Turn.Player, fellow.avatar);
        Add(unit, PartnerOf(fellow.account, fellow.subTeam, 0, slot, Turn.Player));
    }

    private UnitSaveData? PartnerOf(UserDataObject account, IReadOnlyList<int> partners, int place, UnitSlot slot, Turn side) =>
        place < partners.Count && partners[place] >= 0 ? FromAccount(account, partners[place], slot, side, null) : null;

    /// <summary>Places a unit that another player lends, no stronger than the best of the team.</summary>
    private void PlaceAlly(StageParty.Other ally, UnitSlot slot)
    {
        if (ally.team is not [var id, ..])
            return;
        AddPlayer(ally.account, ally.avatar);
        UnitSaveData unit = FromAccount(
            ally.account, id, slot, party.allyIsFriend ? Turn.Player : Turn.Guest, ally.avatar, isBorrowed: true);
        PayFor(unit);
        IEnumerable<UnitObject> team = party.team.Select(member => party.account?.GetUnitObjByID(member)).OfType<UnitObject>();
        int best = team.Select(data.GetLevel).DefaultIfEmpty(1).Max();
        (unit.isLeader, unit.Lv) = (slot.isLeader, Math.Min(best, unit.Lv));
        Degrade(unit);
        (unit.aiType, unit.aiRandom) = ((AIType)slot.aiType, slot.aiRandom);
        foreach (UnitSaveData.EquipSkillData skill in unit.skillIDs.Where(static skill => skill.num != EquipSkill.Unlimited))
            skill.num = BorrowedUses;
        if (!party.allyIsFriend)
        {
            // Before the company's turn, so that the player sees the helper before giving orders.
            Event arrival = quest.events?.FirstOrDefault(static one => one is { eventID: Event.AllyArrives, onTurn: > 0 })
                ?? new Event { onTurn = AllyTurn };
            (unit.where, unit.turn, unit.arrivesWith) = (Whereabouts.Coming, arrival.onTurn, (Turn)arrival.team);
        }
        Add(unit);
    }

    /// <summary>Lets a unit that is lent use the player's items.</summary>
    private void PayFor(UnitSaveData lent)
    {
        if (party.account is { } account)
            settings.playerData[0].AddItems(data, account, lent.ID);
    }

    private UnitSaveData FromAccount(
        UserDataObject account, int id, UnitSlot slot, Turn side, AvatarObject? avatar, bool isBorrowed = false)
    {
        UnitSaveData unit = new() { isBorrowed = isBorrowed };
        PutOn(slot, unit, side);
        bool isOwn = side == Turn.Player && !isBorrowed;
        if (isOwn && slot.levels is { } levels && party.difficulty < levels.Length)
            unit.Lv = levels[party.difficulty];
        unit.BakeFromUserData(data, account, id);
        if (UnitDataObject.IsMyMainUnit(id))
            unit.ao = avatar;
        if (isOwn)
            Degrade(unit);

        // Only friends also lend the skill levels they have learned.
        if (!isBorrowed || party.allyIsFriend)
            settings.playerData.Find(player => player.UID == account.UID)?.AddSkills(data, account, unit);
        return unit;
    }

    private void Degrade(UnitSaveData unit)
    {
        if (party.wantDegradateLevel && quest.levelBonusThres is { } caps && party.difficulty < caps.Length)
            unit.Lv = Math.Min(unit.Lv, caps[party.difficulty]);
    }

    /// <summary>Places a unit that the quest itself describes, with its partner.</summary>
    private void PlaceSlot(UnitSlot slot, Turn side, int id = -1)
    {
        UnitSaveData unit = Take(slot);
        if (id >= 0)
            unit.ID = id;
        if (slot.turn > 0)
            (unit.where, unit.turn, unit.rec) = (Whereabouts.Coming, slot.turn, slot.rec);
        Add(unit, slot.defender is { } defender ? Take(defender) : null);

        UnitSaveData Take(UnitSlot one) => side == Turn.Enemy && quest.enemyAccount?.GetUnitObjByID(one.id) is not null
            ? FromOpponent(quest.enemyAccount, one)
            : FromSlot(one, side);
    }

    /// <summary>A unit of another player, whom the computer leads against this one.</summary>
    private UnitSaveData FromOpponent(UserDataObject owner, UnitSlot slot)
    {
        UnitSaveData unit = new() { isLeader = slot.isLeader, aiType = (AIType)slot.aiType, aiRandom = slot.aiRandom };
        // Before it changes sides, so that it has all that it would have in its owner's battles.
        unit.BakeFromUserData(data, owner, slot.id);
        PutOn(slot, unit, Turn.Enemy);
        (unit.ownerUID, unit.ao) = (Unit.ComputerOwner, UnitDataObject.IsMyMainUnit(slot.id) ? quest.enemyAvatarObject : null);

        // The enemy has no stock and no list of skills in the settings, so both go with the unit.
        if (unit.wo is { } weapon && data.GetBattleWeapon(weapon).skill is >= 0 and var armed)
            unit.skillIDs.Add(new UnitSaveData.EquipSkillData { id = armed, num = EquipSkill.Unlimited });
        MultiPlayUserData learned = new();
        learned.AddSkills(data, owner, unit);
        foreach (UnitSaveData.EquipSkillData skill in unit.skillIDs)
        {
            if (skill.num != EquipSkill.Unlimited)
                skill.num = EnemyUses;
            skill.lv = learned.skillLvList.Find(known => known.id == skill.id)?.lv ?? EquipSkill.Unlearned;
        }
        unit.miscFlag |= Unit.MiscFlag.OwnSkillStock;
        return unit;
    }

    private UnitSaveData FromSlot(UnitSlot slot, Turn side)
    {
        UnitSaveData unit = new()
        {
            ID = slot.id, Lv = slot.GetLevel(party.difficulty, quest.levels), isLeader = slot.isLeader,
            aiType = (AIType)slot.aiType, aiRandom = slot.aiRandom, nameOverride = slot.name, ao = slot.ad, wo = slot.wo, to = slot.to,
            ownerUID = side == Turn.Player ? party.account?.UID : Unit.ComputerOwner,
        };
        PutOn(slot, unit, side);
        if (slot.hp is { } health && party.difficulty < health.Length)
            unit.HP = health[party.difficulty];
        if (slot.ud is { } values && party.difficulty < values.Length)
            unit.ud = values[party.difficulty];
        foreach (int[]? table in (int[]?[])[slot.skill1, slot.skill2, slot.skill3])
        {
            int place = 3 * party.difficulty;
            if (place + 2 >= (table?.Length ?? 0))
                continue;
            unit.skillIDs.Add(new UnitSaveData.EquipSkillData { id = table![place], num = table[place + 1], lv = table[place + 2] });
            unit.miscFlag |= Unit.MiscFlag.OwnSkillStock;
        }
        if (side == Turn.Enemy && data.GetUnitData(slot.id) is { } kind)
            unit.sympathy = UnitSaveData.GetSympathy(data, kind, quest.enemySympathy ?? []);
        return unit;
    }

    private static void PutOn(UnitSlot slot, UnitSaveData unit, Turn side) =>
        (unit.gridPos, unit.eularAngle, unit.team) = (new Point(slot.x, slot.y), [0, StageBattle.RotationFromDir(slot.dir), 0], (int)side);

    /// <summary>Adds a unit; its partner comes before it in the list.</summary>
    private void Add(UnitSaveData unit, UnitSaveData? partner = null)
    {
        if (partner is not null)
        {
            partner.where = Whereabouts.Behind;
            unit.supporter = settings.units.Count;
            settings.units.Add(partner);
        }
        settings.units.Add(unit);
    }

    private void AddPlayer(UserDataObject account, AvatarObject? avatar)
    {
        if (!settings.playerData.Exists(player => player.UID == account.UID))
            settings.playerData.Add(new MultiPlayUserData
            {
                UID = account.UID ?? "", avatarData = avatar, sympathy = [.. account.sympathy ?? []],
            });
    }
}
