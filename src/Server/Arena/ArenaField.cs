using Vellmarch.Battle.Rules;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

/// <summary>The stages of the arena, with a player's defending team as the enemy.</summary>
public static class ArenaField
{
    /// <summary>How often a defending unit can use each of its learned skills.</summary>
    private const int UsesOfSkill = 3;

    private const string OpponentGone = "error_ArenaOpponentGone";

    /// <summary>The stage for an attack on one of the player's opponents of today.</summary>
    public static QuestObject Against(Call call, PvPStanding own, string uid, int area, int stage)
    {
        Refusal.Unless(own.Offers(uid, area, stage), OpponentGone);
        return LayOut(call, call.FindPlayer(uid) ?? throw new Refusal(OpponentGone), area, stage);
    }

    /// <summary>The stage for a bout that counts for nobody, against one of the player's opponents of today.</summary>
    public static QuestObject ForPractice(Call call, PvPStanding own, string uid, int stage)
    {
        const int Area = Requests.EnterArenaStage.PvPAreaID;
        Refusal.Unless(own.Offers(uid) && call.Tables.Stage(Area, stage) is not null, OpponentGone);
        return LayOut(call, call.FindPlayer(uid) ?? throw new Refusal(OpponentGone), Area, stage);
    }

    public static QuestObject LayOut(Call call, Player defender, int area, int stage) => LayOut(
        call, defender, area, stage, defender.Account.GetArenaDefendTeamList(UserDataObject.Selected) ?? [],
        defender.Account.GetArenaDefendSubTeamList(UserDataObject.Selected) ?? []);

    /// <summary>A stage with a team of another player as the enemy.</summary>
    /// <param name="front">The units of the team.</param>
    /// <param name="behind">Their supporters, at the same places.</param>
    public static QuestObject LayOut(Call call, Player defender, int area, int stage, List<int> front, List<int> behind)
    {
        QuestObject field = Json.Copy(
            call.Tables.Stage(area, stage) ?? throw new InvalidDataException($"There is no stage {area}-{stage}."));
        UserDataObject account = defender.Account;
        UnitSlot[] places = field.enemys ?? [];
        List<UnitSlot> team = [];
        for (int i = 0; i < front.Count && team.Count < places.Length; i++)
        {
            if (defender.Unit(front[i]) is not { } unit)
                continue;
            UnitSlot place = Put(call, defender, unit, places[team.Count]);
            if (i < behind.Count && defender.Unit(behind[i]) is { } supporter)
                place.defender = Put(call, defender, supporter, new UnitSlot());
            team.Add(place);
        }
        Refusal.Unless(team.Count > 0, OpponentGone);
        team[0].isLeader = true;
        field.enemys = [.. team];
        field.enemyAvatarObject = defender.DescribeAvatar();
        field.enemySympathy = [.. account.sympathy ?? []];
        field.enemyGuildBuildings = [.. account.guildID is { Length: > 0 } guild ? call.Work.Find<GuildHall>(guild)?.buildings ?? [] : []];
        return field;
    }

    private static UnitSlot Put(Call call, Player owner, UnitObject unit, UnitSlot place)
    {
        UnitDataObject? kind = call.Tables.Unit(unit.id);
        place.id = unit.id;
        place.aiType = (int)AIType.SkillBySkillType;
        place.levels = [owner.LevelOf(unit)];
        place.ad = UnitDataObject.IsMyMainUnit(unit.id) ? owner.DescribeAvatar() : null;
        place.wo = owner.Account.GetEquipments(unit.id)?.Find(weapon => weapon.uuid == unit.weapon);
        place.to = owner.Account.DevotionTo(kind);
        int[] always = [.. (kind?.fixedSkill ?? []).Where(static id => id >= 0)];
        int[] learned = [.. unit.SkillIds.Where(id => id >= 0 && !always.Contains(id))];
        // Units without learned skills get their own and that of the weapon from the rules of battle.
        if (learned.Length > 0)
        {
            int[]?[] skills =
            [
                .. always.Select(id => Skill(call, owner, id, EquipSkill.Unlimited)),
                .. learned.Select(id => Skill(call, owner, id, UsesOfSkill)), null, null,
            ];
            (place.skill1, place.skill2, place.skill3) = (skills[0], skills[1], skills[2]);
        }
        return place;
    }

    private static int[] Skill(Call call, Player owner, int id, int uses) =>
        [id, uses, owner.Account.skillObjs?.Find(known => known.id == id) is { } skill ? call.Server.Referee.Data.GetLevel(skill) : 1];
}
