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
            UnitSlot place = Put(unit, places[team.Count]);
            if (i < behind.Count && defender.Unit(behind[i]) is { } supporter)
                place.defender = Put(supporter, new UnitSlot());
            team.Add(place);
        }
        Refusal.Unless(team.Count > 0, OpponentGone);
        team[0].isLeader = true;
        field.enemys = [.. team];
        (field.enemyAccount, field.enemyAvatarObject) = (defender.ShowUnits([.. front, .. behind]), defender.DescribeAvatar());
        field.enemySympathy = [.. account.sympathy ?? []];
        field.enemyGuildBuildings = [.. GuildHall.BuildingsOf(call, account)];
        return field;
    }

    private static UnitSlot Put(UnitObject unit, UnitSlot place)
    {
        (place.id, place.aiType) = (unit.id, (int)AIType.SkillBySkillType);
        return place;
    }
}
