using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

/// <summary>The player's arena standing and the available opponents.</summary>
public sealed class GetArenaDataAndList : Query
{
    public override object Refused(string word, string text) => new ArenaDataAndListRes { errorMsg = word };

    public override object Run(Call call) => Describe(call);

    internal static ArenaDataAndListRes Describe(Call call)
    {
        PvPStanding own = PvPStanding.Of(call, PvPStanding.Season(call));
        List<Player> others = [.. own.offers.Select(offer => call.FindPlayer(offer.UID)).OfType<Player>()];
        return new ArenaDataAndListRes
        {
            errorMsg = "",
            myArenaData = own.Describe(call.Player),
            arenaList = own.offers,
            arenaUserDataCache = others.ConvertAll(other => Show(other, call.Work.Get<PvPStanding>(other.UID))),
            arenaAvatarCache = others.ConvertAll(static other => other.DescribeAvatar()),
        };
    }

    /// <summary>An opponent's account, reduced to the team that defends in the arena.</summary>
    private static UserDataObject Show(Player player, PvPStanding standing)
    {
        UserDataObject account = player.Account;
        int[] team =
        [
            .. account.GetArenaDefendTeamList(UserDataObject.Selected) ?? [],
            .. account.GetArenaDefendSubTeamList(UserDataObject.Selected) ?? [],
        ];
        return new UserDataObject
        {
            UID = account.UID,
            publicID = account.publicID,
            titleID = account.titleID,
            lastAPUpdate = account.lastAPUpdate,
            units = [.. player.Units.Where(unit => team.Holds(unit.id))],
            arenaPVPDefendTeam = account.arenaPVPDefendTeam,
            arenaPVPDefendSubTeam = account.arenaPVPDefendSubTeam,
            arenaPVPDefendTeamCurrent = account.arenaPVPDefendTeamCurrent,
            myArenaData = standing.Describe(player),
        };
    }
}

/// <summary>Uses an item for more attacks today.</summary>
public sealed class RecoverPKPoint(Requests.RecoverPKPoint asked) : Command
{
    public override object Refused(string word, string text) => new ArenaDataAndListRes { errorMsg = word };

    public override object Run(Call call)
    {
        ItemDataObject? item = call.Tables.Item(asked.itemID);
        // Gems are refused, since no table has a price for an attack.
        Refusal.Unless(!asked.isGem && item is { type: (int)ItemType.ArenaPlays }, "error_ItemNotUsable");
        call.Player.Take(Player.Item, asked.itemID, 1);
        PvPStanding.Of(call, PvPStanding.Season(call)).plays += item.basicValue;
        return GetArenaDataAndList.Describe(call);
    }
}

/// <summary>Prepares the stage for an attack, with the opponent's team as the enemy.</summary>
public sealed class EnterArenaStage(Requests.EnterArenaStage asked) : Query
{
    private const int UsesOfSkill = 3;

    public override object Refused(string word, string text) => new EnterArenaStageRes { errorMsg = word };

    public override object Run(Call call)
    {
        PvPStanding own = PvPStanding.Of(call, PvPStanding.Season(call));
        Refusal.Unless(own.Offers(asked.targetUID, asked.areaID, asked.questID), "error_NoOpponent");
        Player opponent = call.FindPlayer(asked.targetUID) ?? throw new Refusal("error_NoOpponent");
        List<QuestObject> stages = Json.Copy(call.Tables.Stages(asked.areaID));
        QuestObject stage = stages.First(row => row.id == asked.questID);
        stage.enemyAvatarObject = opponent.Avatar;
        List<int> team = opponent.Account.GetArenaDefendTeamList(UserDataObject.Selected) ?? [];
        stage.enemys = [.. (stage.enemys ?? []).Zip(team.Select(opponent.Unit).OfType<UnitObject>(), (place, unit) => Stand(opponent, place, unit))];
        if (opponent.Unit(stage.enemys.FirstOrDefault()?.id ?? -1) != null)
            stage.enemys[0].isLeader = true;
        return new EnterArenaStageRes
        {
            errorMsg = "", masterData = call.Server.MasterData.Wrap(Files.Tables.StagesOf(asked.areaID), Json.Write(stages)),
        };
    }

    private static UnitSlot Stand(Player owner, UnitSlot place, UnitObject unit)
    {
        place.id = unit.id;
        place.levels = [owner.LevelOf(unit)];
        (place.skill1, place.skill2, place.skill3) = (Skill(owner, unit.skill1), Skill(owner, unit.skill2), Skill(owner, unit.skill3));
        place.ad = UnitDataObject.IsMyMainUnit(unit.id) ? owner.Avatar : null;
        place.wo = owner.Account.GetEquipments(unit.id)?.Find(weapon => weapon.uuid == unit.weapon);
        place.defender = owner.Unit(unit.defender) is { } behind ? Stand(owner, new UnitSlot(), behind) : null;
        return place;
    }

    private static int[]? Skill(Player owner, int id) =>
        id < 0 ? null : [id, UsesOfSkill, owner.Account.skillObjs?.Find(known => known.id == id)?.lv ?? 1];
}
