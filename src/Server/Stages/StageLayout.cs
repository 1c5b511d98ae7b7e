using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Lays a battle out: who stands where, with all they bring along, and how the dice will fall. Clients begin from that, so that the
/// server can play their orders again.
/// </summary>
internal static class StageLayout
{
    /// <param name="call">The player who goes there.</param>
    /// <param name="quest">The stage. Some stand only for their rewards and have no ground to fight on.</param>
    /// <param name="cache">Takes the settings, and keeps of the company those who found a place.</param>
    /// <param name="open">Who goes out, and how.</param>
    /// <param name="wave">What the last of several waves has left.</param>
    public static void Write(Call call, QuestObject quest, StageCache cache, OpenStage open, ContinuousQuestObject? wave = null)
    {
        if (quest.width <= 0)
            return;
        Player player = call.Player;
        StageSettingData settings = StageSetUp.Make(call.Server.Referee.Data, quest, new StageParty
        {
            areaID = cache.region, difficulty = cache.difficulty, randTableSeed = open.seed,
            account = player.Account, avatar = player.DescribeAvatar(), team = open.team, subTeam = open.partners,
            wantDegradateLevel = open.lowersLevels, ally = Ally(call, open), allyIsFriend = open.allyUID != "",
            chests = cache.chest?.Count ?? 0, wave = wave, sides = [.. Enum.GetValues<Turn>().Select(side => Behind(call, quest, side))],
        });
        MasterDataSwitcher world = call.Tables.Get<MasterDataSwitcher>("MasterDataSwitcher.txt");
        (settings.noEnemyPassive, settings.noFriendPassive) = (world.noEnemyPassive, world.noFriendPassive);
        (cache.setup, open.rules) = (Packed.Write(settings), call.Server.Referee.Rules);

        // Who finds no place stays at home and learns nothing.
        cache.userUnits![call.UID] = [.. open.team.Where(id => settings.units.Exists(unit => unit.ID == id && unit.ownerUID == call.UID))];
    }

    /// <summary>The unit that a friend lends, or somebody who comes by.</summary>
    private static StageParty.Other? Ally(Call call, OpenStage open)
    {
        string uid = open.allyUID != "" ? open.allyUID : open.strangerUID;
        return uid != "" && call.FindPlayer(uid) is { } ally
            ? new StageParty.Other(ally.Account, ally.DescribeAvatar(), [open.allyUnit], [])
            : null;
    }

    /// <summary>What the buildings of a guild add to a side.</summary>
    private static SideBonuses Behind(Call call, QuestObject quest, Turn side)
    {
        string guild = call.Player.Account.guildID ?? "";
        IEnumerable<KnightsGuildBuilding> buildings = side == Turn.Enemy
            ? quest.enemyGuildBuildings
            : guild == "" ? [] : call.Work.Find<GuildHall>(guild)?.buildings ?? [];
        SideBonuses bonuses = new();
        bonuses.AddGuild(buildings, call.Tables.Rows<GuildBuilding>("GuildBuilding.json.txt"), quest.knightGuildBuildingRatio);
        return bonuses;
    }
}
